// The real things, in full colour and with shadows: the book's wire, its edge on the desk, eraser and pencil.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/paper_town/PaperTown.h"
#include "bake/stages/paper_town/Pencil.h"

namespace paper_town {

static const Color WOOD = "#f0c890", DESK = "#9a5c34", SHADOW = INK.Alpha(0.2);
// Heights grow downward, so TOP is negative and is turned round where a reach is given.
static const double TOP = -450, BOTTOM = 320;

static void Binding(Canvas& c) {
    // Six boxes, from 70 down to 20 either side, lie on one another. At the edge only one darkens
    // the page, in the middle all six do, about 14 percent together, which makes a soft shadow.
    for (double half = 70; half > 10; half -= 10)
        Flat(c, Box(-half, TOP, 2 * half, BOTTOM - TOP), INK.Alpha(0.025));
    Flat(c, Box(-6, TOP, 12, BOTTOM - TOP), Shade(DESK));
    for (double y = TOP + 20; y < BOTTOM; y += 54) {
        // The holes sit 5 lower on the left and 5 higher on the right, where the slanting wire
        // starts and ends. They come first so that the wire runs into them.
        for (double side : {-1.0, 1.0}) Flat(c, Oval(side * 40, y - side * 5, 9), Shade(DESK), 1.6);
        const Path wire = Curve({-40, y + 5}, {0, y - 14}, {40, y - 5});
        Strokes(c, {Moved(wire, -3, 9)}, {{8, SHADOW}});
        // Three strokes from wide to narrow, dark, grey and white, make the wire look round.
        Strokes(c, {wire}, {{11, INK}, {7, "#a8b0c8"}, {2, "#ffffff"}});
    }
}

// From the page's edge on, with its lower corner turned up.
static void Desk(Canvas& c) {
    // Here x 0 is the page's edge. The slanting cut from (0, 170) to (-130, BOTTOM) is where the
    // corner is folded away, and the turned-up flap below uses the same two points; they have to
    // move together.
    const Path top = Polygon({{0, TOP}, {260, TOP}, {260, BOTTOM}, {-130, BOTTOM}, {0, 170}});
    Dice dice(6);
    Flat(c, top, DESK);
    Clipped(c, top, [&] {
        for (double y = TOP; y < BOTTOM; y += dice.Between(12, 34))
            Strokes(c, {Curve({-140, y}, {60, y + dice.Between(-12, 12)}, {270, y})},
                    {{dice.Between(1.5, 4), INK.Alpha(0.16)}});
        Flat(c, Box(0, TOP, 40, BOTTOM - TOP), SHADOW);
        // The layers go from the widest to the narrowest, each covering all but a strip of the one
        // before: shadow to 40, cover to 26, pages to 14 and 7. The clip keeps them off the page
        // itself.
        Flat(c, Box(-200, TOP, 226, BOTTOM - TOP), "#4a7cc8", 2.4);
        for (double page : {14.0, 7.0})
            Flat(c, Box(-200, TOP, 200 + page, BOTTOM - TOP), Mix(PAPER, INK, page / 100), 1.2);
    });
    const Path corner =
        Blob({{0, 170, true}, {-130, BOTTOM, true}, {-126, 240}, {-140, 176, true}, {-70, 184}});
    Flat(c, Moved(corner, -8, -6), SHADOW);
    Flat(c, corner, "#fffdf4", 2);
    // The edge's line stops at 170, where the fold begins.
    Strokes(c, {Polyline({{0, TOP}, {0, 170}})}, {{2, INK}});
}

// It rubs to and fro as it goes, looking left.
static void Eraser(Canvas& c, double turn) {
    const double rub = Swing(turn);
    // Six even steps of turn give the seeds 0 to 5, so the crumbs are thrown anew in each picture.
    Dice dice(unsigned(turn * 6));
    // The pale trail and the crumbs lie to the right, behind the eraser as it goes left. The trail
    // ends at 230, just within the reach of 234.
    Ramp(c, Polygon({{60, -22}, {230, -8}, {230, 2}, {60, 12}}), {Color(1, 1, 1, 0.8), Color(1, 1, 1, 0.5)});
    Flat(c, Oval(0, 0, 116, 14), SHADOW);
    for (int i = 0; i < 9; ++i) {
        const Point at{dice.Between(96, 210), -dice.Between(0, 56)};
        Flat(c, Capsule(at, {at.x + 10, at.y + dice.Between(-6, 6)}, 3.4, 2.4), "#f08ca0", 1.4);
    }
    // Both the slide and the tilt come from rub, and the body's corners and the word are placed
    // through this bone so that they move together. The shadow stays still.
    const Bone at({rub * 9, 0}, rub * 2.5);
    DrawParts(
        c, {{.paths = {Polygon({at.At(-78, -66), at.At(-60, -88), at.At(124, -88), at.At(108, -66)})},
             .color = "#ffc0cc",
             .details = {{Polygon({at.At(30, -60), at.At(56, -92), at.At(130, -92), at.At(130, -60)}),
                          "#9cc4f8"}},
             .depth = 0},
            {.paths = {Polygon({at.At(-112, 0), at.At(-78, -66), at.At(108, -66), at.At(124, -88),
                                at.At(96, -22), at.At(76, 0)})},
             .color = "#f4788e",
             .details = {{Polygon({at.At(0, 4), at.At(36, -68), at.At(130, -92), at.At(130, 4)}), "#5a8ce0"}},
             .depth = 1.4}});
    const Point word = at.At(-38, -42);
    Painted(c, "OOPS", word.x, word.y, 21, "#a02c4c", 0.3);
}

// The tip is the point that touches the paper, and the rest is laid out from there along a bone
// turned by 32 degrees. The shadow runs to 640 sideways, which is why the picture's reach is 644.
static void DrawPencil(cairo_t* c, Point tip) {
    const Bone at(tip, 32);
    // A strip along the shaft. It starts at 76 while the wooden cone ends at 78, so the two
    // overlap and no gap shows.
    auto band = [&](double left, double right) {
        return Polygon({at.At(left, -76), at.At(left, -640), at.At(right, -640), at.At(right, -76)});
    };
    Flat(c,
         Polygon({tip,
                  {tip.x + 90, tip.y - 12},
                  {tip.x + 640, tip.y - 230},
                  {tip.x + 640, tip.y - 180},
                  {tip.x + 90, tip.y + 6}}),
         INK.Alpha(0.1));
    DrawParts(c, {{.paths = {Polygon({tip, at.At(-25, -78), at.At(25, -78)})},
                   .color = WOOD,
                   .details = {{Oval(tip.x, tip.y, 27), GRAPHITE}}},
                  {.paths = {band(-25, 25)},
                   .color = "#ffc42e",
                   .details = {{band(-9, 9), "#302c38"}},
                   .depth = 0.8}});
}

// The way out, around the middle of its sill. The pencil goes once round it.
static const std::vector<Point> DOOR = {{-66, 0},   {-70, -110}, {-64, -226}, {0, -232},
                                        {68, -224}, {70, -110},  {66, 0}};

// Draws the line as far as it has come, taking equal time for each of the six pieces, whatever
// their length. At 0.25 reached is 1.5, so the tip is halfway along the second piece, at (-67,
// -168).
static void DrawDoor(Canvas& c, double done) {
    const double reached = done * double(DOOR.size() - 1);
    // At done 1 reached is 6, the last corner, which has no next one. Held at 5, the rest becomes
    // 1 and the tip lands on the end.
    const size_t corner = std::min(size_t(reached), DOOR.size() - 2);
    const Point tip{std::lerp(DOOR[corner].x, DOOR[corner + 1].x, reached - double(corner)),
                    std::lerp(DOOR[corner].y, DOOR[corner + 1].y, reached - double(corner))};
    std::vector<Point> line(DOOR.begin(), DOOR.begin() + long(corner) + 1);
    line.push_back(tip);
    // The seed is the same each time, and the tremble depends on the distance along the line, so
    // what is already drawn stays still while the line grows.
    Pencil(c, 1).Line(line, 4.5);
    Roughen(c);
}

// The night of the real city lies behind it.
static void OpenDoor(Canvas& c) {
    Pencil pencil(c, 1);
    Dice dice(2);
    // The open leaf hangs on the right jamb, from DOOR[4] down to DOOR[6].
    pencil.Shape(Polygon({DOOR[4], {128, -246}, {130, 26}, DOOR[6]}), CRAYON_ORANGE);
    pencil.Write("EXIT", 0, -280, 30);
    Roughen(c);
    // Painted after Roughen so that the night stays smooth and solid, without the paper's grain.
    // The frame's line comes last to cover its rim.
    Ramp(c, Polygon(DOOR), {"#1c1048", "#6a2c8c", "#ff5db1"});
    for (int i = 0; i < 14; ++i)
        Flat(c, Star(dice.Between(-54, 54), -dice.Between(70, 214), 4, 4, 0, 0.35), CREAM);
    // Six blocks 22 wide stand side by side from -64 to 68. The negative height makes them rise
    // from y -2.
    for (double x = -64; x < 60; x += 22) Flat(c, Box(x, -2, 22, -dice.Between(30, 80)), "#241050");
    pencil.Line(DOOR, 4.5);
}

static void Shaving(Canvas& c, double turn) {
    // Falls 790 in all and sways 40 to either side twice on the way. The tilt, up to 1 radian, is
    // a quarter of a sway apart: at turn 0.125 it is furthest right and level. Moving before
    // turning keeps the sway horizontal.
    cairo_translate(c, 40 * std::sin(turn * 4 * PI), turn * 790);
    cairo_rotate(c, std::cos(turn * 4 * PI));
    Flat(c, Blob({{0, 14, true}, {-34, -6, true}, {-18, -22}, {0, -27}, {18, -22}, {34, -6, true}}),
         "#ffc42e", 2.2);
    Flat(c, Blob({{0, 14, true}, {-28, -3, true}, {0, -20}, {28, -3, true}}), WOOD, 1.4);
}

void AddStationery(PictureSheet& sheet) {
    sheet.Add("binding", {74, int(-TOP), int(BOTTOM)}, Binding);
    sheet.Add("desk", {262, int(-TOP), int(BOTTOM)}, Desk);
    sheet.AddLoop("eraser", 18, 6, {234, 104, 22}, Eraser);
    sheet.AddLoop("eraser_warning", 30, 4, {110, 100, 100}, [](Canvas& c, double turn) {
        // The sign changes its look halfway through, so it blinks once in each loop.
        WarningSign(c, turn < 0.5, -1);
        Flat(c, Polygon({{-26, 28}, {-14, 6}, {24, 6}, {12, 28}}), INK);
    });
    sheet.Add("pencil", {644, 570, 10}, [](Canvas& c) { DrawPencil(c, {0, 0}); });
    // Runs once, as the door is drawn a single time; door_open has the same corners and can take
    // its place.
    sheet.AddOnce("door_drawn", 15, 19, {80, 242, 8}, DrawDoor);
    sheet.Add("door_open", {140, 290, 34}, OpenDoor);
    sheet.AddLoop("shaving", 24, 84, {84, 44, 830}, Shaving);
}

}  // namespace paper_town
