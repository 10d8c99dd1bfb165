// Port Lumen from above, by night. Pixels from the upper left corner of the screen.
#pragma once

#include "bake/Jobs.h"
#include "bake/draw/Color.h"
#include "bake/draw/Dice.h"
#include "bake/sheet/PictureSheet.h"

std::vector<Job> MapJobs();

void DrawCity(cairo_t* c);
void AddLandmarks(PictureSheet& sheet);  // each stands on its anchor

// A house seen from the front and above; x and y are the middle of its foot.
void Block(cairo_t* c, double x, double y, double width, double height, const Color& wall, Dice& dice,
           double lit = 0.45);
