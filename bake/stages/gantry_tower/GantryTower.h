#pragma once

#include "bake/stages/kit/StageSheet.h"

void BakeGantryTower(const std::filesystem::path& output);

namespace gantry_tower {
void AddLobby(StageSheet& sheet);
void AddLift(StageSheet& sheet);
void AddHall(StageSheet& sheet);
void AddRoof(StageSheet& sheet);
}  // namespace gantry_tower
