/*
 * Registers the set pieces' types in one go, some named directly and the others through a function
 * of their own.
 */
#include "events/setpieces/SetPieces.h"

#include "events/setpieces/MovingObstacleEvent.h"
#include "events/setpieces/MovingObstacleWarning.h"
#include "events/setpieces/MovingObstacles.h"
#include "events/setpieces/bomb/BombTimeEvent.h"
#include "events/setpieces/elevator/ElevatorEvent.h"
#include "events/setpieces/escort/Escort.h"
#include "events/setpieces/loops/Loops.h"
#include "events/setpieces/tigers/TigradasBurst.h"
#include "events/setpieces/train/WaveTrainEvent.h"
#include "events/setpieces/truck/Trucks.h"

void RegisterSetPieces() {
    RegisterTypes<MovingObstacleEvent, MovingObstacles, MovingObstaclesInfo, MovingObstacleWarning>();
    RegisterTypes<ElevatorEvent>();
    // RegisterBomb() names its types beside the bomb's code, so a new bomb type is added there,
    // not here.
    RegisterBomb();
    RegisterEscort();
    RegisterLoops();
    RegisterTrucks();
    RegisterTigers();
    RegisterTrain();
}
