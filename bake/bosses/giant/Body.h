// What shows of him above the parapet besides head and hands: shoulders like rooftops, and cranes for arms.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::giant {
Picture Chest();               // its anchor on the roof's back edge
Picture Boom(bool withElbow);  // from its anchor to the right
}  // namespace bosses::giant
