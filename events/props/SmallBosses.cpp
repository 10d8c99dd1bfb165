#include "events/props/SmallBosses.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/object/AnimatedSpriteObject.h"
#include "engine/object/Read.h"
#include "events/staging/Motion.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

DESCRIBE(DonaFizziaObject, DynamicLevelObject,
         FIELDS(IsDeadObject, DonaFizziaContainer, DeactivateSprite, ReactivateSpriteOnDead, audioSFX, PanHit,
                AnimationName, HitFrame, _shakeCamera, _shakeModeX, _shakeModeY, _shakeEaseX, _shakeEaseY,
                _shakeStrengthX, _shakeStrengthY, _shakeTime),
         METHODS(HitBalcony, Kill))
DESCRIBE(LorvatObject, AirborneLevelObject, FIELDS(Character, FollowCharacter), METHODS(Kill, Hide))

static void EndWaveOfSmallBoss() {
    StageController* stage = StageController::Instance.Get();
    if (!stage) return;
    if (stage->wave_currentWave) stage->wave_currentWave->FinishWave();
    for (const Ref<PlayerController>& enemy : std::vector(stage->enemies))
        if (enemy) enemy->KillPlayer();
}

// ---- Tallow

void DonaFizziaObject::OnStart() {
    if (IsDeadObject && DeactivateSprite) GetAnimatedSprite()->Host().SetActive(false);
}

void DonaFizziaObject::CheckDonaFizzia() {
    _donaFizzia = DonaFizziaContainer ? DonaFizziaContainer->playerController : nullptr;
    isOk = bool(_donaFizzia);
    if (isOk) _donaFizzia->DEAD.Add(*this, [this](PlayerController&, Vector2) { OnDead(); });
}

void DonaFizziaObject::MovimentationProcessor() {
    if (!IsDeadObject || isdead) return;
    if (!isOk) CheckDonaFizzia();
    if (!isOk) return;
    if (!_donaFizzia) return OnDead();  // her owner's machine has taken her away before she was dead here
    SetPosition(_donaFizzia->v2_groundReference);
    if (GetAnimatedSprite()) GetAnimatedSprite()->Host().SetTurned(!_donaFizzia->b_right);
}

void DonaFizziaObject::OnDead() {
    if (isdead) return;
    isdead = true;
    Log::Info("Dead Fizzia");
    if (GetAnimatedSprite()) GetAnimatedSprite()->Host().SetActive(ReactivateSpriteOnDead);
    Kill();
    if (!GameSession::Instance) return;
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat->IsInGame())
            PlatformEnvironment::UnlockAchievement(GameAchievement::BeatDonaFizzia,
                                                   seat->m_playerInput.get());
}

void DonaFizziaObject::Kill() { EndWaveOfSmallBoss(); }

Routine DonaFizziaObject::HitBalcony() {
    const Ref<SpriteAnimator> animator = GetAnimatedSprite() ? GetAnimatedSprite()->animation : nullptr;
    if (!animator || !animator->Play(AnimationName)) co_return;
    do co_await NextFrameInPlay();
    while (animator && animator->IsPlaying(AnimationName) && animator->CurrentStep() < HitFrame);
    if (!animator || animator->CurrentStep() < HitFrame) co_return;
    if (audioSFX) audioSFX->PlaySFX(PanHit);
    if (CameraShake* shake = _shakeCamera ? CameraShake::Instance() : nullptr)
        shake->Shake(true, _shakeModeX, _shakeEaseX, _shakeStrengthX, true, _shakeModeY, _shakeEaseY,
                     _shakeStrengthY, _shakeTime, /*useUnscaledTime=*/true);
}

// ---- Brisk

void LorvatObject::OnStart() {
    onGround = true;
    isOk = !Character;
}

void LorvatObject::CheckLorvat() {
    if (isOk) {
        if (isWatched_ && !fighter_) OnDead(nullptr);  // gone without dying, and his container with him
        return;
    }
    if (!Character) return;
    fighter_ = Character->playerController;
    isWatched_ = isOk = bool(fighter_);
    if (isOk) fighter_->DEAD.Add(*this, [this](PlayerController& fighter, Vector2) { OnDead(&fighter); });
}

void LorvatObject::MovimentationProcessor() {
    CheckLorvat();
    if (!isOk) return;
    if (FollowCharacter && fighter_ && !isDead) SetPosition(fighter_->v2_groundReference);
    AirborneLevelObject::MovimentationProcessor();
}

void LorvatObject::OnDead(const PlayerController* fighter) {
    if (isDead) return;
    isDead = true;
    if (AnimatedSpriteObject* figure = FollowCharacter ? GetAnimatedSprite() : nullptr) {
        figure->Host().SetTurned(!fighter || fighter->b_right);
        figure->TryPlayAnimation("Dead_Dead");
        figure->sprite->visible = true;
        if (shadow) shadow->ShowAgain();
    }
    Kill();
}

void LorvatObject::Kill() { EndWaveOfSmallBoss(); }

void LorvatObject::Hide() {
    if (GetAnimatedSprite()) GetAnimatedSprite()->sprite->visible = false;
}
