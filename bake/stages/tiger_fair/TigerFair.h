// The fair from end to end. The scene and its scenery know these places.
#pragma once

#include "bake/stages/tiger_fair/Fittings.h"

namespace tiger_fair {

void AddStage(PictureSheet& sheet);

const double BOOTH = 915 * UNIT, GATE = 1070 * UNIT, MIDWAY = 1180 * UNIT, CAROUSEL = 2000 * UNIT,
             WHEEL = 2440 * UNIT, COASTER = 2740 * UNIT;
const double GROUNDS_LENGTH = 3330, BIG_TOP_LENGTH = 660;  // units

// What stands still along the back of the grounds, all on one picture.
void DrawEntrance(cairo_t* c, Dice& dice);
void DrawMidway(cairo_t* c, Dice& dice);
void DrawRides(cairo_t* c, Dice& dice);

void AddBackdrop(PictureSheet& sheet);
void AddFireworks(PictureSheet& sheet);
void AddGround(PictureSheet& sheet, const Canvas& fronts);
void AddBooth(PictureSheet& sheet);
void AddGames(PictureSheet& sheet);
void AddRides(PictureSheet& sheet);
void AddBigTop(PictureSheet& sheet);
void AddPier(PictureSheet& sheet);
void AddProps(PictureSheet& sheet);

}  // namespace tiger_fair
