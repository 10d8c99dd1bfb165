// A picture on the graphics card. Made on first use, so that games without a window never need one.
#pragma once

#include <cstdint>
#include <functional>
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

    // Where it gets its pixels from whenever it needs them; there may be fewer than its size says, which then
    // are larger. Of those, the longest unseen leave the card when they take too much room together.
    struct Picture {
        int width, height;
        std::vector<uint8_t> pixels;
    };
    void SetSource(std::function<Picture()> source) { source_ = std::move(source); }
    static void ReleaseIdle();
    static void ReleaseAll();  // they come back when they are drawn

private:
    void Release() const;

    int width_, height_;
    Format format_;
    mutable std::vector<uint8_t> pixels_;  // until they are on the card
    std::function<Picture()> source_;
    mutable unsigned name_ = 0;
    mutable size_t bytes_ = 0;  // that its source has put there
    mutable double drawnAt_ = 0;
};
