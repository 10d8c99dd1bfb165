#include "bake/stages/power_plant/Steel.h"

#include <algorithm>
#include <cmath>

#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"

namespace power_plant {

void Panelling(cairo_t* c, double left, double right, const Color& plates, const Color& plinth, Dice& dice) {
    const double WIDE = 180, HIGH = 124, PLINTH = 84;
    Clipped(c, Box(left, CEILING, right - left, -CEILING), [&] {
        Flat(c, Box(left, CEILING, right - left, -CEILING), Mix(plates, DEEP, 0.35));
        for (double x = left; x < right; x += WIDE)
            for (double y = -PLINTH - HIGH; y > CEILING - HIGH; y -= HIGH) {
                const Color tone = Mix(plates, STEEL, dice.Between(0, 0.22));
                Ramp(c, RoundBox(x + 1.5, y + 1.5, WIDE - 3, HIGH - 3, 4),
                     {Mix(tone, "#ffffff", 0.18), tone});
                for (double down : {11.0, HIGH - 11})
                    Rivets(c, {x + 12, y + down}, {x + WIDE - 12, y + down}, 150, tone);
            }
        Ramp(c, Box(left, -PLINTH, right - left, PLINTH), {plinth, Shade(plinth)});
        Flat(c, Box(left - 4, -PLINTH - 6, right - left + 8, 12), YELLOW, 1.8);
    });
}

void Girder(cairo_t* c, double x) {
    Flat(c, Box(x - 38, CEILING - 4, 76, -CEILING + 4), "#4f6490", 2.6);
    for (double y = -130; y > CEILING; y -= 84) Flat(c, RoundBox(x - 13, y - 52, 26, 52, 13), DEEP, 1.8);
    for (double side : {-31.0, 31.0}) {
        Flat(c, Box(x + side - 8, CEILING - 4, 16, -CEILING + 4), STEEL, 2.2);
        Rivets(c, {x + side, -124}, {x + side, CEILING}, 28, STEEL);
    }
    Stripes(c, Box(x - 44, -108, 88, 108), 22, YELLOW, BLACK);
}

void Tube(cairo_t* c, double x, double y) {
    Beam(c, {x, y + 10}, 62, y + 230, 150, Color(1, 1, 1, 0.26));
    for (double side : {-44.0, 44.0}) Flat(c, Box(x + side - 1.5, CEILING, 3, y - CEILING), BLACK);
    Flat(c, RoundBox(x - 62, y - 2, 124, 13, 6), "#ffffff", 1.8);
    Flat(c, Polygon({{x - 72, y + 2}, {x - 60, y - 14}, {x + 60, y - 14}, {x + 72, y + 2}}), DEEP, 2.2);
    Glow(c, x, y + 10, 110, 34, Color("#e8f8ff").Alpha(0.4));
}

void Loudspeaker(cairo_t* c, double x, double y) {
    Flat(c, RoundBox(x - 16, y - 22, 32, 44, 5), STEEL, 2.2);
    for (double side : {-1.0, 1.0}) {
        const Bone horn({x, y}, 0, side, 1);
        DrawParts(c, {{.paths = {Polygon({horn.At(8, -9), horn.At(30, -11), horn.At(62, -30), horn.At(62, 30),
                                          horn.At(30, 11), horn.At(8, 9)})},
                       .color = PALE},
                      {.paths = {Oval(x + side * 62, y, 9, 30)}, .color = BLACK}});
    }
    Flat(c, Oval(x, y, 9), ALARM, 2);
}

Path Bolt(double x, double y, double size) {
    const Bone at({x, y}, 0, size);
    return Polygon({at.At(0.3, -1), at.At(0.1, -0.2), at.At(0.52, -0.2), at.At(-0.3, 1), at.At(-0.1, 0.2),
                    at.At(-0.52, 0.2)});
}

void Insulator(cairo_t* c, double x, double foot, int ribs, const Color& glaze) {
    Flat(c, Box(x - 6, foot - ribs * 12 - 8, 12, ribs * 12 + 8), Shade(glaze), 2);
    for (int i = 0; i < ribs; ++i) {
        Flat(c, RoundBox(x - 18 + i, foot - 13 - i * 12, 36 - 2 * i, 9, 4.5), glaze, 1.8);
        Flat(c, RoundBox(x + 2, foot - 11.5 - i * 12, 8, 2.4, 1), Color(1, 1, 1, 0.6));
    }
    Flat(c, Oval(x, foot - ribs * 12 - 11, 7), COPPER, 1.8);
}

void VoltoFace(cairo_t* c, double x, double y, double size, const Color& metal, const Color& eye) {
    Saved saved(c);
    cairo_translate(c, x, y);
    cairo_scale(c, size / 30, size / 30);
    Flat(c, Box(-2, -42, 4, 16), Shade(metal), 1.6);
    Flat(c, Oval(0, -43, 5), eye, 1.6);
    Flat(c, RoundBox(-32, -9, 64, 20, 5), Shade(metal), 1.8);
    Flat(c, RoundBox(-26, -28, 52, 56, 13), metal, 2.2);
    Flat(c, RoundBox(-20, -15, 40, 17, 8), BLACK);
    Flat(c, RoundBox(-15, -10, 30, 7, 3.5), eye);
    for (double k = -12; k <= 10; k += 7) Flat(c, Box(k, 11, 3, 10), BLACK);
}

Path Arc(Point from, Point to, double wildness, Dice& dice) {
    const int steps = 3 + int(Distance(from, to) / 16);
    std::vector<Point> points = {from};
    for (int i = 1; i < steps; ++i) {
        const double t = double(i) / steps, loose = wildness * std::sqrt(4 * t * (1 - t));
        points.push_back({std::lerp(from.x, to.x, t) + dice.Between(-loose, loose) * 0.6,
                          std::lerp(from.y, to.y, t) + dice.Between(-loose, loose)});
    }
    points.push_back(to);
    return Polyline(points);
}

}  // namespace power_plant
