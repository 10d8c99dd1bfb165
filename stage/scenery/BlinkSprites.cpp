/*
 * Counts down in Frame and flips the sprites' alpha between 1 and 0 at the end of each countdown.
 */
#include "stage/scenery/BlinkSprites.h"

#include "engine/loop/Clock.h"
#include "stage/StageController.h"

DESCRIBE(BlinkSprites, Component, FIELDS(list_sprites, f_blinkTime), METHODS(StartBlink, StopBlink))

void BlinkSprites::StartBlink() {
    if (!b_inAction) f_currentBlinkTime = f_blinkTime;
    b_inAction = true;
}

void BlinkSprites::Frame() {
    if (!b_inAction) return;
    // With a blink time of 0 the countdown never rises above 0, so the sprites stay visible.
    if (StageController::IsWorldStill() || f_currentBlinkTime <= 0) return Show(true);
    f_currentBlinkTime -= Clock::Delta();
    if (f_currentBlinkTime > 0) return;
    f_currentBlinkTime = f_blinkTime;
    Show(!b_show);
}

void BlinkSprites::Show(bool show) {
    b_show = show;
    for (auto& sprite : list_sprites)
        if (sprite) sprite->color.a = show ? 1 : 0;
}
