// The fourth stage: a park without one lamp. Its light is the moon's, from the upper right, and that of what
// glows by itself.
#pragma once

#include "bake/stages/kit/StageSheet.h"

void BakeMossPark(const std::filesystem::path& output);

namespace moss_park {

void AddBackdrop(StageSheet& sheet);
void AddGround(StageSheet& sheet);
void AddStation(StageSheet& sheet);
void AddGarden(StageSheet& sheet);
void AddPavilions(StageSheet& sheet);
void AddWood(StageSheet& sheet);
void AddPond(StageSheet& sheet);
void AddAnimals(StageSheet& sheet);

}  // namespace moss_park
