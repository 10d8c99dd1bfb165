// A picture on the graphics card. Made on first use, so that games without a window never need one.
#pragma once

#include <cstdint>
#include <vector>

class Texture {
public:
    enum class Format { Color, Indexed };  // Indexed: one byte a pixel, looked up in a palette

    Texture(int width, int height, Format format, std::vector<uint8_t> pixels)
        : width_(width), height_(height), format_(format), pixels_(std::move(pixels)) {}
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    Format GetFormat() const { return format_; }
    unsigned Name() const;  // the card's

private:
    int width_, height_;
    Format format_;
    mutable std::vector<uint8_t> pixels_;  // until they are on the card
    mutable unsigned name_ = 0;
};
