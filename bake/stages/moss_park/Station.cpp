// The night line's halt, the tunnel that it comes out of, and the park's gate.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// Builds the station side of the park as standalone pictures, which AddStation puts on the sheet.
// Small helpers take a place and draw there, and the larger drawings put them together: Masonry
// makes the walls of railings, tunnel and gateposts, and Bar the upright irons. Later shapes cover
// earlier ones, and several joins rely on it. Helpers that take a Dice use the caller's, so
// calling them in another order changes how stones and moss come out.
static const Color ENAMEL = "#7c2c48", GILT = "#d0bc70";

// Lays courses 26 high from the top down, starting a course up to 40 left of the wall so that the
// joints don't line up. The clip trims what sticks out: a wall 236 high gets ten courses, the last
// showing just 2 units.
static void Masonry(cairo_t* c, double x, double y, double width, double height, Dice& dice) {
    const Path wall = Box(x, y, width, height);
    Ramp(c, wall, {STONE.Dim(0.9), Mix(STONE, OAK.shade, 0.65)});
    Clipped(c, wall, [&] {
        for (double top = y; top < y + height; top += 26)
            for (double left = x - dice.Between(0, 40), wide = 0; left < x + width; left += wide) {
                // Set before the loop steps by it, so the starting 0 is not used as a step and the
                // row moves on by at least 38.
                wide = dice.Between(38, 66);
                const Path block = RoundBox(left, top, wide, 26, 5);
                Flat(c, block, dice.Pick<Color>({MOSS, DARK, CHALK}).Alpha(dice.Between(0, 0.2)));
                Strokes(c, {block}, {{2, DARK.Alpha(0.45)}});
            }
    });
    Strokes(c, {wall}, {{2.6, DARK}});
}

static void Bar(cairo_t* c, double x, double foot, double top) {
    Strokes(c, {Polyline({{x, foot}, {x, top}})}, {{4.6, IRON}});
    Flat(c, Box(x + 1, top, 1.2, foot - top), MOONLIGHT.Alpha(0.4));
    Flat(c, Leaf({x, top + 2}, UPRIGHT, 17, 8), GILT.Dim(0.8), 1.4);
}

static void Railings(Canvas& c) {
    Dice dice(3);
    for (double x = -170; x < 180; x += 20) Bar(c, x, -50, -158);
    for (double y : {-146.0, -72.0}) Flat(c, Box(-180, y, 361, 5), IRON);
    // The wall goes on after the bars and hides their feet, which end at -50, just under its top
    // of -52.
    Masonry(c, -181, -52, 362, 52, dice);
    MossCap(c, -70, -52, 60, dice);
    for (double x : {96.0, 112.0, 130.0}) Strand(c, {x, -150}, dice.Between(70, 130), OAK, dice);
}

static void StationClock(cairo_t* c, double x, double y) {
    Flat(c, Box(x - 3, y - 60, 6, 30), IRON);
    Flat(c, Oval(x, y, 34), IRON, 2);
    Flat(c, Oval(x, y, 28), CHALK);
    for (int i = 0; i < 12; ++i)
        Flat(c, Oval(x + std::cos(i * 0.5236) * 23, y + std::sin(i * 0.5236) * 23, 1.7), IRON);
    Strokes(c, {Polyline({{x + 8, y - 13}, {x, y}, {x - 18, y - 10}})}, {{3.2, IRON}});
}

static void Shelter(Canvas& c) {
    Dice dice(5);
    Ramp(c, Box(-340, -290, 680, 290), {"#1c3840", "#3c6c64", "#34605c"});
    for (double x = -340; x < 340; x += 20) Flat(c, Box(x, -290, 1.8, 290), DARK.Alpha(0.3));
    Flat(c, Box(-340, -70, 680, 70), Mix(ENAMEL, DARK, 0.4), 2.4);
    Notice(c, {"MOSS PARK"}, 0, -236, 30, ENAMEL, CHALK);

    Notice(c, {"NIGHT LINE", "1:13  LATE", "2:13  LATER", "3:13  NEVER"}, -236, -216, 12, IRON, CHALK);
    Flat(c, Box(176, -226, 120, 140), "#2c2440", 2.6);
    Flat(c, Oval(236, -174, 24), GILT, 2);
    Flat(c, Box(226, -152, 20, 14), STONE, 2);
    Painted(c, "GANTRY", 236, -218, 14, GILT);
    Painted(c, "LIGHT HAS", 236, -128, 12, CHALK);
    Painted(c, "ITS PRICE", 236, -110, 12, CHALK);
    Painted(c, "BOO", 240, -186, 24, PINK.Alpha(0.85), 0.3);

    for (double y : {-86.0, -66.0, -44.0}) Flat(c, RoundBox(-120, y, 240, 14, 4), TIMBER, 2.2);
    Person(c, 64, -4, 150, "#6c5c94", 2);  // has missed the last one
    Flat(c, Polygon({{30, -112}, {64, -106}, {98, -112}, {96, -66}, {64, -60}, {32, -66}}), CHALK.Dim(0.85),
         2);
    Painted(c, "DARK!", 64, -100, 12, IRON);
    for (double y : {-82.0, -76.0}) Flat(c, Box(40, y, 48, 2), STONE);
    for (double x : {-104.0, 96.0}) Flat(c, Box(x, -30, 9, 30), IRON);
    // Its base, at -82 + 38 = -44, rests on the top of the lowest slat.
    Flat(c, RoundBox(-80, -82, 66, 38, 6), "#9a6a48", 2.4);
    Strokes(c, {RoundBox(-58, -91, 22, 10, 4)}, {{3, IRON}});
    Flat(c, Oval(-32, -62, 8), CHALK);

    for (double x : {-340.0, 340.0}) {
        Strokes(c,
                {Curve({x, -210}, {x + 22, -262}, {x + 70, -286}),
                 Curve({x, -210}, {x - 22, -262}, {x - 70, -286}), Oval(x + 18, -272, 10),
                 Oval(x - 18, -272, 10)},
                {{5, IRON}});
        DrawPart(c, {.paths = {Box(x - 8, -290, 16, 290), Box(x - 14, -44, 28, 44)},
                     .color = "#4c7c70",
                     .depth = 0.7});
    }
    StationClock(c, 404, -226);
    for (double x = -440; x < 440; x += 22)
        Flat(c, Polygon({{x, -304}, {x + 22, -304}, {x + 22, -280}, {x + 11, -268}, {x, -280}}),
             CHALK.Dim(0.8), 1.8);
    const Path roof = Polygon({{-452, -302}, {-390, -364}, {390, -364}, {452, -302}});
    Brickwork(c, roof, "#3c4c68");
    for (double x : {-280.0, -40.0, 250.0}) MossCap(c, x, -304, dice.Between(50, 100), dice);
    for (double x : {-430.0, -408.0, -384.0, -366.0, 140.0})
        Strand(c, {x, -304}, dice.Between(50, 170), OAK, dice);
}

// Its mouth looks left, and the rails end in its dark.
static void Tunnel(Canvas& c) {
    Dice dice(9);
    Masonry(c, -190, -372, 380, 372, dice);
    const Path mouth = Blob({{-160, 0, true},
                             {-160, -200, true},
                             {-120, -300},
                             {-40, -334},
                             {40, -300},
                             {80, -200, true},
                             {80, 0, true}});
    // The inner half of the stone stroke is covered when the mouth is filled, which leaves a ring
    // about 20 wide. The clip stops the strokes at the ground, y = 0.
    Clipped(c, Box(-200, -400, 400, 400), [&] { Strokes(c, {mouth}, {{46, DARK}, {41, STONE}}); });
    // Thirteen joints, 15 degrees apart from 0 to pi; the limit of 3.2 lets the last one in
    // despite rounding. They can start at the centre because the mouth's fill hides their inner
    // part.
    for (double a = 0; a < 3.2; a += 0.2618)
        Strokes(c, {Polyline({{-40, -200}, {-40 + std::cos(a) * 138, -200 - std::sin(a) * 152}})},
                {{2, DARK.Alpha(0.6)}});
    Flat(c, mouth, "#070e18", 2.6);
    Clipped(c, mouth, [&] {
        // Ever fainter copies of the outline move 26, 60 and 94 to the right and a little down.
        // The clip keeps what falls within the mouth, so the walls seem to bend away.
        for (double deep : {0.0, 1.0, 2.0})
            Strokes(c, {Moved(mouth, 26 + deep * 34, 8 + deep * 10)},
                    {{14, STONE.Alpha(0.16 - deep * 0.05)}});
    });
    for (int i = 0; i < 46; ++i)  // the rails run on into it
        for (double y : {-23.0, -12.0}) {
            // Fades from 1 to about 0.02. The pieces are 5 wide at steps of 5, so they meet
            // without doubling their see-through colour.
            const double seen = 1 - i / 46.0;
            Flat(c, Box(-192 + i * 5, y, 5, 5), Color("#5a6484").Alpha(seen));
            Flat(c, Box(-192 + i * 5, y, 5, 1.8), MOONLIGHT.Alpha(seen));
        }
    Notice(c, {"NO", "WAY"}, 144, -170, 14, CHALK, NOTICE_GREEN);
    Crown(c, 0, -384, 240, 50, OAK, dice);
    // Right of 70 a strand may hang down to -190, over bare wall. Nearer the mouth it stops by
    // -270 to leave the opening in view.
    for (double x = -176; x < 190; x += 24)
        Strand(c, {x, -360}, dice.Between(20, x > 70 ? 170 : 90), OAK, dice);
    Shrub(c, 180, 0, 80, 100, OAK, dice);
}

static void GatePost(cairo_t* c, double x, Dice& dice) {
    Masonry(c, x - 38, -236, 76, 236, dice);
    DrawParts(
        c,
        {{.paths = {Box(x - 48, -252, 96, 18)}, .color = STONE, .depth = 0.6},
         {.paths = {Blob({{x - 22, -278}, {x + 22, -278}, {x + 16, -254}, {x - 16, -254}}),
                    Oval(x, -284, 22, 24)},
          .color = STONE,
          .depth = 1.4},
         {.paths = {Blob(
              {{x - 27, -288, true}, {x - 16, -310}, {x, -322, true}, {x + 16, -310}, {x + 27, -288, true}})},
          .color = STONE.Dim(0.8)}});
    MossCap(c, x - 8, -252, 38, dice);
    Strand(c, {x - 28, -240}, 150, OAK, dice);
}

static void Gate(Canvas& c) {
    Dice dice(11);
    Ramp(c, Polygon({{-40, -104}, {50, -104}, {190, 0}, {-190, 0}}), {MIST.Alpha(0), "#62786c", "#566c64"});
    for (double side : {-1.0, 1.0}) {  // both wings stand open
        // The foot rises by 3 and x shrinks by 13 from bar to bar, so the wing seems to swing away
        // from the viewer: bar 0 stands at 180, bar 7 at 89 with its foot at -25.
        for (int i = 0; i < 8; ++i) Bar(c, side * (180 - i * 13), -4 - i * 3, -190 - std::sin(i * 0.3) * 22);
        for (double y : {-26.0, -100.0, -170.0})
            Strokes(c, {Polyline({{side * 184, y}, {side * 88, y - 16}})}, {{5, IRON}});
        GatePost(c, side * 222, dice);
    }
    // A parabola with its crown at -286 - above. As y grows downwards, the ends hang lower, by
    // about 60 at x = 184.
    auto arch = [](double x, double above) { return Point{x, -286 - above + x * x / 560}; };
    for (double above : {0.0, 52.0})
        Strokes(c, Bough(arch(-184, above), arch(0, above), arch(184, above), 2, 2), {{4, IRON}});
    const std::string name = "MOSS PARK";
    Strokes(c, {Curve(arch(-168, 26), arch(0, 26), arch(168, 26))}, {{46, IRON.Alpha(0.9)}});
    for (size_t i = 0; i < name.size(); ++i) {
        // Index 4, the space, is the middle of nine characters, so the letters run from -148 to
        // 148; a name of another length needs another middle. Without the cast, i - 4 would wrap
        // round for the first four.
        const Point at = arch((double(i) - 4) * 37, 26);
        // Puts the canvas back after a letter, so that the moves and turns do not add up.
        Saved saved(c);
        cairo_translate(c, at.x, at.y);
        // The slope of x * x / 560 is x / 280, so its arctangent lays a letter along the arch: the
        // last one, at 148, turns by about 28 degrees.
        cairo_rotate(c, std::atan(at.x / 280));
        Painted(c, name.substr(i, 1), 0, -15, 30, GILT);
    }
    Notice(c, {"SHUT", "AT", "DUSK"}, 226, -150, 12, CHALK, NOTICE_GREEN);
}

static void Plan(Canvas& c) {
    Dice dice(2);
    for (double x : {-78.0, 68.0}) Flat(c, Box(x, -196, 10, 196), TIMBER, 2.2);
    Flat(c, Box(-84, -186, 168, 118), TIMBER, 2.6);
    Flat(c, Box(-75, -177, 150, 100), "#88b088", 1.6);
    Flat(c, Blob({{14, -150}, {56, -162}, {66, -130}, {30, -118}}), "#4c8ca8", 1.4);
    Strokes(c, {Curve({-64, -112}, {-30, -150}, {-14, -128}), Curve({-14, -128}, {0, -112}, {22, -120})},
            {{4, CHALK}});
    for (auto [x, y] : {std::pair(-54.0, -160.0), {-14.0, -162.0}, {-34.0, -120.0}, {0.0, -146.0}})
        Flat(c, Oval(x, y, 7), OAK.body);
    Flat(c, Oval(-64, -112, 5), RED, 1.4);
    Painted(c, "YOU ARE LOST", 0, -98, 12, ENAMEL);
    Flat(c, Polygon({{-102, -186}, {-84, -210}, {84, -210}, {102, -186}}), "#3c4c68", 2.6);
    MossCap(c, 10, -208, 60, dice);
}

void AddStation(PictureSheet& sheet) {
    sheet.Add("railings", {184, 180, 2}, Railings);
    sheet.Add("shelter", {460, 372, 0}, Shelter);
    sheet.Add("tunnel", {290, 464, 2}, Tunnel);
    sheet.Add("gate", {290, 352, 2}, Gate);
    sheet.Add("plan", {110, 222, 2}, Plan);
    sheet.Add("signal", {70, 310, 2}, [](Canvas& c) {
        Lattice(c, {0, 0}, {0, -290}, 8, 14, STONE);
        cairo_translate(c, 0, -256);
        // Turns about the pivot set on the mast. A positive angle is clockwise here, so the arm,
        // which reaches left, has its end raised by about 34.
        cairo_rotate(c, 0.5);
        Flat(c, Box(-70, -10, 84, 20), "#b04858", 2.4);
        Flat(c, Box(-56, -9, 10, 18), CHALK);
        Flat(c, Oval(16, 0, 13), IRON, 2);
    });
}

}  // namespace moss_park
