// Things that stand along the street, before it, and what moves there.
#pragma once

#include "bake/stages/kit/StageSheet.h"

namespace neon_mile {
void AddProps(StageSheet& sheet);
void AddArcadeLights(StageSheet& sheet);
void AddTraffic(StageSheet& sheet);  // the cars, and the sign that warns of them
}  // namespace neon_mile
