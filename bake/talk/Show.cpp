/*
 * Draws what announces a boss and a cleared stage, and writes it as one picture sheet. BakeShow
 * hands the sheet a drawing function for each picture or loop, and DrawBand serves two of them
 * with other heights, slopes and colours. Shapes are laid out around the origin and painted back
 * to front, so the order of calls decides what covers what.
 */
#include "bake/talk/Show.h"

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

constexpr int WIDTH = 1320;  // a little more than the screen

// A slanted band across the screen, with lines that rush along it.
static void DrawBand(cairo_t* c, double height, double rise, const Color& dark, const Color& light,
                     const Color& edge) {
    const double side = WIDTH / 2.0 + 20, half = height / 2;
    // A shear, not a turn: y becomes y - x * rise / WIDTH, so upright edges stay upright and the
    // right end is higher. With a rise of 70 the ends move by 35, and the band of 380 reaches 225
    // from the middle of a picture 500 high.
    cairo_matrix_t slant{1, -rise / WIDTH, 0, 1, 0, 0};
    cairo_transform(c, &slant);
    const Path band = Box(-side, -half, 2 * side, height);
    // The mixed colour takes dark's alpha again, so that a translucent band is equally translucent
    // across its height.
    Ramp(c, band, {dark, Mix(dark, light, 0.45).Alpha(dark.a), dark});
    Clipped(c, band, [&] {
        Dice dice(11);
        for (int i = 0; i < height / 6; ++i) {
            const double x = dice.Between(-side, side), y = dice.Between(-half, half);
            const double length = dice.Between(90, 380), thick = dice.Between(1, 5);
            Flat(c, Polygon({{x - length, y}, {x, y - thick}, {x + length / 5, y}, {x, y + thick}}),
                 light.Alpha(dice.Between(0.12, 0.45)));
        }
        for (int row = 0; row < 6; ++row)
            for (double x = -side + row % 2 * 7; x < side; x += 14)
                for (double y : {-half + row * 8, half - row * 8})
                    Flat(c, Oval(x, y, 5.4 - row * 0.85), INK.Alpha(0.55));
    });
    for (double y : {-half, half})
        Strokes(c, {Polyline({{-side, y}, {side, y}})},
                {{24, edge.Alpha(0.2)}, {14, INK}, {6, edge}, {2, CREAM}});
}

// One repeat of the bar, whose stripes march; the anchor is in the middle of its height.
static void DrawBar(cairo_t* c, double share) {
    Flat(c, Box(-40, -80, 80, 160), "#0d0820");
    const Path ribbon = Box(-40, 52, 80, 20);
    Flat(c, ribbon, AMBER);
    Clipped(c, ribbon, [&] {
        // The stripes are 48 apart and share moves them by 48, so 1 looks like 0 and the loop
        // closes. The start at -96 keeps the left side filled: at 0.5 the first stripe stands at
        // -72 and still reaches -28.
        for (double x = -96 + share * 48; x < 60; x += 48)
            Flat(c, Polygon({{x + 20, 52}, {x + 44, 52}, {x + 24, 72}, {x, 72}}), "#24123f");
    });
    Flat(c, Box(-40, 74, 80, 3), RED);
}

// The name stands on it.
static void DrawSlab(cairo_t* c) {
    auto slab = [](double x, double y, double width, double height) {
        const double lean = height * 0.14;
        return Polygon(
            {{x + lean, y}, {x + width + lean, y}, {x + width - lean, y + height}, {x - lean, y + height}});
    };
    DrawParts(c, {{{slab(-300, -38, 620, 108)}, PINK, {}, 1, INNER, 0}});
    // The fill follows the strokes and hides their inner halves: of the 12, 6 stay visible.
    Strokes(c, {slab(-312, -54, 620, 108)}, {{12, INK}, {4, CREAM}});
    Ramp(c, slab(-312, -54, 620, 108), {"#2e1c5c", "#140b30"});
    for (int i = 0; i < 3; ++i) DrawParts(c, {{{Star(-262 + i * 48, -66, 22, 5)}, AMBER}});
}

void BakeShow(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddCentred("strip", WIDTH, 500,
                     [](cairo_t* c) { DrawBand(c, 380, 70, "#3a0c3c", "#ff3a6a", RED); });
    sheet.AddCentred("cleared", WIDTH, 250,
                     [](cairo_t* c) { DrawBand(c, 160, 46, Color("#14164a").Alpha(0.94), TEAL, AMBER); });
    sheet.AddCentred("slab", 700, 200, DrawSlab);
    sheet.AddLoop("bar", 30, 12, {24, 80}, DrawBar).name = "IntroA";
    sheet.Write(output);
}
