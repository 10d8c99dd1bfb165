// How scripts move things: in real time, and not at all while the world stands still.
#pragma once

#include "engine/math/Vector.h"
#include "engine/object/Describe.h"
#include "engine/routine/Routine.h"

enum class EaseType { Linear = 0, In = 2, Out = 3, InOutSmooth = 10 };
NAMED_VALUES(EaseType, Linear, In, Out, InOutSmooth)

float Eased(EaseType ease, float share);  // 0 to 1

float Distance3(Vector3 a, Vector3 b);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);

WaitUntil NextFrameInPlay();  // co_await it: frames of a pause or a super are passed over

// Calls `show` in each frame with the share of the time that has passed, from 0 to exactly 1.
Routine OverTime(float seconds, std::function<void(float share)> show);
Routine OverTimeInPlay(float seconds, std::function<void(float share)> show);
