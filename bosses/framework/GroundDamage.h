// Floor that hurts whoever stands on it, again and again.
#pragma once

#include "core/projectile/EnergyBall.h"
#include "core/projectile/EnergyBallColliderInfo.h"

// The floor under a boss, while it shakes from his blow. It rests when he begins to die.
class GroundDamage : public EnergyBall {
public:
    Ref<EnergyBallColliderInfo> collider_energyBall;  // content, with playerController_controller

    void Shake(float seconds);  // blinks for so long
    bool IsShaking() const { return shakeTime_ > 0; }
    void Blink();  // whoever it touches is touched anew
    void DisableArea();

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    float shakeTime_ = 0;
};

class GroundDamageWithoutPlayerBaseColliderInfo;

// A danger of the stage itself, live while its object is switched on. It hurts enemies too.
class GroundDamageWithoutPlayerBase : public Component {
public:
    // Content.
    std::vector<Ref<GroundDamageWithoutPlayerBaseColliderInfo>> list_colliders;
    Ref<SceneObject> go_colliderContents;  // holds the boxes
    Ref<SceneObject> trans_groundRef;      // its foot point; none: its own place
    std::shared_ptr<AttackInfo> attackInfo_damage;

    void Blink();
    Vector2 GroundPoint() const { return trans_groundRef ? trans_groundRef->Position() : Position(); }

    void Created() override;
    void Frame() override { Blink(); }
    DESCRIBED
};

class GroundDamageWithoutPlayerBaseColliderInfo : public PlayerColliderInfo {
public:
    Ref<GroundDamageWithoutPlayerBase> groundDamage_base;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED
};
