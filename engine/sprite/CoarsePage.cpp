#include "engine/sprite/CoarsePage.h"

#include <algorithm>
#include <cmath>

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

IndexMixer::IndexMixer(const Palettes& palettes) : mixed_(1 << 16) {
    for (const auto& [name, palette] : palettes)
        for (size_t channel = 0; channel < palette[0].size(); ++channel) {
            std::array<float, 256>& values = channels_.emplace_back();
            for (size_t i = 0; i < palette.size(); ++i) values[i] = palette[i][channel];
        }
}

uint8_t IndexMixer::Mix(uint8_t more, uint8_t less) {
    if (more == less) return more;
    uint16_t& mixed = mixed_[size_t(more << 8 | less)];
    if (!mixed) mixed = uint16_t(Nearest(more, less) + 1);
    return uint8_t(mixed - 1);
}

uint8_t IndexMixer::Nearest(uint8_t more, uint8_t less) {
    std::array<float, 256> distances{};
    for (const std::array<float, 256>& values : channels_) {
        const float wanted = std::floor((OUTER * values[more] + MIDDLE * values[less] + 8) / 16);
        for (size_t i = 0; i < values.size(); ++i)
            distances[i] += (values[i] - wanted) * (values[i] - wanted);
    }
    const auto nearest = std::ranges::min_element(distances);
    return distances[more] == *nearest ? more : uint8_t(nearest - distances.begin());
}

std::vector<uint8_t> IndexMixer::Coarse(const SheetPage& page, const std::vector<uint8_t>& fine) {
    const size_t width = size_t(page.width);
    std::vector<uint8_t> coarse(width / SHEET_BLOCK * 2 * size_t(page.height / SHEET_BLOCK * 2));
    uint8_t* to = coarse.data();
    for (size_t y = 0; y < size_t(page.height / SHEET_BLOCK * 2); ++y) {
        const uint8_t* middle = &fine[(y / 2 * SHEET_BLOCK + 1) * width];
        const uint8_t* outer = y % 2 ? middle + width : middle - width;
        for (size_t x = 0; x < width; x += SHEET_BLOCK) {
            const uint8_t first = outer[x];
            const int others = (outer[x + 1] ^ first) | (outer[x + 2] ^ first) | (middle[x] ^ first) |
                               (middle[x + 1] ^ first) | (middle[x + 2] ^ first);
            if (others == 0) {  // as nearly everywhere
                *to++ = first;
                *to++ = first;
                continue;
            }
            const uint8_t left = Mix(outer[x], middle[x]), centre = Mix(outer[x + 1], middle[x + 1]),
                          right = Mix(outer[x + 2], middle[x + 2]);
            *to++ = Mix(left, centre);
            *to++ = Mix(right, centre);
        }
    }
    return coarse;
}
