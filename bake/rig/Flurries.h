// The clips of the moves that the shop sells, made from the one blow that each of them is drawn with.
#pragma once

#include "engine/sprite/SheetFile.h"

namespace rig {

// Adds "NAME_x1" to "NAME_x4", which strike that often. "AttackLevelUp" comes between two blows, "Flare" with
// each and "CreateEnergyBall" after the last.
void AddFlurries(Sheet& sheet);

}  // namespace rig
