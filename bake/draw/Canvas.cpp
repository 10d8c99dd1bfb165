#include "bake/draw/Canvas.h"

#include <stdexcept>

Canvas::Canvas(int width, int height, double originX, double originY)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)),
      cairo_(cairo_create(surface_.get())),
      originX_(originX),
      originY_(originY) {
    if (cairo_status(*this) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("no canvas of " + std::to_string(width) + "x" + std::to_string(height));
    cairo_translate(*this, originX, originY);
}

void Canvas::Clear() {
    Saved saved(*this);
    cairo_set_operator(*this, CAIRO_OPERATOR_CLEAR);
    cairo_paint(*this);
}

const uint32_t* Canvas::Pixels() const {
    cairo_surface_flush(surface_.get());
    return reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface_.get()));
}

void Canvas::WritePng(const std::filesystem::path& file) const {
    if (cairo_surface_write_to_png(surface_.get(), file.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(file.string() + ": can't be written");
}

void Paste(cairo_t* cairo, const Canvas& picture, double x, double y) {
    cairo_set_source_surface(cairo, cairo_get_target(picture), x, y);
    cairo_paint(cairo);
}
