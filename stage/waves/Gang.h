// A wave said once: who comes for one player on NORMAL, and how it differs otherwise.
#pragma once

#include "stage/session/GameState.h"
#include "stage/waves/WaveConfig.h"

struct Gang {
    struct Difference {  // is added
        WaveConfig::Enemies also;
        float seconds = 0;
        int atOnce = 0, attackers = 0;
    };

    WaveConfig::Enemies who;   // take turns
    WaveConfig::Enemies rare;  // come in another's place ...
    float rareShare = 0.15f;   // ... so often
    float seconds = 0;         // in which more keep coming
    int atOnce = 0;
    int attackers = 0;  // who may go for one player together
    Difference easy, hard, elite;
    Difference second;  // for each further player

    WaveConfig At(Game_Difficulty difficulty) const;
};
DESCRIBED_RECORD(Gang)
DESCRIBED_RECORD(Gang::Difference)
