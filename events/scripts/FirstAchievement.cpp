#include "events/scripts/FirstAchievement.h"

#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(FirstAchievement, Component, FIELDS(), METHODS(UnlockFirstAchievement))

Routine FirstAchievement::RunUnlock() {
    co_await WaitSeconds{2};
    if (!GameSession::Instance) co_return;
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat->IsInGame())
            PlatformEnvironment::UnlockAchievement(GameAchievement::First, seat->m_playerInput.get());
}
