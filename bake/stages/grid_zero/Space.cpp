// The dark in the machine, its screen from behind, and the grid that one walks on.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/grid_zero/GridZero.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"

namespace grid_zero {

// A tile is made two pixels wider than its step of 960, which lets the next copy overlap it
// without a gap. What is drawn has to repeat over TILE: the mountains' step of 80 and the grid's
// 96 both divide it evenly.
static const int TILE = 960, TILE_OVERLAP = 2;

// Somebody out there has his nose on the glass. The writing is for him, so it is the wrong way round.
static void ScreenFromBehind(Canvas& c) {
    const double side = c.Width() / 2.0, up = c.Height();
    Dice dice(70);
    Ramp(c, Box(-side, -up, 2 * side, up), {VOID, "#0a0620", "#1c0a38", "#0a0620"});
    for (int i = 0; i < 130; ++i)
        Flat(c, Box(std::round(dice.Between(-side, side)), std::round(dice.Between(-up, -120)), 3, 3),
             dice.Pick<Color>({CYAN, MAGENTA, CREAM}).Alpha(dice.Between(0.2, 0.8)));
    const Path glass = RoundBox(-330, -440, 660, 330, 60);
    Ramp(c, glass, {"#0c1c44", "#2a1458"});
    Clipped(c, glass, [&] {
        const Color face = "#3c3480";
        Flat(c, Oval(0, -200, 170, 180), face);
        for (double x : {-176.0, 176.0}) Flat(c, Oval(x, -220, 26, 38), face);
        Flat(c,
             Blob({{-176, -318, true},
                   {-110, -410},
                   {110, -410},
                   {176, -318, true},
                   {290, -300, true},
                   {150, -296}}),
             "#58287c");
        // Both pupils sit 4 to the left and 14 below the middle of their eye, so the two look the
        // same way.
        for (double x : {-68.0, 68.0}) {
            Flat(c, Oval(x, -250, 42, 36), "#7a80c8");
            Flat(c, Oval(x - 4, -236, 18), "#14103c");
            Flat(c, Box(x - 12, -246, 9, 9), CYAN.Alpha(0.7));
        }
        Flat(c, Oval(0, -196, 34, 24), "#5448a0");
        Flat(c, Oval(0, -140, 26, 18), "#14103c");
        for (double y = -440; y < -100; y += 6) Flat(c, Box(-330, y, 660, 2.4), VOID.Alpha(0.45));
    });
    Neon(c, {glass}, BLUE, 3);
    // Mirrors places as well as letters from here on: 1UP, given at -250, lands at 250. Nothing in
    // this function undoes it, so whatever must not be mirrored belongs above this line.
    cairo_scale(c, -1, 1);
    Glowing(c, "1UP", -250, -280, 22, MAGENTA.Alpha(0.7));
    Glowing(c, "HI 9999", 250, -250, 16, CYAN.Alpha(0.7));
}

// The heights are all thrown before anything is drawn, since the slope over the left edge already
// needs the last one. PEAKS has to stay even: low and tall alternate by index, and at the seam the
// tall last peak meets the low first one.
static void Mountains(Canvas& c) {
    const int PEAKS = 12;
    const double step = double(TILE) / PEAKS;
    Dice dice(71);
    std::vector<double> heights;
    for (int i = 0; i < PEAKS; ++i) heights.push_back(i % 2 ? dice.Between(90, 170) : dice.Between(40, 76));
    // Goes one slope beyond each end, so that lines and glow from over the edge are there too.
    // Adding PEAKS before the cast keeps the index from going below zero: i = -1 gives 11, i = 12
    // gives 0.
    for (int i = -1; i <= PEAKS; ++i) {
        const Point from{i * step, -heights[size_t(i + PEAKS) % PEAKS]},
            to{from.x + step, -heights[size_t(i + 1) % PEAKS]};
        // A pixel wider than the slope, or a hairline could show between neighbouring fills.
        Ramp(c, Polygon({from, {to.x + 1, to.y}, {to.x + 1, 0}, {from.x, 0}}), {"#0e0826", "#0e0826"});
        Strokes(c,
                {Polyline({from, {from.x + step / 2, 0}, to}), Polyline({from, {from.x, 0}}),
                 Polyline({{from.x, from.y / 2}, {to.x, to.y / 2}})},
                {{1.4, MAGENTA.Alpha(0.3)}});
        Strokes(c, {Polyline({from, to})}, {{7, MAGENTA.Alpha(0.12)}, {2, MAGENTA.Alpha(0.8)}});
    }
    Ramp(c, Box(0, -60, TILE, 60), {MAGENTA.Alpha(0), MAGENTA.Alpha(0.22)});
}

// The dice are seeded in here, so the cyan and the green grid light up the same cells and differ
// in colour alone.
static void Grid(Canvas& c, const Color& light) {
    const double width = c.Width(), depth = c.Height();
    Ramp(c, Box(0, 0, width, depth), {Mix(VOID, light, 0.16), Mix(VOID, light, 0.05), VOID});
    Dice dice(72);
    std::vector<Path> lines;
    for (double y = 0, deep = 20; y < depth; y += deep, deep *= 1.3) {
        lines.push_back(Polyline({{-10, y}, {width + 10, y}}));
        // Lit cells keep clear of the tile's edges. Across shifts them left, by some 84 at the
        // foot of a floor 324 deep, so the first column starts at 96, and the last ends at 960.
        for (double x = 96; x < TILE - 90; x += 96)
            if (dice.Chance(0.14)) Flat(c, Across(x, 96, y, y + deep), light.Alpha(0.09));
    }
    for (double x = 0; x < width + 120; x += 96)
        lines.push_back(Polyline({{x, 0}, {x - depth * LEAN, depth}}));
    Strokes(c, lines, {{9, light.Alpha(0.06)}, {1.8, light.Alpha(0.42)}});
    Neon(c, {Polyline({{-20, 2}, {width + 20, 2}})}, light, 4);
}

// The tracks of the board, behind everything that stands on it.
static void Tracks(Canvas& c) {
    Dice dice(73);
    for (double x = 30; x < TILE - 90; x += dice.Between(26, 60)) {
        // The bend climbs as far as it goes aside, which makes it 45 degrees. The highest pad
        // reaches 120 + 46 + 90 + 12 = 268, within the 280 that AddSpace gives.
        const double bend = -dice.Between(30, 120), aside = dice.Pick<double>({-26, 26, 46}),
                     top = bend - std::abs(aside) - dice.Between(10, 90);
        Strokes(c,
                {Polyline({{x, 0}, {x, bend}, {x + aside, bend - std::abs(aside)}, {x + aside, top}}),
                 Oval(x + aside, top - 6, 6)},
                {{7, VOID}, {2.4, Mix(VOID, BLUE, 0.7)}});
    }
}

void AddSpace(PictureSheet& sheet) {
    sheet.Add("screen", {VIEW_SIDE, 490, 0}, ScreenFromBehind);
    auto addTile = [&](const std::string& name, int up, int down, const PictureSheet::Draw& draw) {
        Canvas tile(TILE + TILE_OVERLAP, up + down, 0, up);
        draw(tile);
        sheet.Add(name, tile);
    };
    addTile("mountains", 180, 0, Mountains);
    addTile("tracks", 280, 0, Tracks);
    addTile("grid", 0, int(FLOOR_DEPTH) + 30, [](Canvas& c) { Grid(c, CYAN); });
    addTile("green_grid", 0, int(FLOOR_DEPTH) + 30, [](Canvas& c) { Grid(c, GREEN); });
    // The strength is zero at both ends of the run, so nobody sees the light jump back to -200.
    // Four fainter glows follow the first at steps of 12.
    sheet.AddLoop("pulse", 20, 16, {250, 20, 20}, [](Canvas& c, double turn) {
        const double x = -200 + turn * 420, strength = std::sin(turn * PI);
        for (int i = 0; i < 5; ++i)
            Glow(c, x - i * 12, 0, 24, 9, Color(1, 1, 1, strength * (0.6 - i * 0.12)));
        MakeLight(c);
    });
}

}  // namespace grid_zero
