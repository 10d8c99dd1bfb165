/*
 * Paints water and the light on it: a colour ramp under random dashes clipped to the area, a
 * broken streak below a light, and glints for a loop. All three build on Dash, a flat oval. Water
 * and Shimmer roll the caller's Dice, so the order of calls shapes the picture.
 */
#include "bake/stages/kit/Water.h"

#include <cmath>
#include "bake/draw/Motion.h"

static void Dash(cairo_t* c, double x, double y, double half, double thick, const Color& color) {
    Flat(c, Oval(x, y, half, thick / 2), color);
}

void Water(cairo_t* c, const Path& area, const std::vector<Color>& colors, const Color& glint, Dice& dice) {
    const Extent box = ExtentOf(area);
    Ramp(c, area, colors);
    Clipped(c, area, [&] {
        for (int i = 0; i < int(box.Width() * box.Height() / 520); ++i) {
            // The power crowds dashes towards the top edge, where they are also shorter and
            // thinner: a roll of 0.5 becomes about 0.35.
            const double x = dice.Between(box.left, box.right), near = std::pow(dice.Between(0, 1), 1.5);
            const double half = (6 + near * 26) * dice.Between(0.5, 1.3), strength = dice.Between(0.25, 1);
            Dash(c, x, box.top + near * box.Height(), half, 1.4 + near * 2.6,
                 i % 2 ? glint.Alpha(glint.a * strength) : INK.Alpha(0.2 * strength));
        }
    });
}

void Shimmer(cairo_t* c, double x, double y, double half, double length, const Color& light, Dice& dice) {
    for (double down = 2; down < length; down += 4 + down * 0.05) {
        const double share = down / length, aside = dice.Between(-0.5, 0.5) * half * (0.5 + share);
        Dash(c, x + aside, y + down, half * dice.Between(0.35, 1) * (1 + share * 0.5), 2 + share * 2,
             light.Alpha(light.a * (1 - share)));
    }
}

void Glints(cairo_t* c, double half, double depth, const Color& glint, double time) {
    // Seeded afresh on each call, so every frame finds the same glints in the same places and only
    // time changes them.
    Dice dice(12);
    for (int i = 0; i < int(half * depth / 420); ++i) {
        const double x = dice.Between(-half, half), near = dice.Between(0, 1);
        // Shine is 0 at both ends of an age, which hides the jump back by 14 when the age wraps.
        const double age = std::fmod(time + dice.Between(0, 1), 1), shine = std::sin(age * PI);
        Dash(c, x + age * 14, near * depth, (5 + near * 16) * shine + 1, 1.6 + near * 1.8,
             glint.Alpha(glint.a * shine));
    }
}
