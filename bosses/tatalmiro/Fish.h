// What Gumbo casts off his line. It flies in an arc, flops on the lawn for a while, and is gone; at once when
// he dies.
#pragma once

#include "core/projectile/EnergyBall.h"
#include "stage/scenery/BlinkSprites.h"

class Fish : public EnergyBall {
public:
    // Content.
    bool b_invertSideOnHit = false;
    float f_lifeTime = 0;        // on the floor
    float f_startBlinkTime = 0;  // before its end
    Ref<BlinkSprites> blink_blink;
    float f_gravity = 0, f_xSpeedDrag = 0, f_xSpeedMin = 0;
    std::string str_drop, str_inAir, str_inGround;

    void ThrownFish(PlayerController* player, Vector2 startPosition, Vector2 force);
    void DropFish(PlayerController* player, Vector2 startPosition);  // it hurts nobody

    void MovimentationProcessor() override;
    void ConfirmHit(bool callAction) override;
    void AdjustCollider() override;

    void AfterFrame() override;
    DESCRIBED

private:
    void Show();
    void Flop();

    float f_currentXPower = 0, f_currentYPower = 0, f_currentLifeTime = 0;
    bool b_droped = false;
};
