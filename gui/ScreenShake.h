// Shakes the scenery that is tagged "Shakeable", and the players' devices with it.
#pragma once

#include "core/fighter/NormalPlayerController.h"

class PlayerSlot;
class StageGUI;

class ScreenShake : public Component {
public:
    float f_shakeTime = 0.6f;  // seconds
    float f_shakeOffSet = 1;   // units

    void OnShakeObjects(float strength);  // a new one replaces the one that runs

    void Created() override;
    void Destroyed() override;
    DESCRIBED

private:
    struct Shaken {
        Ref<SceneObject> object;
        float y;  // where it rests
    };
    Routine Shake(float strength);
    void Lift(float height);
    void Rumble(float strength);

    Ref<StageGUI> screen_;
    std::vector<Shaken> shaken_;
    long shake_ = 0;
    bool rumbles_ = false;
};
