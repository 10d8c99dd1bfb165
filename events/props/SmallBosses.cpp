/*
 * Drives the figures of two wave leaders and ends the fight when their fighter falls. A
 * FighterWatch is updated from MovimentationProcessor until the container has a controller; then
 * it keeps that fighter and listens for its death. While the fighter lives, the figure can take
 * over its ground reference as its own position. However the death is noticed, the watch passes it
 * on once.
 */
#include "events/props/SmallBosses.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/object/AnimatedSpriteObject.h"
#include "engine/object/Read.h"
#include "events/staging/Motion.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

DESCRIBE(DonaFizziaObject, DynamicLevelObject,
         FIELDS(IsDeadObject, DonaFizziaContainer, DeactivateSprite, ReactivateSpriteOnDead, audioSFX, PanHit,
                AnimationName, HitFrame, _shakeCamera, _shakeModeX, _shakeModeY, _shakeEaseX, _shakeEaseY,
                _shakeStrengthX, _shakeStrengthY, _shakeTime),
         METHODS(HitBalcony, Kill))
DESCRIBE(LorvatObject, AirborneLevelObject, FIELDS(Character, FollowCharacter), METHODS(Kill, Hide))

void FighterWatch::Update(const Object& owner, const Ref<PlayerControllerContainer>& container,
                          const OnDead& onDead) {
    // Reached from the check below and from the DEAD signal. The flag is set before telling, so a
    // call that comes in meanwhile does nothing.
    auto die = [this](const OnDead& tell, const PlayerController* fighter) {
        if (hasDied_) return;
        hasDied_ = true;
        tell(fighter);
    };
    if (hasFound_ && !fighter_)
        die(onDead, nullptr);  // its owner's machine took it away before it was dead here
    // Until a controller turns up, each call ends here and the next one tries again.
    if (hasFound_ || !container || !container->playerController) return;
    hasFound_ = true;
    fighter_ = container->playerController;
    // die and onDead are captured by value, since both locals end with this call. die still points
    // at this watch, so the watch must last as long as the owner, whose member it is here.
    fighter_->DEAD.Add(owner, [die, onDead](PlayerController& fighter, Vector2) { die(onDead, &fighter); });
}

// ---- Tallow

void DonaFizziaObject::OnStart() {
    if (IsDeadObject && DeactivateSprite) GetAnimatedSprite()->Host().SetActive(false);
}

void DonaFizziaObject::CheckDonaFizzia() {
    watch_.Update(*this, DonaFizziaContainer, [this](const PlayerController*) { OnDead(); });
}

void DonaFizziaObject::MovimentationProcessor() {
    if (!IsDeadObject) return;
    CheckDonaFizzia();
    const NormalPlayerController* fighter = watch_.Living();
    // There is none before it is found and after its death; the figure then stays where it was
    // last put.
    if (!fighter) return;
    SetPosition(fighter->v2_groundReference);
    if (GetAnimatedSprite()) GetAnimatedSprite()->Host().SetTurned(!fighter->b_right);
}

void DonaFizziaObject::OnDead() {
    Log::Info("Dead Fizzia");
    // The flag is passed straight on: false also switches off a sprite that had been left on.
    if (GetAnimatedSprite()) GetAnimatedSprite()->Host().SetActive(ReactivateSpriteOnDead);
    Kill();
    UnlockForAllPlayers(GameAchievement::BeatDonaFizzia);
}

void DonaFizziaObject::Kill() {
    if (StageController::Instance) StageController::Instance->EndFight();
}

Routine DonaFizziaObject::HitBalcony() {
    const Ref<SpriteAnimator> animator = GetAnimatedSprite() ? GetAnimatedSprite()->animation : nullptr;
    if (!animator || !animator->Play(AnimationName)) co_return;
    // Waits for the hit, or for the clip to end or be replaced. The animator is tested again after
    // each wait, as it may have gone meanwhile.
    do co_await NextFrameInPlay();
    while (animator && animator->IsPlaying(AnimationName) && animator->CurrentStep() < HitFrame);
    // With HitFrame 6, a clip that stops at step 4 makes neither sound nor shake.
    if (!animator || animator->CurrentStep() < HitFrame) co_return;
    if (audioSFX) audioSFX->PlaySFX(PanHit);
    if (CameraShake* shake = _shakeCamera ? CameraShake::Instance() : nullptr)
        shake->Shake(/*shakeInX=*/true, _shakeModeX, _shakeEaseX, _shakeStrengthX, /*shakeInY=*/true,
                     _shakeModeY, _shakeEaseY, _shakeStrengthY, _shakeTime, /*useUnscaledTime=*/true);
}

// ---- Brisk

void LorvatObject::OnStart() {
    onGround = true;
    // Without a Character there is nobody to wait for, so the figure works from the start.
    isOk = !Character;
}

void LorvatObject::CheckLorvat() {
    watch_.Update(*this, Character, [this](const PlayerController* fighter) { OnDead(fighter); });
    // The |= keeps the true from OnStart for a figure without Character, whose watch never finds
    // anyone.
    isOk |= watch_.HasFound();
}

void LorvatObject::MovimentationProcessor() {
    CheckLorvat();
    if (!isOk) return;
    // Moved first, because the base method reads the position for the ground reference.
    if (FollowCharacter && watch_.Living()) SetPosition(watch_.Living()->v2_groundReference);
    AirborneLevelObject::MovimentationProcessor();
}

void LorvatObject::OnDead(const PlayerController* fighter) {
    if (AnimatedSpriteObject* figure = FollowCharacter ? GetAnimatedSprite() : nullptr) {
        // The clip looks left, so it is turned for a fighter facing right. One that is gone
        // already counts as facing right.
        figure->Host().SetTurned(!fighter || fighter->b_right);
        figure->TryPlayAnimation("Dead_Dead");
        // Undoes an earlier Hide.
        figure->sprite->visible = true;
        if (shadow) shadow->ShowAgain();
    }
    Kill();
}

void LorvatObject::Kill() {
    if (StageController::Instance) StageController::Instance->EndFight();
}

void LorvatObject::Hide() {
    if (GetAnimatedSprite()) GetAnimatedSprite()->sprite->visible = false;
}
