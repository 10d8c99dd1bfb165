// The great hall, which is open to the back, and what one sees in the distance: more turbines, and the city.
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

// From its flywheel's axle, which is at x 0 and 170 up. The wheel itself is a clip.
static void Turbine(cairo_t* c, const Color& paint, const std::string& name) {
    PipeRun(c, {{430, -240}, {430, CEILING - 300}}, 58, PALE);
    PipeRun(c, {{250, -280}, {250, -330}, {430, -330}}, 20, COPPER);
    Valve(c, 330, -330, 20, ALARM);
    Flat(c, Box(0, -190, 660, 40), STEEL, 2.6);
    for (auto [left, wide, half] :
         {std::array{520.0, 110.0, 74.0}, {340.0, 190.0, 104.0}, {140.0, 210.0, 130.0}}) {
        const Path drum = RoundBox(left, -170 - half, wide, 2 * half, 34);
        Ramp(c, drum, {paint, Mix(paint, "#ffffff", 0.5), paint, paint, Shade(paint), Shade(paint).Dim(0.8)});
        Strokes(c, {drum}, {{2.8, INK}});
        Flat(c, RoundBox(left + wide - 34, -178 - half, 18, 2 * half + 16, 5), STEEL, 2.2);
        Rivets(c, {left + wide - 25, -164 - half}, {left + wide - 25, -176 + half}, 22, STEEL);
    }
    Notice(c, {name}, 230, -216, 20, PALE, DEEP);
    Gauge(c, 200, -124, 24, 0.95, YELLOW);
    Gauge(c, 258, -124, 17, 0.7, YELLOW);
    for (double y = -204; y < -110; y += 16) Flat(c, RoundBox(376, y, 96, 7, 3.5), DEEP.Alpha(0.6));
    for (double x : {180.0, 400.0, 560.0})
        Flat(c,
             Polygon({{x - 12, -30},
                      {x + 4, -100 + (x < 300) * 50.0},
                      {x + 44, -100 + (x < 300) * 50.0},
                      {x + 60, -30}}),
             Shade(STEEL), 2.4);
    Flat(c, Oval(0, -170, 156), DEEP, 2.8);
    Strokes(c, {Oval(0, -170, 150)}, {{19, INK}, {14, YELLOW}});
    Flat(c, Box(-170, -34, 850, 34), STEEL, 2.6);
    Rivets(c, {-154, -17}, {664, -17}, 46, STEEL);
}

static void Handrail(cairo_t* c, double left, double right) {
    std::vector<Path> bars = {Polyline({{left, -92}, {right, -92}}), Polyline({{left, -52}, {right, -52}})};
    for (double x = left + 10; x < right; x += 130) bars.push_back(Polyline({{x, -92}, {x, 0}}));
    Strokes(c, bars, {{12, INK}, {7.5, YELLOW}});
    Stripes(c, Box(left, -16, right - left, 16), 20, YELLOW, BLACK);
}

void PaintTurbineHall(cairo_t* c) {
    for (auto [x, paint, name] : {std::tuple(450.0, ENAMEL, "BERTHA"), {2100.0, Color("#d8604a"), "DORIS"}}) {
        Saved saved(c);
        cairo_translate(c, TURBINES + x, 0);
        Turbine(c, paint, name);
    }
    const double hook = TURBINES + 1560;  // the crane, with a spare rotor
    Lattice(c, {TURBINES, -400}, {SWITCHES, -400}, 26, 56, YELLOW);
    Strokes(c,
            {Polyline({{hook - 86, -236}, {hook, -320}, {hook + 86, -236}}),
             Polyline({{hook, -320}, {hook, -380}})},
            {{7, INK}, {3.4, STEEL}});
    Stripes(c, RoundBox(hook - 22, -346, 44, 40, 12), 10, YELLOW, BLACK);
    Flat(c, RoundBox(hook - 60, -392, 120, 34, 6), ALARM, 2.6);
    Flat(c, RoundBox(hook - 150, -232, 300, 20, 8), STEEL, 2.4);
    for (int i = 0; i < 7; ++i)
        DrawPart(c,
                 {.paths = {RoundBox(hook - 72 + i * 21, -250 - i * 5, 15, 56 + i * 10, 6)}, .color = PALE});
}

// A picture of its own, as the flywheels turn behind it. It lies between the hall's two girders.
void AddHandrail(PictureSheet& sheet) {
    const double length = SWITCHES - TURBINES - 88;
    Canvas c(int(length), 110, 0, 110);
    Handrail(c, 0, length);
    Notice(c, {"RULE 38", "DO NOT FEED THE TURBINES"}, 1240, -100, 10, "#fffaea", ALARM);
    Notice(c, {"TROLLEYS HAVE", "RIGHT OF WAY"}, 1730, -104, 14, YELLOW, BLACK);
    Notice(c, {"RULE 90", "NO HUMMING ALONG"}, 2800, -100, 10, "#fffaea", ALARM);
    sheet.AddWide("handrail", c);
}

static void AddCity(PictureSheet& sheet) {
    const double WIDTH = 1500;
    Canvas c(int(WIDTH), 400, 0, 400);
    Dice dice(5);
    Ramp(c, Box(0, -400, WIDTH, 400), {"#14103c", "#5448a0", "#6a58b0"});
    Stars(c, 0, WIDTH, 400, 70, dice);
    Moon(c, 470, -312, 26, "#8a7ad8");
    for (auto [tone, low, high] : {std::tuple("#2a2264", 200.0, 290.0), {"#14103a", 160.0, 235.0}})
        for (double x = 0, wide = 0; x < WIDTH; x += wide) {  // not one window is lit
            wide = dice.Between(34, 76);
            const double top = -dice.Between(low, high);
            Flat(c, Box(x, top, wide + 1, -top), tone);
            if (dice.Chance(0.4)) Flat(c, Box(x + wide / 2, top - 16, 2, 16), tone);
            for (double y = top + 9; y < -100; y += 13)
                for (double at = x + 7; at < x + wide - 9; at += 11)
                    Flat(c, Box(at, y, 5, 6), Color("#6a5cb8").Alpha(0.16));
        }
    Glow(c, 800, -270, 110, 150, AMBER.Alpha(0.35));
    GantryTower(c, 800, 330, "#2c2058");
    sheet.AddWide("city", c);
}

static void AddFarHall(PictureSheet& sheet) {
    const double WIDTH = 3000, BAY = 300;
    Canvas c(int(WIDTH), int(-CEILING), 0, -CEILING);
    Ramp(c, Box(0, CEILING, WIDTH, -CEILING), {"#8ea6cc", "#c4d6ec", "#b0c4e0"});
    for (double x = BAY / 2; x < WIDTH; x += BAY) {
        const Path window = RoundBox(x - 62, -400, 124, 210, 58);
        Ramp(c, window, {"#1c1850", "#4a4c9c"});
        Strokes(c,
                {window, Polyline({{x, -400}, {x, -190}}), Polyline({{x - 62, -330}, {x + 62, -330}}),
                 Polyline({{x - 62, -262}, {x + 62, -262}})},
                {{5, PALE}});
        Lattice(c, {x + BAY / 2, 0}, {x + BAY / 2, CEILING}, 15, 14, "#6a84b4", 0);
    }
    Flat(c, Box(0, -172, WIDTH, 10), "#6a84b4");
    for (double x = 0; x < WIDTH; x += 30) Flat(c, Box(x, -202, 2.4, 30), YELLOW.Dim(0.9));
    Flat(c, Box(0, -204, WIDTH, 4), YELLOW.Dim(0.9));
    Ramp(c, Box(0, -64, WIDTH, 64), {"#7c90b8", "#64789f"});
    for (int i = 0; i < 6; ++i) {
        Saved saved(c);
        cairo_translate(c, 130 + i * 500, -40);
        cairo_scale(c, 0.42, 0.42);
        Turbine(c, i % 2 ? ENAMEL : Color("#5a84d0"), std::to_string(i + 3));
        Flat(c, Star(0, -170, 136, 8, i, 0.3), STEEL);
    }
    Haze(c, Box(0, CEILING, WIDTH, -CEILING),
         {DEEP.Alpha(0.6), Color("#b8ccec").Alpha(0.36), PALE.Alpha(0.5)});
    sheet.AddWide("far_hall", c);
}

void AddDistance(PictureSheet& sheet) {
    AddCity(sheet);
    AddFarHall(sheet);
}

}  // namespace power_plant
