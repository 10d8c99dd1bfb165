// Pip. On Tigro's back he is part of Tigro's drawings; this is Pip on his own, flying, falling, or crying
// until he is fetched.
#pragma once

#include "bosses/espirro/EspirroCompanion.h"

enum class GasporinhoState { WITH_ESPIRRO, DROP, CRY, THROWN };

class GasporinhoController : public EspirroCompanion {
public:
    using PLAYER_STATE = GasporinhoState;

    // Content.
    float f_gravity = 0;
    float f_xSpeed = 0, f_xSpeedMin = 0, f_xSpeedDrag = 0, f_ySpeed = 0;  // of a drop
    std::string str_thrown, str_drop, str_cry;

    PLAYER_STATE GetPlayerState() const { return enum_state; }
    void GetGasporinho(SceneObject* carrier);
    // Both only while he is carried. He lands at the depth of `groundPosition`.
    void ThrowGasporinho(Vector3 startPosition, Vector2 groundPosition, bool orientationIsRight,
                         float noGravityTime, float xSpeed, float xSpeedMin, float xSpeedDrag);
    void DropGasporinho(Vector3 startPosition, Vector2 groundPosition, bool orientationIsRight);
    void PlayAudio(EspirroAudioBank::BOSS_SFX sfx, int channel, bool loop);

    bool Hurts() const override { return enum_state == PLAYER_STATE::THROWN && EspirroCompanion::Hurts(); }
    PlayerController& Attacker() override;  // who threw him
    using PlayerController::ConfirmHit;
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound) override;

    void MovimentationProcessor() override;
    void AnimationProcessor() override;
    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    struct Flight {
        float xSpeed, xSpeedMin, xSpeedDrag;
        float yPower, noGravityTime;
    };
    void TakeOff(PLAYER_STATE state, Vector3 start, Vector2 ground, bool right, const Flight& flight);
    bool IsDrawnFacingRight() const override { return false; }
    void Land();
    void Rest(bool rests);

    PLAYER_STATE enum_state = PLAYER_STATE::WITH_ESPIRRO;
    Flight flight_{};
    bool rests_ = false;
};
