#include "items/FallingObject.h"

#include "core/object/JumpArc.h"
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
    Vector2 speed{b_right ? f_currentXPower : -f_currentXPower, v2_currentSpeed.y};
    FollowJumpArc(f_currentYPower, speed.y, f_gravity);
    return speed;
}

bool FallingObject::HasReachedGround() const {
    return b_inAir && f_currentYPower <= 0 && GetTransformPosition().y <= v2_groundReference.y;
}
