// The fifth stage: bright steel and yellow stripes. The halls lie below, and past the goods lift Volto-9's
// own floor.
#pragma once

#include <filesystem>

#include "bake/stages/kit/StageSheet.h"

void BakePowerPlant(const std::filesystem::path& output);

namespace power_plant {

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

void AddDistance(StageSheet& sheet);
void AddHandrail(StageSheet& sheet);
void AddMachinery(StageSheet& sheet);  // what moves in the background
void AddHazards(StageSheet& sheet);

}  // namespace power_plant
