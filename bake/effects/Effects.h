#pragma once

#include "bake/sheet/PictureSheet.h"

// Sparks, dust, shadows and projectiles.
void BakeEffects(const std::filesystem::path& output);

void AddShots(PictureSheet& sheet);     // what the elements throw, and their rings on the road
void DrawShadow(cairo_t* c, double x);  // of a fighter, flat on the ground
