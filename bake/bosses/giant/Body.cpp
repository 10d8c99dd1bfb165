/*
 * Draws the giant's chest and the two lengths of his crane arms. Chest stacks its plates from back
 * to front: collar, coat, shoulders, bow tie. Its right and left halves come from the same points
 * through a mirrored bone. Boom draws one lattice girder with a hub at its root, and marks the far
 * end with a point. Plate gives the solid pieces their common outline, so a change there shows on
 * all of them.
 */
#include "bake/bosses/giant/Body.h"

#include "bake/bosses/giant/Colors.h"
#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace bosses::giant {

static Part Plate(Path path, const Color& color, double depth, std::vector<Detail> details = {}) {
    Part part{{std::move(path)}, color, std::move(details)};
    part.line = LINE;
    part.depth = depth;
    return part;
}

static Part Collar(const Bone& half) {
    std::vector<Detail> ribs;
    // Four rays fan out from one point near the neck, 62 apart at the far end and 12 wide there:
    // the first ends at -400 to -388, the last at -214 to -202.
    for (int rib = 0; rib < 4; ++rib)
        ribs.push_back(
            {Polygon({half.At(40, -80), half.At(300, -400 + rib * 62), half.At(300, -388 + rib * 62)}),
             Mix(FELT, GOLD, 0.6), 0});
    return Plate(Blob({{0, -100, true},
                       {0, -250, true},
                       {150, -290},
                       {262, -352, true},
                       {244, -250},
                       {200, -120, true}},
                      half),
                 "#7a1e5a", 3, ribs);
}

// Three storeys, each set back from the one below.
static std::vector<Part> Epaulette(double side, Dice& dice) {
    std::vector<Part> parts;
    // From the top storey down, so that each wider one covers the foot of the one behind it. All
    // reach down to 80: the top one starts at -222 and is 302 high.
    for (int storey = 2; storey >= 0; --storey) {
        const double half = 96 - storey * 24, top = -150 - storey * 36, x = side * 286;
        std::vector<Detail> windows;
        // The lowest storey has a half width of 96, which gives eight columns from -83 to 71 and
        // three rows from -134 to -74. Each window takes one throw of the dice, also where a lower
        // storey hides it, so another count here changes the lights of all that follow.
        for (double left = -half + 13; left < half - 18; left += 22)
            for (double y = top + 16; y < -60; y += 30)
                windows.push_back(
                    {Box(x + left, y, 11, 17), dice.Chance(0.7) ? GLARE : Mix(FELT, SKIN, 0.4), 0});
        parts.push_back(
            Plate(Box(x - half, top, 2 * half, 230 + storey * 36), Mix(FELT, SKIN, 0.16), 2.6, windows));
        parts.push_back(Plate(RoundBox(x - half - 7, top - 5, 2 * half + 14, 14, 4), GOLD, 1));
    }
    return parts;
}

Picture Chest() {
    // A fixed seed, so the windows are the same at every bake. Both shoulders draw on the same
    // dice, one after the other, and therefore differ.
    Dice dice(11);
    // The left one is the right one with x reversed.
    const Bone left({0, 0}, 0, -1, 1), right({0, 0});
    Picture chest{{Collar(left), Collar(right)}, {}, {}};
    std::vector<Detail> front{{Polygon({{-150, -220}, {150, -220}, {60, 90}, {-60, 90}}), HAIR}};
    for (const Bone& half : {left, right})
        front.push_back({Polygon({half.At(120, -220), half.At(206, -150), half.At(170, -116),
                                  half.At(190, -96), half.At(50, 90)}),
                         GOLD, 2.4});
    chest.Add({Plate(Blob({{-330, 80, true},
                           {-320, -110},
                           {-170, -176},
                           {0, -190},
                           {170, -176},
                           {320, -110},
                           {330, 80, true}}),
                     COAT, 4, front)});
    for (double side : {-1, 1}) chest.Add(Epaulette(side, dice));
    for (const Bone& half : {left, right})
        chest.Add(
            {Plate(Blob({{0, -74, true}, {124, -118, true}, {134, -70}, {120, -26, true}}, half), SPARK, 2)});
    // The knot goes on last, over the seam at 0 where the two halves of the bow meet.
    chest.Add({Plate(RoundBox(-24, -96, 48, 46, 14), SPARK, 1.6)});
    return chest;
}

Picture Boom(bool withElbow) {
    // BAYS is a double on purpose: with a whole number, i / BAYS below would be 0 until the last
    // corner, and the lattice would not taper.
    constexpr double LENGTH = 171, BAYS = 5;
    const double root = withElbow ? 25 : 29, tip = withElbow ? 16 : 23;
    Picture boom{
        {Painted(
            {0, -root, LENGTH, root},
            [=](cairo_t* c) {
                std::vector<Point> zigzag;
                // Corners change sides along the narrowing girder. On the upper arm the second is
                // at x 34.2 and y 27.8, a fifth of the way from 29 to 23.
                for (int i = 0; i <= BAYS; ++i)
                    zigzag.push_back({LENGTH * i / BAYS, (i % 2 ? 1 : -1) * std::lerp(root, tip, i / BAYS)});
                Flat(c, Polygon({{0, -root}, {LENGTH, -tip}, {LENGTH, tip}, {0, root}}), FELT);
                Neon(c, {Polyline({{0, 0}, {LENGTH, 0}})}, SPARK, 6);
                Strokes(c, {Polyline(zigzag)}, {{12, INK}, {6.5, COAT}});
                // The rails go over the lattice and cover its corners.
                Strokes(c, {Polyline({{0, -root}, {LENGTH, -tip}}), Polyline({{0, root}, {LENGTH, tip}})},
                        {{17, INK}, {10, COAT}, {4, GOLD}});
            })},
        {},
        {}};
    const double hub = withElbow ? 32 : 34;
    boom.Add({Plate(Star(0, 0, hub + 5, 12, 0, 0.84), GOLD, 1.6), Plate(Oval(0, 0, hub * 0.58), FELT, 0),
              Plate(Oval(0, 0, hub * 0.34), SPARK, 1)});
    // On the middle line at the girder's full length; it has to move with LENGTH.
    boom.AddPoint("P_END", {LENGTH, 0});
    return boom;
}

}  // namespace bosses::giant
