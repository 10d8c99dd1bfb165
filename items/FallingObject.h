// What falls to the street when it is let go of: up a little, ahead, then down.
#pragma once

#include "core/object/DynamicObject.h"

class FallingObject : public DynamicObject {
public:
    // Content.
    float f_gravity = 0;
    float f_xSpeed = 0, f_ySpeed = 0;  // at the start
    float f_xSpeedMin = 0, f_xSpeedDrag = 0;

    DESCRIBED

protected:
    void StartFall(Vector2 power);
    Vector2 FallSpeed();  // in this frame
    bool HasReachedGround() const;

private:
    float f_currentXPower = 0, f_currentYPower = 0;
};
