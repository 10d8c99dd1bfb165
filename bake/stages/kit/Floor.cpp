/*
 * Draws floors as flat shapes in a slanted view, in which x means the place at y 0 and Across
 * works out the lean further down. Pave builds its slabs and joints from it, while Grain and
 * PuddleShape add details without a lean. Pave and Grain throw the caller's dice, so a throw more
 * or less changes what comes after.
 */
#include "bake/stages/kit/Floor.h"

#include <algorithm>
#include <cmath>

Path Across(double x, double width, double top, double bottom) {
    const double far = x - top * LEAN, near = x - bottom * LEAN;
    return Polygon({{far, top}, {far + width, top}, {near + width, bottom}, {near, bottom}});
}

void Pave(cairo_t* c, double left, double right, double top, double bottom, const Paving& paving,
          Dice& dice) {
    const double JOINT = 2.4;
    Clipped(c, Box(left, top, right - left, bottom - top), [&] {
        int row = 0;
        // firstRow has to be above 0 and growth should not be below 1, or the rows may never reach
        // `bottom`.
        for (double y = top, deep = paving.firstRow; y < bottom; y += deep, deep *= paving.growth, ++row) {
            // Starting at the row's number swaps the chequer from row to row.
            int column = row;
            // Starts at least one slab too far left and runs on past the right side, since lower
            // rows lean out of it.
            for (double x = left - paving.width * (1 + std::fmod(row * paving.stagger, 1));
                 x < right + bottom * LEAN; x += paving.width, ++column) {
                const Path slab = Across(x, paving.width, y, y + deep);
                if (column % 2 && paving.chequer.a > 0) Flat(c, slab, paving.chequer);
                if (dice.Chance(0.35))
                    Flat(c, slab,
                         dice.Chance(0.5) ? Color(1, 1, 1, paving.variety * 0.7)
                                          : INK.Alpha(paving.variety * 1.5));
                // Begins below the row's joint, so a translucent colour is not laid on twice where
                // they meet.
                Flat(c, Across(x, JOINT, y + JOINT, y + deep), paving.joint);
            }
            Flat(c, Box(left, y, right - left, JOINT), paving.joint);
        }
    });
}

void Grain(cairo_t* c, double left, double right, double top, double bottom, const Color& light,
           const Color& dark, Dice& dice) {
    for (int i = 0; i < int((right - left) * (bottom - top) / 1700); ++i) {
        const double x = dice.Between(left, right), near = dice.Between(0, 1);
        Flat(c, Box(x, top + near * (bottom - top), 2 + near * 6, 1.4 + near),
             dice.Chance(0.6) ? light : dark);
    }
}

Path PuddleShape(double x, double y, double s) {
    return Blob({{x - s, y},
                 {x - s * 0.45, y - s * 0.13},
                 {x + s * 0.2, y - s * 0.1},
                 {x + s * 0.9, y - s * 0.06},
                 {x + s * 0.6, y + s * 0.11},
                 {x - s * 0.2, y + s * 0.1}});
}
