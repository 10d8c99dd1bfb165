// Underfoot: the road, the midway's bricks, a chequered square, and trodden earth under the coaster.
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// Paints the whole ground as one wide picture, from y 0 at the back down to DEPTH at the front.
// AddGround lays four surfaces from left to right with Stretch, and each later one covers the
// overhang of the one before, so their order matters. The carpet, the litter, a reflection of the
// fronts and pools of light go on top. One Dice serves all the random marks in turn, so an extra
// draw anywhere shifts the marks that come after it.
static const double DEPTH = FLOOR_DEPTH + 30;

// Paints DEPTH further than `right`, since the strip leans and would otherwise leave a bare wedge
// at the seam; the next stretch covers the surplus. The marks are clipped to the same area, and
// the edging on the left comes last so that they can't run over it.
static void Stretch(cairo_t* c, double left, double right, const std::vector<Color>& colors,
                    const Painting& marks) {
    const Path area = Across(left, right - left + DEPTH, 0, DEPTH);
    Ramp(c, area, colors);
    Clipped(c, area, marks);
    Flat(c, Across(left, 14, 0, DEPTH), Mix(colors.front(), GOLD, 0.25), 2);
}

static void Road(cairo_t* c, double right, Dice& dice) {
    Grain(c, -MARGIN, right, 0, DEPTH, IVORY.Alpha(0.1), INK.Alpha(0.3), dice);
    Flat(c, Box(-MARGIN, 0, right + MARGIN, 20), "#2c4044", 2);
    for (double x = -MARGIN; x < right; x += dice.Between(8, 26))
        Flat(c, Polygon({{x - 5, 21}, {x + dice.Between(-4, 6), dice.Between(2, 10)}, {x + 5, 21}}),
             "#3c5c54");
    Flat(c, Box(-MARGIN, 34, right, 4), IVORY.Alpha(0.25));
    for (double x = 20; x < right - 500; x += 260) Flat(c, Across(x, 130, 160, 170), GOLD.Alpha(0.4));
    for (double y : {58.0, 74.0})  // somebody has had to brake here before
        Strokes(c, {Curve({1000, y + 24}, {1300, y + 16}, {1620, y})}, {{7, INK.Alpha(0.3)}});
    Painted(c, "SLOW", 2150, 140, 50, IVORY.Alpha(0.16), LEAN);
}

// The toes lie to the left of the pad, so a row of these prints walks leftwards.
static void PawPrint(cairo_t* c, double x, double y, const Color& color) {
    Flat(c, Oval(x, y, 13, 7), color);
    for (Point toe : {Point{-14, -9}, {-22, -3}, {-23, 4}, {-16, 10}})
        Flat(c, Oval(x + toe.x, y + toe.y, 5.4, 2.6), color);
}

static void Litter(cairo_t* c, double left, double right, Dice& dice) {
    for (int i = 0; i < int((right - left) / 9); ++i) {
        // The power crowds the scraps towards the back: a draw of 0.5 becomes about 0.31 of DEPTH.
        // Size grows with y, from about 4 at the back to 9 at y 300, to keep the perspective.
        const double x = dice.Between(left, right), y = 6 + std::pow(dice.Between(0, 1), 1.7) * DEPTH,
                     size = 4 + y / 60;
        Flat(c, Polygon({{x, y}, {x + size, y + dice.Between(-2, 2)}, {x + size, y + 3}, {x - 1, y + 3}}),
             dice.Pick<Color>({GOLD, PINK, TEAL, IVORY}).Alpha(0.34));
    }
}

void AddGround(PictureSheet& sheet, const Canvas& fronts) {
    Canvas c = LayerCanvas(GROUNDS_LENGTH + 30, 1, 0, int(DEPTH));
    Dice dice(11);
    const double bricks = BOOTH - 220, square = CAROUSEL - 400, end = c.Width();
    const Color joint = PLUM.Alpha(0.55);
    Stretch(c, -2 * MARGIN, bricks, {"#3a3450", "#2c2840", "#1e1a30"}, [&] { Road(c, bricks, dice); });
    Stretch(c, bricks, square, {"#64303a", "#4a2232", "#301628"}, [&] {
        Pave(c, bricks - DEPTH, square, 0, DEPTH, {64, 15, 1.1, joint}, dice);
    });
    Stretch(c, square, COASTER, {"#5c3444", "#46263a", "#2e182c"}, [&] {
        Pave(c, square - DEPTH, COASTER, 0, DEPTH, {120, 26, 1.16, joint, 0, 0.02, PLUM.Alpha(0.36)}, dice);
    });
    Stretch(c, COASTER, end, {"#54383a", "#402a32", "#2a1a28"}, [&] {
        for (int pass = 0; pass < 3; ++pass)
            Grain(c, COASTER - DEPTH, end, 0, DEPTH, GOLD.Alpha(0.14), INK.Alpha(0.25), dice);
        for (double lane : {96.0, 170.0, 244.0})
            for (double x = COASTER + dice.Between(0, 200), foot = 1; x < end; x += 120, foot = -foot)
                PawPrint(c, x, lane + foot * 12 + dice.Between(-5, 5), PLUM.Alpha(0.42));
    });

    const Path tongue = Blob(
        {{GATE - 70, 0, true}, {GATE + 70, 0, true}, {GATE + 60, 90}, {GATE - 34, 136}, {GATE - 110, 90}});
    Flat(c, tongue, "#96344c", 2.6);
    Strokes(c, {Polyline({{GATE, 4}, {GATE - 24, 96}})}, {{4, WINE}});
    Litter(c, bricks, COASTER + 300, dice);
    // `fronts` has to be painted before AddGround is called, as its picture is mirrored here over
    // the finished ground.
    Reflection(fronts, /*blurred=*/true).Draw(c, 0, DEPTH, 300, 0.17, 3, dice);
    for (double x = MIDWAY + 225; x < end; x += 450) Glow(c, x, 70, 280, 90, BULB.Alpha(0.07));
    Ramp(c, Box(-MARGIN, 0, end, 16), {INK.Alpha(0.55), INK.Alpha(0)});
    sheet.AddWide("ground", c);
}

}  // namespace tiger_fair
