// The clips of the moves that the shop sells, made from the one blow that each of them is drawn with.
#pragma once

#include "bake/rig/Animation.h"

namespace rig {

bool IsFlurried(const std::string& clip);

// The last blow of a clip on its way, which the frame NAME/half shows.
Drawing HalfDrawn(const Character& character, const std::vector<Drawing>& drawings);
const std::string HALF_DRAWN = "/half";

// Adds "NAME_x1" to "NAME_x4", which strike that often. "AttackLevelUp" comes between two blows, "Flare" with
// each and "CreateEnergyBall" after the last.
void AddFlurries(Sheet& sheet);

}  // namespace rig
