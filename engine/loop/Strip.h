#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/render/Painter.h"
#include "engine/render/Png.h"

// Many small pictures on one sheet, read like a page.
class Strip {
public:
    void Add(const std::vector<uint8_t>& picture) {
        const int shrink = Painter::FrameHeight() / HEIGHT;
        std::vector<uint8_t> small(size_t(WIDTH) * HEIGHT * 4);
        for (int y = 0; y < HEIGHT; ++y)
            for (int x = 0; x < WIDTH; ++x)
                for (int part = 0; part < 4; ++part) {
                    int sum = 0;
                    for (int dy = 0; dy < shrink; ++dy)
                        for (int dx = 0; dx < shrink; ++dx)
                            sum += picture[size_t(
                                ((y * shrink + dy) * Painter::FrameWidth() + x * shrink + dx) * 4 + part)];
                    small[size_t((y * WIDTH + x) * 4 + part)] = uint8_t(sum / (shrink * shrink));
                }
        pictures_.push_back(std::move(small));
    }
    void Write(const std::string& file) const {
        int columns = std::min(4, int(pictures_.size())),
            rows = (int(pictures_.size()) + columns - 1) / std::max(1, columns);
        std::vector<uint8_t> sheet(size_t(columns * WIDTH) * size_t(rows * HEIGHT) * 4);
        for (size_t i = 0; i < pictures_.size(); ++i)
            for (int y = 0; y < HEIGHT; ++y)
                std::copy_n(
                    &pictures_[i][size_t(y * WIDTH * 4)], WIDTH * 4,
                    &sheet[(size_t(int(i) / columns * HEIGHT + y) * size_t(columns) + i % size_t(columns)) *
                           WIDTH * 4]);
        if (columns) WritePng(file, columns * WIDTH, rows * HEIGHT, sheet.data());
    }

private:
    static constexpr int WIDTH = SCREEN_WIDTH / 2, HEIGHT = SCREEN_HEIGHT / 2;
    std::vector<std::vector<uint8_t>> pictures_;
};
