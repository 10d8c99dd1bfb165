/*
 * Paints light by how it blends: haze keeps to what is already painted, mirror images add to the
 * ground. The free functions draw at once on the context they get. A Reflection works in two
 * steps: its constructor keeps a copy of the picture, shrunk if blurred, and Draw lays that copy
 * upside down in thin bands.
 */
#include "bake/stages/kit/Light.h"

#include <algorithm>
#include "bake/draw/Motion.h"

void MakeLight(Canvas& canvas) {
    // The colour bytes stay while alpha drops, 255 to 42. Painted over a scene as premultiplied
    // colour, they add in full and hide about a sixth of it.
    canvas.ChangePixels([](uint8_t* pixel) { pixel[3] /= 6; });
}

void Haze(cairo_t* c, const Path& area, const std::vector<Color>& colors) {
    Saved saved(c);
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    Ramp(c, area, colors);
}

void Beam(cairo_t* c, Point lamp, double lampHalf, double floor, double floorHalf, const Color& light) {
    Ramp(c,
         Polygon({{lamp.x - lampHalf, lamp.y},
                  {lamp.x + lampHalf, lamp.y},
                  {lamp.x + floorHalf, floor},
                  {lamp.x - floorHalf, floor}}),
         {light, light.Alpha(0)});
}

void Headlight(cairo_t* c, Point lamp, double lampHeight, Point end, double endHeight, double strength) {
    // Ramp spends its gradient on the height of the cone, so the fade along its length comes from
    // a mask over the finished group: full for the first quarter of the way, nothing at end.x.
    cairo_push_group(c);
    Ramp(c, Polygon({lamp, end, {end.x, end.y + endHeight}, {lamp.x, lamp.y + lampHeight}}),
         {CREAM.Alpha(0), CREAM.Alpha(strength), CREAM.Alpha(0)});
    cairo_pop_group_to_source(c);
    cairo_pattern_t* fade = cairo_pattern_create_linear(lamp.x, 0, end.x, 0);
    cairo_pattern_add_color_stop_rgba(fade, 0.25, 0, 0, 0, 1);
    cairo_pattern_add_color_stop_rgba(fade, 1, 0, 0, 0, 0);
    cairo_mask(c, fade);
    cairo_pattern_destroy(fade);
}

void Sunburst(cairo_t* c, Point middle, double radius, int rays, const Color& color, int first) {
    auto rim = [&](int edge) {
        const double angle = edge * PI / rays;
        return Point{middle.x + radius * std::cos(angle), middle.y + radius * std::sin(angle)};
    };
    // With 8 rays an edge comes every 22.5 degrees, and stepping by two fills every other wedge.
    for (int edge = first; edge < 2 * rays; edge += 2)
        Flat(c, Polygon({middle, rim(edge), rim(edge + 1)}), color);
}

void FootShadow(cairo_t* c, double half) { Flat(c, Oval(0, 0, half, half * 0.16), INK.Alpha(0.4)); }

// The scales come from the sizes after int() has cut them, so the picture still fills the copy.
// They need image_ and width_ set first, which the order of the fields ensures.
Reflection::Reflection(const Canvas& picture, bool blurred)
    : image_(int(picture.Width() / (blurred ? 16 * FINENESS : 1)),
             int(picture.Height() / (blurred ? 12 * FINENESS : 1))),
      width_(picture.Width()),
      scaleX_(image_.Width() / width_),
      scaleY_(double(image_.Height()) / picture.Height()),
      originX_(picture.OriginX()),
      originY_(picture.OriginY()) {
    cairo_scale(image_, scaleX_, scaleY_);
    cairo_set_source_surface(image_, cairo_get_target(picture), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(image_), CAIRO_FILTER_BEST);
    cairo_paint(image_);
}

void Reflection::Draw(cairo_t* c, double from, double to, double fadesAt, double strength, double ripple,
                      Dice& dice) const {
    const double FLATTER = 0.9, GAP = 16;  // a mirror image on the ground looks flatter than what stands
    cairo_pattern_t* picture = cairo_pattern_create_for_surface(cairo_get_target(image_));
    Saved saved(c);
    cairo_set_operator(c, CAIRO_OPERATOR_ADD);
    for (double y = from, band = 0; y < to; y += band) {
        band = std::min(to - y, double(3 + dice.Below(5)));
        cairo_matrix_t matrix;
        // Leads from the ground back to the copy, with y turned over: depth 14.4 shows the
        // picture's origin line, depth 104.4 what stands 100 above it.
        cairo_matrix_init(&matrix, scaleX_, 0, 0, -scaleY_ / FLATTER,
                          (originX_ + dice.Between(-ripple, ripple)) * scaleX_, (originY_ + GAP) * scaleY_);
        cairo_pattern_set_matrix(picture, &matrix);
        cairo_set_source(c, picture);
        Clipped(c, Box(-originX_, y, width_, band), [&] {
            // Beyond fadesAt the factor turns negative, and the clamp makes it nothing.
            cairo_paint_with_alpha(
                c, std::clamp(strength * (1 - y / fadesAt) * dice.Between(0.75, 1.1), 0.0, 1.0));
        });
    }
    cairo_pattern_destroy(picture);
}
