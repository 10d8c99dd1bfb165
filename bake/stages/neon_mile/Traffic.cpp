// The cars that race through the junction, looking right, and the sign that warns of them.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/neon_mile/NeonMile.h"

namespace neon_mile {

// Draws three cars from one table of outlines and a flashing warning sign, and adds each to the
// sheet as a loop. A car is described by its outline, windows, colours and a function for its
// decoration; DrawCar adds the lights, driver, bumpers and wheels that all three share.
// Coordinates start at the middle of the car on the road, with negative y upwards and the front on
// the right.
static const Color GLASS = "#8ad8f0", CHROME = "#d8d4ec";

// The fields are filled by position in the table of AddTraffic, so their order counts. The
// decoration draws in the same coordinates as the outlines.
struct Car {
    std::vector<Point> body, windows;
    Color paint;
    double pillar, driver;  // x
    std::function<void(cairo_t*)> decoration;
};

static void Wheel(cairo_t* c, double x, double turn) {
    Flat(c, Oval(x, -34, 34), "#2c2444", OUTER);
    Flat(c, Oval(x, -34, 20), CHROME, 2.2);
    for (int i = 0; i < 4; ++i) {
        // A turn from 0 to 1 moves the four bolts by only a quarter circle. Each then stands where
        // the next one was, so the loop closes without a jump.
        const double angle = (turn + i) * PI / 2;
        Flat(c, Oval(x + 12 * std::cos(angle), -34 + 12 * std::sin(angle), 3.6), "#5a5488");
    }
}

static void DrawCar(Canvas& c, const Car& car, double turn) {
    Headlight(c, {196, -84}, 22, {400, -104}, 110, 0.3);
    Glow(c, 226, -72, 110, 60, CREAM.Alpha(0.7));
    Glow(c, -214, -78, 70, 40, RED.Alpha(0.8));
    // Runs while only the beams and glows are on the canvas; the solid car has to come after it.
    MakeLight(c);
    Flat(c, Oval(0, -2, 214, 17), INK.Alpha(0.5));
    // All moments within the same eighth of the loop share a seed, so the lines hold briefly and
    // then change: 0.30 and 0.37 both give 2, 0.38 gives 3.
    Dice dice(unsigned(turn * 8));
    SpeedLines(c, {-236, -130}, 26, 50, 150, 0.3, dice);
    {
        // Only the body rocks. The block ends before the wheels are drawn, so they and the shadow
        // stay on the road.
        Saved saved(c);
        cairo_translate(c, 0, Swing(turn) * 2);
        DrawParts(c, {{.paths = {Blob(car.body)}, .color = car.paint, .depth = 2.2}});
        Ramp(c, Blob(car.windows), {GLASS, "#4a6ab0"});
        // The driver is a whole figure hung from the top edge of the windows, and the clip leaves
        // just what shows through them. It also drops the slanted shine on the van, whose windows
        // start further right.
        Clipped(c, Blob(car.windows), [&] {
            const double top = ExtentOf(Blob(car.windows)).top;
            Person(c, car.driver, top + 156, 150, "#3a2468", 2);
            Flat(c, Polygon({{-30, top}, {-6, top}, {-40, top + 70}, {-64, top + 70}}), Color(1, 1, 1, 0.3));
            Flat(c, Box(car.pillar, top - 5, 12, 100), car.paint, 2.2);
        });
        // Outlines the windows after their contents, which would otherwise cover the line, and
        // draws the door's seam down from the middle of the 12 pixel pillar.
        Strokes(c, {Blob(car.windows), Polyline({{car.pillar + 6, -96}, {car.pillar + 6, -34}})},
                {{2.6, INK}});
        car.decoration(c);
        for (double x : {-216.0, 172.0}) Flat(c, RoundBox(x, -48, 46, 16, 7), CHROME, 2.8);
        Flat(c, Oval(197, -74, 11, 13), "#fffbe0", 2.6);
        Flat(c, RoundBox(-208, -90, 14, 24, 4), RED, 2.4);
    }
    for (double x : {-124.0, 122.0}) Wheel(c, x, turn);
}

static void Chequers(cairo_t* c) {
    // Odd squares sit 10 lower than even ones, which makes two rows of a chequered band from -172
    // to 166.
    for (int i = 0; i < 26; ++i) Flat(c, Box(-172 + i * 13, -90 + i % 2 * 10, 13, 10), INK);
    Flat(c, RoundBox(-50, -192, 76, 26, 6), CREAM, 3);
    Painted(c, "TAXI", -12, -186, 14, "#b0304a");
}

static void Noodlebowl(cairo_t* c) {
    Flat(c, Blob({{-176, -140, true}, {-96, -140, true}, {-108, -108}, {-136, -98}, {-164, -108}}), "#e8453c",
         2.6);
    for (double x : {-156.0, -136.0, -116.0})
        Strokes(c, {Curve({x, -148}, {x + 8, -162}, {x, -178})}, {{4, "#e8453c"}});
    Painted(c, "BOPPO", -20, -148, 28, "#c03038", 0.15);
    Flat(c, Box(-196, -88, 384, 10), "#e8453c");
}

static void Flames(cairo_t* c) {
    Flat(c,
         Blob({{176, -84},
               {170, -62},
               {40, -52, true},
               {76, -62},
               {-50, -66, true},
               {60, -74},
               {10, -86, true}}),
         AMBER, 2);
    // Stands up behind the racer's rear window, at the left, since the cars look right.
    Flat(c, Polygon({{-196, -98}, {-214, -128}, {-160, -124}, {-164, -100}}), "#b82f78", 3);
}

void AddTraffic(PictureSheet& sheet) {
    // All the bodies reach from about -205 to 207, because DrawCar puts bumpers, lamps and wheels
    // at fixed places. A shorter car would leave them hanging in the air.
    const std::pair<const char*, Car> cars[] = {
        {"taxi",
         {{{-204, -30, true},
           {-204, -88},
           {-150, -106, true},
           {-104, -162},
           {54, -164},
           {108, -106, true},
           {192, -92},
           {206, -30, true}},
          {{-128, -108, true}, {-94, -150}, {46, -152}, {86, -108, true}},
          "#ffc43a",
          -26,
          26,
          Chequers}},
        {"van",
         {{{-204, -30, true},
           {-206, -176},
           {-180, -198, true},
           {104, -198, true},
           {134, -180},
           {176, -112, true},
           {202, -94},
           {206, -30, true}},
          {{62, -116, true}, {62, -180, true}, {116, -178}, {154, -116, true}},
          "#f4e8d8",
          48,
          100,
          Noodlebowl}},
        {"racer",
         {{{-204, -30, true},
           {-204, -94, true},
           {-130, -104},
           {-70, -142},
           {24, -142},
           {92, -100, true},
           {194, -86},
           {208, -30, true}},
          {{-104, -102, true}, {-62, -131}, {18, -131}, {66, -102, true}},
          "#f0509a",
          -48,
          4,
          Flames}},
    };
    // The function holds the car by reference, so AddLoop must be done with it before AddTraffic
    // returns.
    for (const auto& car : cars)
        sheet.AddLoop(car.first, 18, 3, {404, 210, 20},
                      [&](Canvas& c, double turn) { DrawCar(c, car.second, turn); });

    sheet.AddLoop("car_warning", 30, 8, {110, 100, 100}, [](Canvas& c, double turn) {
        // Lit for the first half of the loop and dark for the second, or the reverse, while the
        // little car on it stays the same.
        WarningSign(c, turn < 0.5, 1);
        Flat(c, Polygon({{-26, 26}, {-26, 13}, {-16, 11}, {-10, 0}, {7, 0}, {14, 11}, {26, 15}, {26, 26}}),
             INK);
        for (double x : {-14.0, 14.0}) Flat(c, Oval(x, 27, 6), INK);
    });
}

}  // namespace neon_mile
