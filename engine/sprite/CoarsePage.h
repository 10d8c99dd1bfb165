// A sheet's page as the coarse frame needs it: two pixels along a side in place of each block.
#pragma once

#include "engine/sprite/SheetFile.h"

using Palettes = std::map<std::string, Palette>;

std::vector<uint8_t> CoarsePixels(const SheetPage& page, const std::vector<uint8_t>& fine);
// Pixels between two colours get the one that is nearest, whichever of the palettes is shown.
std::vector<uint8_t> CoarseIndexes(const SheetPage& page, const std::vector<uint8_t>& fine,
                                   const Palettes& palettes);
