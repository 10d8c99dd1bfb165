// A transparent picture to draw on, with its origin anywhere inside. Passes as cairo_t*.
#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>

class Canvas {
public:
    // The origin is the sprite's anchor: the point that the game places in the world.
    Canvas(int width, int height, double originX = 0, double originY = 0);

    operator cairo_t*() const { return cairo_.get(); }
    int Width() const { return cairo_image_surface_get_width(surface_.get()); }
    int Height() const { return cairo_image_surface_get_height(surface_.get()); }
    double OriginX() const { return originX_; }
    double OriginY() const { return originY_; }

    void Clear();
    // Premultiplied, one uint32_t a pixel as 0xAARRGGBB, rows without gaps.
    const uint32_t* Pixels() const;
    void WritePng(const std::filesystem::path& file) const;

private:
    struct Free {
        void operator()(cairo_surface_t* s) const { cairo_surface_destroy(s); }
        void operator()(cairo_t* c) const { cairo_destroy(c); }
    };
    std::unique_ptr<cairo_surface_t, Free> surface_;
    std::unique_ptr<cairo_t, Free> cairo_;
    double originX_, originY_;
};

// Paints the picture with its upper left corner at x, y.
void Paste(cairo_t* cairo, const Canvas& picture, double x, double y);

// Keeps the cairo state (clip, matrix, operator) until the end of the scope.
class Saved {
public:
    explicit Saved(cairo_t* cairo) : cairo_(cairo) { cairo_save(cairo); }
    ~Saved() { cairo_restore(cairo_); }
    Saved(const Saved&) = delete;

private:
    cairo_t* cairo_;
};
