#include "stage/session/LifeManager.h"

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
    CommonLives =
        save && save->HasContinueData() ? save->GetContinueData()->RemainingLives() : LIVES_OF_A_RUN;
}

bool LifeManager::SubtractLife() {
    if (CommonLives > 0) --CommonLives;
    return CommonLives <= 0;
}
