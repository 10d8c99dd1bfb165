// The box with which a projectile hits fighters, bosses and containers.
#pragma once

#include "core/PlayerColliderInfo.h"

class EnergyBall;

class EnergyBallColliderInfo : public PlayerColliderInfo {
public:
    Ref<EnergyBall> energyBall_ball;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED
};
