// A sheet's page as the coarse frame needs it: two pixels along a side in place of each block.
#pragma once

#include "engine/sprite/SheetFile.h"

using Palettes = std::map<std::string, Palette>;

std::vector<uint8_t> CoarsePixels(const SheetPage& page, const std::vector<uint8_t>& fine);

// The same for pages of indexes. Pixels between two colours get the one that is nearest. Two that look alike
// in one palette may differ in the next, so an index is compared by its colours in all of them.
class IndexMixer {
public:
    explicit IndexMixer(const Palettes& palettes);
    std::vector<uint8_t> Coarse(const SheetPage& page, const std::vector<uint8_t>& fine);

private:
    uint8_t Mix(uint8_t more, uint8_t less);
    uint8_t Nearest(uint8_t more, uint8_t less);

    std::vector<std::array<float, 256>> channels_;  // red, green, blue and alpha of each palette, by index
    std::vector<uint16_t> mixed_;                   // 0: not asked for yet, otherwise one more than the index
};
