/*
 * Keeps the count of lives, with one shared instance made on first use.
 */
#include "stage/session/LifeManager.h"

#include <algorithm>

#include "platform/PlatformEnvironment.h"

const std::shared_ptr<LifeManager>& LifeManager::PlayerLives() {
    static const auto lives = std::make_shared<LifeManager>(true);
    return lives;
}

LifeManager::LifeManager(bool is_player) {
    if (is_player) Reload();
}

void LifeManager::Reload() {
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    const int saved = save && save->HasContinueData() ? save->GetContinueData()->RemainingLives() : 0;
    // A saved run can only raise the count: 3 saved lives give 5, 8 give 8.
    CommonLives = std::max(saved, LIVES_OF_A_RUN);
}

bool LifeManager::SubtractLife() {
    // Stops at 0, where a further call still returns true.
    if (CommonLives > 0) --CommonLives;
    return CommonLives <= 0;
}
