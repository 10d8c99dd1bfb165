// The pane of the arcade's window, which Nip is thrown into, and the orb behind it. The pane's anchor is the
// middle of the sill.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
void AddWindow(BossSheet& sheet);
}
