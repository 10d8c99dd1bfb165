// His head from the front, its anchor between the eyes and the nose.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::giant {
Picture Head(const std::string& face);
std::vector<Part> TopHat(const Bone& brim, const Color& band);
}  // namespace bosses::giant
