// The wide pictures that pass by, each at its own pace.
#pragma once

#include "bake/sheet/PictureSheet.h"

const int MARGIN = 60;  // a layer goes on beyond the ends of its stage, for a camera that shakes
// Half of what stays with the camera: the view and, for the same reason, as much more as fits on a page.
const int VIEW_SIDE = 680;

// For a layer of so many units of street that passes at `parallax`. Its origin lies MARGIN from its left
// edge, where the street begins; it reaches `up` and `down` from there.
inline Canvas LayerCanvas(double length, double parallax, int up, int down = 0) {
    const int width = int((length * UNIT - VIEW_WIDTH) * parallax) + VIEW_WIDTH + 2 * MARGIN;
    return Canvas(width, up + down, MARGIN, up);
}
