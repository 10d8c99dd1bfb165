/*
 * Paints the far backdrop straight onto the caller's context, from stars and moon to houses, wheel
 * and tower. Cloud and Skyline first build their shapes in a cairo group, so that crowns and mist,
 * laid on with ATOP, colour those shapes and not the sky behind. Skyline sets house beside house
 * and calls Rooftop for what stands on each. Sizes, gaps and lit windows come from the caller's
 * dice, so another roll put in between shifts what follows.
 */
#include "bake/stages/kit/Sky.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Light.h"

void Stars(cairo_t* c, double left, double right, double height, int count, Dice& dice) {
    for (int i = 0; i < count; ++i) {
        // The power crowds the stars toward the top: a roll of 0.5 gives 0.33, which at height 400
        // means y -301. None comes lower than a quarter of the height.
        const double x = dice.Between(left, right),
                     y = -height + std::pow(dice.Between(0, 1), 1.6) * height * 0.75;
        if (i % 22 == 0) {  // the brightest ones sparkle
            Flat(c, Star(x, y, 6, 4, 0, 0.22), "#fff6e0");
            Glow(c, x, y, 14, 14, Color("#c8b0ff").Alpha(0.5));
            continue;
        }
        const double size = dice.Pick<double>({0.8, 1.1, 1.1, 1.7});
        Flat(c, Oval(x, y, size), Color("#ffeedd").Alpha(dice.Between(0.3, 0.95)));
    }
}

void Moon(cairo_t* c, double x, double y, double r, const Color& halo) {
    // Halo and craters are measured for a moon of radius 54 and scale with it. The craters stay
    // well within the disc.
    const double k = r / 54;
    Glow(c, x, y, 330 * k, 300 * k, halo.Alpha(0.28));
    Glow(c, x, y, 150 * k, 150 * k, Mix(halo, CREAM, 0.5).Alpha(0.35));
    std::vector<Detail> craters;
    for (auto [cx, cy, cr] : {std::array{-18.0, -16.0, 11.0},
                              {16.0, 18.0, 8.0},
                              {20.0, -20.0, 6.0},
                              {-8.0, 24.0, 9.0},
                              {-32.0, 10.0, 5.0},
                              {4.0, -2.0, 4.0}})
        craters.push_back({Oval(x + cx * k, y + cy * k, cr * k), "#f0cba2", 0});
    DrawPart(c, {.paths = {Oval(x, y, r)}, .color = "#ffeccb", .details = craters, .line = 0, .depth = 2});
}

void Cloud(cairo_t* c, double width, const Color& body, const Color& crown, Dice& dice) {
    std::vector<Path> puffs, tops;
    // One puff for every 36 pixels. A width below that gives none, and the division by count is
    // never reached.
    int count = int(width / 36);
    for (int i = 0; i < count; ++i) {
        // The sine swells the middle: r lies between 29 and 46 there, and shrinks toward 12 at the
        // ends.
        double t = (i + 0.5) / count, r = (0.35 + std::sin(t * PI) * dice.Between(0.5, 1)) * 34;
        puffs.push_back(Oval(t * width, -r * 0.55 - 6, r * 1.15, r * 0.75));
        tops.push_back(Oval(t * width + 5, -r * 0.55 - 12, r * 1.0, r * 0.6));
    }
    cairo_push_group(c);
    // The box ends at y -4, above the lowest point of even the smallest puff, which gives the
    // cloud its flat bottom.
    Clipped(c, Box(-60, -200, width + 120, 196), [&] {
        for (const Path& puff : puffs) Flat(c, puff, body);
        // Crowns sit a little up and to the right of their puffs; ATOP drops what sticks out.
        // Popping the group brings the old operator back.
        cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
        for (const Path& puff : tops) Flat(c, puff, crown);
    });
    cairo_pop_group_to_source(c);
    // Fading the finished group, not each puff, keeps the overlaps from showing.
    cairo_paint_with_alpha(c, 0.75);
}

// Parts that stand on the roof reach a little below `top`, into the house of the same tone, so
// that no gap shows under them.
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
                     dice.Chance(0.5) ? Star(x + w * 0.5, top - 37, 11, 5, UPRIGHT)
                                      : Oval(x + w * 0.5, top - 37, 9),
                     Mix(light, "#ffffff", 0.25).Alpha(0.8));
                break;
            }
            // A distant house has no billboard and gets the plain block instead.
            [[fallthrough]];
        default:
            Flat(c, Box(x + w * 0.2, top - 10, w * 0.2, 12), tone);
    }
}

void Skyline(cairo_t* c, double left, double right, const SkylineStyle& style, Dice& dice) {
    const Color tone = style.tone;
    const bool near = style.near;
    // The group holds the houses alone, so that the haze at the end finds nothing else to settle
    // on.
    cairo_push_group(c);
    for (double x = left; x < right;) {
        double w = dice.Between(near ? 74 : 52, near ? 150 : 108), top = -dice.Between(style.low, style.high);
        // Some houses rise an eighth above the style's range, up to 1.12 times `high`.
        if (dice.Chance(0.18)) top *= 1.12;
        // One pixel wider than its step, so that no seam opens to the next house.
        Flat(c, Box(x, top, w + 1, -top), tone);
        Rooftop(c, x, top, w, tone, near, dice);
        // A paler left edge parts a near house from its neighbour of the same tone.
        if (near) Flat(c, Box(x, top, 4, -top), Mix(tone, style.mist, 0.5));
        double step = near ? 19 : 14, wide = near ? 9 : 6, tall = near ? 12 : 8;
        bool strips = dice.Chance(0.25);
        // Rows stop above the street, and columns stop short of the right wall: a near house 100
        // wide has them at 10, 29, 48 and 67. The roll for strips holds for the whole house, and
        // makes its windows wide, flat and more often lit.
        for (double wy = top + 14; wy < -20; wy += step * 1.25)
            for (double wx = x + 10; wx < x + w - wide - 6; wx += step)
                if (dice.Chance(strips ? 0.6 : 0.27))
                    Flat(c, Box(wx, wy, strips ? wide * 1.4 : wide, strips ? 4 : tall),
                         dice.Pick<Color>({"#ffbe72", "#ffbe72", "#ff86a8", "#8ad8e0"})
                             .Alpha(near ? 0.72 : 0.38));
        x += w + (dice.Chance(0.3) ? dice.Between(4, 26) : 0);
    }
    // The last house starts before `right` but may end up to 151 beyond it, so the mist goes on
    // for 160. It thickens from nothing at 0.85 of `high` down to the street.
    Haze(c, Box(left, -style.high * 0.85, right - left + 160, style.high * 0.85),
         {style.mist.Alpha(0), style.mist.Alpha(near ? 0.55 : 0.8)});
    cairo_pop_group_to_source(c);
    cairo_paint(c);
}

void BigWheel(cairo_t* c, double x, double y, double r, const Color& tone) {
    std::vector<Path> bars = {Oval(x, y, r), Oval(x, y, r * 0.86), Polyline({{x, y}, {x - r * 0.6, 0}}),
                              Polyline({{x, y}, {x + r * 0.6, 0}})};
    for (int i = 0; i < 12; ++i) {
        // Twelve spokes, 30 degrees apart. The lamps below start at the same 0.2 and come every 15
        // degrees, so every second one sits on the end of a spoke.
        double a = i * 0.5236 + 0.2;
        bars.push_back(Polyline({{x, y}, {x + r * std::cos(a), y + r * std::sin(a)}}));
    }
    Strokes(c, bars, {{4, tone}});
    for (int i = 0; i < 24; ++i) {
        double a = i * 0.2618 + 0.2, px = x + r * std::cos(a), py = y + r * std::sin(a);
        const Color light = i % 3 == 0 ? PINK : i % 3 == 1 ? AMBER : TEAL;
        Glow(c, px, py, 13, 13, light.Alpha(0.55));
        Flat(c, Oval(px, py, 2.6), Mix(light, "#ffffff", 0.3));
    }
    for (int i = 0; i < 12; ++i) {
        // About 7 degrees on from the spokes, so a cabin hangs between two lamps. Its box starts
        // at the rim and goes straight down, whatever the angle.
        double a = i * 0.5236 + 0.33;
        Flat(c, RoundBox(x + r * std::cos(a) - 7, y + r * std::sin(a), 14, 15, 5), tone);
    }
}

void GantryTower(cairo_t* c, double x, double height, const Color& tone) {
    // All widths follow from the height: at 400, w is 34, and the foot is 1.3 w to either side.
    // The outline climbs the left side to the tip and comes down as its mirror image.
    const double h = height, w = h * 0.085;
    Flat(c,
         Polygon({{x - w * 1.3, 0},
                  {x - w, -h * 0.62},
                  {x - w * 0.7, -h * 0.64},
                  {x - w * 0.6, -h * 0.84},
                  {x - w * 1.15, -h * 0.87},
                  {x - w * 0.2, -h * 0.92},
                  {x, -h},
                  {x + w * 0.2, -h * 0.92},
                  {x + w * 1.15, -h * 0.87},
                  {x + w * 0.6, -h * 0.84},
                  {x + w * 0.7, -h * 0.64},
                  {x + w, -h * 0.62},
                  {x + w * 1.3, 0}}),
         tone);
    for (double k : {-0.4, 0.0, 0.4}) Flat(c, Box(x + w * k - 1, -h * 0.82, 2, h * 0.8), AMBER.Alpha(0.3));
    Flat(c, Box(x - w * 0.8, -h * 0.878, w * 1.6, 4), RED);
    Glow(c, x, -h * 0.875, w * 2.4, w * 1.2, RED.Alpha(0.5));
}
