#pragma once

#include "engine/routine/Routine.h"

class ActionList;

// Online, goes on when all machines have come as far. Meanwhile nobody can be hit. The fighters of this
// machine are locked, and stay so. A machine that misses `scene` is brought there (MissedScenes.h).
Routine WaitForOtherMachines(bool showsWaiting, const ActionList* scene = nullptr);
