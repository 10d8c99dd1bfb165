// The fair from end to end. The scene and its scenery know these places.
#pragma once

#include "bake/stages/tiger_fair/Fittings.h"

namespace tiger_fair {

const double BOOTH = 915 * UNIT, GATE = 1070 * UNIT, MIDWAY = 1180 * UNIT, CAROUSEL = 2000 * UNIT,
             WHEEL = 2440 * UNIT, COASTER = 2740 * UNIT;
const double GROUNDS_LENGTH = 3330, BIG_TOP_LENGTH = 660;  // units

// What stands still along the back of the grounds, all on one picture.
void DrawEntrance(cairo_t* c, Dice& dice);
void DrawMidway(cairo_t* c, Dice& dice);
void DrawRides(cairo_t* c, Dice& dice);

void AddBackdrop(StageSheet& sheet);
void AddFireworks(StageSheet& sheet);
void AddGround(StageSheet& sheet, const Canvas& fronts);
void AddBooth(StageSheet& sheet);
void AddGames(StageSheet& sheet);
void AddRides(StageSheet& sheet);
void AddBigTop(StageSheet& sheet);
void AddPier(StageSheet& sheet);
void AddProps(StageSheet& sheet);

}  // namespace tiger_fair
