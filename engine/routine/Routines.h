// The routines and delayed calls that run now, in the order in which they were started.
#pragma once

#include "engine/object/Ref.h"
#include "engine/routine/Routine.h"

class Component;

namespace Routines {
enum class Kind { Sequence, DelayedCall };

// Runs its first part at once. Returns a number to stop it by; 0 when it has ended already.
long Start(Component& host, Routine routine, Kind kind = Kind::Sequence);
void Stop(long number);
void StopAll(const Component& host, Kind kind);
bool IsRunning(long number);
Routine WaitFor(long number);  // until it has ended or was stopped

void Step(RoutinePhase phase);  // the loop's
void DropEnded();               // with what they hold, such as a file that is still being read
}  // namespace Routines
