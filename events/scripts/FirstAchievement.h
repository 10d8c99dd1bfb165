// Rewards whoever plays, a moment after it was asked to.
#pragma once

#include "engine/object/Component.h"

class FirstAchievement : public Component {
public:
    void UnlockFirstAchievement() { StartRoutine(RunUnlock()); }
    DESCRIBED

private:
    Routine RunUnlock();
};
