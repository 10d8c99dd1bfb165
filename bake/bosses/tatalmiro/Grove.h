// The old trees that Gumbo climbs, and what his fall does to the lawn.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
void AddGrove(BossSheet& sheet);
std::vector<Part> Clods(double reach);  // the near rim of a hole
}  // namespace bosses
