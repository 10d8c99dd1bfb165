#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
// What a look of content/ needs on top of the rig to be known by its head, as in "bosses/srwilmaro/large".
// None for most.
Dresser HeadDresserOf(const std::string& look);
}  // namespace bosses
