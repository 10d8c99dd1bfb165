/*
 * Builds shapes as plain segment lists and measures or shifts them; nothing is drawn here.
 * Outlines given as points become smooth curves in Blob or straight lines in Polyline and Polygon,
 * and a Bone can first carry the points from its own coordinates to the picture's. Capsule and
 * RoundBox consist of arcs alone and leave the straight sides to whoever draws them, who must join
 * one arc to the next.
 */
#include "bake/draw/Path.h"

#include <algorithm>
#include <cmath>
#include "bake/draw/Motion.h"

using Kind = Segment::Kind;

// A fresh Extent is inside out, from 1e9 to -1e9, so the first box added replaces all four sides,
// and adding an empty one changes nothing.
void Extent::Add(const Extent& other) {
    left = std::min(left, other.left);
    top = std::min(top, other.top);
    right = std::max(right, other.right);
    bottom = std::max(bottom, other.bottom);
}

Extent Around(Point centre, double halfWidth, double halfHeight) {
    return {centre.x - halfWidth, centre.y - halfHeight, centre.x + halfWidth, centre.y + halfHeight};
}

double Distance(Point from, Point to) { return std::hypot(to.x - from.x, to.y - from.y); }

Point Between(Point from, Point to, double share) {
    return {from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share};
}

// Sine and cosine are taken once, here, and At relies on them: a different angle needs a new Bone.
Bone::Bone(Point origin, double degrees, double lengthX, double lengthY)
    : x(origin.x),
      y(origin.y),
      turn(degrees),
      unitX(lengthX),
      unitY(lengthY),
      cos_(std::cos(Radians(degrees))),
      sin_(std::sin(Radians(degrees))) {}

// Scales first, then turns, then shifts. With y pointing down a positive angle turns clockwise: at
// 90 degrees and unit lengths (10, 0) lands 10 below the origin.
Point Bone::At(double px, double py) const {
    px *= unitX;
    py *= unitY;
    return {x + px * cos_ - py * sin_, y + px * sin_ + py * cos_};
}

Path Blob(const std::vector<Point>& points) { return Blob(points, Bone()); }

// Each point's tangent follows the line between its two neighbours, and a sixth of that line is
// the handle's length. After (0, 0), the point (6, 0) with (6, 6) next gets its outgoing handle at
// (7, 1). A corner has handles of no length, so two corners in a row are joined by a straight
// line. At least one point is required, since the path starts at p[0].
Path Blob(const std::vector<Point>& points, const Bone& bone) {
    std::vector<Point> p;
    for (const Point& point : points) p.push_back(bone.At(point));
    size_t n = p.size();
    Path path{{{Kind::Move, {p[0].x, p[0].y}}}};
    for (size_t i = 0; i < n; ++i) {
        const Point &a = p[(i + n - 1) % n], &b = p[i], &c = p[(i + 1) % n], &d = p[(i + 2) % n];
        double out = b.corner ? 0 : 1 / 6.0, in = c.corner ? 0 : 1 / 6.0;
        path.segments.push_back({Kind::Curve,
                                 {b.x + (c.x - a.x) * out, b.y + (c.y - a.y) * out, c.x - (d.x - b.x) * in,
                                  c.y - (d.y - b.y) * in, c.x, c.y}});
    }
    return path;
}

Path Polyline(const std::vector<Point>& points) {
    Path path{{}, false};
    for (const Point& p : points)
        path.segments.push_back({path.segments.empty() ? Kind::Move : Kind::Line, {p.x, p.y}});
    return path;
}

Path Polygon(const std::vector<Point>& points) {
    Path path = Polyline(points);
    path.closed = true;
    return path;
}

// The middle point is the second control point, which pulls the curve without lying on it in
// general: from (0, 0) by (10, 10) to (20, 0) the curve is at (6.25, 3.75) half way.
Path Curve(Point from, Point through, Point to) {
    return {
        {{Kind::Move, {from.x, from.y}}, {Kind::Curve, {from.x, from.y, through.x, through.y, to.x, to.y}}},
        false};
}

Path Capsule(Point p, Point q, double r0, double r1) {
    double length = Distance(p, q);
    // One circle lies within the other, or the points coincide: there are no common tangents and
    // acos would have no valid argument, so the larger circle is the whole shape.
    if (length <= std::abs(r0 - r1) + 1e-6) {
        const Point& c = r0 >= r1 ? p : q;
        return {{{Kind::Arc, {c.x, c.y, std::max(r0, r1), 0, TURN}}}};
    }
    // The angle between the axis and the points where the tangents touch. Radii 6 and 2 at a
    // distance of 8 give 60 degrees, hence an arc of 240 degrees on the large circle and 120 on
    // the small one.
    double axis = std::atan2(q.y - p.y, q.x - p.x), side = std::acos((r0 - r1) / length);
    return {{{Kind::Arc, {p.x, p.y, r0, axis + side, axis + TURN - side}},
             {Kind::Arc, {q.x, q.y, r1, axis - side, axis + side}}}};
}

Path Oval(double x, double y, double rx, double ry) {
    std::vector<Point> ring;
    for (int i = 0; i < 8; ++i)
        ring.push_back({x + rx * std::cos(i * PI / 4), y + ry * std::sin(i * PI / 4)});
    return Blob(ring);
}

Path Box(double x, double y, double w, double h) {
    return Polygon({{x, y}, {x + w, y}, {x + w, y + h}, {x, y + h}});
}

Path Slab(const Bone& bone, double left, double top, double right, double bottom) {
    return Polygon({bone.At(left, top), bone.At(right, top), bone.At(right, bottom), bone.At(left, bottom)});
}

Path RoundBox(double x, double y, double w, double h, double r) {
    // A radius beyond half the shorter side would make the corners overlap; a box 5 wide gets at
    // most 2.5.
    r = std::min({r, w / 2, h / 2});
    return {{{Kind::Arc, {x + r, y + r, r, PI, 1.5 * PI}},
             {Kind::Arc, {x + w - r, y + r, r, 1.5 * PI, TURN}},
             {Kind::Arc, {x + w - r, y + h - r, r, 0, 0.5 * PI}},
             {Kind::Arc, {x + r, y + h - r, r, 0.5 * PI, PI}}}};
}

Path Star(double x, double y, double radius, int points, double turn, double inner) {
    constexpr double SHORTER = 0.78;
    // Every other ray is a little shorter: an even star looks like a badge, not like a blow. A badge has an
    // odd number of rays, and a cog has teeth.
    const bool isBlow = points % 2 == 0 && inner < SHORTER;
    std::vector<Point> ring;
    for (int i = 0; i < points * 2; ++i) {
        // Even steps are tips and odd ones are notches, so i % 4 == 2 picks every second tip. With
        // 8 points those are steps 2, 6, 10 and 14.
        const double ray = isBlow && i % 4 == 2 ? SHORTER : 1, reach = radius * (i % 2 ? inner : ray),
                     angle = turn + PI * i / points;
        ring.push_back({x + std::cos(angle) * reach, y + std::sin(angle) * reach});
    }
    return Polygon(ring);
}

// An arc counts as its full circle and a curve only by its end points, so a bulging curve can
// reach a little past the box. Leave a margin where that matters.
Extent ExtentOf(const Path& path) {
    Extent box;
    for (const Segment& s : path.segments) {
        if (s.kind == Kind::Arc) {
            box.Add({s.v[0] - s.v[2], s.v[1] - s.v[2], s.v[0] + s.v[2], s.v[1] + s.v[2]});
        } else {
            const double* end = s.kind == Kind::Curve ? s.v + 4 : s.v;
            box.Add({end[0], end[1], end[0], end[1]});
        }
    }
    return box;
}

Extent ExtentOf(const std::vector<Path>& paths) {
    Extent box;
    for (const Path& path : paths) box.Add(ExtentOf(path));
    return box;
}

Path Moved(Path path, double x, double y) {
    for (Segment& s : path.segments) {
        // An arc has only its centre to move; the values after it are radius and angles.
        int points = s.kind == Kind::Curve ? 3 : 1;
        for (int i = 0; i < points; ++i) {
            s.v[i * 2] += x;
            s.v[i * 2 + 1] += y;
        }
    }
    return path;
}
