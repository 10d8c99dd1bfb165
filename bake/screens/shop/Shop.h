#pragma once

#include "bake/Jobs.h"
#include "bake/sheet/PictureSheet.h"

std::vector<Job> ShopJobs();

// Pixels from the middle of the screen. The keeper stands between the two.
void DrawShopRoom(Canvas& c);
void DrawShopCounter(Canvas& c);
