/*
 * Moves Pip between Tigro's back, the air and the ground. ThrowGasporinho and DropGasporinho both
 * go through TakeOff, which frees him from his carrier and stores the numbers of the flight.
 * AfterFrame then moves him until Land sets him crying, and GetGasporinho hides him under a
 * carrier again. The state guards this order: he can take off only while carried, and while
 * carried he has no frame of his own.
 */
#include "bosses/espirro/GasporinhoController.h"

#include "bosses/espirro/EspirroController.h"
#include "core/object/JumpArc.h"
#include "engine/sound/SoundSource.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(GasporinhoController, EspirroCompanion,
         FIELDS(f_gravity, f_xSpeed, f_xSpeedMin, f_xSpeedDrag, f_ySpeed, str_thrown, str_drop, str_cry),
         METHODS())

void GasporinhoController::CheckContent(Reading& reading) const {
    if (!sprAnim_animator) return;
    for (const std::string& clip : {str_thrown, str_drop, str_cry})
        sprAnim_animator->CheckClip(reading, clip);
}

// ---- Off Tigro's back, and on again

void GasporinhoController::GetGasporinho(SceneObject* carrier) {
    // Without a carrier nothing changes, so he stays where he is.
    if (!carrier) return;
    enum_state = PLAYER_STATE::WITH_ESPIRRO;
    sounds.ClearAllSFX();
    SwitchBoxesOff();
    Host().SetActive(false);
    Host().SetParent(carrier);
    // Counted from the new parent, so it has to follow SetParent.
    Host().SetLocalPosition({});
}

void GasporinhoController::ThrowGasporinho(Vector3 startPosition, Vector2 groundPosition,
                                           bool orientationIsRight, float noGravityTime, float xSpeed,
                                           float xSpeedMin, float xSpeedDrag) {
    // With no upward power he flies level until the time without gravity is over, and falls from
    // then on.
    TakeOff(PLAYER_STATE::THROWN, startPosition, groundPosition, orientationIsRight,
            {xSpeed, xSpeedMin, xSpeedDrag, /*yPower=*/0, noGravityTime});
}

void GasporinhoController::DropGasporinho(Vector3 startPosition, Vector2 groundPosition,
                                          bool orientationIsRight) {
    TakeOff(PLAYER_STATE::DROP, startPosition, groundPosition, orientationIsRight,
            {f_xSpeed, f_xSpeedMin, f_xSpeedDrag, f_ySpeed, /*noGravityTime=*/0});
}

void GasporinhoController::TakeOff(PLAYER_STATE state, Vector3 start, Vector2 ground, bool right,
                                   const Flight& flight) {
    // A second throw or drop while he is out is ignored and can't disturb the flight under way.
    if (enum_state != PLAYER_STATE::WITH_ESPIRRO) return;
    enum_state = state;
    flight_ = flight;
    b_right = right;
    b_inAir = true;
    v2_currentSpeed = {};
    v2_groundReference = ground;
    // He is freed before he is placed, so that the start is not tied to the carrier, and switched
    // on only once he is there.
    Host().SetParent(nullptr);
    SetPosition(start);
    Host().SetActive(true);
    Show();
}

// ---- On his own

void GasporinhoController::AfterFrame() {
    if (enum_state == PLAYER_STATE::WITH_ESPIRRO) return;
    Rest(StageController::IsWorldStill());
    if (rests_ || b_stopUpdateProcessor) return;
    MovimentationProcessor();
    Show();
}

void GasporinhoController::Rest(bool rests) {
    // Only a change goes further, so sounds are paused and resumed once per standstill and not at
    // every frame.
    if (rests == rests_) return;
    rests_ = rests;
    PauseAnimation(rests);
    for (const Ref<SoundSource>& source : sounds.list_sources)
        if (rests)
            source->Pause();
        else
            source->Resume();
}

void GasporinhoController::MovimentationProcessor() {
    if (!b_inAir) return;
    // Drag slows him down to the minimum and no further: from 10, with a drag of 5 and a minimum
    // of 3, he is at 9.5 after 0.1 seconds and stays at 3 from 1.4 seconds on.
    flight_.xSpeed = std::max(flight_.xSpeed - flight_.xSpeedDrag * GetFrameTime(), flight_.xSpeedMin);
    flight_.noGravityTime -= GetFrameTime();
    v2_currentSpeed.x = b_right ? flight_.xSpeed : -flight_.xSpeed;
    if (flight_.noGravityTime <= 0) FollowJumpArc(flight_.yPower, v2_currentSpeed.y, f_gravity);

    SetTransformPosition(GetTransformPosition() + v2_currentSpeed * GetFrameTime());
    // The ground point follows in x alone. Its y remains the depth given at take-off, and he lands
    // when he comes down to it.
    v2_groundReference.x = GetTransformPosition().x;
    if (GetTransformPosition().y <= v2_groundReference.y) Land();
}

void GasporinhoController::Land() {
    enum_state = PLAYER_STATE::CRY;
    b_inAir = false;
    v2_currentSpeed = {};
    // The last step may have ended below the ground, so he is put exactly on it.
    SetTransformPosition(v2_groundReference);
    PlayAudio(EspirroAudioBank::BOSS_SFX::CRY, CHANNEL, /*loop=*/true);
}

void GasporinhoController::AnimationProcessor() {
    const std::string& clip = enum_state == PLAYER_STATE::THROWN ? str_thrown
                              : enum_state == PLAYER_STATE::DROP ? str_drop
                                                                 : str_cry;
    AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), clip, /*lockedAnimation=*/false);
}

// ---- Hitting

PlayerController& GasporinhoController::Attacker() {
    // A hit counts as Tigro's while he is known, else as the base class has it.
    return controller_myEspirro ? *controller_myEspirro : EspirroCompanion::Attacker();
}

void GasporinhoController::ConfirmHit(TriggerBox*, TriggerBox*, PlayerController* other, bool /*playSound*/) {
    CONFIRM_HIT(*this, other);
    if (attackInfo_currentAttack) PlaySound(attackInfo_currentAttack->GetAttackConfigurations()->audioS_hit);
}

void GasporinhoController::PlayAudio(EspirroAudioBank::BOSS_SFX sfx, int channel, bool loop) {
    if (!bank_) return;
    if (loop)
        sounds.PlayLoop(bank_->GetAudioClip(sfx), channel);
    else
        sounds.PlayAudio(bank_->GetAudioClip(sfx), channel);
}
