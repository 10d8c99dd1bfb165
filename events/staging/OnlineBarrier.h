#pragma once

#include "engine/routine/Routine.h"

// Online, goes on when all machines have come as far. Meanwhile nobody can be hit. The fighters of this
// machine are locked, and stay so.
Routine WaitForOtherMachines(bool showsWaiting);

// Fighters and camera stand a little differently on each machine. Where a script has begun on one and holds
// its player, its trigger may be just out of reach on the other, and who only watches there can't take the
// last step. So triggers come to meet a machine that is waited for; the nearest is met first.
class TriggerReach {
public:
    float Step();  // once in each frame: by how many units early the trigger fires

private:
    float units_ = 0;
};
