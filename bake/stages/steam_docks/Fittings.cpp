#include "bake/stages/steam_docks/Fittings.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Works.h"

namespace steam_docks {

Path Arch(double x, double foot, double half, double height) {
    std::vector<Point> edge = {{x - half, foot}};
    for (int i = 0; i <= 28; ++i) {
        const double angle = PI * i / 28;
        edge.push_back({x - half * std::cos(angle), foot - height + half - half * std::sin(angle)});
    }
    edge.push_back({x + half, foot});
    return Polygon(edge);
}

void Tiled(cairo_t* c, const Path& area, const Color& color, double width, double height, Dice& dice) {
    const Extent box = ExtentOf(area);
    Flat(c, area, Mix(color, DEEP, 0.3));
    Clipped(c, area, [&] {
        int row = 0;
        for (double y = box.bottom - height; y > box.top - height; y -= height, ++row)
            for (double x = box.left - (row % 2) * width / 2; x < box.right; x += width)
                Flat(c, Box(x + 1, y + 1, width - 2, height - 2),
                     Mix(color, dice.Chance(0.5) ? DEEP : CREAM, dice.Between(0, 0.1)));
    });
}

void WaveFrieze(cairo_t* c, double left, double right, double y, const Color& ground, const Color& wave) {
    const Path band = Box(left, y, right - left, 30);
    Flat(c, band, ground);
    Clipped(c, band, [&] {
        for (double x = left; x < right; x += 40)
            Flat(c,
                 Blob({{x - 4, y + 30, true},
                       {x + 8, y + 12},
                       {x + 24, y + 5},
                       {x + 35, y + 13, true},
                       {x + 24, y + 15},
                       {x + 28, y + 24},
                       {x + 42, y + 30, true}}),
                 wave);
    });
    for (double edge : {y - 3, y + 28}) Flat(c, Box(left, edge, right - left, 5), BRASS, 1.6);
}

void Porthole(cairo_t* c, double x, double y, double radius, const Color& light) {
    Flat(c, Oval(x, y, radius), BRASS, 2.6);
    Ramp(c, Oval(x, y, radius * 0.74), {Mix(light, "#ffffff", 0.4), Mix(light, DEEP, 0.3)});
    Strokes(c, {Oval(x, y, radius * 0.74)}, {{2.2, INK}});
    Strokes(c, {Curve({x - radius * 0.5, y}, {x - radius * 0.36, y - radius * 0.36}, {x, y - radius * 0.5})},
            {{radius * 0.1, Color(1, 1, 1, 0.5)}});
    for (int i = 0; i < 8; ++i)
        Flat(c,
             Oval(x + radius * 0.87 * std::cos(i * 0.7854), y + radius * 0.87 * std::sin(i * 0.7854),
                  radius * 0.05),
             INK);
}

void GlobeLamp(cairo_t* c, double x, double y) {
    Glow(c, x, y, 110, 110, LAMP.Alpha(0.32));
    Flat(c, Polygon({{x - 11, y + 12}, {x + 11, y + 12}, {x + 4, y + 34}, {x - 4, y + 34}}), BRASS, 2.2);
    Flat(c, Oval(x, y, 17), "#fff4cc", 2.4);
}

void Lifebuoy(cairo_t* c, double x, double y, double radius) {
    Strokes(c, {Oval(x, y, radius)}, {{radius * 0.6 + 4.5, INK}, {radius * 0.6, CREAM}});
    Saved saved(c);
    const double dash = radius * PI / 4;
    cairo_set_dash(c, &dash, 1, dash / 2);
    cairo_set_line_cap(c, CAIRO_LINE_CAP_BUTT);
    cairo_set_line_width(c, radius * 0.6);
    Trace(c, Oval(x, y, radius));
    SetColor(c, "#e0503a");
    cairo_stroke(c);
}

void PowderKeg(cairo_t* c, double x, double y, double height) {
    const double middle = y - height * 0.53, r = height * 0.13;
    Cask(c, x, y, height, "#5a4650", "#8a8a94");
    Flat(c, Oval(x + 2, middle, r * 1.45), POWDER, 1.6);
    Flat(c, Star(x + 2, middle, r * 1.1, 7), AMBER);
}

void Duck(cairo_t* c, double x, double y, double size) {
    Saved saved(c);
    cairo_translate(c, x, y);
    cairo_scale(c, size / 40, size / 40);
    const double line = std::min(2.4, 130 / size);
    Flat(c, Blob({{-24, -26, true}, {-8, -19}, {12, -20}, {21, -10}, {13, 0}, {-14, 0}}), "#ffd23e", line);
    Flat(c, Blob({{17, -33, true}, {31, -30}, {18, -24, true}}), "#ff7a2e", line);
    Flat(c, Oval(9, -30, 11), "#ffd23e", line);
    Flat(c, Oval(12, -32, 2), INK);
    Flat(c, Blob({{-13, -14, true}, {4, -13}, {-2, -5}}), "#f0a82e");
}

void Towels(cairo_t* c, double x, double y, int count, Dice& dice) {
    for (int i = 0; i < count; ++i) {
        const double left = x - 24 + dice.Between(-3, 3), top = y - (i + 1) * 11;
        Flat(c, RoundBox(left, top, 48, 11, 5), dice.Pick<Color>({CREAM, "#f0a0a0", "#8ad0d8", "#f0d078"}),
             1.8);
        Flat(c, Box(left + 33, top + 1, 4, 9), Color(1, 1, 1, 0.5));
    }
}

}  // namespace steam_docks
