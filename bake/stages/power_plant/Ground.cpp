// Polished floors, darker than the walls, with what is painted on them and let into them.
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

static const double DEPTH = FLOOR_DEPTH + 30;

static void Lay(cairo_t* c, double left, double right, const Color& color, const Paving& paving, Dice& dice) {
    Clipped(c, Across(left, right - left, 0, DEPTH), [&] {
        Ramp(c, Box(left - 100, 0, right - left + 100, DEPTH),
             {Mix(color, PALE, 0.12), color, color.Dim(0.82)});
        Pave(c, left - 100, right, 0, DEPTH, paving, dice);
        Grain(c, left - 100, right, 0, DEPTH, PALE.Alpha(0.06), DEEP.Alpha(0.1), dice);
    });
}

// Draws flat on the floor, around a place.
static void OnFloor(cairo_t* c, double x, double y, const Painting& draw) {
    const double FLATTER = 0.4;
    Saved saved(c);
    const cairo_matrix_t lying{1, 0, -LEAN * FLATTER, FLATTER, x, y};
    cairo_transform(c, &lying);
    draw();
}

static void Threshold(cairo_t* c, double x) {
    Stripes(c, Across(x - 20, 40, 0, DEPTH), 26, YELLOW.Dim(0.8), BLACK);
}

static void Polish(Canvas& c, const Canvas& walls, Dice& dice) {
    Reflection(walls, /*blurred=*/true).Draw(c, 2, 170, 170, 0.16, 2, dice);
    Ramp(c, Box(-MARGIN, 0, c.Width(), 22), {DEEP.Alpha(0.6), DEEP.Alpha(0)});
}

static void Track(cairo_t* c, double lane) {
    const double y = (98 - lane) * UNIT, left = TURBINES - y * LEAN, length = SWITCHES - TURBINES;
    Flat(c, Box(left, y - 24, length, 48), DEEP.Alpha(0.3));
    for (double x = TURBINES + 20; x < SWITCHES - 20; x += 54)
        Flat(c, Across(x, 16, y - 20, y + 20), DEEP.Alpha(0.35));
    for (double rail : {-13.0, 10.0}) {
        Flat(c, Box(left, y + rail, length, 6), DEEP);
        Flat(c, Box(left, y + rail, length, 3), STEEL);
    }
}

void PaintLowerFloors(Canvas& c, const Canvas& walls) {
    Dice dice(21);
    Lay(c, -MARGIN, TURBINES, "#66789e", {120, 34, 1.14, DEEP.Alpha(0.35), 0, 0.02, PALE.Alpha(0.09)}, dice);
    Lay(c, TURBINES, SWITCHES, "#5a7090", {390, 150, 1.2, DEEP.Alpha(0.4), 0, 0.03}, dice);
    Lay(c, SWITCHES, LIFT + 200, "#4c5684", {210, 28, 1.25, DEEP.Alpha(0.55), 0.5, 0.03}, dice);
    OnFloor(c, 118, 50, [&] {
        Flat(c, RoundBox(-110, -84, 220, 190, 14), "#8c3c48", 2.4);
        Painted(c, "WIPE", 0, -58, 48, CREAM.Alpha(0.6));
        Painted(c, "FEET", 0, 24, 48, CREAM.Alpha(0.6));
    });
    for (double x : {700.0, 1300.0})
        OnFloor(c, x, 170, [&] {
            Painted(c, "SURRENDER", 0, -30, 52, YELLOW.Alpha(0.3));
            Flat(c, Polygon({{210, -56}, {280, -4}, {210, 48}}), YELLOW.Alpha(0.3));
        });
    for (double lane : {24.0, 66.0}) Track(c, lane);
    for (double x : {TURBINES, SWITCHES}) Threshold(c, x);
    Polish(c, walls, dice);
}

// What became of the first eight.
static void FlattenedVolto(cairo_t* c, int number) {
    const Color sheet = "#65739c";
    Flat(c, RoundBox(-120, -122, 240, 244, 16), sheet);
    Strokes(c, {RoundBox(-120, -122, 240, 244, 16)}, {{4, DEEP.Alpha(0.7)}});
    cairo_push_group(c);
    cairo_rotate(c, (number % 3 - 1) * 0.16);
    VoltoFace(c, 0, -8, 66, STEEL, DEEP);
    Painted(c, "VOLTO-" + std::to_string(number), 0, 66, 34, DEEP);
    cairo_pop_group_to_source(c);
    cairo_paint_with_alpha(c, 0.42);
}

void PaintUpperFloors(Canvas& c, const Canvas& walls) {
    Dice dice(22);
    Lay(c, -MARGIN, WORKSHOP, "#46707c", {96, 26, 1.13, DEEP.Alpha(0.4), 0, 0.02, DEEP.Alpha(0.12)}, dice);
    Lay(c, WORKSHOP, DYNAMO, "#6c7490", {300, 84, 1.3, DEEP.Alpha(0.4), 0, 0.03}, dice);
    Lay(c, DYNAMO, END + 200, "#505c88", {1e4, 1e4, 1, DEEP.Alpha(0), 0, 0}, dice);
    for (int i = 0; i < 8; ++i) {
        const double y = 92 + i / 4 * 120;
        OnFloor(c, DYNAMO + 305 + i % 4 * 290 - y * LEAN, y, [&] { FlattenedVolto(c, i + 1); });
    }
    for (double x : {WORKSHOP, DYNAMO}) Threshold(c, x);
    Polish(c, walls, dice);
}

}  // namespace power_plant
