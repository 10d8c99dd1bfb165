#include "events/setpieces/loops/Loops.h"

#include "events/setpieces/loops/CheckScenarioLoopEnded.h"
#include "events/setpieces/loops/MovingObjectsController.h"

void RegisterLoops() {
    RegisterTypes<CheckScenarioLoopEnded, MovingObject, MovingObjectsController, ScenarioLoop>();
}
