/*
 * Declares the function that adds the ghost hand's clips and portraits.
 */
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::giant {
void DrawHiredHand(BossSheet& sheet);
}
