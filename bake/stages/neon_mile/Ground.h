// Pavement and wet road, with the houses' light on them.
#pragma once

#include "bake/stages/kit/Floor.h"

namespace neon_mile {
void DrawGround(Canvas& ground, const Canvas& houses);
}
