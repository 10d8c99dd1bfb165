#include "save/SaveData.h"

#include <algorithm>

const SaveData::CharacterUpgrades* SaveData::GetCharacterUpgrades(int aCharID) const {
    auto found =
        std::find_if(characterUpgradesList.begin(), characterUpgradesList.end(),
                     [&](const CharacterUpgrades& upgrades) { return upgrades.characterID == aCharID; });
    return found == characterUpgradesList.end() ? nullptr : &*found;
}

static bool IsCounted(int character) {
    int place = character - SaveData::FIRST_ENEMY;
    return GameState::currentPlayMode == Game_Mode::CAMPAIGN && place >= 0 && place < 100;
}

void SaveData::PlayerStatistics::IncreaseTotalLostLives() {
    if (GameState::currentPlayMode == Game_Mode::CAMPAIGN) ++totalLostLives;
}
void SaveData::PlayerStatistics::IncreaseDefeatedEnemy(int aCharID) {
    if (IsCounted(aCharID)) ++totalDeadEnemies[size_t(aCharID - FIRST_ENEMY)];
}
int SaveData::PlayerStatistics::DefeatedEnemies(int aCharID) const {
    return IsCounted(aCharID) ? totalDeadEnemies[size_t(aCharID - FIRST_ENEMY)] : 0;
}
