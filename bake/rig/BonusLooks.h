// A fighter's colours in the two bonus stages.
#pragma once

#include "bake/draw/Color.h"
#include "engine/sprite/SheetFile.h"

namespace rig {
// Inside the arcade machine: its ink glows, and what lies between keeps `fill` of its light.
Palette InNeon(const Palette& palette, const Color& line, double fill);
// On the page: drawn with a pen, and shaded in pencil with so much of its colour left.
Palette OnPaper(const Palette& palette, const Color& pen, double colorfulness);
}  // namespace rig
