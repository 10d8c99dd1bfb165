// The fourth stage: a park without one lamp. Its light is the moon's, from the upper right, and that of what
// glows by itself.
#pragma once

#include "bake/sheet/PictureSheet.h"

namespace moss_park {

void AddStage(PictureSheet& sheet);

void AddBackdrop(PictureSheet& sheet);
void AddGround(PictureSheet& sheet);
void AddStation(PictureSheet& sheet);
void AddGarden(PictureSheet& sheet);
void AddPavilions(PictureSheet& sheet);
void AddWood(PictureSheet& sheet);
void AddPond(PictureSheet& sheet);
void AddAnimals(PictureSheet& sheet);

}  // namespace moss_park
