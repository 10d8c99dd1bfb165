// Each super has a sheet of its own.
#pragma once

#include "bake/sheet/PictureSheet.h"
#include "bake/supers/Cartoon.h"

// Declares what fills the sheets: the Add functions draw into the caller's sheet, while BakeScreen
// makes its own and writes it to the path.
void BakeScreen(const std::filesystem::path& output);
void AddOpening(PictureSheet& sheet);
void AddWater(PictureSheet& sheet);
void AddLightning(PictureSheet& sheet);
void AddFire(PictureSheet& sheet);
void AddEarth(PictureSheet& sheet);
void AddWind(PictureSheet& sheet);
void AddSand(PictureSheet& sheet);
void AddAll(PictureSheet& sheet);
