#include "engine/sprite/CoarsePage.h"

#include <climits>

#include "engine/render/Fineness.h"

static_assert(SHEET_BLOCK == 3);

// Of the three in a row, the middle one is shared. Together the shares are 16, and 256 over both sides.
static constexpr unsigned OUTER = 11, MIDDLE = 5;

std::vector<uint8_t> CoarsePixels(const SheetPage& page, const std::vector<uint8_t>& fine) {
    const size_t blocks = size_t(page.width / SHEET_BLOCK), row = size_t(page.width) * 4;
    std::vector<uint8_t> coarse(blocks * 2 * size_t(page.height / SHEET_BLOCK * 2) * 4);
    std::vector<uint16_t> sums(row);
    uint8_t* to = coarse.data();
    for (size_t y = 0; y < size_t(page.height / SHEET_BLOCK * 2); ++y) {
        const uint8_t *middle = &fine[(y / 2 * SHEET_BLOCK + 1) * row],
                      *outer = y % 2 ? middle + row : middle - row;
        for (size_t i = 0; i < row; ++i) sums[i] = uint16_t(OUTER * outer[i] + MIDDLE * middle[i]);
        const uint16_t* from = sums.data();
        for (size_t block = 0; block < blocks; ++block, from += SHEET_BLOCK * 4, to += 2 * 4)
            for (size_t part = 0; part < 4; ++part) {
                to[part] = uint8_t((OUTER * from[part] + MIDDLE * from[part + 4] + 128) >> 8);
                to[part + 4] = uint8_t((OUTER * from[part + 8] + MIDDLE * from[part + 4] + 128) >> 8);
            }
    }
    return coarse;
}

namespace {
class Mixer {
public:
    explicit Mixer(const Palette& palette) : palette_(palette), known_(1 << 14) {}

    // `corner` lies in the pixel whole, the next two by half, the last by a quarter.
    uint8_t Mix(uint8_t corner, uint8_t beside, uint8_t below, uint8_t across) {
        const uint32_t all = uint32_t(corner | beside << 8 | below << 16) | uint32_t(across) << 24;
        if (all == corner * 0x01010101u) return corner;
        Known& known = known_[all * 2654435761u >> 18];
        if (known.mixed != all) known = {all, Nearest(corner, beside, below, across)};
        return known.result;
    }

private:
    struct Known {
        uint32_t mixed = 0;
        uint8_t result = 0;
    };

    uint8_t Nearest(uint8_t corner, uint8_t beside, uint8_t below, uint8_t across) const {
        int color[4];
        for (size_t part = 0; part < 4; ++part)
            color[part] = int(OUTER * OUTER * palette_[corner][part] +
                              OUTER * MIDDLE * (palette_[beside][part] + palette_[below][part]) +
                              MIDDLE * MIDDLE * palette_[across][part] + 128) >>
                          8;
        int least = INT_MAX;
        uint8_t nearest = 0;
        for (size_t i = 0; i < palette_.size(); ++i) {
            int distance = 0;
            for (size_t part = 0; part < 4; ++part)
                distance += (palette_[i][part] - color[part]) * (palette_[i][part] - color[part]);
            if (distance < least) {
                least = distance;
                nearest = uint8_t(i);
            }
        }
        return nearest;
    }

    const Palette& palette_;
    std::vector<Known> known_;
};
}  // namespace

std::vector<uint8_t> CoarseIndexes(const SheetPage& page, const std::vector<uint8_t>& fine,
                                   const Palette& palette) {
    Mixer mixer(palette);
    const size_t width = size_t(page.width);
    std::vector<uint8_t> coarse;
    coarse.reserve(width / SHEET_BLOCK * 2 * size_t(page.height / SHEET_BLOCK * 2));
    for (size_t y = 0; y < size_t(page.height / SHEET_BLOCK * 2); ++y) {
        const uint8_t* middle = &fine[(y / 2 * SHEET_BLOCK + 1) * width];
        const uint8_t* outer = y % 2 ? middle + width : middle - width;
        for (size_t x = 0; x < width; x += SHEET_BLOCK) {
            coarse.push_back(mixer.Mix(outer[x], outer[x + 1], middle[x], middle[x + 1]));
            coarse.push_back(mixer.Mix(outer[x + 2], outer[x + 1], middle[x + 2], middle[x + 1]));
        }
    }
    return coarse;
}
