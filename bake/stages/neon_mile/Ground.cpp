#include "bake/stages/neon_mile/Ground.h"

#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/StageSheet.h"

static const double KERB = 66, ROAD = KERB + 11;
static const double MIRROR_ENDS = 400;
static const Color PAINT = "#d8b9c9";

static void Pavement(cairo_t* c, double left, double right, Dice& dice) {
    const double width = right - left;
    Ramp(c, Box(left, 0, width, KERB), {"#5d4688", "#8a6aa6", "#a583b4"});
    Pave(c, left, right, -2, KERB, {62, 27, 1.6, Color("#4a3474").Alpha(0.7)}, dice);
    Ramp(c, Box(left, 0, width, 14), {NIGHT.Alpha(0.6), NIGHT.Alpha(0)});
    Flat(c, Box(left, KERB - 7, width, 6), "#d2a8c4");
    Flat(c, Box(left, KERB - 1, width, 12), "#5b447e");
    for (double x = left; x < right; x += 124) Flat(c, Box(x, KERB - 7, 2.4, 18), "#3f2c68");
    Flat(c, Box(left, KERB - 2, width, 2), INK);
    Flat(c, Box(left, KERB + 10, width, 4), INK.Alpha(0.75));
}

static void Crossing(cairo_t* c, double x, Dice& dice) {
    for (double at = x; at < x + 300; at += 62) {
        Flat(c, Across(at, 34, KERB + 24, KERB + 216), PAINT.Alpha(0.58));
        for (int k = 0; k < 5; ++k) {  // worn by many wheels
            const double y = dice.Between(KERB + 30, KERB + 202), aside = dice.Between(-6, 22);
            Flat(c, RoundBox(at - y * LEAN + aside, y, dice.Between(6, 16), 3, 1.5),
                 Color("#3a3068").Alpha(0.6));
        }
    }
}

static void Puddle(cairo_t* c, double x, double y, double half, const Reflection& houses, Dice& dice) {
    const Path pool = PuddleShape(x, y, half);
    Ramp(c, pool, {"#33296a", "#4a3c8c"});
    Clipped(c, pool, [&] {
        houses.Draw(c, y - half * 0.2, y + half * 0.2, MIRROR_ENDS, 0.9, 2, dice);
        for (double k : {-0.5, 0.1, 0.5})
            Flat(c, RoundBox(x + k * half, y - half * 0.03 + k * 8, half * 0.3, 2.4, 1), Color(1, 1, 1, 0.5));
    });
    Strokes(c, {pool}, {{2, Color("#b8a0f0").Alpha(0.5)}});
}

static void Drain(cairo_t* c, double x) {
    Flat(c, Box(x, KERB + 12, 60, 16), "#241845", 2.4);
    for (double k = 6; k < 56; k += 10) Flat(c, Box(x + k, KERB + 13, 4, 14), "#67589c");
}

static void Arrow(cairo_t* c, double x, double y) {
    Flat(c,
         Polygon({{x, y + 5},
                  {x + 90, y + 5},
                  {x + 90, y - 5},
                  {x + 130, y + 10},
                  {x + 85, y + 25},
                  {x + 86, y + 15},
                  {x - 6, y + 15}}),
         PAINT.Alpha(0.5));
}

void neon_mile::DrawGround(Canvas& c, const Canvas& houses) {
    const double left = -MARGIN, right = c.Width(), depth = c.Height();
    const Reflection lights(houses, /*blurred=*/true), shapes(houses, /*blurred=*/false);
    Dice dice(3);
    Ramp(c, Box(left, ROAD, c.Width(), depth - ROAD), {"#4a3d7c", "#3a3068", "#2a2354", "#221c48"});
    Grain(c, left, right, ROAD, depth, Color("#8a78b8").Alpha(0.35), Color("#1a1440").Alpha(0.35), dice);
    for (double x = 0; x < right; x += 240) Flat(c, Across(x + 40, 120, 178, 188), PAINT.Alpha(0.62));
    for (double x : {330, 1130, 2080, 2950}) Crossing(c, x * UNIT, dice);
    for (double x = 700; x < right; x += 1900) {
        Drain(c, x);
        Flat(c, Across(x + 800, 220, 190, 244), Color("#241c4c").Alpha(0.5));  // a patch of new tar
        Arrow(c, x + 1320, 140);
    }
    lights.Draw(c, ROAD + 4, depth, MIRROR_ENDS, 0.5, 9, dice);
    Pavement(c, left, right, dice);
    lights.Draw(c, 0, KERB - 8, MIRROR_ENDS, 0.36, 3, dice);
    for (double x = 285; x < right; x += 620) {
        const double y = dice.Between(140, 255);
        Puddle(c, x, y, dice.Between(80, 135), shapes, dice);
    }
}
