#include "items/FallingObject.h"

#include "engine/object/Read.h"

DESCRIBE(FallingObject, DynamicObject, FIELDS(f_gravity, f_xSpeed, f_ySpeed, f_xSpeedMin, f_xSpeedDrag),
         METHODS())

void FallingObject::StartFall(Vector2 power) {
    f_currentXPower = power.x;
    f_currentYPower = power.y;
    v2_currentSpeed = {};
    b_inAir = true;
}

Vector2 FallingObject::FallSpeed() {
    f_currentXPower = std::max(f_currentXPower - f_xSpeedDrag * GetFrameTime(), f_xSpeedMin);
    const float pull = std::abs(f_gravity) * GetFrameTime();
    const float ahead = b_right ? f_currentXPower : -f_currentXPower;
    if (f_currentYPower <= 0) {
        f_currentYPower = 0;
        return {ahead, v2_currentSpeed.y - pull};
    }
    const float before = std::exchange(f_currentYPower, f_currentYPower - pull);
    return {ahead, (before + std::abs(f_currentYPower)) / 2};
}

bool FallingObject::HasReachedGround() const {
    return b_inAir && f_currentYPower <= 0 && GetTransformPosition().y <= v2_groundReference.y;
}
