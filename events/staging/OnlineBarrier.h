#pragma once

#include "engine/routine/Routine.h"

// Online, goes on when all machines have come as far. Meanwhile nobody can be hit. The fighters of this
// machine are locked, and stay so.
Routine WaitForOtherMachines(bool showsWaiting);
