// The box with which a projectile hits fighters, bosses and containers.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"

class EnergyBall;
class ItemColliderInfo;
class NormalPlayerController;

class EnergyBallColliderInfo : public PlayerColliderInfo {
public:
    // Set by EnergyBall::Created for the boxes below its object; without it ContactBegan ignores
    // what it touches.
    Ref<EnergyBall> energyBall_ball;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED

protected:
    // Reads energyBall_ball directly, so that must be set.
    Vector2 DamageOrigin() const;

private:
    using Attack = std::shared_ptr<AttackInfo>;

    // The three are called from ContactBegan alone, after it has checked the ball, its attack and
    // the owner.
    void StrikeFighter(PlayerController& owner, NormalPlayerController& victim, PlayerColliderInfo& its);
    void StrikeBoss(PlayerController& owner, PlayerController& boss, PlayerColliderInfo& its);
    void StrikeContainer(PlayerController& owner, ItemColliderInfo& its);
};
