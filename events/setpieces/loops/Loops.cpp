/*
 * Registers the scenery loops, the moving layers with their pieces, and the two scripts that wait
 * for an end.
 */
#include "events/setpieces/loops/Loops.h"

#include "events/setpieces/loops/CheckAnimatorStateEnded.h"
#include "events/setpieces/loops/CheckScenarioLoopEnded.h"
#include "events/setpieces/loops/MovingObjectsController.h"

void RegisterLoops() {
    RegisterTypes<CheckAnimatorStateEnded, CheckScenarioLoopEnded, MovingObject, MovingObjectsController,
                  ScenarioLoop>();
}
