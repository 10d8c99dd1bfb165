// One of the six orbs that the bosses have stolen.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {

struct OrbColors {
    Color body, light;
};

Part StolenOrb(Point at, const OrbColors& colors, double glow);
// For a template made from Bosses/Orb. Its light swells and fades while `time` runs from 0 to 1.
Part FloatingOrb(const OrbColors& colors, double time);

}  // namespace bosses
