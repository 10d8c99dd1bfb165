// One thing that a fighter decided to do, as it is queued, sent and done again on other machines.
#pragma once

#include <vector>

#include "core/attack/AttackInfo.h"

struct ActionStruct {
    std::vector<ATTACK_TYPE> list_attackTypes;  // the fighter's chain when it decided
    int i_action = 0;                           // PLAYER_ACTIONS, or a boss's own code
    float f_timeToCallNextAction = 0;           // since the action before
    bool b_clear = false;
    int i_randomNumber = 0;  // bosses: their chance decisions
    bool b_side = false;     // faces right afterwards
    bool b_lastHitBoss = false;

    void Reset();
    bool operator==(const ActionStruct&) const = default;
};
DESCRIBED_RECORD(ActionStruct)
