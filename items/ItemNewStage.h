// A ticket to a bonus stage. It doesn't wait for ever, but until a fight beside it is over.
#pragma once

#include "items/Item.h"

class ItemNewStage : public Item {
public:
    float f_timeToDestroyEasy = 0, f_timeToDestroyNormal = 0, f_timeToDestroyHard = 0,
          f_timeToDestroyElite = 0;
    float f_timeToDestroyAfterBlink = 0;  // how long it blinks then

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    float f_currentTimeToStartBlink = 0;
};
