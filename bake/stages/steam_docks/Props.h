// What moves in the docks, what passes in front, and what rolls at the players.
#pragma once

#include "bake/stages/kit/StageSheet.h"

namespace steam_docks {
void AddProps(StageSheet& sheet);
}
