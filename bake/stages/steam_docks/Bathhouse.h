// The bathhouse from within: changing rooms, boiler room, showers, the long pool and the baths.
#pragma once

#include "bake/stages/kit/StageSheet.h"

namespace steam_docks {
void AddBathhouse(StageSheet& sheet);
}
