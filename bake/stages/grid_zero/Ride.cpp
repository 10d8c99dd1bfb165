// The ride along the machine's main line: the platform, what flies past it, and the blocks that come against
// it.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/grid_zero/GridZero.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"

namespace grid_zero {

static const int PLATFORM_HALF = VIEW_SIDE;

// The grid rushes by behind it and below its front edge.
static void Platform(Canvas& c) {
    // The deck is drawn 20 wider than the picture on each side, so the ends of its glowing edges
    // stay out of sight.
    const double BACK = 16, FRONT = 278, side = PLATFORM_HALF + 20;
    Ramp(c, Box(-side, BACK, 2 * side, FRONT - BACK), {"#241040", "#160a2c", "#0e0620"});
    // The seams slant on their way to the front, so the loop goes on for another 100 past the edge
    // to keep the corner from staying bare.
    for (double x = -side; x < side + 100; x += 233)
        Strokes(c, {Polyline({{x, BACK}, {x - (FRONT - BACK) * LEAN, FRONT}})}, {{2, MAGENTA.Alpha(0.25)}});
    for (double x = -560; x < side; x += 233)
        Flat(c, Polygon({{x, 96}, {x + 40, 96}, {x + 84, 144}, {x + 14, 200}, {x - 28, 200}, {x + 42, 144}}),
             MAGENTA.Alpha(0.12));
    for (double y : {BACK, FRONT}) Neon(c, {Polyline({{-side, y}, {side, y}})}, MAGENTA, 4);
    for (double x = -side; x < side; x += 117) {
        Wire(c, Polyline({{x, BACK}, {x, BACK - 36}}), MAGENTA, 2.4);
        Glow(c, x, BACK - 40, 18, 18, YELLOW);
    }
}

// The ground below the horizon; its lines stand upright, so that a tile can follow the last.
static void Rush(Canvas& c) {
    const double width = c.Width();
    Ramp(c, Box(0, -110, width, 440), {"#0c3050", "#061428", VOID, "#061428"});
    std::vector<Path> lines;
    // The gaps widen from 10 to 40 on the way down from the horizon, which makes the ground look
    // flat and deep. None of the lines falls between 4 and 300, the band that holds the platform's
    // deck from 16 to 278.
    for (double y : {-110.0, -100.0, -86.0, -66.0, -36.0, 4.0, 300.0})
        lines.push_back(Polyline({{-10, y}, {width + 10, y}}));
    Strokes(c, lines, {{1.8, CYAN.Alpha(0.55)}});
    Dice dice(74);
    for (int i = 0; i < 26; ++i) {
        // Every fifth streak goes below the platform's front edge, the others above its back.
        // Nearer ones are longer and thicker: at -100 a streak is 36 to 46 long, at 10 it is 102
        // to 222.
        const double y = i % 5 ? dice.Between(-104, 10) : dice.Between(284, 296),
                     length = 30 + std::min(y + 110, 130.0) * dice.Between(0.6, 1.6);
        // The shift leaves at least 10 free at both ends, so no streak is cut where one tile meets
        // the next.
        Neon(c, {Moved(Polyline({{0, y}, {length, y}}), dice.Between(10, width - length - 10), 0)},
             i % 3 ? CYAN : CREAM, 1.2 + std::min(y + 110, 130.0) / 70);
    }
}

static void Tower(Canvas& c, int kind) {
    // The kind is used as an index without a check, so it must be from 0 to 3.
    const Color light = std::array{CYAN, GREEN, YELLOW, ORANGE}[size_t(kind)];
    if (kind == 0) {
        // Three storeys, 160, 116 and 72 wide. They are 90 high but rise by 76, so each covers the
        // top edge of the one below.
        for (int i = 0; i < 3; ++i) Wire(c, Box(-80 + i * 22, -90 - i * 76, 160 - i * 44, 90), light, 2.4);
    } else if (kind == 1) {
        Wire(c, Polygon({{-130, 0}, {0, -210}, {130, 0}}), light, 2.4);
        Neon(c, {Polyline({{0, -210}, {44, 0}}), Polyline({{-65, -105}, {22, -100}, {65, -105}})}, light,
             1.8);
    } else if (kind == 2) {
        Wire(c, Box(-6, -130, 12, 130), BLUE, 2);
        Wire(c, RoundBox(-120, -210, 240, 80, 8), light, 2.4);
        Glowing(c, "NO BRAKES", 0, -184, 27, light);
    } else {
        Wire(c, Polyline({{0, 0}, {0, -90}}), BLUE);
        Wire(c, Oval(0, -166, 76), light, 2.4);
        Neon(c, {Oval(0, -166, 32, 76), Oval(0, -166, 76, 26)}, light, 1.6);
    }
}

// Cells are counted from its nose, which looks left.
static void Block(Canvas& c, const std::vector<Point>& cells, const Color& light, double turn) {
    const double SIZE = 56, DEEP = 18;
    Glow(c, 0, 0, 150, 30, light.Alpha(0.6));
    // The streaks trail to the right, behind a block that travels nose first to the left. They
    // start at 104, clear of its three cells, which end at 84, and the offset of 0.4 keeps them
    // from stretching in step.
    for (int i = 0; i < 4; ++i) {
        const double y = -14 - i * 26, length = 70 + 50 * Swing(turn + i * 0.4);
        Neon(c, {Polyline({{104, y}, {104 + length, y}})}, light, 2.4);
    }
    MakeLight(c);
    // All the sides are drawn before all the faces, or the side of one cell would lie across the
    // face of its neighbour. Cell (2, 1) has its corner at x = -84 + 112 = 28 and y = -56 - 56 =
    // -112.
    for (const Point& cell : cells) {
        const double x = -84 + cell.x * SIZE, y = -SIZE - cell.y * SIZE;
        Flat(c,
             Polygon({{x, y},
                      {x + 10, y - DEEP},
                      {x + SIZE + 10, y - DEEP},
                      {x + SIZE + 10, y + SIZE - DEEP},
                      {x + SIZE, y + SIZE},
                      {x, y + SIZE}}),
             Mix(light, VOID, 0.55), 2.4);
    }
    for (const Point& cell : cells) {
        const double x = -84 + cell.x * SIZE, y = -SIZE - cell.y * SIZE;
        Flat(c, Box(x, y, SIZE, SIZE), light, 2.4);
        // The inner frame is brighter for the first half of the loop than for the second, which
        // makes the block pulse.
        Strokes(c, {Box(x + 9, y + 9, SIZE - 18, SIZE - 18)},
                {{3, Mix(light, "#ffffff", turn < 0.5 ? 0.8 : 0.45)}});
    }
    // Two eyes on the first cell, the nose. The test on x picks the left one and mirrors the
    // slant, so both inner corners are low and the block scowls.
    for (double x : {-68.0, -46.0})
        Flat(c,
             Polygon({{x - 7, x < -50 ? -42.0 : -35.0},
                      {x + 7, x < -50 ? -35.0 : -42.0},
                      {x + 7, -22},
                      {x - 7, -22}}),
             VOID);
}

static void BlockWarning(Canvas& c, double turn) {
    const Color light = turn < 0.5 ? YELLOW : Color("#ff3a4a");
    Wire(c, RoundBox(-36, -36, 72, 72, 6), light, 5);
    Glowing(c, "!", 0, -22, 44, light);
    // The chevrons point left, the way the blocks look.
    for (double x : {-56.0, -78.0}) Neon(c, {Polyline({{x, -18}, {x - 14, 0}, {x, 18}})}, light, 5);
}

void AddRide(PictureSheet& sheet) {
    sheet.Add("platform", {PLATFORM_HALF, 46, 298}, Platform);
    // Unlike the pictures around it, this tile has its origin at its left edge, so Rush can lay
    // things out from 0 to the full width. The 110 above the origin is the horizon in Rush.
    Canvas rush(962, 440, 0, 110);
    Rush(rush);
    sheet.Add("rush", rush);
    // One size serves all four kinds: the pyramid is the widest at 130 to a side, and the tallest
    // reach 242.
    for (int kind = 0; kind < 4; ++kind)
        sheet.Add("tower_" + std::to_string(kind), {146, 262, 12}, [&](Canvas& c) { Tower(c, kind); });

    // Cells are listed as column and row, with row 0 on the ground. A third row would not fit
    // under the 140 given below, as two rows with their top side already reach 130.
    const std::tuple<const char*, std::vector<Point>, Color> blocks[] = {
        {"block_row", {{0, 0}, {1, 0}, {2, 0}}, "#ff5a4a"},
        {"block_step", {{0, 0}, {1, 0}, {2, 0}, {2, 1}}, ORANGE},
        {"block_hump", {{0, 0}, {1, 0}, {2, 0}, {1, 1}}, YELLOW},
    };
    for (const auto& block : blocks)
        sheet.AddLoop(std::get<0>(block), 12, 4, {240, 140, 32}, [&](Canvas& c, double turn) {
            Block(c, std::get<1>(block), std::get<2>(block), turn);
        });
    sheet.AddLoop("block_warning", 30, 8, {116, 60, 60}, BlockWarning);
}

}  // namespace grid_zero
