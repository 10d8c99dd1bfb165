// Sprites that blink while they are told to.
#pragma once

#include "engine/sprite/Sprite.h"

class BlinkSprites : public Component {
public:
    std::vector<Ref<Sprite>> list_sprites;
    float f_blinkTime = 0;  // seconds that they are seen, and then not

    void StartBlink();
    void StopBlink() { b_inAction = false; }  // they stay as they are

    void Frame() override;
    DESCRIBED

private:
    void Show(bool show);

    float f_currentBlinkTime = 0;
    bool b_show = false, b_inAction = false;
};
