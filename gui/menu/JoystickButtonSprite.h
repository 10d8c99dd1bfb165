// Shows a button as it looks on the pads of the platform.
#pragma once

#include "engine/sprite/Sprite.h"

class JoystickButtonSprite : public Component {
public:
    Ref<Sprite> targetSprite;
    std::string buttonXBox360, buttonXBoxOne, buttonDualShock, buttonGeneric;  // its frames

    void Created() override;
    DESCRIBED
};
