// Chooses up to 255 colours that stand for all those of a set of pictures.
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

using ColorCounts = std::unordered_map<uint32_t, uint32_t>;  // premultiplied 0xAARRGGBB -> pixels

void CountColors(const std::vector<uint32_t>& pixels, ColorCounts& counts);

struct Quantized {
    std::vector<uint32_t> colors;                   // 0 is always the empty pixel
    std::unordered_map<uint32_t, uint8_t> indexOf;  // every counted colour
};
Quantized Quantize(const ColorCounts& counts);
