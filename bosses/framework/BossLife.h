// How much life a boss has at one difficulty, by the number of players, and below how much of it his second
// and third phase begin.
#pragma once

#include "engine/object/Describe.h"

struct BossLife {
    // What content leaves out: a life is that for one player less; ranges are two thirds and one third of it.
    float f_lifeForOnePlayer = 0, f_firstRangeForOnePlayer = 0, f_secondRangeForOnePlayer = 0;
    float f_lifeForTwoPlayer = 0, f_firstRangeForTwoPlayer = 0, f_secondRangeForTwoPlayer = 0;
    float f_lifeForThreePlayer = 0, f_firstRangeForThreePlayer = 0, f_secondRangeForThreePlayer = 0;
    float f_lifeForFourPlayer = 0, f_firstRangeForFourPlayer = 0, f_secondRangeForFourPlayer = 0;

    struct Row {
        float life, firstRange, secondRange;
    };
    Row For(size_t players) const;  // nobody can beat him where the table has no row
};
DESCRIBED_RECORD(BossLife)
