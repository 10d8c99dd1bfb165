// The captain's barrels of bath salts, and the other things that are drawn apart from him.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::suds {

constexpr double BARREL_HALF_HEIGHT = 40;
constexpr double FLOOD_REACH = 216;  // pixels to each side

std::vector<Part> Barrel(Point centre, double turn, double spark);
Part Tin(const Bone& tin);
void AddBarrelClips(BossSheet& sheet);
void AddEffects(BossSheet& sheet);

}  // namespace bosses::suds
