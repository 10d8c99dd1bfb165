#include "events/setpieces/SetPieces.h"

#include "events/setpieces/MovingObstacleEvent.h"
#include "events/setpieces/MovingObstacleWarning.h"
#include "events/setpieces/MovingObstacles.h"

void RegisterSetPieces() {
    RegisterTypes<MovingObstacleEvent, MovingObstacles, MovingObstaclesInfo, MovingObstacleWarning>();
}
