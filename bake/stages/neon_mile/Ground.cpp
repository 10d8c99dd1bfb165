#include "bake/stages/neon_mile/Ground.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

// The houses upside down, in bands that ripple.
static void Mirror(cairo_t* c, const Canvas& houses, double width, double from, double to, double strength,
                   double ripple, Dice& dice) {
    const double scaleX = double(houses.Width()) / width, scaleY = houses.Height() / HOUSES_HEIGHT;
    cairo_pattern_t* picture = cairo_pattern_create_for_surface(cairo_get_target(houses));
    Saved saved(c);
    cairo_set_operator(c, CAIRO_OPERATOR_ADD);
    const double reach = 0.9;  // a mirror image on the road looks flatter than the houses
    for (double y = from, band = 0; y < to; y += band) {
        band = std::min(to - y, dice.Between(3, 7));
        double shift = dice.Between(-ripple, ripple);
        cairo_matrix_t matrix;
        cairo_matrix_init(&matrix, scaleX, 0, 0, -scaleY / reach, shift * scaleX,
                          (HOUSES_HEIGHT + 16) * scaleY);
        cairo_pattern_set_matrix(picture, &matrix);
        cairo_set_source(c, picture);
        Saved clip(c);
        Trace(c, Box(0, y, width, band));
        cairo_clip(c);
        double fade = 1 - (y - KERB) / (GROUND_HEIGHT * 1.15);
        cairo_paint_with_alpha(c, std::clamp(strength * fade * dice.Between(0.75, 1.1), 0.0, 1.0));
    }
    cairo_pattern_destroy(picture);
}

// Small enough that a mirror of it shows the colours of lights and no shapes.
static Canvas Blurred(const Canvas& houses) {
    const double across = 16, down = 12;
    Canvas small(int(houses.Width() / across), int(houses.Height() / down));
    cairo_scale(small, small.Width() / double(houses.Width()), small.Height() / double(houses.Height()));
    cairo_set_source_surface(small, cairo_get_target(houses), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(small), CAIRO_FILTER_BEST);
    cairo_paint(small);
    return small;
}

static void Pavement(cairo_t* c, double width, Dice& dice) {
    Ramp(c, Box(0, 0, width, KERB), {"#5d4688", "#8a6aa6", "#a583b4"});
    for (double x = -60; x < width + 60; x += 62) {
        for (auto [top, bottom, shift] : {std::array{0.0, 26.0, 0.0}, {26.0, KERB, 31.0}}) {
            double lean = 0.26, a = x + shift - top * lean, b = x + shift - bottom * lean;
            if (dice.Chance(0.3))
                Flat(c, Polygon({{a, top}, {a + 62, top}, {b + 62, bottom}, {b, bottom}}),
                     dice.Chance(0.5) ? Color(1, 1, 1, 0.05) : NIGHT.Alpha(0.1));
            Flat(c, Polygon({{a, top}, {a + 2.4, top}, {b + 2.4, bottom}, {b, bottom}}),
                 Color("#4a3474").Alpha(0.7));
        }
    }
    Flat(c, Box(0, 25, width, 2.4), Color("#4a3474").Alpha(0.7));
    Ramp(c, Box(0, 0, width, 14), {NIGHT.Alpha(0.6), NIGHT.Alpha(0)});
    Flat(c, Box(0, KERB - 7, width, 6), "#d2a8c4");
    Flat(c, Box(0, KERB - 1, width, 12), "#5b447e");
    for (double x = 0; x < width; x += 124) Flat(c, Box(x, KERB - 7, 2.4, 18), "#3f2c68");
    Flat(c, Box(0, KERB - 2, width, 2), INK);
    Flat(c, Box(0, KERB + 10, width, 4), INK.Alpha(0.75));
}

static void Mark(cairo_t* c, const RoadMark& mark, const Canvas& houses, double width, Dice& dice) {
    const double x = mark.x, y = mark.y, s = mark.size;
    const Color paint = "#d8b9c9";
    if (mark.kind == "crossing") {
        for (int i = 0; i < int(s); ++i) {
            double at = x + i * 62, low = KERB + 216;
            Flat(c, Polygon({{at, KERB + 24}, {at + 32, KERB + 24}, {at - 16, low}, {at - 54, low}}),
                 paint.Alpha(0.58));
            for (int k = 0; k < 5; ++k) {  // worn by many wheels
                double py = dice.Between(KERB + 30, low - 14), px = at - (py - KERB) * 0.25;
                Flat(c, RoundBox(px + dice.Between(-6, 22), py, dice.Between(6, 16), 3, 1.5),
                     Color("#3a3068").Alpha(0.6));
            }
        }
    } else if (mark.kind == "puddle") {
        const Path pool = Blob({{x - s, y},
                                {x - s * 0.45, y - s * 0.13},
                                {x + s * 0.2, y - s * 0.1},
                                {x + s * 0.9, y - s * 0.06},
                                {x + s * 0.6, y + s * 0.11},
                                {x - s * 0.2, y + s * 0.1}});
        Flat(c, pool, "#2c2560");
        Clipped(c, pool, [&] {
            Ramp(c, Box(x - s, y - s * 0.15, 2 * s, s * 0.3), {"#33296a", "#4a3c8c"});
            Mirror(c, houses, width, y - s * 0.2, y + s * 0.2, 0.75, 2, dice);
            for (double k : {-0.5, 0.1, 0.5})
                Flat(c, RoundBox(x + k * s, y - s * 0.03 + k * 8, s * 0.3, 2.4, 1), Color(1, 1, 1, 0.5));
        });
        Trace(c, pool);
        SetColor(c, Color("#b8a0f0").Alpha(0.5));
        cairo_set_line_width(c, 2);
        cairo_stroke(c);
    } else if (mark.kind == "manhole") {
        Flat(c, Oval(x, y, s, s * 0.3), "#57498a", 2.6);
        Flat(c, Oval(x, y - 1, s * 0.82, s * 0.23), "#463a74", 1.8);
        for (double k : {-0.5, -0.17, 0.17, 0.5})
            Flat(c, RoundBox(x + k * s - s * 0.09, y - s * 0.12, s * 0.17, s * 0.2, 2), "#67589c");
    } else if (mark.kind == "drain") {
        Flat(c, Box(x - s / 2, KERB + 12, s, 16), "#241845", 2.4);
        for (double k = 6; k < s - 4; k += 10) Flat(c, Box(x - s / 2 + k, KERB + 13, 4, 14), "#67589c");
    } else if (mark.kind == "arrow") {
        Flat(c,
             Polygon({{x, y + 5},
                      {x + s, y + 5},
                      {x + s, y - 5},
                      {x + s * 1.45, y + 10},
                      {x + s * 0.94, y + 25},
                      {x + s * 0.96, y + 15},
                      {x - 6, y + 15}}),
             paint.Alpha(0.5));
    } else if (mark.kind == "patch") {
        Flat(c, Polygon({{x, y}, {x + s, y - 2}, {x + s - 16, y + s * 0.24}, {x - 20, y + s * 0.26}}),
             Color("#241c4c").Alpha(0.5));
    } else {
        throw std::runtime_error("road: no mark of kind '" + mark.kind + "'");
    }
}

void DrawGround(cairo_t* c, double width, double depth, const Canvas& houses,
                const std::vector<RoadMark>& marks, Dice& dice) {
    const double start = KERB + 11;
    Ramp(c, Box(0, start, width, depth - start), {"#4a3d7c", "#3a3068", "#2a2354", "#221c48"});
    for (int i = 0; i < int(width / 7); ++i) {  // the asphalt's grain
        double y = dice.Between(start, depth), near = (y - start) / (depth - start);
        Flat(c, Box(dice.Between(0, width), y, 2 + near * 6, 1.4 + near),
             Color(dice.Chance(0.6) ? "#8a78b8" : "#1a1440").Alpha(0.35));
    }
    for (double x = 40; x < width; x += 240)
        Flat(c, Polygon({{x + 12, 178}, {x + 132, 178}, {x + 124, 188}, {x, 188}}),
             Color("#d8b9c9").Alpha(0.62));
    for (const RoadMark& mark : marks)
        if (mark.kind != "puddle") Mark(c, mark, houses, width, dice);
    Mirror(c, Blurred(houses), width, start + 4, depth, 0.42, 9, dice);
    Pavement(c, width, dice);
    {
        Saved saved(c);
        Trace(c, Box(0, 0, width, KERB - 8));
        cairo_clip(c);
        Mirror(c, Blurred(houses), width, 0, KERB - 8, 0.3, 3, dice);
    }
    for (const RoadMark& mark : marks)
        if (mark.kind == "puddle") Mark(c, mark, houses, width, dice);
}
