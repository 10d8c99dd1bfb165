/*
 * Paints the built parts of a stage, such as girders, pipes, signs, ropes and boxes, straight onto
 * a cairo context. Nothing is kept between calls, and shapes are laid from back to front, so the
 * order of the strokes decides what shows. Sagging is the one curve for hanging things: Rope and
 * Bunting place their marks and flags with it, and Hanging samples it for the line itself.
 */
#include "bake/stages/kit/Works.h"

#include <algorithm>
#include <cmath>
#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"

// A parabola added to the taut line: 4t(1 - t) is 0 at both ends and 1 in the middle. With a sag
// of 40, the line hangs 30 lower at t = 0.25 and 40 lower at t = 0.5.
Point Sagging(Point from, Point to, double t, double sag) {
    const Point taut = Between(from, to, t);
    return {taut.x, taut.y + sag * 4 * t * (1 - t)};
}

// Twenty straight pieces through points from Sagging, so whatever is placed with Sagging and the
// same sag lies on this line.
static Path Hanging(Point from, Point to, double sag) {
    std::vector<Point> points;
    for (int i = 0; i <= 20; ++i) points.push_back(Sagging(from, to, i / 20.0, sag));
    return Polyline(points);
}

void Lattice(cairo_t* c, Point from, Point to, double half, int bays, const Color& steel, double line) {
    // A vector at right angles to the girder and `half` long: from (0, 0) to (100, 0) with half 10
    // it is (0, 10). The ends must differ, as their distance is the divisor.
    const double nx = (from.y - to.y) / Distance(from, to) * half,
                 ny = (to.x - from.x) / Distance(from, to) * half;
    auto at = [&](double t, double side) {
        const Point middle = Between(from, to, t);
        return Point{middle.x + nx * side, middle.y + ny * side};
    };
    std::vector<Point> zigzag;
    // Even joints lie on side -1 and odd ones on side 1, which makes one brace per bay. At least
    // one bay is needed for the division.
    for (int i = 0; i <= bays; ++i) zigzag.push_back(at(double(i) / bays, i % 2 ? 1 : -1));
    const std::vector<Path> bars = {Polyline({at(0, 1), at(1, 1)}), Polyline({at(0, -1), at(1, -1)}),
                                    Polyline(zigzag)};
    // Ink goes under all bars before any steel is laid, so no outline cuts across a joint. A line
    // of 0 leaves the outline out.
    if (line > 0) Strokes(c, bars, {{3.6 + 2 * line, INK}});
    Strokes(c, bars, {{3.6, steel}});
}

void Rivets(cairo_t* c, Point from, Point to, double apart, const Color& metal) {
    // At least one gap, so both ends get a rivet and the division holds. Gaps stretch to fit: 100
    // long with 30 apart gives 3 gaps of 33.3 and 4 rivets.
    const int count = std::max(1, int(Distance(from, to) / apart));
    for (int i = 0; i <= count; ++i) {
        const Point at = Between(from, to, double(i) / count);
        Flat(c, Oval(at.x, at.y + 0.8, 2.6), Shade(metal));
        Flat(c, Oval(at.x + 0.3, at.y - 0.3, 1.8), Mix(metal, "#ffffff", 0.35));
    }
}

void PipeRun(cairo_t* c, const std::vector<Point>& corners, double thick, const Color& metal) {
    const Path run = Polyline(corners);
    // From the bottom up: ink that shows 2.5 on either side, the shaded pipe, then two narrower
    // strokes moved up and to the right, where the light falls.
    Strokes(c, {run}, {{thick + 5, INK}, {thick, Shade(metal)}});
    Strokes(c, {Moved(run, thick * 0.12, -thick * 0.12)}, {{thick * 0.7, metal}});
    Strokes(c, {Moved(run, thick * 0.22, -thick * 0.22)}, {{thick * 0.16, Mix(metal, "#ffffff", 0.55)}});
    for (size_t i = 0; i + 1 < corners.size(); ++i) {
        const Point from = corners[i], to = corners[i + 1];
        const double length = Distance(from, to), in = thick * 1.2;
        // Flanges keep 1.2 thicknesses away from the corners and are spread evenly between. For a
        // length of 400 and a thickness of 20 there are 3 spans, with flanges at 24, 141.3, 258.7
        // and 376. A piece no longer than 3.6 thicknesses gets none.
        const int spans = 1 + int(length / 190);
        for (int k = 0; k <= spans && length > 3 * in; ++k) {
            const Point at = Between(from, to, (in + (length - 2 * in) * k / spans) / length);
            // Belongs inside the loop: each flange moves and turns the context, and the next one
            // must start from the old state.
            Saved saved(c);
            cairo_translate(c, at.x, at.y);
            cairo_rotate(c, std::atan2(to.y - from.y, to.x - from.x));
            Flat(c, RoundBox(-3.5, -thick * 0.5 - 3.5, 7, thick + 7, 2), Mix(metal, "#ffffff", 0.15), 2);
        }
    }
}

void Valve(cairo_t* c, double x, double y, double radius, const Color& color, double turn) {
    std::vector<Path> bars = {Oval(x, y, radius)};
    for (int i = 0; i < 5; ++i) {
        // Five spokes 72 degrees apart. The turn is in radians, and a turn of 0.4 * PI looks the
        // same as none.
        const double angle = turn + i * 0.4 * PI;
        bars.push_back(Polyline({{x, y}, {x + radius * std::cos(angle), y + radius * std::sin(angle)}}));
    }
    Strokes(c, bars, {{radius * 0.24 + 3.6, INK}, {radius * 0.24, color}});
    Flat(c, Oval(x, y, radius * 0.26), Mix(color, "#ffffff", 0.3), 1.8);
}

void Gauge(cairo_t* c, double x, double y, double radius, double share, const Color& rim) {
    auto at = [&](double t, double out) {
        // In radians, clockwise as y points down: 0 is at the lower left, 0.5 nearly straight up
        // and 1 at the lower right. The share is not clamped, so beyond 0 to 1 the needle leaves
        // the scale. Ticks from 6/8 on are red.
        const double angle = 2.4 + t * 4.6;
        return Point{x + radius * out * std::cos(angle), y + radius * out * std::sin(angle)};
    };
    Flat(c, Oval(x, y, radius), rim, 2.4);
    Flat(c, Oval(x, y, radius * 0.78), CREAM, 1.6);
    for (int i = 0; i <= 8; ++i)
        Strokes(c, {Polyline({at(i / 8.0, 0.52), at(i / 8.0, 0.68)})}, {{radius * 0.08, i > 5 ? RED : INK}});
    Strokes(c, {Polyline({{x, y}, at(share, 0.6)})}, {{radius * 0.12, "#c03040"}});
    Flat(c, Oval(x, y, radius * 0.13), INK);
}

void Stripes(cairo_t* c, const Path& area, double width, const Color& one, const Color& other) {
    const Extent box = ExtentOf(area);
    const double slant = box.Height();
    Flat(c, area, one);
    Clipped(c, area, [&] {
        // Each band leans by the height of the box, which makes 45 degrees. Starting one slant to
        // the left lets the first band reach the top left corner. The width must be above 0 for
        // the loop to end.
        for (double x = box.left - slant; x < box.right; x += 2 * width)
            Flat(c,
                 Polygon({{x, box.bottom},
                          {x + slant, box.top},
                          {x + slant + width, box.top},
                          {x + width, box.bottom}}),
                 other);
    });
    // Drawn after the clip has ended, so the outer half of the outline is kept.
    Strokes(c, {area}, {{2.4, INK}});
}

void Corrugated(cairo_t* c, double x, double y, double width, double height, const Color& color, double rib) {
    const Path sheet = Box(x, y, width, height);
    Flat(c, sheet, color);
    Clipped(c, sheet, [&] {
        // Each rib is a dark strip with a light one against its right side: 4.48 and 1.96 wide for
        // a rib of 14. The rib must be above 0.
        for (double at = x + rib / 2; at < x + width; at += rib) {
            Flat(c, Box(at, y, rib * 0.32, height), INK.Alpha(0.2));
            Flat(c, Box(at + rib * 0.32, y, rib * 0.14, height), Color(1, 1, 1, 0.1));
        }
    });
    Strokes(c, {sheet}, {{2.6, INK}});
}

void Rope(cairo_t* c, Point from, Point to, double sag, double thick, const Color& color) {
    Strokes(c, {Hanging(from, to, sag)}, {{thick + 3.4, INK}, {thick, color}});
    // Marks sit about 1.7 thicknesses apart, counted along the straight distance, and none falls
    // on an end. Ropes of 3 or thinner are left plain.
    const int twists = int(Distance(from, to) / (thick * 1.7));
    for (int i = 1; i < twists && thick > 3; ++i) {
        const Point at = Sagging(from, to, double(i) / twists, sag);
        Strokes(c,
                {Polyline({{at.x - thick * 0.25, at.y + thick * 0.35},
                           {at.x + thick * 0.25, at.y - thick * 0.35}})},
                {{1.3, Shade(color)}});
    }
}

void Bunting(cairo_t* c, Point from, Point to, double sag, const std::vector<Color>& colors) {
    const int count = int(Distance(from, to) / 28);
    for (int i = 0; i < count; ++i) {
        // A flag fills the middle 70 percent of its slot, and the slots are at least 28 long. A
        // line shorter than 28 carries no flags; otherwise colors must not be empty, since the
        // index wraps by its size.
        const Point a = Sagging(from, to, (i + 0.15) / count, sag),
                    b = Sagging(from, to, (i + 0.85) / count, sag);
        Flat(c, Polygon({a, b, {(a.x + b.x) / 2, (a.y + b.y) / 2 + 24}}), colors[size_t(i) % colors.size()],
             1.8);
    }
    // The string comes last to cover the upper edges of the flags.
    Strokes(c, {Hanging(from, to, sag)}, {{2, INK}});
}

void Notice(cairo_t* c, const std::vector<std::string>& lines, double x, double y, double height,
            const Color& board, const Color& paint) {
    double half = 0;
    // The widest line sets the width for all, with 0.85 of the letter height to spare on either
    // side. Two lines of height 11 make a board 2 * 16.5 + 7.7 = 40.7 tall.
    for (const std::string& line : lines) half = std::max(half, TextWidth(line, height) / 2 + height * 0.85);
    const double pitch = height * 1.5, tall = pitch * double(lines.size()) + height * 0.7;
    Flat(c, RoundBox(x - half, y, 2 * half, tall, 5), board, 2.6);
    Strokes(c, {RoundBox(x - half + 3.5, y + 3.5, 2 * half - 7, tall - 7, 3)}, {{1.2, paint.Alpha(0.5)}});
    for (size_t i = 0; i < lines.size(); ++i)
        Painted(c, lines[i], x, y + height * 0.6 + pitch * double(i), height, paint);
}

void WarningSign(cairo_t* c, bool isLit, double direction) {
    const Color dull = "#a02a3a";
    if (isLit) Glow(c, 0, 6, 100, 92, RED.Alpha(0.7));
    Strokes(c, {Polygon({{0, -54}, {56, 42}, {-56, 42}})},
            {{20, INK}, {13, isLit ? Color("#ff4a3a") : dull}});
    // The panel is filled after the border strokes, so it covers part of their inner side.
    Flat(c, Polygon({{0, -41}, {45, 36}, {-45, 36}}), isLit ? Color("#fff2a0") : Color("#d8a040"));
    // The direction multiplies x, so -1 mirrors both arrows to the other side.
    for (double x : {68.0, 86.0})
        Strokes(c, {Polyline({{x * direction, -8}, {(x + 14) * direction, 10}, {x * direction, 28}})},
                {{12, INK}, {6, isLit ? AMBER : dull}});
}

void SpeedLines(cairo_t* c, Point first, double apart, double shortest, double longest, double alpha,
                Dice& dice) {
    // Lines end at first.x and trail to the left by a random length. Apart must be above 0, or y
    // never gets to -20.
    for (double y = first.y; y < -20; y += apart) {
        const double length = dice.Between(shortest, longest);
        Flat(c, RoundBox(first.x - length, y, length, 4, 2), Color(1, 1, 1, alpha));
    }
}

void Crate(cairo_t* c, double x, double y, double width, double height, const Color& wood) {
    const double left = x - width / 2, top = y - height, bar = 9;
    Flat(c, Box(left, top, width, height), Shade(wood), 2.4);
    for (double at = 16; at < width - 8; at += 16) Flat(c, Box(left + at, top, 1.6, height), INK.Alpha(0.35));
    Flat(c,
         Polygon({{left + 3, y - bar - 8},
                  {left + width - 14, top + 5},
                  {left + width - 3, top + bar + 8},
                  {left + 14, y - 5}}),
         wood.Dim(0.92), 1.8);
    // Uprights cover the ends of the slanting brace, and the top and bottom bars then cover the
    // ends of the uprights.
    for (double at : {0.0, width - bar}) Flat(c, Box(left + at, top, bar, height), wood.Dim(0.95), 1.8);
    for (double at : {0.0, height - bar}) Flat(c, Box(left, top + at, width, bar), wood, 1.8);
}

void Cask(cairo_t* c, double x, double y, double height, const Color& wood, const Color& hoop) {
    const double r = height * 0.39, top = y - height;
    const Path body = Blob({{x - r * 0.8, y, true},
                            {x - r, y - height / 2},
                            {x - r * 0.8, top, true},
                            {x + r * 0.8, top, true},
                            {x + r, y - height / 2},
                            {x + r * 0.8, y, true}});
    Flat(c, body, wood);
    Clipped(c, body, [&] {
        Flat(c, Box(x - r, top, r * 0.55, height), Shade(wood));
        for (double k : {-0.45, 0.0, 0.45})
            Strokes(c,
                    {Curve({x + r * k * 0.8, top}, {x + r * k * 1.1, y - height / 2}, {x + r * k * 0.8, y})},
                    {{1.5, INK.Alpha(0.4)}});
        // Hoops are 2 too wide on each side and the clip trims them to the bulge. The upper one
        // spans 0.16 to 0.26 of the height and the lower one 0.74 to 0.84, equally far from the
        // ends.
        for (double k : {0.16, 0.74})
            Flat(c, Box(x - r - 2, top + height * k, 2 * r + 4, height * 0.1), hoop, 1.6);
    });
    Strokes(c, {body}, {{2.4, INK}});
}
