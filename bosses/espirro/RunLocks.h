// The directions in which a run has not yet passed its goal. It is over when none is left.
#pragma once

#include "engine/math/Vector.h"

struct RunLocks {
    bool b_lockedLeft = false, b_lockedRight = false, b_lockedDown = false, b_lockedUp = false;

    // `way` leads from the runner to the goal.
    static RunLocks For(Vector2 way) { return {(way.x < 0), (way.x > 0), (way.y < 0), (way.y > 0)}; }
    void Release(Vector2 way) {
        b_lockedLeft &= way.x < 0;
        b_lockedRight &= way.x > 0;
        b_lockedDown &= way.y < 0;
        b_lockedUp &= way.y > 0;
    }
    bool IsOver() const { return !b_lockedLeft && !b_lockedRight && !b_lockedDown && !b_lockedUp; }

    static Vector2 SpeedAlong(Vector2 way, float speed) {
        constexpr float THERE = 1e-5f;
        return way.Length() < THERE ? Vector2{} : way * (speed / way.Length());
    }
};
