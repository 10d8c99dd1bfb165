#include "events/setpieces/SetPieces.h"

#include "events/setpieces/MovingObstacleEvent.h"
#include "events/setpieces/MovingObstacleWarning.h"
#include "events/setpieces/MovingObstacles.h"
#include "events/setpieces/loops/Loops.h"
#include "events/setpieces/truck/Trucks.h"

void RegisterSetPieces() {
    RegisterTypes<MovingObstacleEvent, MovingObstacles, MovingObstaclesInfo, MovingObstacleWarning>();
    RegisterLoops();
    RegisterTrucks();
}
