// Whatever moves on the floor plane.
#pragma once

#include "engine/loop/Clock.h"
#include "engine/object/Component.h"

class DynamicObject : public Component {
public:
    Vector2 v2_currentSpeed;  // units a second: x along the street, y in depth, or in height while in the air
    // The foot point on the floor plane: x along the street, y the depth. Lanes, distances and drawing order
    // go by it; the object itself may be above it.
    Vector2 v2_groundReference;
    bool b_inAir = false;
    bool b_right = false;

    Vector2 GetTransformPosition() const { return Position(); }
    void SetTransformPosition(Vector2 position) { SetPosition(position); }
    static float GetFrameTime() { return Clock::Delta(); }

    virtual void MovimentationProcessor() {}

    DESCRIBED
};

// Moves by other means; its foot point follows.
class SimpleDynamicObject : public DynamicObject {
public:
    void Started() override { Frame(); }
    void Frame() override { v2_groundReference = GetTransformPosition(); }

    DESCRIBED
};
