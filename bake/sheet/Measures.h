// The game counts in units, upward. Drawings count in pixels, and upward is negative.
#pragma once

#include "bake/draw/Path.h"
#include "engine/sprite/SheetFile.h"

constexpr double UNIT = 3;  // pixels
constexpr int VIEW_WIDTH = 1280, VIEW_HEIGHT = 720;

inline SheetBox BoxOf(const std::string& name, const Extent& area) {
    return {name, float((area.left + area.right) / 2 / UNIT), float(-(area.top + area.bottom) / 2 / UNIT),
            float(area.Width() / UNIT), float(area.Height() / UNIT)};
}
