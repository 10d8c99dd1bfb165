// A sheet's page as the coarse frame needs it: two pixels along a side in place of each block.
#pragma once

#include "engine/sprite/SheetFile.h"

std::vector<uint8_t> CoarsePixels(const SheetPage& page, const std::vector<uint8_t>& fine);
// Pixels between two colours get the one of the palette that is nearest.
std::vector<uint8_t> CoarseIndexes(const SheetPage& page, const std::vector<uint8_t>& fine,
                                   const Palette& palette);
