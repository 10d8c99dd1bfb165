/*
 * Bends a line by moving evenly spaced inner points; both ends stay exact. Three bends lie at 1/4,
 * 1/2 and 3/4.
 */
#include "bake/draw/Dice.h"

Path Jagged(Point from, Point to, double wildness, int bends, Dice& dice) {
    std::vector<Point> points{from};
    for (int i = 1; i <= bends; ++i) {
        const Point straight = Between(from, to, double(i) / (bends + 1));
        points.push_back(
            {straight.x + dice.Between(-wildness, wildness), straight.y + dice.Between(-wildness, wildness)});
    }
    points.push_back(to);
    return Polyline(points);
}
