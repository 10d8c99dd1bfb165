#include "events/scripts/FirstAchievement.h"

#include "stage/session/GameSession.h"

DESCRIBE(FirstAchievement, Component, FIELDS(), METHODS(UnlockFirstAchievement))

Routine FirstAchievement::RunUnlock() {
    co_await WaitSeconds{2};
    UnlockForAllPlayers(GameAchievement::First);
}
