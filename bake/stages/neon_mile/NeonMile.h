#pragma once

#include "bake/sheet/PictureSheet.h"

namespace neon_mile {

void AddStage(PictureSheet& sheet);

// Pavement and wet road, with the houses' light on them.
void DrawGround(Canvas& ground, const Canvas& houses);
// Things that stand along the street, before it, and what moves there.
void AddProps(PictureSheet& sheet);
void AddArcadeLights(PictureSheet& sheet);
void AddTraffic(PictureSheet& sheet);  // the cars, and the sign that warns of them

}  // namespace neon_mile
