// The night line that stops at the park's gate, looking left. A carriage is 600 long and stands on its rail;
// its passengers stand between its inside and its side, behind the doors.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/setpieces/SetPieces.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"

namespace {

const Color WINE = "#a82c48", IVORY = "#f0e2c0", BRASS = "#e0b050", ROOF = "#4a4a68", SHADOW = "#4a2444";
const std::vector<Color> LAMPLIGHT = {"#fff0b8", "#f0b060"};
const double HALF = 294, TOP = -292, FLOOR = -28, WAIST = -124;
const double DOOR_X = 150, DOOR_HALF = 72, DOOR_TOP = -270;

// Carriage cuts this shape out, and Inside and Doors clip themselves to it. The three pictures
// have the same reach as well, so they fit when laid over one another.
Path Doorway(double x) { return Box(x - DOOR_HALF, DOOR_TOP, 2 * DOOR_HALF, FLOOR - DOOR_TOP); }

void Glazed(cairo_t* c, const Path& glass, const Painting& inside) {
    const Extent area = ExtentOf(glass);
    Ramp(c, glass, LAMPLIGHT);
    // People and the gleam may reach past the glass: the clip holds them in, and the frame, drawn
    // last, covers the cut.
    Clipped(c, glass, [&] {
        inside();
        Flat(c,
             Polygon({{area.left + 30, area.top},
                      {area.left + 48, area.top},
                      {area.left + 6, area.bottom},
                      {area.left - 12, area.bottom}}),
             Color(1, 1, 1, 0.25));
    });
    Strokes(c, {glass}, {{7, INK}, {3, BRASS}});
}

void Side(cairo_t* c, const Path& shape) {
    Flat(c, shape, WINE, OUTER);
    Clipped(c, shape, [&] {
        // The bands reach 400 to either side, further than both bodies, so that carriage and cab
        // get them at the same heights and the clip gives them their shape.
        Ramp(c, Box(-400, TOP, 800, WAIST - TOP), {Shade(IVORY), IVORY, IVORY, IVORY});
        Ramp(c, Box(-400, WAIST, 800, 110), {WINE, WINE, Shade(WINE)});
        Flat(c, Box(-400, WAIST - 4, 800, 8), BRASS, 1.8);
        Flat(c, Box(-400, TOP - 20, 800, 34), ROOF, 2.4);
        Flat(c, Box(-400, TOP + 1, 800, 3), "#a8d8c8");  // the moon on its roof
    });
    // Drawn again, since the bands have covered the inner half of the first outline.
    Strokes(c, {shape}, {{OUTER, INK}});
}

void Wheel(cairo_t* c, double x) {
    Flat(c, Oval(x, -24, 24), "#3a3a58", OUTER);
    Flat(c, Oval(x, -24, 16), "#8a90b0", 1.8);
}

void Carriage(Canvas& c) {
    // 604 wide: with carriages 600 apart, the bellows overlap by 4 and close the gap of 12 between
    // the sides.
    Flat(c, Box(-HALF - 8, -262, 2 * HALF + 16, 222), "#2c2440", 2);  // the bellows
    // The wheels come before the side, which ends at -18 and hides their upper part.
    for (double x : {-258.0, -34.0, 34.0, 258.0}) Wheel(c, x);
    Side(c, RoundBox(-HALF, TOP, 2 * HALF, -TOP - 18, 16));
    Glazed(c, RoundBox(-62, -254, 124, 110, 12), [&] {
        Person(c, -24, -30, 206, SHADOW, 0);
        Person(c, 34, -24, 190, SHADOW, 2);
    });
    for (double x : {-280.0, 238.0}) Glazed(c, RoundBox(x, -254, 42, 110, 10), [] {});
    Painted(c, "NIGHT", 0, -106, 22, BRASS);
    Painted(c, "LINE", 0, -76, 22, BRASS);
    Inked(c, "NIP", 258, -98, 26, LIME);
    for (double x : {-DOOR_X, DOOR_X}) {
        Strokes(c, {Doorway(x)}, {{14, INK}, {9, BRASS}});
        Flat(c, RoundBox(x - DOOR_HALF - 8, FLOOR, 2 * DOOR_HALF + 16, 12, 3), "#8a90b0", 2.4);
        // CLEAR removes the paint, the inner half of the door's frame included, so that the layers
        // behind show through; the colour given doesn't matter. The hole comes after all that
        // touches the doorway. Saved puts the operator back at the end of each pass, or the next
        // door's frame would be erased instead of painted.
        Saved saved(c);
        cairo_set_operator(c, CAIRO_OPERATOR_CLEAR);
        Flat(c, Doorway(x), INK);
    }
}

void Inside(Canvas& c) {
    for (double x : {-DOOR_X, DOOR_X}) {
        Ramp(c, Doorway(x), {"#ffe8a8", "#d89858", "#a86040"});
        // The bench is 160 wide in a doorway of 144: cut by the clip, it seems to go on behind the
        // wall.
        Clipped(c, Doorway(x), [&] {
            Flat(c, RoundBox(x - 52, -236, 104, 84, 10), "#1c3c44", 2.4);
            Flat(c, RoundBox(x - 80, -124, 160, 44, 10), "#3a8070", 2);
            Flat(c, Box(x - 80, -48, 160, 22), "#6a4038", 1.6);
            for (double strap : {-36.0, 36.0})
                Strokes(c, {Polyline({{x + strap, DOOR_TOP}, {x + strap, -250}}), Oval(x + strap, -241, 9)},
                        {{3.4, SHADOW}});
        });
    }
}

void Doors(Canvas& c, double open) {
    // A leaf slides by 68 of its 72, so that a rim of 4 still shows at either side when the doors
    // are open. The clip hides the rest, as if it went into the wall.
    const double slid = EaseInOut(open) * (DOOR_HALF - 4);
    for (double x : {-DOOR_X, DOOR_X})
        Clipped(c, Doorway(x), [&] {
            for (double left : {x - DOOR_HALF - slid, x + slid}) {
                Flat(c, Box(left, DOOR_TOP, DOOR_HALF, FLOOR - DOOR_TOP), WINE.Dim(0.85), 2.6);
                Glazed(c, RoundBox(left + 14, -250, DOOR_HALF - 28, 118, 14), [] {});
                Flat(c, RoundBox(left + 14, -108, DOOR_HALF - 28, 60, 5), Shade(WINE), 1.6);
            }
        });
}

// Its back is at x 0.
void Cab(Canvas& c) {
    // Beam and glow go first and MakeLight right after them, while the cab's solid parts aren't on
    // the canvas yet.
    Headlight(c, {-196, -104}, 36, {-470, -150}, 160, 0.34);
    Glow(c, -220, -86, 120, 70, CREAM.Alpha(0.8));
    MakeLight(c);
    Wheel(c, -70);
    Flat(c, Polygon({{-150, -44}, {-194, -44}, {-226, -4}, {-150, -4}}), ROOF, OUTER);
    Side(c, Blob({{-4, -18, true},
                  {-190, -18, true},
                  {-198, -130},
                  {-166, -256},
                  {-110, TOP, true},
                  {-4, TOP, true}}));
    Glazed(c,
           Blob({{-34, -144, true}, {-176, -144, true}, {-150, -236}, {-118, -254, true}, {-34, -254, true}}),
           [&] { Person(c, -92, -34, 200, SHADOW, 2); });
    Flat(c, Oval(-192, -86, 13, 19), "#fffbe0", 2.8);
    Flat(c, Oval(-84, -72, 28), IVORY, 2.4);
    Painted(c, "13", -84, -85, 26, WINE);
}

void Rails(Canvas& c) {
    // 301 wide, so pieces set 300 apart overlap by one pixel. Six sleepers at steps of 50 fill the
    // 300, and their spacing goes on across the seam.
    Flat(c, Box(-150, -14, 301, 24), "#2a3040");
    for (double x = -140; x < 150; x += 50)
        Flat(c, Polygon({{x + 6, -14}, {x + 28, -14}, {x + 22, 9}, {x, 9}}), "#54443c", 1.4);
    for (double y : {-11.0, 0.0}) {
        Flat(c, Box(-150, y, 301, 5), "#5a6484");
        Flat(c, Box(-150, y, 301, 1.8), "#c0e8dc");
    }
}

}  // namespace

void BakeTrain(const std::filesystem::path& output) {
    const PictureSheet::Reach reach{310, 304, 12};
    PictureSheet sheet;
    sheet.Add("carriage", reach, Carriage);
    sheet.Add("inside", reach, Inside);
    sheet.Add("cab", {474, 304, 14}, Cab);
    sheet.Add("rails", {152, 16, 12}, Rails);
    std::vector<int> doors;
    // The eighth drawing gets exactly 1, fully open. Closing plays the same drawings backwards.
    for (int i = 0; i < 8; ++i)
        doors.push_back(
            sheet.Add("doors_" + std::to_string(i), reach, [i](Canvas& c) { Doors(c, i / 7.0); }));
    sheet.AddClip("doors_open", 18, doors, SheetClip::Wrap::Once);
    sheet.AddClip("doors_close", 18, {doors.rbegin(), doors.rend()}, SheetClip::Wrap::Once);
    sheet.Write(output);
}
