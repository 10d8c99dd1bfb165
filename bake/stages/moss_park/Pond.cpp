// The boathouse with its swans, and the bank where Gumbo fishes.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// Paints the pond's scenery as separate pictures, which AddPond puts on a sheet with a name, a
// size and a drawing function. Parts go on from back to front around an origin at ground level,
// with y negative upwards, so the order of calls decides what hides what. The pictures share no
// state: one that needs chance makes its own Dice from a fixed number, and a draw added early
// shifts the draws after it.
static void Boathouse(Canvas& c) {
    Dice dice(33);
    const Path front = Polygon({{-200, 0}, {-200, -220}, {0, -340}, {200, -220}, {200, 0}});
    Clipped(c, front, [&] {
        Ramp(c, front, {"#8c5058", "#5c3848"});
        for (double y = -340; y < 0; y += 20) Flat(c, Box(-200, y, 400, 2), DARK.Alpha(0.4));
    });
    Strokes(c, {front}, {{3, DARK}});
    Strokes(c, {Polyline({{-226, -208}, {0, -344}, {226, -208}})}, {{22, DARK}, {16, CHALK.Dim(0.85)}});
    for (double side : {-1.0, 1.0}) {
        const Bone oar({0, -268}, side * 24);
        Flat(c, Capsule(oar.At(-side * 70, 0), oar.At(side * 40, 0), 3.4, 3.4), "#c0a078", 1.8);
        Flat(c, Capsule(oar.At(side * 40, 0), oar.At(side * 72, 0), 6, 9), "#c0a078", 1.8);
    }
    Notice(c, {"SWANS FOR HIRE"}, 0, -232, 19, CHALK, NOTICE_GREEN);
    const Path doorway = Box(-170, -176, 200, 176);
    Ramp(c, doorway, {"#0a1420", "#16343c"});
    Clipped(c, doorway, [&] {
        // A hull's lowest points at y + 24 stop 2 above its shelf at y + 26. The first entry
        // spells out std::pair because the braced ones after it take their type from it.
        for (auto [y, hull] : {std::pair(-140.0, Color("#486c94")), {-92.0, "#94804c"}, {-44.0, "#4c8468"}}) {
            Flat(c, Box(-170, y + 26, 200, 5), TIMBER.Dim(0.6));
            Flat(c,
                 Blob({{-158, y - 4, true}, {-70, y + 2}, {20, y - 4, true}, {-8, y + 24}, {-130, y + 24}}),
                 hull.Dim(0.8), 2);
        }
    });
    Strokes(c, {doorway}, {{11, DARK}, {7, CHALK.Dim(0.85)}});
    Strokes(c, {Oval(116, -140, 27)}, {{19, DARK}, {14, CHALK}});
    for (double a : {0.785, 2.356, 3.927, 5.498})
        Flat(c, Oval(116 + std::cos(a) * 27, -140 + std::sin(a) * 27, 7), "#d05858");
    Notice(c, {"COME IN,", "NUMBER 7"}, 116, -88, 11, IRON, CHALK);
    // The height follows the roof's slope: x = -214 gives -209.6, about 6 below the middle of the
    // roof edge there. If the roof moves, this has to move too.
    for (double x : {-214.0, -194.0, -172.0})
        Strand(c, {x, -338 - x * 0.6}, dice.Between(60, 150), OAK, dice);
}

static void SwanBoat(Canvas& c, double turn) {
    const Color white = "#dcece4";
    Flat(c, Oval(0, 2, 112, 8), DARK.Alpha(0.35));
    // The clip ends at y = 2 and is set before the boat is moved, so the waterline stays still
    // while the hull, whose lowest points lie near y = 10, bobs behind it.
    Clipped(c, Box(-140, -180, 280, 182), [&] {
        cairo_translate(c, 0, 6 + Swing(turn) * 2);
        cairo_rotate(c, std::cos(turn * TURN) * 0.016);
        std::vector<Path> body = Bough({66, -34}, {58, -92}, {68, -140}, 22, 10);
        body.push_back(Oval(78, -142, 21, 15));
        body.push_back(Blob({{-112, -72, true}, {-60, -48}, {50, -50}, {92, -30}, {70, 4}, {-70, 4}}));
        DrawParts(
            c, {{.paths = {RoundBox(-56, -80, 22, 44, 8)}, .color = "#b85060"},
                {.paths = {Polygon({{94, -150}, {122, -134}, {92, -132}})}, .color = "#e89850", .depth = 0.4},
                {.paths = body, .color = white, .depth = 1.6},
                {.paths = {Blob({{-78, -56, true}, {-10, -46}, {36, -34}, {10, -12}, {-46, -20}})},
                 .color = white}});
        Flat(c, Oval(83, -146, 3), INK);
    });
    Strokes(c, {Curve({-104, 1}, {0, 6}, {104, 1})}, {{2, MOONLIGHT.Alpha(0.5)}});
}

static void Lilies(Canvas& c) {
    Dice dice(4);
    for (auto [x, y, r] :
         {std::array{-70.0, -12.0, 24.0}, {-14.0, -20.0, 19.0}, {54.0, -12.0, 27.0}, {-8.0, 0.0, 32.0}}) {
        Flat(c, Oval(x, y, r, r * 0.26), OAK.lit, 1.6);
        Flat(c, Polygon({{x, y}, {x + r * 0.8, y + r * 0.18}, {x + r * 0.4, y + r * 0.27}}), "#1c4850");
    }
    Glow(c, 54, -24, 44, 34, PINK.Alpha(0.3));
    // Outer petals go first, so the upright one ends up in front. It is also the palest, as the
    // share of pink falls from 0.48 to 0.
    for (double petal : {-1.2, 1.2, -0.6, 0.6, 0.0})
        Flat(c, Leaf({54, -13}, UPRIGHT + petal, 24, 11), Mix("#fff0f4", PINK, std::abs(petal) * 0.4), 1.2);
}

// He has been here for some nights.
static void Camp(Canvas& c) {
    FootShadow(c, 70);
    Flat(c, Box(-38, -124, 7, 124), TIMBER, 2);
    for (double x : {4.0, 22.0}) {
        // An x of 4 or 22 leans the shape 0.3 radians to the left or right, and the star's offset
        // of 9 puts it near the leaf's tip. The bucket, painted later, hides the lower ends.
        Flat(c, Leaf({x + 14, -34}, UPRIGHT + (x - 13) / 30, 34, 15), "#8cb8c8", 1.6);
        Flat(c, Star(x + 14 + (x - 13), -68, 10, 3, PI / 2, 0.4), "#8cb8c8", 1.6);
    }
    DrawParts(c, {{.paths = {Polygon({{2, -42}, {54, -42}, {47, 0}, {9, 0}})}, .color = STONE}});
    // This turn is not undone, so it tilts whatever follows, and the sign has to stay last. It
    // swings the sign's x from -38 to about -31, still over the post.
    cairo_rotate(c, 0.05);
    Notice(c, {"QUIET!", "FISH ASLEEP"}, -38, -134, 11, "#a08468", DARK);
}

void AddPond(PictureSheet& sheet) {
    sheet.Add("boathouse", {250, 362, 2}, Boathouse);
    sheet.AddLoop("swan_boat", 4, 8, {132, 168, 12}, SwanBoat);
    sheet.Add("lilies", {104, 60, 14}, Lilies);
    sheet.Add("camp", {110, 144, 14}, Camp);
    sheet.Add("reeds", {100, 140, 6}, [](Canvas& c) {
        Dice dice(6);
        Reeds(c, 0, 0, 64, 128, dice);
    });
    sheet.Add("rope_rail", {170, 84, 4}, [](Canvas& c) {
        Dice dice(2);
        Rope(c, {0, -56}, {160, -56}, 18, 5, "#a89870");
        DrawPart(c, {.paths = {RoundBox(-10, -74, 20, 76, 5)}, .color = TIMBER, .line = 1.6});
        MossCap(c, 0, -72, 7, dice);
    });
}

}  // namespace moss_park
