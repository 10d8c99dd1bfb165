/*
 * Cairo keeps one current path, and the drawing here runs through it: Trace replaces it with a
 * shape's segments, then a fill, stroke or clip uses it. DrawParts strokes the outlines of the
 * parts first and then hands each part in turn to DrawPart, which calls the part's own paint
 * function or goes on to TwoTones. TwoTones works in a layer, where Coat and OnWhatIsThere keep
 * shading and details within the shape. Source colour, line width, caps and joins stay as the last
 * call set them, so a caller must not count on earlier values.
 */
#include "bake/draw/Paint.h"

#include <cmath>

#include "bake/draw/Canvas.h"
#include "bake/draw/Motion.h"

// The new sub-path drops the current point. Without it cairo_arc would draw a line from the end of
// the previous path to its own start. Within one path that joining line is wanted: it makes the
// straight sides of Capsule and RoundBox.
static void Append(cairo_t* cairo, const Path& path, double dx, double dy) {
    cairo_new_sub_path(cairo);
    for (const Segment& s : path.segments) {
        const double* v = s.v;
        switch (s.kind) {
            case Segment::Kind::Move:
                cairo_move_to(cairo, v[0] + dx, v[1] + dy);
                break;
            case Segment::Kind::Line:
                cairo_line_to(cairo, v[0] + dx, v[1] + dy);
                break;
            case Segment::Kind::Curve:
                cairo_curve_to(cairo, v[0] + dx, v[1] + dy, v[2] + dx, v[3] + dy, v[4] + dx, v[5] + dy);
                break;
            case Segment::Kind::Arc:
                // Only the centre moves; radius and angles are the same wherever the arc lies.
                cairo_arc(cairo, v[0] + dx, v[1] + dy, v[2], v[3], v[4]);
                break;
        }
    }
    if (path.closed) cairo_close_path(cairo);
}

// All paths become one Cairo path, so a single fill or stroke covers their union, and a
// translucent colour doesn't build up where they overlap.
void Trace(cairo_t* cairo, const std::vector<Path>& paths, double dx, double dy) {
    cairo_new_path(cairo);
    for (const Path& path : paths) Append(cairo, path, dx, dy);
}

void Trace(cairo_t* cairo, const Path& path) {
    cairo_new_path(cairo);
    Append(cairo, path, 0, 0);
}

void SetColor(cairo_t* cairo, const Color& c) { cairo_set_source_rgba(cairo, c.r, c.g, c.b, c.a); }

void Clipped(cairo_t* cairo, const Path& area, const Painting& inside) {
    Saved saved(cairo);
    Trace(cairo, area);
    // The clip narrows whatever clip is already in force and uses up the path, so inside() starts
    // with an empty one.
    cairo_clip(cairo);
    inside();
}

static void FillAndLine(cairo_t* cairo, const Color& color, double line, const Color& ink) {
    SetColor(cairo, color);
    if (line <= 0) {
        cairo_fill(cairo);
        return;
    }
    // The path must survive the fill for the stroke to use. The stroke is centred on the edge, so
    // half of its width covers the fill.
    cairo_fill_preserve(cairo);
    SetColor(cairo, ink);
    cairo_set_line_width(cairo, line);
    cairo_stroke(cairo);
}

void Flat(cairo_t* cairo, const Path& path, const Color& color, double line) {
    Trace(cairo, path);
    FillAndLine(cairo, color, line, INK);
}

void LineAround(cairo_t* cairo, const Path& path, double width, const Color& color) {
    Trace(cairo, path);
    SetColor(cairo, color);
    cairo_set_line_width(cairo, width);
    cairo_stroke(cairo);
}

// A later pen paints over an earlier one, so a wide pen after a narrow one would hide it. Each
// stroke preserves the path for the next, which is why it has to be cleared at the end.
void Strokes(cairo_t* cairo, const std::vector<Path>& paths, const std::vector<Pen>& pens) {
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    Trace(cairo, paths);
    for (const Pen& pen : pens) {
        cairo_set_line_width(cairo, pen.width);
        SetColor(cairo, pen.color);
        cairo_stroke_preserve(cairo);
    }
    cairo_new_path(cairo);
}

void Neon(cairo_t* cairo, const std::vector<Path>& paths, const Color& color, double width) {
    constexpr double REACH = 8, STRENGTH = 0.45;  // of the glow: in widths, and beside the tube
    const int steps = std::max(6, int(width * (REACH - 1) / 2));  // a pixel each, or one would see them
    std::vector<Pen> pens;
    double behind = 0;
    for (int i = 1; i <= steps; ++i) {
        const double near = double(i) / steps, light = STRENGTH * std::pow(near, 1.5);
        // The strokes lie on top of each other, so each adds only what is missing between the
        // light behind it and the light wanted there. With six steps the first two aim at 0.031
        // and 0.087, and the second pen gets (0.087 - 0.031) / (1 - 0.031), about 0.058.
        pens.push_back({width * std::lerp(REACH, 1, near), color.Alpha((light - behind) / (1 - behind))});
        behind = light;
    }
    pens.push_back({width, color.Alpha(1)});
    pens.push_back({width * 0.38, Mix(color, "#ffffff", 0.75)});
    Strokes(cairo, paths, pens);
}

// A unit circle under a scale gives the ellipse, and the gradient stretches with it. The source
// has to be set after the scale, since Cairo ties a pattern to the transform in force at that
// moment. Neither radius may be 0, as such a scale can't be inverted.
void Glow(cairo_t* cairo, double x, double y, double radiusX, double radiusY, const Color& color) {
    Saved saved(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, radiusX, radiusY);
    cairo_pattern_t* light = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
    for (auto [stop, share] : {std::pair(0.0, 1.0), {0.5, 0.35}, {1.0, 0.0}})
        cairo_pattern_add_color_stop_rgba(light, stop, color.r, color.g, color.b, color.a * share);
    cairo_set_operator(cairo, CAIRO_OPERATOR_ADD);
    cairo_set_source(cairo, light);
    // The context holds a reference of its own, so this only gives up ours.
    cairo_pattern_destroy(light);
    cairo_new_path(cairo);
    cairo_arc(cairo, 0, 0, 1, 0, TURN);
    cairo_fill(cairo);
}

// Spreads the colours evenly from top to bottom: three of them sit at 0, 0.5 and 1. It takes at
// least two, because the position divides by their number less one.
void Ramp(cairo_t* cairo, const Path& area, const std::vector<Color>& colors) {
    Extent box = ExtentOf(area);
    cairo_pattern_t* ramp = cairo_pattern_create_linear(0, box.top, 0, box.bottom);
    for (size_t i = 0; i < colors.size(); ++i) {
        const Color& c = colors[i];
        cairo_pattern_add_color_stop_rgba(ramp, double(i) / double(colors.size() - 1), c.r, c.g, c.b, c.a);
    }
    Trace(cairo, area);
    cairo_set_source(cairo, ramp);
    cairo_pattern_destroy(ramp);
    cairo_fill(cairo);
}

// Paints only where something is already. A layer takes the place of clipping to curves, and of painting each
// shape in this manner: both cost Cairo many times the time of a fill.
static void OnWhatIsThere(cairo_t* cairo, const Painting& draw) {
    cairo_push_group(cairo);
    // An earlier call leaves ATOP in force and the new layer inherits it, as happens with the
    // second coat in TwoTones. On an empty layer ATOP would draw nothing.
    cairo_set_operator(cairo, CAIRO_OPERATOR_OVER);
    draw();
    cairo_pop_group_to_source(cairo);
    cairo_set_operator(cairo, CAIRO_OPERATOR_ATOP);
    cairo_paint(cairo);
}

// The part's colours in one tone, moved toward the light.
static void Coat(cairo_t* cairo, const Part& part, double dx, double dy, bool dark) {
    auto tone = [&](const Color& c) { return dark ? Shade(c, part.dim) : c.Dim(part.dim); };
    Trace(cairo, part.paths, dx, dy);
    SetColor(cairo, tone(part.color));
    cairo_fill(cairo);
    if (part.details.empty()) return;
    // The details stay in place while the shape under them is shifted, and are cut to the shifted
    // shape. This works because TwoTones gives each coat a layer of its own; drawn straight onto
    // the picture, they would land on everything already there.
    OnWhatIsThere(cairo, [&] {
        for (const Detail& detail : part.details) {
            Trace(cairo, detail.path);
            FillAndLine(cairo, tone(detail.color), detail.line, INK.Alpha(0.8));
        }
    });
}

// The whole shape dark, then a lighter copy shifted toward the light. The dark copy itself leaves a thin
// rim of neon violet on the side away from the lamp.
static void TwoTones(cairo_t* cairo, const Part& part) {
    Extent area = ExtentOf(part.paths);
    Saved saved(cairo);
    cairo_new_path(cairo);
    // The clip keeps the layers small. The 17 is a margin of 8 on both sides and one pixel for
    // what floor takes away: from 10.6 to 20.2 the box runs from 2 to 29.
    cairo_rectangle(cairo, std::floor(area.left) - 8, std::floor(area.top) - 8, std::ceil(area.Width()) + 17,
                    std::ceil(area.Height()) + 17);
    cairo_clip(cairo);
    cairo_push_group(cairo);
    bool rim = part.depth >= 0.8 && part.dim == 1;
    Trace(cairo, part.paths);
    SetColor(cairo, rim ? Mix(Shade(part.color), RIM, 0.55) : Shade(part.color, part.dim));
    cairo_fill(cairo);
    auto coat = [&](double dx, double dy, bool dark) {
        OnWhatIsThere(cairo, [&] { Coat(cairo, part, dx, dy, dark); });
    };
    // With a rim the base is tinted, so a dark coat must cover all but a strip at the lower left.
    // Without one the base already has the dark tone, and the coat is needed only to bring in dark
    // details.
    if (rim)
        coat(LIGHT.x * 2.6, LIGHT.y * 1.5, /*dark=*/true);
    else if (!part.details.empty())
        coat(0, 0, /*dark=*/true);
    // At depth 1 the light copy moves 2.53 to the right and 3.86 up; at depth 0 it covers the dark
    // one completely.
    coat(LIGHT.x * 4.6 * part.depth, LIGHT.y * 4.6 * part.depth, /*dark=*/false);
    cairo_pop_group_to_source(cairo);
    cairo_paint(cairo);
}

Extent ExtentOfAll(const std::vector<Part>& parts) {
    Extent all;
    for (const Part& part : parts) all.Add(ExtentOf(part.paths));
    return all;
}

void DrawPart(cairo_t* cairo, const Part& part) {
    if (part.paint) return part.paint(cairo);
    // Twice the width, because TwoTones then paints over the inner half: a line of 1.9 is stroked
    // with 3.8.
    if (part.line > 0) Strokes(cairo, part.paths, {{part.line * 2, INK}});
    TwoTones(cairo, part);
}

// Two passes, so that the fills cover the thick line wherever parts overlap and it remains only
// around the whole figure.
void DrawParts(cairo_t* cairo, const std::vector<Part>& parts) {
    for (const Part& part : parts)
        if (part.outline && !part.paint) Strokes(cairo, part.paths, {{OUTER * 2, INK}});
    for (const Part& part : parts) DrawPart(cairo, part);
}
