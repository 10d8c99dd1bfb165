/*
 * Draws the electric shapes that the effects are put together from: jagged bolts, rings of them,
 * charged orbs and a pair of arrows. The bolts all start as a path from Zigzag, which Bolts
 * strokes in three layers. The caller owns the Dice, so the same seed and the same order of calls
 * give the same picture.
 */
#include "bake/bosses/cybervelmo/Current.h"

#include <cmath>

namespace bosses::volto {

Path Zigzag(Point from, Point to, double swing, Dice& dice) {
    // At least 1, so that two equal points do not lead to a division by zero below.
    const double dx = to.x - from.x, dy = to.y - from.y, length = std::max(std::hypot(dx, dy), 1.0);
    // The wider the swing, the fewer the bends: 120 pixels with a swing of 8 give 120 / 19.2, so
    // 6, and a short bolt still gets 2.
    const int bends = std::max(2, int(length / (swing * 2.4)));
    std::vector<Point> points{from};
    for (int i = 0, side = dice.Below(2); i < bends; ++i) {
        // Each bend keeps to the middle of its own stretch, so the bolt never doubles back.
        const double along = (i + dice.Between(0.2, 0.8)) / bends;
        // Divided by the length because (-dy, dx), the direction across, is as long as the bolt.
        const double aside = swing * dice.Between(0.35, 1) * ((i + side) % 2 ? 1 : -1) / length;
        points.push_back({from.x + dx * along - dy * aside, from.y + dy * along + dx * aside});
    }
    points.push_back(to);
    return Polyline(points);
}

void Bolts(cairo_t* c, const std::vector<Path>& paths, const Color& color, double width) {
    Strokes(c, paths, {{width + 3.4, Mix(INK, color, 0.2)}, {width, color}, {width * 0.4, "#ffffff"}});
}

void Crackle(cairo_t* c, Point centre, double inner, double outer, int count, const Color& color,
             Dice& dice) {
    std::vector<Path> paths;
    const double first = dice.Between(0, 360);
    for (int i = 0; i < count; ++i) {
        const Bone ray(centre, first + 360.0 * i / count + dice.Between(-18, 18));
        paths.push_back(Zigzag(ray.At(inner, 0), ray.At(outer * dice.Between(0.8, 1), 0), 6, dice));
    }
    Bolts(c, paths, color, 4);
}

void Orb(cairo_t* c, Point centre, double radius, const Color& color, Dice& dice) {
    const double turn = dice.Between(0, 360);
    Flat(c, Star(centre.x, centre.y, radius * 1.35, 9, turn, 0.7), color, 3);
    Flat(c, Oval(centre.x, centre.y, radius * 0.76), Mix(color, "#ffffff", 0.55));
    Flat(c, Oval(centre.x, centre.y, radius * 0.52), "#ffffff");
}

void SwappedArrows(cairo_t* c, Point centre, double size, double turn) {
    for (int half : {0, 1}) {
        const Bone arrow(centre, turn + 180 * half, size);
        const Path shape =
            Polygon({arrow.At(-0.8, -0.58), arrow.At(0.3, -0.58), arrow.At(0.3, -0.9), arrow.At(1, -0.42),
                     arrow.At(0.3, 0.04), arrow.At(0.3, -0.26), arrow.At(-0.8, -0.26)});
        // Ink first: the fill then covers its inner half and leaves a rim of 3 pixels.
        Strokes(c, {shape}, {{6, INK}});
        Flat(c, shape, half ? Color("#ffffff") : SWAP_VIOLET);
    }
}

}  // namespace bosses::volto
