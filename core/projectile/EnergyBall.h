// Projectiles and areas of damage that a fighter lets go of. It flies where it wants and hits for its owner;
// one whose owner is gone hits nobody any more.
#pragma once

#include "core/animation/Shadow.h"
#include "core/fighter/PlayerController.h"

class EnergyBallColliderInfo;

class EnergyBall : public DynamicObject {
public:
    Event<EnergyBall&> CONFIRM_HIT;

    // Content.
    std::shared_ptr<AttackInfo> attackInfo_myAttackInfo;
    Ref<SpriteAnimator> sprAnim_animator;
    Ref<Shadow> shadow_shadow;

    std::vector<Ref<EnergyBallColliderInfo>> list_colliders;  // those below its object
    Ref<PlayerController> playerController_controller;        // whose it is, or none
    std::shared_ptr<HitCost> costOfHit;                       // of the attack that let go of it
    bool b_enabled = false;
    bool b_recycle = false;  // goes back to its owner's pool

    virtual void ConfirmHit(bool callAction);
    virtual void AnimationCompleted(SpriteAnimator& /*animator*/, const SheetClip& /*clip*/) {}
    virtual void AnimationEventTriggered(SpriteAnimator& /*animator*/, const SheetClip& /*clip*/,
                                         int /*step*/) {}
    virtual void Setup(PlayerController* /*player*/, Sprite* /*sprPlayer*/, bool /*sendToBack*/) {}
    virtual void AdjustCollider();  // puts its boxes where the frame on show has them
    virtual void ConfigureCollider(EnergyBallColliderInfo& box, const SheetBox& definition);
    virtual void EnableEnergyBall(bool recycle);
    virtual void DisableEnergyBall();

    void ForceSortingOrder(int order);
    void ForceOrientation(bool isRight);
    void DestroyPower();  // it is over

    void Created() override;
    DESCRIBED

protected:
    Sprite* GetSprite() const;

    const void* sprAnimFrame_lastFrame = nullptr;  // the step of a clip whose boxes are in place
};
