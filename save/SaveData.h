// What is kept of one player's games.
#pragma once

#include <array>
#include <vector>

#include "stage/GameState.h"

class SaveData {
public:
    struct Preferences {
        int volumeSFX = 50;  // percent
        int volumeBGM = 50;
        float VolumeSFX() const { return float(volumeSFX) / 100; }
        float VolumeBGM() const { return float(volumeBGM) / 100; }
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
        int remainingContinues = 0;
        int chosenCharacter = 0;
    };
    struct PlayerStatistics {
        int totalLostLives = 0;
        std::array<int, 100> totalDeadEnemies{};  // by character, from FIRST_ENEMY on

        // Only the campaign counts.
        void IncreaseTotalLostLives();
        void IncreaseDefeatedEnemy(int aCharID);
        int DefeatedEnemies(int aCharID) const;
    };
    static constexpr int FIRST_ENEMY = 50;

    Preferences prefs;
    Preferences& GetPreferences() { return prefs; }
    std::vector<CharacterUpgrades> characterUpgradesList;
    ContinueData continueData;
    PlayerStatistics playerStats;
    int amountXP = 0;

    bool HasContinueData() const { return !GameState::isOnline && continueData.isAvailable; }
    const CharacterUpgrades* GetCharacterUpgrades(int aCharID) const;
};
