// Two booms that reach from one of the giant's shoulders to wherever his wrist is.
#pragma once

#include "engine/sprite/Sprite.h"

class CraneArm : public Component {
public:
    // Content. It stands at the shoulder; the booms are drawn from their anchor to their "P_END".
    Ref<Sprite> upperArm, forearm, hand;
    Ref<SceneObject> handOverRoof;  // while this is switched on, the forearm reaches over the parapet
    std::string layerOverRoof;
    bool bendsClockwise = false;

    void Reach();
    DESCRIBED
};
