#pragma once

#include "bake/sheet/PictureSheet.h"

void AddMarks(PictureSheet& sheet);  // icons above heads, blows out of the dark
void AddBlowsOutOfTheDark(PictureSheet& sheet);
