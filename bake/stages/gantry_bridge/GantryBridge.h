#pragma once

#include "bake/stages/kit/StageSheet.h"

void BakeGantryBridge(const std::filesystem::path& output);

namespace gantry_bridge {
void AddBackdrop(StageSheet& sheet);
void AddSpan(StageSheet& sheet);
void AddRoadside(StageSheet& sheet);
void AddTowerFoot(StageSheet& sheet);
void AddTruck(StageSheet& sheet);
}  // namespace gantry_bridge
