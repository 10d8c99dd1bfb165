#include "save/SaveData.h"

#include <algorithm>

const SaveData::CharacterUpgrades* SaveData::GetCharacterUpgrades(int aCharID) const {
    auto found =
        std::find_if(characterUpgradesList.begin(), characterUpgradesList.end(),
                     [&](const CharacterUpgrades& upgrades) { return upgrades.characterID == aCharID; });
    return found == characterUpgradesList.end() ? nullptr : &*found;
}
