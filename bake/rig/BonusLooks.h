// A fighter's colours in the two bonus stages.
#pragma once

#include "engine/sprite/SheetFile.h"

namespace rig {
// The palettes "neon", in which its ink glows, and "paper": drawn with a pen, and shaded in crayon or pencil.
void AddBonusLooks(Sheet& sheet, bool isPlayer, bool keepsColor);
}  // namespace rig
