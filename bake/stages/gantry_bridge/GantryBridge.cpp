// The way to the last stage, and the place of the lives mode: a red bridge over a black sea, in a storm.
#include "bake/stages/gantry_bridge/GantryBridge.h"

#include "bake/stages/kit/Life.h"

namespace gantry_bridge {

void AddStage(PictureSheet& sheet) {
    AddBackdrop(sheet);
    AddSpan(sheet);
    AddRoadside(sheet);
    AddTowerFoot(sheet);
    AddTruck(sheet);
    AddDrip(sheet, "drip", "#b8e0e8");
    AddBeacon(sheet, "beacon", AMBER);
    AddFlag(sheet, "flag", "#5a2a6e", "#ffc02e");
    AddBird(sheet, "gull", "#d8e4ec", "#7a90a4");
}

}  // namespace gantry_bridge
