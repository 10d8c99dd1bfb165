// One of the six orbs that the bosses have stolen.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {

struct OrbColors {
    Color body, light;
};

const OrbColors WIND_ORB{"#2fe0b0", "#8af0c8"};

Part StolenOrb(Point at, const OrbColors& colors, double glow);
// For Bosses/Orb, which shows them free. Each has a sheet of its own: the palette of a boss's would make
// rings of its light.
std::vector<Job> OrbJobs();

}  // namespace bosses
