/*
 * Counts down a time chosen by difficulty while the item lies in the scene unused and no wave is
 * running, then starts the blink. A wave or a still world pauses the count without resetting it.
 */
#include "items/ItemNewStage.h"

#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"
#include "stage/waves/Wave.h"

DESCRIBE(ItemNewStage, Item,
         FIELDS(f_timeToDestroyEasy, f_timeToDestroyNormal, f_timeToDestroyHard, f_timeToDestroyElite,
                f_timeToDestroyAfterBlink),
         METHODS())

void ItemNewStage::Created() {
    Item::Created();
    f_currentTimeToStartBlink = AtThisDifficulty(f_timeToDestroyEasy, f_timeToDestroyNormal,
                                                 f_timeToDestroyHard, f_timeToDestroyElite);
}

void ItemNewStage::AfterFrame() {
    Item::AfterFrame();
    // A time set below 0 in content means no blink from here.
    if (StageController::IsWorldStill() || !b_itemInScene || b_inUse || f_currentTimeToStartBlink < 0) return;
    if (StageController::Instance && StageController::Instance->wave_currentWave) return;
    f_currentTimeToStartBlink -= GetFrameTime();
    if (f_currentTimeToStartBlink <= 0) StartBlink(f_timeToDestroyAfterBlink);
}
