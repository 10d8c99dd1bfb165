// Shapes as lists of moves, lines, curves and arcs. Pixels, x to the right, y down.
#pragma once

#include <vector>

struct Point {
    double x = 0, y = 0;
    bool corner = false;  // in a Blob: a sharp corner in place of a smooth turn
};

struct Segment {
    enum class Kind { Move, Line, Curve, Arc } kind;
    // Move and Line: x, y. Curve: two control points, then the end. Arc: centre, radius, start, end.
    double v[6];
};

struct Path {
    std::vector<Segment> segments;
    bool closed = true;
};

struct Extent {
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;

    void Add(const Extent& other);
    bool Empty() const { return left > right; }
    double Width() const { return right - left; }
    double Height() const { return bottom - top; }
};

Extent Around(Point centre, double halfWidth, double halfHeight);
inline Extent Around(Point centre, double reach) { return Around(centre, reach, reach); }

double Distance(Point from, Point to);
Point Between(Point from, Point to, double share);

// A bone's own coordinates: origin, clockwise turn in degrees, unit lengths.
class Bone {
public:
    Bone() : Bone({0, 0}) {}
    Bone(Point origin, double turn = 0, double unit = 1) : Bone(origin, turn, unit, unit) {}
    Bone(Point origin, double turn, double unitX, double unitY);

    Point At(double x, double y) const;
    Point At(Point p) const {
        Point q = At(p.x, p.y);
        q.corner = p.corner;
        return q;
    }

    double x, y, turn, unitX, unitY;

private:
    double cos_, sin_;
};

// Closed smooth curve through its points. They run clockwise on screen, as those of a Capsule do, so that
// shapes of several paths fill without holes.
Path Blob(const std::vector<Point>& points);
Path Blob(const std::vector<Point>& points, const Bone& bone);
Path Polygon(const std::vector<Point>& points);
Path Polyline(const std::vector<Point>& points);  // open, straight
Path Curve(Point from, Point through, Point to);  // open
Path Capsule(Point from, Point to, double fromRadius, double toRadius);
Path Oval(double x, double y, double radiusX, double radiusY);
inline Path Oval(double x, double y, double radius) { return Oval(x, y, radius, radius); }
Path Box(double x, double y, double width, double height);
Path Slab(const Bone& bone, double left, double top, double right, double bottom);  // a box that turns
Path RoundBox(double x, double y, double width, double height, double radius);
Path Star(double x, double y, double radius, int points, double turn = 0, double inner = 0.5);

Extent ExtentOf(const Path& path);
Extent ExtentOf(const std::vector<Path>& paths);
Path Moved(Path path, double x, double y);
