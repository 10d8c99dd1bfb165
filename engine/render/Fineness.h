// The game and its drawings count 1280 by 720 pixels, 3 to a unit. Sheets are drawn finer than that, and the
// frame is as fine as they are where that can be seen.
#pragma once

#include <cmath>

constexpr int SCREEN_WIDTH = 1280, SCREEN_HEIGHT = 720;  // as the game counts
constexpr float PIXELS_PER_UNIT = 3;

// Along a side, so many of a sheet's pixels lie on two that are counted. Its pictures are made of whole
// blocks of them, each around its anchor, so that the coarse frame can have them with two in place of three.
constexpr int SHEET_BLOCK = 3;
constexpr float FINENESS = SHEET_BLOCK / 2.f;

inline float ToWholePixel(float units, float pixelsPerUnit = PIXELS_PER_UNIT) {
    return std::floor(units * pixelsPerUnit + 0.501f) / pixelsPerUnit;
}
