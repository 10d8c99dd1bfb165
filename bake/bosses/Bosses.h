#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
// What a look of content/ needs on top of the rig to be known by its head, as in "bosses/srwilmaro/large".
// None for most.
Dresser HeadDresserOf(const std::string& look);
void DrawHeadOf(const std::string& look, cairo_t* c, const Path& tile, double radius,
                const std::string& mood);
}  // namespace bosses
