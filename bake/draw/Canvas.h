// A transparent picture to draw on, with its origin anywhere inside. Passes as cairo_t*. It holds more pixels
// than drawings count: those of a sheet.
#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>

#include "engine/render/Fineness.h"

class Canvas {
public:
    // The origin is the sprite's anchor: the point that the game places in the world.
    Canvas(int width, int height, double originX = 0, double originY = 0);

    operator cairo_t*() const { return cairo_.get(); }
    int Width() const { return width_; }
    int Height() const { return height_; }
    double OriginX() const { return originX_; }
    double OriginY() const { return originY_; }

    void Clear();
    // What is painted there, counted from the upper left corner: premultiplied, 0xAARRGGBB.
    uint32_t At(double x, double y) const;
    void WritePng(const std::filesystem::path& file) const;

    // The sheet's pixels, one uint32_t each, rows without gaps.
    const uint32_t* Pixels() const;
    int Columns() const { return cairo_image_surface_get_width(surface_.get()); }
    int Rows() const { return cairo_image_surface_get_height(surface_.get()); }
    int AnchorColumn() const { return BlocksUpTo(originX_) * SHEET_BLOCK; }
    int AnchorRow() const { return BlocksUpTo(originY_) * SHEET_BLOCK; }
    template<class Change>
    void ChangePixels(Change change) {  // each one's blue, green, red and alpha
        cairo_surface_flush(surface_.get());
        uint8_t* pixel = cairo_image_surface_get_data(surface_.get());
        for (int i = 0; i < Columns() * Rows(); ++i, pixel += 4) change(pixel);
        cairo_surface_mark_dirty(surface_.get());
    }

private:
    static int BlocksUpTo(double length) { return int(std::ceil(length * FINENESS / SHEET_BLOCK)); }

    struct Free {
        void operator()(cairo_surface_t* s) const { cairo_surface_destroy(s); }
        void operator()(cairo_t* c) const { cairo_destroy(c); }
    };
    std::unique_ptr<cairo_surface_t, Free> surface_;
    std::unique_ptr<cairo_t, Free> cairo_;
    int width_, height_;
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
