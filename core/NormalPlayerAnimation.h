// Shows what a player or common enemy is doing: a clip for each state, weapon and element.
#pragma once

#include "core/PlayerAnimation.h"

class NormalPlayerController;

class NormalPlayerAnimation : public PlayerAnimation {
public:
    float f_blinkTime = 0;  // of each half of the blinking after a fall

    void UpdateAnimation() override;
    DESCRIBED

private:
    float f_currentInvincibilityBlinkTime = 0;
    bool b_showOn = true;
};
