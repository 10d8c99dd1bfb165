// One of Tigro's tigers. It comes from a player's own end of the pier, in the lane that the player had then,
// and runs straight to the other end.
#pragma once

#include "bosses/espirro/EspirroCompanion.h"
#include "bosses/espirro/RunLocks.h"

class TigradaInfinityBlitz : public EspirroCompanion {
public:
    // Content. Its clip plays by itself.
    float f_speed = 0;
    Ref<SceneObject> go_warning;  // stands at the picture's edge until it has come in

    void MakeRun(Vector2 target, float center, float leftLimit, float rightLimit);
    bool IsInRun() const { return b_inRun; }

    using PlayerController::ConfirmHit;
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound) override;

    void MovimentationProcessor() override;
    void AfterFrame() override;
    DESCRIBED

private:
    void Warn();

    bool b_inRun = false;
    Vector2 v2_target;
    RunLocks locks_;
};
