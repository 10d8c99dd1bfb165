// What is kept of one player's games.
#pragma once

#include <vector>

#include "stage/GameState.h"

class SaveData {
public:
    struct Preferences {
        int volumeSFX = 50;  // percent
        float VolumeSFX() const { return float(volumeSFX) / 100; }
    };
    struct CharacterUpgrades {
        int characterID = 0;
        bool isUnlocked = false;
        bool didCompletedCampaign = false;
    };
    struct ContinueData {
        bool isAvailable = false;
        Game_Difficulty selectedDifficulty = Game_Difficulty::OKKO;
        Level inStage = Level::Level1;
        int remainingLives = 0;
        int chosenCharacter = 0;
    };

    Preferences prefs;
    std::vector<CharacterUpgrades> characterUpgradesList;
    ContinueData continueData;

    const CharacterUpgrades* GetCharacterUpgrades(int aCharID) const;
};
