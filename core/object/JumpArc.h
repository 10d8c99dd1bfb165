// The arc of whatever jumps or is thrown.
#pragma once

#include <cmath>

#include "engine/loop/Clock.h"

// One frame of it: rises as long as there is power left, then falls faster and faster.
inline void FollowJumpArc(float& power, float& verticalSpeed, float gravity) {
    const float loss = std::abs(gravity) * Clock::Delta();
    if (power > 0) {
        verticalSpeed = (power + std::abs(power - loss)) / 2;
        power -= loss;
    } else {
        power = 0;
        verticalSpeed -= loss;
    }
}
