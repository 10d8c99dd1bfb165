/*
 * Draws the pieces from which the fair is put together, straight onto the cairo context and at the
 * place given, with y growing downwards. The small ones serve the larger: bulbs make rows and rows
 * edge the signs, outlined lines make railings and the eaves of canopies, and the mirrored outline
 * shapes the tiger's head. Nothing is kept between calls and nothing is left to chance, so equal
 * arguments give equal pictures. Within a piece the order of painting matters, as later paint
 * covers earlier: mostly the ground first, then the pattern clipped to it, then the outline.
 */
#include "bake/stages/tiger_fair/Fittings.h"

#include <algorithm>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Works.h"

namespace tiger_fair {

// Closes half an outline into a whole one. The points go from one end of the axis x = 0 to the
// other; their mirror images are added backwards, so the path runs on round. The first and last
// are not doubled, as they lie on the axis: of points 0 to 3, only 2 and then 1 are mirrored. It
// needs at least two points, because size() - 2 is unsigned.
Path Mirrored(std::vector<Point> points) {
    for (size_t i = points.size() - 2; i > 0; --i)
        points.push_back({-points[i].x, points[i].y, points[i].corner});
    return Blob(points);
}

void Line(cairo_t* c, Point from, Point to, double thick, const Color& color) {
    // The ink is 3.6 wider than the line and so shows as a rim of 1.8 along each side.
    Strokes(c, {Polyline({from, to})}, {{thick + 3.6, INK}, {thick, color}});
}

void Bulb(cairo_t* c, double x, double y, const Color& light) {
    Glow(c, x, y, 14, 14, light.Alpha(0.5));
    Flat(c, Oval(x, y, 3.6), Mix(light, "#ffffff", 0.6));
}

void BulbRow(cairo_t* c, Point from, Point to, double apart) {
    // `apart` is a wish. The number of gaps is rounded down and the lamps spread evenly, so that
    // there is one at both ends: 220 at 26 apart gives 8 gaps of 27.5 and 9 lamps. A row shorter
    // than `apart` still gets its two ends.
    const int gaps = std::max(1, int(Distance(from, to) / apart));
    for (int i = 0; i <= gaps; ++i)
        Bulb(c, std::lerp(from.x, to.x, double(i) / gaps), std::lerp(from.y, to.y, double(i) / gaps));
}

void Marquee(cairo_t* c, const std::string& text, double x, double y, double height, const Color& board) {
    // The board grows with its text, and y is its middle, not its foot. A height of 32 gives up =
    // 35, so a board 70 high.
    const double half = TextWidth(text, height) / 2 + 32, up = height / 2 + 19;
    Flat(c, RoundBox(x - half, y - up, 2 * half, 2 * up, 16), Mix(GOLD, WINE, 0.45), 3);
    Flat(c, RoundBox(x - half + 12, y - up + 12, 2 * half - 24, 2 * up - 24, 7), board, 2);
    Painted(c, text, x + 1.5, y - height / 2 + 2, height, INK.Alpha(0.7));
    Painted(c, text, x, y - height / 2, height, CREAM);
    for (double side : {-1.0, 1.0}) {
        // The frame is 12 wide, so 6 in from the edge is its middle. The rows start 16 in, clear
        // of the rounded corners.
        BulbRow(c, {x - half + 16, y + side * (up - 6)}, {x + half - 16, y + side * (up - 6)}, 21);
        Bulb(c, x + side * (half - 6), y);
    }
}

void StripedCloth(cairo_t* c, const Path& area, double stripe, const Color& one, const Color& other) {
    const Extent box = ExtentOf(area);
    Flat(c, area, one);
    Clipped(c, area, [&] {
        // Counted from the left edge of the cloth's bounding box, so the pattern moves along with
        // the cloth. `stripe` must be above 0, or the loop would not end.
        for (double x = box.left; x < box.right; x += 2 * stripe) {
            Flat(c, Box(x + stripe, box.top, stripe, box.Height()), other);
            Flat(c, Box(x, box.top, stripe * 0.22, box.Height()), PLUM.Alpha(0.22));
        }
        Ramp(c, area, {PLUM.Alpha(0.5), PLUM.Alpha(0.05), PLUM.Alpha(0.25)});
    });
    Strokes(c, {area}, {{2.6, INK}});
}

void Canopy(cairo_t* c, double x, double y, double half, double height, const Color& one,
            const Color& other) {
    // The last bit is set to make the number odd, so that both outer gores have the colour `one`.
    // A half of 88 gives 5 gores of 35.2, a half of 190 gives 9 of about 42.
    const int gores = std::max(5, int(half / 22)) | 1;
    const double width = 2 * half / gores, hem = std::min(width * 0.62, 26.0);
    for (int i = 0; i < gores; ++i) {
        const double left = -half + i * width, right = left + width;
        const Color cloth = Mix(i % 2 ? other : one, PLUM, 0.4 * (1 - double(i) / gores));
        // The hem is the lower half of a row of ovals around the eaves at y; the clip cuts off the
        // upper half. It hangs down by at most 26 below y.
        Clipped(c, Box(x + left - 2, y, width + 4, hem + 2),
                [&] { Flat(c, Oval(x + left + width / 2, y, width / 2, hem), Shade(cloth), 2); });
        // The sides pass through 0.42 of the width at 0.42 of the height, where a straight line
        // would be at 0.58: that makes the roof sag inwards like cloth.
        Flat(c,
             Blob({{x, y - height, true},
                   {x + right * 0.42, y - height * 0.42},
                   {x + right, y, true},
                   {x + left, y, true},
                   {x + left * 0.42, y - height * 0.42}}),
             cloth, 1.8);
    }
    Line(c, {x - half, y}, {x + half, y}, 4, GOLD);
    Flat(c, Oval(x, y - height - 3, 7), GOLD, 2);
}

void CandyPole(cairo_t* c, double x, double top, double bottom, double half) {
    const Path pole = Box(x - half, top, 2 * half, bottom - top);
    Flat(c, pole, IVORY);
    Clipped(c, pole, [&] {
        // Goes on past the bottom because each stripe climbs to the right by 3 * half; without the
        // extra ones the lower right corner would stay white.
        for (double y = top; y < bottom + 4 * half; y += half * 4.4)
            Strokes(c, {Polyline({{x - 2 * half, y}, {x + 2 * half, y - 3 * half}})},
                    {{half * 1.7, SCARLET}});
        Flat(c, Box(x - half, top, half * 0.7, bottom - top), PLUM.Alpha(0.3));
    });
    Strokes(c, {pole}, {{2.4, INK}});
}

void Railing(cairo_t* c, double left, double right, double height, const Color& iron) {
    // Rounded down, so panels are 120 wide or more: 500 gives 4 of 125. Only a railing shorter
    // than 120 has a narrower one.
    const int panels = std::max(1, int((right - left) / 120));
    const double width = (right - left) / panels;
    for (int i = 0; i < panels; ++i) {
        const double x = left + i * width;
        for (int bar = 1; bar < 6; ++bar)
            Line(c, {x + width * bar / 6, -height + 10}, {x + width * bar / 6, -10}, 2, iron);
        for (double y : {-height + 10, -12.0}) Line(c, {x, y}, {x + width, y}, 4, iron);
        Flat(c, Star(x + width / 2, -height / 2, 13, 5, UPRIGHT), GOLD, 1.8);
    }
    // One post more than there are panels, and drawn after them to cover the ends of the rails.
    for (int i = 0; i <= panels; ++i) {
        Flat(c, Box(left + i * width - 5, -height, 10, height), iron, 2.2);
        Flat(c, Oval(left + i * width, -height - 5, 7), GOLD, 2);
    }
}

void Rayed(cairo_t* c, const Path& area, Point centre, const Color& one, const Color& other) {
    // Width and height together are more than the diagonal, so the rays reach every corner from
    // any centre inside the area. No outline is drawn; callers add their own.
    const double reach = ExtentOf(area).Width() + ExtentOf(area).Height();
    Flat(c, area, one);
    Clipped(c, area, [&] { Sunburst(c, centre, reach, 14, other); });
}

// The open mouth, in the face's units, where 100 is the radius. `depth` moves the lower lip and
// the lower teeth, while the upper ones stay. At 100 the upper teeth end at 78 and the lower begin
// at 98; below 80 their tips would pass each other.
static void Throat(cairo_t* c, double depth) {
    Flat(c, RoundBox(-66, 20, 132, depth + 40, 30), IVORY, 2);
    const Path throat = RoundBox(-54, 24, 108, depth + 30, 26);
    Ramp(c, throat, {PLUM, WINE, SCARLET});
    Clipped(c, throat, [&] {
        for (double k : {0.74, 0.52})
            Strokes(c, {RoundBox(-54 * k, 24 + 50 * (1 - k), 108 * k, 200, 26 * k)}, {{3, PLUM.Alpha(0.5)}});
        Ramp(c, RoundBox(-18, 66, 36, 200, 14), {GOLD, FUR, SCARLET});
        Glow(c, 0, depth + 10, 60, 60, BULB.Alpha(0.5));
    });
    Strokes(c, {throat}, {{2, INK}});
    for (double side : {-1.0, 1.0}) {
        Flat(c, Blob({{side * 44, 40, true}, {side * 42, 60}, {side * 33, 78, true}, {side * 27, 44, true}}),
             CREAM, 1.8);
        Flat(c,
             Blob({{side * 58, depth + 36, true},
                   {side * 56, depth + 14},
                   {side * 46, depth - 2, true},
                   {side * 40, depth + 36, true}}),
             CREAM, 1.8);
    }
}

void TigerFace(cairo_t* c, double x, double y, double radius, double gape, const Color& fur) {
    Saved saved(c);
    cairo_translate(c, x, y);
    cairo_scale(c, radius / 100, radius / 100);
    // Line widths are scaled along with the face, so small faces get thicker ones to make up for
    // it: 150 / radius comes out as 1.5 at any size. Above a radius of about 83 the 1.8 takes
    // over, and lines grow with the face, to about 3.1 at 172.
    const double line = std::max(1.8, 150 / radius);
    std::vector<Detail> marks;
    for (double s : {-1.0, 1.0}) {
        // The ears are painted at once, so that the head covers their lower parts. Patches and
        // stripes are only collected here, to be handed over as details of the head.
        Flat(c, Oval(s * 68, -70, 28), fur, line * 1.5);
        Flat(c, Oval(s * 68, -70, 16), WINE);
        marks.push_back({Oval(s * 72, 58, 56, 36), IVORY, 0});
        marks.push_back({Oval(s * 40, -20, 29, 23), IVORY, 0});
        for (double at : {-34.0, -6.0, 22.0})
            marks.push_back(
                {Polygon({{s * 120, at - 16}, {s * 120, at + 8}, {s * (62 - at * 0.3 + 8), at + 8}}), INK,
                 0});
    }
    for (double row : {0.0, 1.0, 2.0})
        marks.push_back(
            {Moved(Mirrored({{0, -5, true}, {42 - row * 12, -4, true}, {0, 7, true}}), 0, -72 + row * 15),
             INK, 0});
    DrawPart(c, {.paths = {Mirrored({{0, -84},
                                     {46, -76},
                                     {82, -46},
                                     {96, -6, true},
                                     {116, 16, true},
                                     {100, 24, true},
                                     {112, 48, true},
                                     {88, 50, true},
                                     {90, 72, true},
                                     {52, 74},
                                     {0, 84}})},
                 .color = fur,
                 .details = marks,
                 .line = line,
                 .depth = 1.6});
    // Has to come between head and muzzle: the cheeks and the nose drawn below cover the upper
    // edge of the mouth.
    if (gape > 0)
        Throat(c, gape * 100);
    else
        Flat(c, Oval(0, 54, 20, 16), WINE, line);
    for (double s : {-1.0, 1.0}) {
        Flat(c, Blob({{s * 18, -10, true}, {s * 40, -26}, {s * 62, -28, true}, {s * 48, -6}}), "#f8f060",
             line);
        Flat(c, Oval(s * 40, -16, 4.4, 9), INK);
        Strokes(c, {Polyline({{s * 15, -14}, {s * 64, -35}})}, {{6, INK}});
        Flat(c, Oval(s * 23, 32, 28, 20), CREAM, line);
        for (Point dot : {Point{22, 30}, {34, 27}, {31, 38}}) Flat(c, Oval(s * dot.x, dot.y, 1.8), INK);
    }
    Flat(c, Mirrored({{0, 5}, {18, 8}, {9, 21}, {0, 27, true}}), "#e0607a", line);
}

void Teddy(cairo_t* c, double x, double y, double size, const Color& fur) {
    // The measures are for a bear of size 50 that sits on y: its ears end 52 above and its feet
    // 1.5 below, so `size` is roughly its height.
    const double k = size / 50;
    for (double side : {-1.0, 1.0}) Flat(c, Oval(x + side * 11 * k, y - 46 * k, 6 * k), fur, 1.5);
    Flat(c, Oval(x, y - 14 * k, 14 * k), Shade(fur), 1.5);
    for (double side : {-1.0, 1.0}) Flat(c, Oval(x + side * 12 * k, y - 5 * k, 6.5 * k), fur, 1.5);
    Flat(c, Oval(x, y - 35 * k, 14 * k, 12 * k), fur, 1.5);
    Flat(c, Oval(x, y - 31 * k, 6 * k, 4.5 * k), CREAM);
    for (Point dot : {Point{-6, -38}, {6, -38}, {0, -32}})
        Flat(c, Oval(x + dot.x * k, y + dot.y * k, 1.8 * k), INK);
}

}  // namespace tiger_fair
