/*
 * Paints a sky, a single cloud and one layer of city skyline with cairo, growing upward from y =
 * 0, so heights turn up as negative y. The three public functions don't call each other, and what
 * varies comes from the Dice the caller hands in, so an added or moved roll changes what later
 * rolls give. A skyline is put together house by house, each with its roof piece and windows, and
 * the far one also gets a big wheel. Clouds and skylines are built in a cairo group first, so that
 * blending inside them ignores the picture already behind.
 */
#include "bake/stages/neon_mile/Backdrop.h"

#include <algorithm>
#include <cmath>

void DrawSky(cairo_t* c, double width, double height, Dice& dice) {
    Ramp(c, Box(0, -height, width, height),
         {"#14103c", "#2a1a66", "#5a2c8a", "#a8448e", "#ee6f86", "#ffa080"});
    for (int i = 0; i < 150; ++i) {
        // The power crowds the stars toward the top: a roll of 0.5 becomes about 0.33, which puts
        // the star a quarter of the height down instead of three eighths. None lies lower than
        // three quarters.
        double y = -height + std::pow(dice.Between(0, 1), 1.6) * height * 0.75,
               bright = dice.Between(0.3, 0.95);
        Flat(c, Oval(dice.Between(0, width), y, dice.Pick<double>({0.8, 1.1, 1.1, 1.7})),
             Color("#ffeedd").Alpha(bright));
    }
    for (int i = 0; i < 7; ++i) {  // the brightest ones sparkle
        double x = dice.Between(40, width - 40), y = -height + dice.Between(20, height * 0.45);
        Flat(c, Star(x, y, 6, 4, 0, 0.22), "#fff6e0");
        Glow(c, x, y, 14, 14, Color("#c8b0ff").Alpha(0.5));
    }
    const double x = width * 0.7, y = -height + 150, r = 54;
    Glow(c, x, y, 330, 300, Color("#ffb0b8").Alpha(0.28));
    Glow(c, x, y, 150, 150, Color("#ffd8b0").Alpha(0.35));
    std::vector<Detail> craters;
    // Offsets from the moon's centre, then a radius. The farthest crater reaches about 38.5 from
    // the centre, well inside the disc's 54. Only the first entry names its type; the loop's list
    // takes its element type from that one.
    for (auto [cx, cy, cr] : {std::array{-18.0, -16.0, 11.0},
                              {16.0, 18.0, 8.0},
                              {20.0, -20.0, 6.0},
                              {-8.0, 24.0, 9.0},
                              {-32.0, 10.0, 5.0},
                              {4.0, -2.0, 4.0}})
        craters.push_back({Oval(x + cx, y + cy, cr), "#f0cba2", 0});
    DrawPart(c, {.paths = {Oval(x, y, r)}, .color = "#ffeccb", .details = craters, .line = 0, .depth = 2});
    for (double side : {0.0, 1.0})  // long thin bands of mist near the horizon
        for (int i = 0; i < 5; ++i) {
            double bx = width * (0.1 + 0.45 * side) + dice.Between(-120, 120),
                   by = -height * 0.28 + i * 22 - side * 30, half = dice.Between(90, 230);
            Flat(c, RoundBox(bx - half, by, half * 2, 7, 3.5), Color("#ffb0a0").Alpha(0.16));
        }
}

void DrawCloud(cairo_t* c, double width, Dice& dice) {
    std::vector<Path> puffs, crown;
    int count = int(width / 36);
    for (int i = 0; i < count; ++i) {
        // Each puff sits in the middle of its slot, and the sine swells the cloud toward its
        // middle: r nears 12 at the ends and lies between 29 and 46 at t = 0.5. A width under 36
        // gives no puffs, and the division is never reached.
        double t = (i + 0.5) / count, r = (0.35 + std::sin(t * 3.14159) * dice.Between(0.5, 1)) * 34;
        puffs.push_back(Oval(t * width, -r * 0.55 - 6, r * 1.15, r * 0.75));
        crown.push_back(Oval(t * width + 5, -r * 0.55 - 12, r * 1.0, r * 0.6));
    }
    cairo_push_group(c);
    // The box ends at y = -4, above the lowest point of each puff, which cuts the cloud a flat
    // underside.
    Clipped(c, Box(-60, -200, width + 120, 196), [&] {
        for (const Path& puff : puffs) Flat(c, puff, "#5a2f86");
        // ATOP paints only where puffs already are, so the raised crown cannot stick out of the
        // cloud's outline. Ending the group brings the old operator back.
        cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
        for (const Path& puff : crown) Flat(c, puff, "#8a4a9c");
    });
    cairo_pop_group_to_source(c);
    // Fading the finished group, not each puff, keeps overlaps from showing as denser patches.
    cairo_paint_with_alpha(c, 0.75);
}

// Expects the house to be painted already: feet reach two pixels below the roof line, and the
// dome's lower half melts into a wall of the same tone.
static void Rooftop(cairo_t* c, double x, double top, double w, const Color& tone, bool near, Dice& dice) {
    switch (dice.Below(7)) {
        case 0:  // a water tank
            for (double k : {0.32, 0.62}) Flat(c, Box(x + w * k, top - 16, 4, 18), tone);
            Flat(c, Box(x + w * 0.25, top - 42, w * 0.5, 28), tone);
            Flat(c, Polygon({{x + w * 0.22, top - 42}, {x + w * 0.5, top - 58}, {x + w * 0.78, top - 42}}),
                 tone);
            break;
        case 1:  // a mast with its red lamp
            Flat(c, Box(x + w * 0.5, top - 64, 3, 66), tone);
            for (double y : {-46.0, -30.0}) Flat(c, Box(x + w * 0.5 - 8, top + y, 19, 2.4), tone);
            Glow(c, x + w * 0.5 + 1.5, top - 64, 16, 16, RED.Alpha(0.7));
            Flat(c, Oval(x + w * 0.5 + 1.5, top - 64, 2.8), "#ff8a7a");
            break;
        case 2:  // steps
            Flat(c, Box(x + w * 0.15, top - 18, w * 0.7, 20), tone);
            Flat(c, Box(x + w * 0.3, top - 34, w * 0.4, 20), tone);
            break;
        case 3:  // a dome
            Flat(c, Oval(x + w * 0.5, top, w * 0.36, w * 0.3), tone);
            Flat(c, Box(x + w * 0.5 - 1.5, top - w * 0.3 - 16, 3, 20), tone);
            break;
        case 4:
            if (near) {  // a billboard
                const Color light = dice.Pick<Color>({PINK, TEAL, AMBER});
                for (double k : {0.2, 0.75}) Flat(c, Box(x + w * k, top - 20, 4, 22), tone);
                Flat(c, Box(x + 4, top - 56, w - 8, 38), Mix(light, "#2a1a60", 0.6));
                Flat(c, Box(x + 9, top - 51, w - 18, 28), Mix(light, "#2a1a60", 0.42));
                Flat(c,
                     dice.Chance(0.5) ? Star(x + w * 0.5, top - 37, 11, 5, -1.57)
                                      : Oval(x + w * 0.5, top - 37, 9),
                     Mix(light, "#ffffff", 0.25).Alpha(0.8));
                break;
            }
            // Only far houses get here, since the near branch has left the switch; they take the
            // plain box instead of a billboard.
            [[fallthrough]];
        default:
            Flat(c, Box(x + w * 0.2, top - 10, w * 0.2, 12), tone);
    }
}

// The legs run from the hub to y = 0, so y must be negative for the wheel to stand above the
// ground.
static void BigWheel(cairo_t* c, double x, double y, double r, const Color& tone) {
    std::vector<Path> bars = {Oval(x, y, r), Oval(x, y, r * 0.86), Polyline({{x, y}, {x - r * 0.6, 0}}),
                              Polyline({{x, y}, {x + r * 0.6, 0}})};
    for (int i = 0; i < 12; ++i) {
        double a = i * 0.5236 + 0.2;
        bars.push_back(Polyline({{x, y}, {x + r * std::cos(a), y + r * std::sin(a)}}));
    }
    Strokes(c, bars, {{4, tone}});
    // Steps of 0.2618 are 15 degrees, half a spoke's step, so every second lamp sits on the end of
    // a spoke.
    for (int i = 0; i < 24; ++i) {
        double a = i * 0.2618 + 0.2, px = x + r * std::cos(a), py = y + r * std::sin(a);
        const Color light = i % 3 == 0 ? PINK : i % 3 == 1 ? AMBER : TEAL;
        Glow(c, px, py, 13, 13, light.Alpha(0.55));
        Flat(c, Oval(px, py, 2.6), Mix(light, "#ffffff", 0.3));
    }
    for (int i = 0; i < 12; ++i) {
        double a = i * 0.5236 + 0.33;
        Flat(c, RoundBox(x + r * std::cos(a) - 7, y + r * std::sin(a), 14, 15, 5), tone);
    }
}

void DrawSkyline(cairo_t* c, double width, bool near, Dice& dice) {
    const Color tone = near ? "#38246e" : "#693a8c", foot = near ? "#54307e" : "#a04c8e";
    cairo_push_group(c);
    double low = near ? 150 : 220, high = near ? 300 : 400;
    double wheel = near ? -1 : width * 0.42;
    for (double x = -10; x < width;) {
        double w = dice.Between(near ? 74 : 52, near ? 150 : 108), top = -dice.Between(low, high);
        if (dice.Chance(0.18)) top *= 1.12;
        // One pixel wider than the step to the next house, so that no seam opens between
        // neighbours.
        Flat(c, Box(x, top, w + 1, -top), tone);
        Rooftop(c, x, top, w, tone, near, dice);
        if (near) Flat(c, Box(x, top, 4, -top), Mix(tone, "#8a5ac0", 0.35));
        double step = near ? 19 : 14, wide = near ? 9 : 6, tall = near ? 12 : 8;
        bool strips = dice.Chance(0.25);
        // Windows keep clear of the walls and of the lowest 20 pixels. A near house 100 wide gets
        // columns at 10, 29, 48 and 67; the next, 86, is past the limit of 85.
        for (double wy = top + 14; wy < -20; wy += step * 1.25)
            for (double wx = x + 10; wx < x + w - wide - 6; wx += step)
                if (dice.Chance(strips ? 0.6 : 0.27))
                    Flat(c, Box(wx, wy, strips ? wide * 1.4 : wide, strips ? 4 : tall),
                         dice.Pick<Color>({"#ffbe72", "#ffbe72", "#ff86a8", "#8ad8e0"})
                             .Alpha(near ? 0.72 : 0.38));
        x += w + (dice.Chance(0.3) ? dice.Between(4, 26) : 0);
    }
    if (wheel > 0) BigWheel(c, wheel, -300, 104, Mix(tone, "#2a1a60", 0.15));
    // Mist rises from the streets and parts the layers.
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    // Painted atop, the mist stays on the buildings and leaves the gaps between them clear. It is
    // denser on the far layer, 0.8 against 0.55.
    Ramp(c, Box(-20, -high * 0.85, width + 40, high * 0.85), {foot.Alpha(0), foot.Alpha(near ? 0.55 : 0.8)});
    cairo_pop_group_to_source(c);
    cairo_paint(c);
}
