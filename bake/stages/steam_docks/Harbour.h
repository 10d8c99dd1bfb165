// What lies beyond the quay: sky, sea, the far shore, the island and the ships.
#pragma once

#include "bake/stages/kit/StageSheet.h"

namespace steam_docks {
void AddHarbour(StageSheet& sheet);
}
