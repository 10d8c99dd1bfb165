// A sprite blinks when it is struck.
#pragma once

#include "core/fighter/PlayerController.h"
#include "engine/sprite/Sprite.h"

class ChangeHitColor : public Component {
public:
    // Content.
    Ref<PlayerController> controller_player;  // at each blow that it takes; without one, whoever calls
    Ref<Sprite> spr_target;
    Color color_targetColor;
    float f_blinkTime = 0.075f;

    void ReceiveHit();

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    Color color_baseColor;
    float f_currentTime = 0;
};
