#pragma once

#include "bake/sheet/PictureSheet.h"

namespace gantry_tower {

void AddStage(PictureSheet& sheet);

void AddLobby(PictureSheet& sheet);
void AddLift(PictureSheet& sheet);
void AddHall(PictureSheet& sheet);
void AddRoof(PictureSheet& sheet);
}  // namespace gantry_tower
