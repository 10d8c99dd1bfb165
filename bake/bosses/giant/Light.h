// The light that he has swallowed, and what his blows do to the roof.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::giant {
void AddRays(BossSheet& sheet);    // his halo, and the beams of his end
void AddLights(BossSheet& sheet);  // gem, charge, smoke, what he bursts into

// Drawn on the roof around his anchor. `time` runs from 0 to 1.
Picture FloorMark(const std::string& name, double time);
int DrawingsOfMark(const std::string& name);
int RoundsOfMark(const std::string& name);  // how often they run while it is shown

constexpr Point CRADLE{30, 174};  // where a hired hand appears
}  // namespace bosses::giant
