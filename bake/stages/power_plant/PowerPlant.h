// The fifth stage: bright steel and yellow stripes. The halls lie below, and past the goods lift Volto-9's
// own floor.
#pragma once

#include "bake/sheet/PictureSheet.h"

namespace power_plant {

void AddStage(PictureSheet& sheet);

// Pixels from the stage's left edge, where each place begins.
const double TURBINES = 600 * UNIT, SWITCHES = 1640 * UNIT, LIFT = 2640 * UNIT;
// Upstairs they count from the lift's right edge, which is at x 3067.
const double WORKSHOP = 560 * UNIT, DYNAMO = 1073 * UNIT, END = 1560 * UNIT;
const double CEILING = -456;

void PaintEntrance(cairo_t* c);
void PaintTurbineHall(cairo_t* c);
void PaintSwitchRoom(cairo_t* c);
void PaintUpstairs(cairo_t* c);
void PaintLowerFloors(Canvas& c, const Canvas& walls);
void PaintUpperFloors(Canvas& c, const Canvas& walls);

void AddDistance(PictureSheet& sheet);
void AddHandrail(PictureSheet& sheet);
void AddMachinery(PictureSheet& sheet);  // what moves in the background
void AddHazards(PictureSheet& sheet);
void AddNichePanes(PictureSheet& sheet);

}  // namespace power_plant
