#pragma once

#include "bake/draw/Color.h"
#include "engine/sprite/SheetFile.h"

namespace rig {
// A fighter inside the arcade machine: its ink glows, and what lies between keeps `fill` of its light.
Palette InNeon(Palette palette, const Color& line, double fill);
}  // namespace rig
