/*
 * Paints veined marble, gilt columns, window grilles and the baron's head from plain shapes.
 * Marble lays the stone and calls Veins for its pattern; Column builds its foot, rings and lamp
 * partly from Gilded pieces. Nothing is kept between calls, but the veins move the caller's Dice
 * on, so what is drawn from it later depends on them. Later shapes cover earlier ones, which makes
 * the order of calls part of the picture.
 */
#include "bake/stages/gantry_tower/Deco.h"

#include <cmath>

void Veins(cairo_t* c, const Path& area, const Color& color, Dice& dice) {
    const Extent box = ExtentOf(area);
    Clipped(c, area, [&] {
        // The number of veins follows the bounding box, one for 9000 square units: 800 by 450
        // gives 40, and less than 9000 gives none.
        for (int i = 0; i < int(box.Width() * box.Height() / 9000); ++i) {
            std::vector<Point> vein{
                {dice.Between(box.left, box.right), dice.Between(box.top - 60, box.bottom)}};
            for (int k = 3 + dice.Below(6); k > 0; --k)
                vein.push_back({vein.back().x + dice.Between(-6, 34), vein.back().y + dice.Between(2, 24)});
            // Strength scales the caller's alpha: 0.34 at strength 0.5 gives a hairline of 0.17
            // within a soft band of 0.034.
            const double strength = dice.Between(0.3, 1);
            Strokes(c, {Polyline(vein)},
                    {{7, color.Alpha(color.a * strength * 0.2)}, {1.3, color.Alpha(color.a * strength)}});
        }
    });
}

void Marble(cairo_t* c, const Path& area, Dice& dice) {
    const Extent box = ExtentOf(area);
    Ramp(c, area, {"#14141e", "#262a36", "#1e222c"});
    Veins(c, area, Color("#d8c8a0").Alpha(0.34), dice);
    // Joints 110 apart, counted up from the bottom; a height of 450 gets four. They span the
    // bounding box and aren't clipped, so area must be an upright rectangle.
    for (double y = box.bottom - 110; y > box.top; y -= 110)
        Flat(c, Box(box.left, y, box.Width(), 1.6), BRASS.Alpha(0.5));
}

void Gilded(cairo_t* c, const Path& shape, double line) {
    Ramp(c, shape, {"#fff0b8", GOLD, BRASS});
    Strokes(c, {shape}, {{line, INK}});
}

// bars counts the fields, not the uprights: 3 gives two, at the thirds.
void Grille(cairo_t* c, const Path& window, int bars) {
    const Extent box = ExtentOf(window);
    const double middle = (box.left + box.right) / 2;
    std::vector<Path> lines;
    for (int i = 1; i < bars; ++i) {
        const double x = box.left + box.Width() * i / bars;
        lines.push_back(Polyline({{x, box.top}, {x, box.bottom}}));
    }
    for (double y : {box.top + box.Height() * 0.36, box.top + box.Height() * 0.44, box.bottom - 16})
        lines.push_back(Polyline({{box.left, y}, {middle, y - box.Width() * 0.3}, {box.right, y}}));
    Clipped(c, window, [&] { Strokes(c, lines, {{4, JET}}); });
    // The frame is stroked outside the clip, which would take away its outer half.
    Strokes(c, {window}, {{11, INK}, {6, BRASS}, {2, GOLD}});
}

// height moves just the top of the shaft. Foot, lamp and rings have fixed places, up to -342, so a
// column has to be taller than that.
void Column(cairo_t* c, double x, double height) {
    Flat(c, Box(x - 36, -height - 5, 72, height), "#2a2e3c", 3);
    for (double k = -28; k < 30; k += 12) {
        Flat(c, Box(x + k, -height, 7, height), JET);
        Flat(c, Box(x + k + 7, -height, 1.6, height), Color("#8a94b0").Alpha(0.25 + (k + 28) / 160));
    }
    for (int i = 0; i < 3; ++i) {
        Gilded(c, Box(x - 48 + i * 5, -18 - i * 14, 96 - i * 10, 16));
        Gilded(c, Box(x - 40, -318 - i * 12, 80, 6), 1.6);
    }
    Glow(c, x, -232, 110, 130, WARM.Alpha(0.4));
    for (double side : {-1.0, 1.0, 0.0})  // a lamp like a fan
        Flat(c,
             Polygon({{x, -190},
                      {x + side * 22 - 11, -246 + std::abs(side) * 10},
                      {x + side * 22 + 11, -246 + std::abs(side) * 10}}),
             side == 0 ? Color("#fff8dc") : Color("#ffe0a0"), 2);
    Gilded(c, Polygon({{x - 13, -204}, {x + 13, -204}, {x, -172}}), 2);
}

void Plinth(cairo_t* c, double left, double right) {
    Flat(c, Box(left, -12, right - left, 13), "#0e0c16");
    Flat(c, Box(left, -13, right - left, 2.4), BRASS);
}

void BaronsHead(cairo_t* c, Point middle, double radius, const BaronsColors& colors) {
    const Bone head(middle, 0, radius);
    auto shape = [&](const std::vector<Point>& points) { return Blob(points, head); };
    // Mirroring x turns the outline's direction around, and reversing the points first sets it
    // right again. points is a copy, as it is changed here.
    auto pair = [&](std::vector<Point> points) {
        std::vector<Path> both{shape(points)};
        std::ranges::reverse(points);
        for (Point& point : points) point.x = -point.x;
        both.push_back(shape(points));
        return both;
    };
    auto round = [&](double x, double y, double size) {
        return Oval(middle.x + x * radius, middle.y + y * radius, size * radius);
    };
    // Back to front: the hat hides the top of the head, and the moustache lies on the face.
    DrawParts(
        c, {{.paths = {shape({{-2, 2.4, true}, {-1.8, 1.3}, {0, 0.7}, {1.8, 1.3}, {2, 2.4, true}})},
             .color = colors.coat,
             .details = {{shape({{-0.7, 0.8, true}, {0.7, 0.8, true}, {0, 2.5, true}}), colors.hair}},
             .depth = 1.6},
            {.paths = pair({{0.8, -0.6, true},
                            {1.3, -0.1, true},
                            {1.14, 0.2, true},
                            {1.36, 0.56, true},
                            {0.8, 0.8, true}}),
             .color = colors.hair},
            {.paths = {shape(
                 {{-0.86, -0.7}, {0.86, -0.7}, {1.06, 0.5}, {0.6, 1.12}, {-0.6, 1.12}, {-1.06, 0.5}})},
             .color = colors.skin,
             .depth = 1.4},
            {.paths = pair({{0, 1.3, true}, {0.46, 1.12, true}, {0.46, 1.54, true}}), .color = colors.band},
            {.paths = {shape({{-0.78, -0.7, true},
                              {-0.92, -1.95, true},
                              {0, -2.05},
                              {0.92, -1.95, true},
                              {0.78, -0.7, true}})},
             .color = colors.hat,
             .details = {{shape({{-1, -1.16, true}, {1, -1.16, true}, {1, -0.7, true}, {-1, -0.7, true}}),
                          colors.band}},
             .depth = 1.4},
            {.paths = {shape(
                 {{-1.34, -0.9, true}, {0, -0.84}, {1.34, -0.9, true}, {1.04, -0.62}, {-1.04, -0.62}})},
             .color = colors.hat},
            {.paths = pair(
                 {{0, 0.3, true}, {0.4, 0.3}, {0.68, 0.36}, {0.92, 0.12, true}, {0.78, 0.56}, {0.3, 0.58}}),
             .color = colors.hair,
             .outline = false},
            {.paths = {round(0, 0.14, 0.2)}, .color = Mix(colors.skin, colors.band, 0.2), .outline = false}});
    for (double side : {-1.0, 1.0}) {
        Flat(c, round(side * 0.42, -0.14, 0.08), INK);
        Strokes(c, {Polyline({head.At(side * 0.2, -0.28), head.At(side * 0.66, -0.42)})},
                {{radius * 0.08, INK}});
    }
    // A monocle, on one eye alone; the pen widths scale with radius, so it keeps its proportions
    // at other sizes.
    Strokes(c, {round(0.42, -0.12, 0.28)}, {{radius * 0.12, INK}, {radius * 0.06, GOLD}});
    Strokes(c, {Curve(head.At(-0.24, 0.76), head.At(0.04, 0.82), head.At(0.32, 0.72))},
            {{radius * 0.06, INK}});
}
