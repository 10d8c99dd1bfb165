/*
 * Declares what paints the bridge stage into a picture sheet; AddStage calls the other five.
 */
#pragma once

#include "bake/sheet/PictureSheet.h"

namespace gantry_bridge {

void AddStage(PictureSheet& sheet);

void AddBackdrop(PictureSheet& sheet);
void AddSpan(PictureSheet& sheet);
void AddRoadside(PictureSheet& sheet);
void AddTowerFoot(PictureSheet& sheet);
void AddTruck(PictureSheet& sheet);
}  // namespace gantry_bridge
