// The quay from the first warehouse to the bathhouse's door.
#pragma once

#include "bake/stages/kit/StageSheet.h"

namespace steam_docks {
void AddQuay(StageSheet& sheet);
}
