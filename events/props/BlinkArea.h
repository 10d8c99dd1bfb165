// Switches an object on and off, again and again.
#pragma once

#include "engine/object/Component.h"

class BlinkArea : public Component {
public:
    Ref<SceneObject> go_area;
    float f_blinkTime = 0;    // between two switches
    float f_currentTime = 0;  // until the next

    void Frame() override;
    DESCRIBED
};
