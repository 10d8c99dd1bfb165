// What of Tigro's fight stands or flies apart from him: the ring of fire, the cradle, his remote control, and
// his end in the water.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::tigro {
Part Flames(const Bone& along, double length, double width, int step);  // one tongue
void AddFireRing(BossSheet& sheet);
void AddCradle(BossSheet& sheet);
void AddFallingRemote(BossSheet& sheet);
void AddSplash(BossSheet& sheet, const Look& tigro);
}  // namespace bosses::tigro
