/*
 * Draws the park's plants out of two basic shapes, a pointed leaf and a tapering bough. Leaves
 * gather into clumps, clumps into crowns, and a tree is a trunk with a crown painted over its top.
 * Shapes are mostly outlined in a dark stroke first and filled afterwards, so that only the outer
 * half of the line remains. Light comes from the upper right, hence the bright parts shifted that
 * way. Nothing is kept between calls: variety comes from the caller's Dice, so the order of calls
 * decides how each plant turns out.
 */
#include "bake/stages/moss_park/Plants.h"

#include <algorithm>
#include <cmath>
#include "bake/draw/Motion.h"
#include "bake/stages/kit/House.h"

namespace moss_park {

// A parabola that really passes through the middle point, unlike a curve with a control point: at
// t 0.5 the weights are 0, 1 and 0. They add up to 1 for any t, so the curve moves with its
// points.
static Point Along(Point from, Point through, Point to, double t) {
    const double a = (1 - t) * (1 - 2 * t), b = 4 * t * (1 - t), d = t * (2 * t - 1);
    return {a * from.x + b * through.x + d * to.x, a * from.y + b * through.y + d * to.y};
}

static void Fill(cairo_t* c, const std::vector<Path>& paths, const Color& color) {
    for (const Path& path : paths) Flat(c, path, color);
}

// The angle is in radians, with 0 to the right and -PI / 2 straight up. The leaf starts at its
// base and is widest at 45% of its length.
Path Leaf(Point from, double angle, double length, double width) {
    return Blob({{0, 0, true}, {length * 0.45, -width / 2}, {length, 0, true}, {length * 0.45, width / 2}},
                Bone(from, Degrees(angle)));
}

// Neighbouring capsules share an end point and a radius, so the bough tapers without gaps or
// steps. They are returned apart: outline them all before filling and they merge, draw them one by
// one and the joints show.
std::vector<Path> Bough(Point from, Point through, Point to, double fromRadius, double toRadius) {
    const int JOINTS = 10;
    std::vector<Path> joints;
    for (int i = 0; i < JOINTS; ++i) {
        const double t = double(i) / JOINTS, next = double(i + 1) / JOINTS;
        joints.push_back(Capsule(Along(from, through, to, t), Along(from, through, to, next),
                                 std::lerp(fromRadius, toRadius, t), std::lerp(fromRadius, toRadius, next)));
    }
    return joints;
}

// An oval with leaves all round, which droop.
static std::vector<Path> Leafy(double x, double y, double radius, Dice& dice) {
    std::vector<Path> paths = {Oval(x, y, radius * 0.92, radius * 0.66)};
    // Larger ovals get more leaves, 26 for a radius of 50, so that the rim stays covered.
    const int count = 8 + int(radius * 0.36);
    for (int i = 0; i < count; ++i) {
        const double a = (i + dice.Between(-0.3, 0.3)) * TURN / count, size = dice.Between(15, 22);
        // Leaves are rooted inside the oval's rim. The cosine bends them down on both sides: the
        // rightmost turns from 0 to 0.6 and the leftmost from PI to PI - 0.6, and both point below
        // the horizontal as y grows downwards.
        paths.push_back(Leaf({x + std::cos(a) * (radius - 11), y + std::sin(a) * (radius * 0.72 - 9)},
                             a + std::cos(a) * 0.6 + dice.Between(-0.3, 0.3), size, size * 0.6));
    }
    return paths;
}

// Three masses of leaves, each smaller, brighter and further to the upper right. For r 50 the body
// has radius 40 and moves by 5 and -8, the lit part 22 and moves by 14 and -18. The first mass is
// kept in a variable because outline and fill need the same leaves; a second call would roll
// others.
void Clump(cairo_t* c, double x, double y, double r, const Leaves& leaves, Dice& dice) {
    const std::vector<Path> whole = Leafy(x, y, r, dice);
    Strokes(c, whole, {{3.6, Mix(leaves.shade, DARK, 0.7)}});
    Fill(c, whole, leaves.shade);
    Fill(c, Leafy(x + r * 0.1, y - r * 0.16, r * 0.8, dice), leaves.body);
    Fill(c, Leafy(x + r * 0.28, y - r * 0.36, r * 0.44, dice), leaves.lit);
    for (int i = 0; i < int(r / 9); ++i)
        Flat(c,
             Leaf({x + r * dice.Between(0.1, 0.6), y - r * dice.Between(0.36, 0.62)}, dice.Between(0, 1), 10,
                  5),
             Mix(leaves.lit, MOONLIGHT, 0.5));
}

void Crown(cairo_t* c, double x, double y, double halfWidth, double halfHeight, const Leaves& leaves,
           Dice& dice) {
    // Clumps follow the crown's height, but only from 26 to 58: a half-height of 60 gives about
    // 37.
    const double radius = std::clamp(halfHeight * 0.62, 26.0, 58.0);
    // From the bottom row up, so that higher clumps overlap lower ones.
    for (double row = 1; row >= -1; row -= radius * 0.8 / halfHeight) {
        // The crown is widest a little below its middle, at row 0.3, and narrows to 37% at the
        // top. Rows differ from 0.3 by 1.3 at most, so dividing by 1.4 keeps the root's argument
        // positive.
        const double half = (halfWidth - radius) * std::sqrt(1 - std::pow((row - 0.3) / 1.4, 2));
        // Runs from 0 at the top to 0.6 at the bottom, where the lit colour is 84% body.
        const double shadow = (row + 1) * 0.3;
        const Leaves tone{leaves.shade, Mix(leaves.body, leaves.shade, shadow),
                          Mix(leaves.lit, leaves.body, shadow * 1.4)};
        // Rounding up keeps clumps closer than 1.15 radii: for half 100 and radius 40 the count is
        // 5, which puts six clumps 40 apart.
        const int count = 1 + int(2 * half / (radius * 1.15));
        for (int i = 0; i <= count; ++i) {
            const double aside = dice.Between(-9, 9), lower = dice.Between(-12, 12),
                         size = dice.Between(0.8, 1.1);
            Clump(c, x - half + 2 * half * i / count + aside, y + row * (halfHeight - radius * 0.6) + lower,
                  radius * size, tone, dice);
        }
    }
}

// The crown is set low enough to reach below y, and the clip cuts it off there, so the shrub sits
// flat on the ground.
void Shrub(cairo_t* c, double x, double y, double half, double height, const Leaves& leaves, Dice& dice) {
    Clipped(c, Box(x - 2 * half, y - 2 * height, 4 * half, 2 * height),
            [&] { Crown(c, x, y - height * 0.42, half, height * 0.56, leaves, dice); });
}

void Blossoms(cairo_t* c, double x, double y, double halfWidth, double halfHeight, const Color& petal,
              Dice& dice) {
    // Their number goes with the area: 50 by 30 gives 11 flowers.
    for (int i = 0; i < int(halfWidth * halfHeight / 130); ++i) {
        const double px = x + dice.Between(-1, 1) * halfWidth, py = y + dice.Between(-1, 1) * halfHeight,
                     size = dice.Between(2.6, 4);
        // Five petals, 1.257 radians or a fifth of a turn apart. Adding i turns each flower
        // differently, and every third one is dimmer.
        for (int k = 0; k < 5; ++k)
            Flat(c,
                 Oval(px + std::cos(k * 1.257 + i) * size, py + std::sin(k * 1.257 + i) * size, size * 0.8),
                 petal.Dim(i % 3 ? 1 : 0.75));
        Flat(c, Oval(px, py, size * 0.5), "#fff0b0");
    }
}

void Shorn(cairo_t* c, const std::vector<Path>& shape, const Leaves& leaves, Dice& dice) {
    const Extent area = ExtentOf(shape);
    Strokes(c, shape, {{5, DARK}});
    cairo_push_group(c);
    Fill(c, shape, Mix(leaves.lit, MOONLIGHT, 0.25));
    // From here on paint sticks only where the group already has some, so shading and leaves stay
    // inside the hedge without a clip. The group is needed because on the bare canvas they would
    // stick to the scenery behind as well.
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    // Moved left and down, the body colour leaves a lit rim at the upper right.
    for (const Path& path : shape) Flat(c, Moved(path, -4, 6), leaves.body);
    Ramp(c, Box(area.left, area.top, area.Width(), area.Height()),
         {leaves.shade.Alpha(0), leaves.shade.Alpha(0.7)});
    for (int i = 0; i < int(area.Width() * area.Height() / 95); ++i) {
        const double x = dice.Between(area.left, area.right), down = dice.Between(0, 1);
        // Light leaves fade from 0.75 at the top to 0.15 at the foot.
        Flat(c, Leaf({x, area.top + down * area.Height()}, dice.Between(0.6, 2.5), 10, 5.5),
             i % 2 ? leaves.lit.Alpha(0.75 - down * 0.6) : DARK.Alpha(0.26));
    }
    // Popping the group also brings back the operator from before it, so later drawing is not
    // affected.
    cairo_pop_group_to_source(c);
    cairo_paint(c);
}

void Trunk(cairo_t* c, double x, double y, double half, double height, Dice& dice) {
    const double bend = dice.Between(-0.4, 0.4) * half;
    // The trunk bends one way at half height and the other way at the top.
    std::vector<Path> wood =
        Bough({x, y - half * 0.6}, {x + bend, y - height / 2}, {x - bend, y - height}, half, half * 0.74);
    for (double side : {-1.0, -0.45, 0.5, 1.0})
        for (const Path& joint :
             Bough({x + side * half * 0.42, y - half * 1.3}, {x + side * half * 1.05, y - half * 0.3},
                   {x + side * half * dice.Between(1.8, 2.3), y - 2}, half * 0.46, half * 0.07))
            wood.push_back(joint);
    Saved saved(c);
    // Cuts the root ends off 3 below the ground, which leaves room for their outline.
    Trace(c, Box(x - half * 3, y - height - half * 2, half * 6, height + half * 2 + 3));
    cairo_clip(c);
    Strokes(c, wood, {{5.6, DARK}});
    cairo_push_group(c);
    Fill(c, wood, Mix(BARK, MOONLIGHT, 0.5));
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    // Copies moved left leave bands of light: for half 30 the shifts are 3.4 and 19.6, so the
    // right edge stays moonlit, bark follows and the left is dark. The operator confines them to
    // the wood.
    for (auto [share, tone] : {std::pair(0.08, BARK), {0.62, Mix(BARK, DARK, 0.42)}})
        for (const Path& joint : wood) Flat(c, Moved(joint, -half * share - 1, 3), tone);
    for (int i = 0; i < int(half * height / 330); ++i) {
        const double px = x + dice.Between(-1, 1) * half, py = y - dice.Between(0, height),
                     length = dice.Between(30, 90);
        Flat(c, Leaf({px, py}, -PI / 2 + dice.Between(-0.09, 0.09), length, 4.4),
             i % 4 ? DARK.Alpha(0.42) : MOONLIGHT.Alpha(0.13));
    }
    // Moss gathers at the foot, as the power keeps half of it in the lowest fifth of its reach.
    // That reach is 1.88 times half on the far left and 0.36 on the far right, the moonlit side.
    for (int i = 0; i < int(half * 5); ++i) {
        const double px = dice.Between(-2.2, 1.6),
                     up = std::pow(dice.Between(0, 1), 2.4) * half * (1 - px * 0.4);
        Flat(c, Oval(x + px * half, y - up, dice.Between(3, 8), 4), Mix(OAK.body, MOSS, dice.Between(0, 1)));
    }
    cairo_pop_group_to_source(c);
    cairo_paint(c);
}

// The trunk covers the limbs' roots and the crown covers its top: for h 300 the trunk ends 198 up,
// while the crown reaches from about 159 to 297.
void OldTree(cairo_t* c, double x, double y, double h, const Leaves& leaves, Dice& dice) {
    for (double side : {-1.0, 1.0})
        DrawPart(c, {.paths = Bough({x, y - h * (0.32 + side * 0.04)}, {x + side * h * 0.18, y - h * 0.45},
                                    {x + side * h * 0.3, y - h * 0.66}, h * 0.04, h * 0.018),
                     .color = BARK,
                     .depth = 0.7});
    Trunk(c, x, y, h * 0.065, h * 0.66, dice);
    Crown(c, x, y - h * 0.76, h * 0.52, h * 0.23, leaves, dice);
}

void Strand(cairo_t* c, Point top, double length, const Leaves& leaves, Dice& dice) {
    const double phase = dice.Between(0, 6);
    for (double down = 0; down < length; down += 6) {
        // Steps of 6 against a modulus of 12 put leaves left and right in turn, so change the two
        // together. Sizes fall from 17 to 10. Leaves with a negative side point right and may take
        // the full lit colour.
        const double side = int(down) % 12 ? 0.55 : -0.55, size = 17 - 7 * down / length;
        const Path leaf =
            Leaf({top.x + std::sin(down / 34 + phase) * 4, top.y + down}, PI / 2 + side, size, size * 0.5);
        Strokes(c, {leaf}, {{2, leaves.shade}});
        Flat(c, leaf, Mix(leaves.body, leaves.lit, dice.Between(0, side < 0 ? 1 : 0.4)));
    }
}

void Willow(cairo_t* c, double x, double y, double h, Dice& dice) {
    Trunk(c, x, y, h * 0.06, h * 0.75, dice);
    Crown(c, x, y - h * 0.82, h * 0.44, h * 0.16, WILLOW, dice);
    // Strands hang about 8 apart whatever the height. They start lower at the sides but may be
    // longer there, up to 90% of the way down against 50% in the middle, so the curtain parts
    // before the trunk.
    for (double aside = -1; aside <= 1; aside += 17 / h) {
        const double top = h * (0.9 - 0.18 * aside * aside) - dice.Between(0, 30);
        Strand(c, {x + aside * h * 0.46, y - top}, top * dice.Between(0.3, 0.5 + 0.4 * std::abs(aside)),
               WILLOW, dice);
    }
}

void MossCap(cairo_t* c, double x, double y, double half, Dice& dice) {
    std::vector<Path> cushions;
    for (double px = -half; px <= half; px += 7) {
        // Squared below, so most drips stay short: a roll of 0.5 gives a quarter of the full
        // length.
        const double drip = dice.Between(0, 1);
        // The cushion thins to nothing at both ends. Using x in the sine gives caps in different
        // places different humps.
        const double thick = (1 - std::pow(px / half, 2)) * (0.7 + 0.3 * std::sin(px / 9 + x));
        cushions.push_back(
            Capsule({x + px, y}, {x + px, y + 1 + drip * drip * 26 * thick}, 3.4 + thick * 6, 3));
    }
    Strokes(c, cushions, {{3, OAK.shade}});
    Fill(c, cushions, MOSS);
    for (int i = 0; i < int(half / 4); ++i) {
        const double px = dice.Between(-0.85, 0.85) * half, py = dice.Between(-5, 2);
        Flat(c, Oval(x + px, y + py, 3, 1.6), Mix(MOSS, MOONLIGHT, 0.35));
    }
}

// The lowest 16% of the stalk stays bare. Blades are set at 0.95 radians to the local direction,
// found from a point slightly further on, and shorten towards the tip. The stalk is filled last,
// over their roots.
void Frond(cairo_t* c, Point from, Point through, Point to, double width, const Color& color) {
    std::vector<Path> blades;
    for (double t = 0.16; t < 1; t += 0.07) {
        const Point p = Along(from, through, to, t), next = Along(from, through, to, t + 0.05);
        const double angle = std::atan2(next.y - p.y, next.x - p.x), length = width * (1.25 - t);
        for (double side : {-0.95, 0.95}) blades.push_back(Leaf(p, angle + side, length, length * 0.36));
    }
    Strokes(c, blades, {{2.6, Mix(color, DARK, 0.7)}});
    Fill(c, blades, color);
    Fill(c, Bough(from, through, to, 1.6, 0.6), Mix(color, MOONLIGHT, 0.25));
}

void Fern(cairo_t* c, double x, double y, double size, const Color& color) {
    // Outer fronds sink: for size 100 the tip at side 1 is 30 up, near the middle about 104. Those
    // on the right are brighter, 1.06 against 0.74 at the far left.
    for (double side : {-0.12, 0.3, -0.55, 0.7, -1.0, 1.0})
        Frond(c, {x, y}, {x + side * size * 0.42, y - size * (0.66 - 0.24 * std::abs(side))},
              {x + side * size, y - size * (1.05 - 0.75 * side * side)}, size * 0.22,
              color.Dim(0.9 + side * 0.16));
}

// Four blades fan out from just below y. Each takes two rolls of the dice.
void Tuft(cairo_t* c, double x, double y, double height, const Color& color, Dice& dice) {
    for (double side : {-1.0, -0.4, 0.2, 0.9}) {
        const double angle = -PI / 2 + side * 0.5 + dice.Between(-0.15, 0.15);
        Flat(c, Leaf({x + side * 3, y + 2}, angle, height * dice.Between(0.6, 1), 2 + height * 0.09), color);
    }
}

void Reeds(cairo_t* c, double x, double y, double half, double height, Dice& dice) {
    for (int i = 0; i < int(half / 2.2); ++i) {
        // Reeds are shorter towards the sides, by up to 35%, and lean outwards.
        const double aside = dice.Between(-1, 1), px = x + aside * half,
                     h = height * dice.Between(0.5, 1) * (1 - 0.35 * aside * aside),
                     lean = aside * 14 + dice.Between(-12, 12);
        const std::vector<Path> blade =
            Bough({px, y}, {px + lean * 0.3, y - h / 2}, {px + lean, y - h}, 3, 0.7);
        Strokes(c, blade, {{2.4, OAK.shade}});
        Fill(c, blade, Mix(OAK.body, WILLOW.lit, dice.Between(0, 0.8)));
        // Every fifth reed bears a brown head, placed along the upper part of its lean: 22 reeds
        // have four.
        if (i % 5 == 4)
            Flat(c, Capsule({px + lean * 0.65, y - h * 0.78}, {px + lean * 0.9, y - h * 0.94}, 4.4, 4),
                 "#8a5a44", 1.8);
    }
}

void Toadstool(cairo_t* c, double x, double y, double h, const Color& glow, double lean) {
    // The cap's frame is scaled by half of h, so 1 in the shapes below is its half-width.
    // Underside, hat and spots go through it and tilt together.
    const Bone cap({x + lean * h, y - h * 0.68}, lean * 50, h * 0.5);
    Glow(c, cap.x, cap.y, h * 1.5, h * 1.3, glow.Alpha(0.34));
    DrawPart(c, {.paths = Bough({x, y - h * 0.08}, {x + lean * h * 0.3, y - h * 0.36}, {cap.x, cap.y},
                                h * 0.12, h * 0.08),
                 .color = Mix(CHALK, glow, 0.3),
                 .line = 1.4,
                 .depth = 0.6});
    Flat(c, Blob({{-1, 0, true}, {1, 0, true}, {0, 0.24}}, cap), Mix(glow, "#ffffff", 0.7), 1.6);
    const Path hat = Blob({{-1, 0, true}, {-0.6, -0.54}, {0, -0.72}, {0.6, -0.54}, {1, 0, true}}, cap);
    Strokes(c, {hat}, {{3, DARK}});
    // The plain glow colour is at the hat's lower edge, so the light seems to come from beneath.
    Ramp(c, hat, {Mix(glow, "#28307c", 0.55), glow});
    for (auto [px, py] : {std::pair(-0.5, -0.24), {0.0, -0.46}, {0.2, -0.16}, {0.58, -0.26}}) {
        const Point spot = cap.At(px, py);
        Flat(c, Oval(spot.x, spot.y, h * 0.06, h * 0.045), Mix(glow, "#ffffff", 0.8));
    }
}

void Brickwork(cairo_t* c, const Path& area, const Color& brick) {
    const Extent box = ExtentOf(area);
    // This darker ground shows wherever the bricks leave gaps. The outline waits until the clip is
    // over, to keep its full width.
    Flat(c, area, Mix(brick, DARK, 0.55));
    Clipped(c, area, [&] { Bricked(c, box.left, box.top, box.Width(), box.Height(), brick, 15); });
    Strokes(c, {area}, {{2.6, DARK}});
}

}  // namespace moss_park
