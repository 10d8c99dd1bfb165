/*
 * Paints the street's floor, from the foot of the houses at y = 0 down over the pavement to the
 * road, and lays the houses' mirrored light on it. DrawGround works from the bottom layer up:
 * road, its markings, blurred reflections, pavement, side street, cables and at last puddles with
 * sharp reflections. The small helpers each paint one item and rely on that order, because several
 * cover what lies beneath them. The houses' canvas is only read, and must be finished before the
 * call.
 */
#include "bake/stages/neon_mile/NeonMile.h"

#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"

// The kerb's face fills the 11 pixels between the two, so the pavement ends at 66 and the road
// starts at 77.
static const double KERB = 66, ROAD = KERB + 11;
static const double MIRROR_ENDS = 400;
static const Color PAINT = "#d8b9c9";

static void Pavement(cairo_t* c, double left, double right, Dice& dice) {
    const double width = right - left;
    Ramp(c, Box(left, 0, width, KERB), {"#46386e", "#64548c", "#74649a"});
    Pave(c, left, right, -2, KERB, {62, 27, 1.6, Color("#3a2c64").Alpha(0.6)}, dice);
    Ramp(c, Box(left, 0, width, 14), {NIGHT.Alpha(0.6), NIGHT.Alpha(0)});
    Flat(c, Box(left, KERB - 7, width, 6), "#a490b8");
    Flat(c, Box(left, KERB - 1, width, 12), "#5b447e");
    // The kerb stones are 124 long, twice the 62 given to Pave above.
    for (double x = left; x < right; x += 124) Flat(c, Box(x, KERB - 7, 2.4, 18), "#3f2c68");
    Flat(c, Box(left, KERB - 2, width, 2), INK);
    // Runs from 76 to 80 and so darkens the first pixels of the road, which has to be there
    // already.
    Flat(c, Box(left, KERB + 10, width, 4), INK.Alpha(0.75));
}

static void Crossing(cairo_t* c, double x, Dice& dice) {
    // Gives five stripes, at 0, 62, 124, 186 and 248 from x.
    for (double at = x; at < x + 300; at += 62) {
        Flat(c, Across(at, 34, KERB + 24, KERB + 216), PAINT.Alpha(0.34));
        for (int k = 0; k < 5; ++k) {  // worn by many wheels
            const double y = dice.Between(KERB + 30, KERB + 202), aside = dice.Between(-6, 22);
            // Subtracting y * LEAN moves a worn spot sideways with the slant, so that it stays on
            // its stripe however far down it lies.
            Flat(c, RoundBox(at - y * LEAN + aside, y, dice.Between(6, 16), 3, 1.5),
                 Color("#232448").Alpha(0.6));
        }
    }
}

static void Puddle(cairo_t* c, double x, double y, double half, const Reflection& houses, Dice& dice) {
    const Path pool = PuddleShape(x, y, half);
    Ramp(c, pool, {"#22224e", "#34346c"});
    Clipped(c, pool, [&] {
        // The reflection is a plain band across the street; the clip around it gives it the pool's
        // shape.
        houses.Draw(c, y - half * 0.2, y + half * 0.2, MIRROR_ENDS, 0.6, 2, dice);
        for (double k : {-0.5, 0.1, 0.5})
            Flat(c, RoundBox(x + k * half, y - half * 0.03 + k * 8, half * 0.3, 2.4, 1), Color(1, 1, 1, 0.3));
    });
    // Drawn outside the clip, or the outer half of the rim would be cut away.
    Strokes(c, {pool}, {{2, Color("#b8a0f0").Alpha(0.28)}});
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
         PAINT.Alpha(0.3));
}

// Where it crosses the pavement.
static void SideStreet(cairo_t* c, double left, double right) {
    // Widens by 110 on both sides on its way down and paints over the pavement and its kerb, so it
    // must come after Pavement.
    const Path mouth = Polygon({{left, 0}, {right, 0}, {right + 110, ROAD + 4}, {left - 110, ROAD + 4}});
    Ramp(c, mouth, {"#2b2b54", "#32305c"});
    Strokes(c, {Polyline({{left, 0}, {left - 110, ROAD}}), Polyline({{right, 0}, {right + 110, ROAD}})},
            {{10, INK}, {6, "#a490b8"}});
    const double middle = (left + right) / 2;
    // The stripes spread from the middle as they come nearer: the one starting 300 to the left at
    // y = 14 starts 360 to the left at y = 60.
    for (double x = -300; x < 300; x += 68)
        Flat(c,
             Polygon({{middle + x, 14},
                      {middle + x + 36, 14},
                      {middle + (x + 36) * 1.2, 60},
                      {middle + x * 1.2, 60}}),
             PAINT.Alpha(0.34));
}

// What the street's light was drained through: out of the manhole, along the gutter, into the arcade.
static void Cables(cairo_t* c, Point hole, double arcade, Dice& dice) {
    for (double lane : {-26.0, 34.0})  // of the truck that brought them
        Strokes(c,
                {Curve({hole.x - 520, hole.y + lane + 70}, {hole.x - 160, hole.y + lane + 56},
                       {hole.x + 420, hole.y + lane + 10})},
                {{13, Color("#0c0a20").Alpha(0.45)}});
    double aside = 0;
    for (const Color& rubber : {Color("#8a3a58"), Color("#2f7a84"), Color("#9a7238")}) {
        // Raises aside before the rest of the pass uses it, so the three cables lie at 92, 97 and
        // 102 and leave the hole side by side.
        const double gutter = ROAD + 10 + (aside += 5);
        std::vector<Path> run = {Curve({hole.x + aside * 2, hole.y - 4},
                                       {hole.x + 110 + aside * 3, gutter + 22}, {hole.x + 300, gutter})};
        double x = hole.x + 300;
        // Each piece starts where the last one ended. The loop stops once the next joint would
        // come within 120 of the arcade, and the closing curve then bridges what is left and
        // climbs over the pavement to y = 0.
        for (double next; (next = x + dice.Between(180, 320)) < arcade - 120; x = next)
            run.push_back(Curve({x, gutter}, {(x + next) / 2, gutter + dice.Between(-6, 9)}, {next, gutter}));
        run.push_back(
            Curve({x, gutter}, {arcade - 30 + aside * 2, gutter - 18}, {arcade + aside * 2 - 20, 0}));
        Strokes(c, run, {{8, INK}, {4.4, rubber}});
    }
}

void neon_mile::DrawGround(Canvas& c, const Canvas& houses) {
    const double left = -MARGIN, right = c.Width(), depth = c.Height();
    const Reflection lights(houses, /*blurred=*/true), shapes(houses, /*blurred=*/false);
    // A fixed seed, so the wear, the cables and the puddles keep their places from one bake to the
    // next.
    Dice dice(3);
    Ramp(c, Box(left, ROAD, c.Width(), depth - ROAD), {"#2b2b54", "#232448", "#1c1d3e", "#161634"});
    Grain(c, left, right, ROAD, depth, Color("#7a78b0").Alpha(0.22), Color("#1a1440").Alpha(0.35), dice);
    for (double x = 0; x < right; x += 240) Flat(c, Across(x + 40, 120, 178, 188), PAINT.Alpha(0.36));
    // Positions here are in units and do not follow the widths of the houses; a front that changes
    // its width needs them checked by hand.
    for (double x : {740, 1385, 1745, 2530}) Crossing(c, x * UNIT, dice);
    for (double x = 700; x < right; x += 1900) {
        Drain(c, x);
        Flat(c, Across(x + 800, 220, 190, 244), Color("#241c4c").Alpha(0.5));  // a patch of new tar
        Arrow(c, x + 1320, 140);
    }
    // Comes after the paint, drains and tar, so that the light lies on them too. The pavement gets
    // its own, fainter pass below.
    lights.Draw(c, ROAD + 4, depth, MIRROR_ENDS, 0.4, 9, dice);
    Pavement(c, left, right, dice);
    lights.Draw(c, 0, KERB - 8, MIRROR_ENDS, 0.28, 3, dice);
    SideStreet(c, 1494 * UNIT, 1699 * UNIT);
    Cables(c, {2130 * UNIT, FLOOR_DEPTH - 44 * UNIT}, 3868 * UNIT, dice);
    // Puddles are at most 270 wide and 620 apart, so they never touch.
    for (double x = 285; x < right; x += 620) {
        const double y = dice.Between(140, 255);
        Puddle(c, x, y, dice.Between(80, 135), shapes, dice);
    }
}
