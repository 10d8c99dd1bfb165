/*
 * Paints street furniture, plants and people from simple shapes, straight onto the caller's
 * context. Each function works back to front, and later shapes hide the loose ends of earlier
 * ones: the pot covers the stems, the crown the top of the trunk. Sizes hang on one measure where
 * a thing can be scaled, such as the lantern's radius or the person's height. Where dice are
 * passed, they vary tilt, colour and place.
 */
#include "bake/stages/kit/Street.h"

#include <algorithm>
#include <cmath>
#include "bake/stages/kit/Works.h"

void Lantern(cairo_t* c, double x, double y, double r, const Color& color) {
    Flat(c, Box(x - 0.8, y - r * 1.7, 1.6, r * 0.8), INK);
    Glow(c, x, y, r * 3.2, r * 3.2, color.Alpha(0.4));
    Flat(c, Oval(x, y, r, r * 0.95), color, 2.4);
    Flat(c, Oval(x - r * 0.1, y - r * 0.1, r * 0.62, r * 0.68), Mix(color, "#fff2c0", 0.5));
    // Ribs bulge with the paper: the outer ones start 0.45 r from the middle and reach 0.765 r at
    // half height, while the central one stays straight.
    for (double k : {-0.45, 0.0, 0.45}) {
        LineAround(c, Curve({x + k * r, y - r * 0.85}, {x + k * r * 1.7, y}, {x + k * r, y + r * 0.85}), 1.3,
                   Shade(color).Alpha(0.6));
    }
    // The sides are uneven because a box is placed by its top edge: the upper cap starts at -r,
    // the lower one at 0.8 r and ends just past the rim.
    for (double side : {-1.0, 0.8})
        Flat(c, Box(x - r * 0.45, y + side * r, r * 0.9, r * 0.24), "#3a2050", 1.6);
    Flat(c, Box(x - 1.2, y + r, 2.4, r * 0.6), AMBER);
}

// `colors` must not be empty when there are bulbs, since they take their colours in turn by the
// remainder of its size.
void Bulbs(cairo_t* c, Point from, Point to, double sag, int count, const std::vector<Color>& colors) {
    auto at = [&](double t) { return Sagging(from, to, t, sag); };
    std::vector<Point> line;
    for (int i = 0; i <= 16; ++i) line.push_back(at(i / 16.0));
    Strokes(c, {Polyline(line)}, {{2.2, INK}});
    for (int i = 0; i < count; ++i) {
        // Half a step is left free at either end: four bulbs hang at 1/8, 3/8, 5/8 and 7/8 of the
        // wire. They are drawn 6 below it.
        Point p = at((i + 0.5) / count);
        const Color& color = colors[size_t(i) % colors.size()];
        Glow(c, p.x, p.y + 6, 20, 20, color.Alpha(0.5));
        Flat(c, Oval(p.x, p.y + 6, 4, 5), Mix(color, "#ffffff", 0.45), 1.6);
    }
}

void WallLamp(cairo_t* c, double x, double y, const Color& light) {
    Glow(c, x, y + 16, 80, 90, light.Alpha(0.34));
    Flat(c, Box(x - 2, y - 16, 4, 14), "#3a2d63", 2);
    // The shade covers the lower end of the bracket, and the bulb comes after it so that it shows
    // at the shade's lower rim.
    Flat(c, Blob({{x - 6, y - 6, true}, {x + 6, y - 6, true}, {x + 15, y + 5, true}, {x - 15, y + 5, true}}),
         "#4a3a78", 2.4);
    Flat(c, Oval(x, y + 6, 9, 4), Mix(light, "#ffffff", 0.6), 1.6);
}

void Cooler(cairo_t* c, double x, double y) {
    DrawPart(c, {.paths = {Box(x, y, 46, 32)}, .color = "#8f86b4", .line = 1.6, .depth = 0.6});
    Flat(c, Oval(x + 18, y + 16, 11), "#4a4078", 2);
    // Each line runs right through the hub, so three of them, 60 degrees apart, make six blades.
    // They reach 9 and stay within the opening of 11.
    for (double turn : {0.0, 1.0472, 2.0944})
        Strokes(c,
                {Polyline({{x + 18 - 9 * std::cos(turn), y + 16 - 9 * std::sin(turn)},
                           {x + 18 + 9 * std::cos(turn), y + 16 + 9 * std::sin(turn)}})},
                {{1.6, "#a79fd0"}});
    for (double at : {8.0, 14.0, 20.0}) Flat(c, Box(x + 34, y + at, 8, 2), "#4a4078");
    // The feet go below the case, so the whole is 38 high from `y` and not 32.
    Flat(c, Box(x + 6, y + 32, 5, 6), INK);
    Flat(c, Box(x + 35, y + 32, 5, 6), INK);
}

void Pipe(cairo_t* c, double x, double top, double bottom) {
    Flat(c, Box(x, top, 9, bottom - top), "#54488a", 2.2);
    Flat(c, Box(x + 2, top, 2, bottom - top), Color("#b0a4e0").Alpha(0.5));
    // Brackets stick out 3 on either side. A pipe from 0 to 200 has them at 24, 100 and 176; one
    // no longer than 24 has none.
    for (double y = top + 24; y < bottom; y += 76) Flat(c, Box(x - 3, y, 15, 7), "#6b5fa0", 2);
}

void Posters(cairo_t* c, double x, double y, int count, Dice& dice) {
    static const std::vector<Color> papers = {"#e8a04a", "#d0607e", "#4aa8a8", "#c8b8d8", "#7a6ad0"};
    for (int i = 0; i < count; ++i) {
        // Restored after each poster, so that shifts and tilts don't add up along the row.
        Saved saved(c);
        // The shift goes to the poster's middle before the turn, so it tilts about itself. At five
        // degrees at most it reaches some 18 to either side, and neighbours 40 apart don't touch.
        cairo_translate(c, x + i * 40 + 16, y + 24);
        cairo_rotate(c, dice.Between(-0.09, 0.09));
        const Color paper = Mix(dice.Pick(papers), NIGHT, 0.2);
        Flat(c, Box(-16, -24, 32, 46), paper, 2);
        switch (dice.Below(4)) {
            case 0:
                Flat(c, Star(0, -4, 12, 7), CREAM);
                break;
            case 1:
                Flat(c, Oval(0, -5, 10), Shade(paper));
                Flat(c, Oval(-3, -7, 3), CREAM);
                break;
            case 2:  // a fist
                Flat(c, RoundBox(-9, -14, 18, 15, 5), CREAM);
                Flat(c, Box(-5, 0, 10, 8), CREAM);
                break;
            default:
                for (double at : {-16.0, -9.0, -2.0}) Flat(c, Box(-11, at, 22, 4), Shade(paper));
        }
        Flat(c, Box(-11, 11, 22, 3), INK.Alpha(0.6));
        Flat(c, Box(-11, 16, 14, 2.4), INK.Alpha(0.6));
    }
}

void FlowerBox(cairo_t* c, double x, double y, double width, Dice& dice) {
    for (double at = 5; at < width - 3; at += 8) {
        // The leaves reach down to `y` or below it, and the box, drawn last, hides their
        // undersides. A box 60 wide has seven tufts, from 5 to 53.
        Flat(c, Oval(x + at, y - dice.Between(2, 6), 6, 6), dice.Pick<Color>({"#3f8a6a", "#4f9a70"}), 1.4);
        if (dice.Chance(0.6)) Flat(c, Oval(x + at, y - 9, 3.2), dice.Pick<Color>({PINK, AMBER, CREAM}), 1.2);
    }
    Flat(c, Box(x, y, width, 11), "#8a4a5a", 2.2);
}

void PotPlant(cairo_t* c, double x, double y, double size, const Color& leaf) {
    // Angles from upright, in radians. Leaves that lean further out are shorter: at -1 only three
    // quarters of `size`.
    for (double turn : {-1.0, -0.55, -0.15, 0.25, 0.65, 1.05}) {
        double tip = size * (1 - std::abs(turn) * 0.25);
        Point end{x + std::sin(turn) * tip * 0.9, y - size * 0.35 - std::cos(turn) * tip * 0.75};
        // Two points about halfway along, 0.35 radians to either side of the tip's direction, give
        // the leaf its breadth.
        Point side{x + std::sin(turn + 0.35) * tip * 0.5, y - size * 0.4 - std::cos(turn + 0.35) * tip * 0.4};
        Point other{x + std::sin(turn - 0.35) * tip * 0.5,
                    y - size * 0.4 - std::cos(turn - 0.35) * tip * 0.4};
        // Only tip and root are corners; the flanks stay round.
        end.corner = true;
        Flat(c, Blob({{x, y - size * 0.3, true}, other, end, side}), turn < 0 ? leaf : Shade(leaf), 1.6);
    }
    // The leaves spring from 0.3 of `size` above the ground and the rim is at 0.36, so the pot
    // must come after them to hide where they meet.
    Flat(c,
         Polygon({{x - size * 0.26, y - size * 0.36},
                  {x + size * 0.26, y - size * 0.36},
                  {x + size * 0.18, y},
                  {x - size * 0.18, y}}),
         "#b8604a", 2);
}

void Tree(cairo_t* c, double x, double y, double height, const Color& leaf, Dice& dice) {
    double crown = height * 0.33;
    Flat(c,
         Blob({{x - 13, y, true},
               {x - 6, y - height * 0.3},
               {x - 5, y - height * 0.6, true},
               {x + 5, y - height * 0.6, true},
               {x + 6, y - height * 0.3},
               {x + 14, y, true}}),
         "#4a3058", 2.8);
    std::vector<Path> puffs;
    // Across, up and radius, in crowns, measured from 0.42 of the height. At height 300 the crown
    // is 99 and the foliage spans from about 114 to 319 above the ground, which hides the end of
    // the trunk at 180.
    for (auto [px, py, r] : {std::array{-0.75, 0.55, 0.6},
                             {0.75, 0.5, 0.62},
                             {-0.5, 0.95, 0.62},
                             {0.5, 1.0, 0.65},
                             {0.0, 1.35, 0.6},
                             {0.0, 0.7, 0.8}})
        puffs.push_back(Oval(x + px * crown, y - height * 0.42 - py * crown, r * crown));
    DrawPart(c, {.paths = puffs, .color = leaf, .line = 2.8, .depth = 2.6});
    // Short sagging strokes in the shade colour break up the flat mass of leaves.
    for (int i = 0; i < 16; ++i) {
        double px = x + dice.Between(-1, 1) * crown, py = y - height * 0.42 - dice.Between(0.3, 1.6) * crown;
        Strokes(c, {Curve({px - 6, py}, {px, py + 5}, {px + 6, py})}, {{2, Shade(leaf).Alpha(0.7)}});
    }
}

void Person(cairo_t* c, double x, double y, double h, const Color& color, int pose) {
    const double r = h * 0.105;  // of the head; the rest follows from it
    // Skin, hair and legs are all mixed from the one colour, so the whole figure keeps its tint.
    const Color skin = Mix(color, "#ffb48a", 0.5), hair = Mix(color, INK, 0.45), legs = Mix(color, INK, 0.25);
    // At height 200, r is 21, the shoulders are 148 and the waist 84 above the feet, and the skull
    // ends just below 200.
    const double shoulder = y - h * 0.74, waist = y - h * 0.42;
    for (double side : {-0.9, 0.9})
        Flat(c, Capsule({x + side * r * 0.7, waist}, {x + side * r, y}, r * 0.75, r * 0.6), legs);
    // An arm starts at the shoulder of its side, a sleeve down to the elbow and bare skin from
    // there to the hand.
    auto arm = [&](double side, Point elbow, Point hand) {
        Point top{x + side * r * 1.35, shoulder + r * 0.6};
        Flat(c, Capsule(top, elbow, r * 0.55, r * 0.48), color);
        Flat(c, Capsule(elbow, hand, r * 0.46, r * 0.42), skin);
    };
    // This arm comes before the body, which covers its inner part; the other one comes after and
    // lies in front.
    arm(-1, {x - r * 1.9, shoulder + r * 2.6}, {x - r * 1.2, waist + r * 0.2});
    // The neck reaches below the shoulder line, where the body hides its end.
    Flat(c, Box(x - r * 0.4, y - h * 0.8, r * 0.8, r), skin);
    Flat(c,
         Blob({{x - r * 1.3, shoulder},
               {x, shoulder - r * 0.4},
               {x + r * 1.3, shoulder},
               {x + r * 1.5, shoulder + r * 1.4},
               {x + r * 1.05, waist},
               {x + r * 1.15, waist + r, true},
               {x - r * 1.15, waist + r, true},
               {x - r * 1.05, waist},
               {x - r * 1.5, shoulder + r * 1.4}}),
         color);
    // Pose 1 lifts the hand above the shoulder; any other lets the arm hang.
    if (pose == 1)
        arm(1, {x + r * 2.5, shoulder + r * 0.8}, {x + r * 3.4, shoulder - r * 1.2});
    else
        arm(1, {x + r * 1.9, shoulder + r * 2.5}, {x + r * 2.2, waist + r * 0.8});
    const double head = y - h + r * 1.1;
    // Long hair goes between body and head: it falls over the shoulders, and the face then covers
    // its middle. The fringe for this pose comes from the last branch below.
    if (pose == 2)
        Flat(c,
             Blob({{x - r * 1.25, head - r * 0.2},
                   {x, head - r * 1.3},
                   {x + r * 1.1, head - r * 0.3},
                   {x + r * 0.6, head + r * 1.9},
                   {x - r * 1.5, head + r * 2}}),
             hair);
    Flat(c, Oval(x + r * 0.1, head, r * 0.92, r * 1.05), skin);
    if (pose == 0)
        Flat(c,
             Blob({{x - r * 1.05, head + r * 0.2},
                   {x - r * 0.9, head - r * 1.1},
                   {x + r * 0.3, head - r * 1.5},
                   {x + r * 1.2, head - r * 0.8},
                   {x + r * 0.2, head - r * 0.5},
                   {x - r * 0.5, head + r * 0.1}}),
             hair);
    else if (pose == 1) {
        Flat(c,
             Blob({{x - r, head - r * 0.2, true},
                   {x - r * 0.8, head - r * 1.2},
                   {x + r * 0.5, head - r * 1.3},
                   {x + r, head - r * 0.3, true}}),
             hair);
        // A flat bar that juts out past the head on the right.
        Flat(c, RoundBox(x + r * 0.5, head - r * 0.5, r * 1.1, r * 0.3, r * 0.14), hair);
    } else
        Flat(c,
             Blob({{x - r * 1.1, head + r * 0.3},
                   {x - r * 0.7, head - r * 1.1},
                   {x + r * 0.7, head - r * 1.15},
                   {x + r * 1.05, head},
                   {x + r * 0.3, head - r * 0.6},
                   {x - r * 0.5, head}}),
             hair);
}
