/*
 * Runs a projectile from launch to end. Setup must come before EnableEnergyBall, which copies the
 * owner to the boxes and starts clip, speed and timer; AfterFrame then places the boxes, moves the
 * ball and counts down. Depending on enum_destroyType, a finished clip, a hit or the timer ends
 * the flight through Close, which plays a last clip on the spot; when that clip completes,
 * DestroyPower follows. b_firstAnimation tells the two phases apart.
 */
#include "core/projectile/EnergyBallFixedDestroy.h"

#include "core/animation/FrameCommands.h"
#include "core/projectile/EnergyBallColliderInfo.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sprite/SpriteAnimator.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(EnergyBallFixedDestroy, EnergyBall,
         FIELDS(str_initialAnimation, str_finishAnimation, str_missAnimation, str_hitAnimation,
                enum_destroyType, f_timeToDestroy, b_dontPauseObject),
         METHODS())

void EnergyBallFixedDestroy::CheckContent(Reading& reading) const {
    if (!sprAnim_animator) return;
    for (const std::string* clip :
         {&str_initialAnimation, &str_finishAnimation, &str_missAnimation, &str_hitAnimation})
        sprAnim_animator->CheckClip(reading, *clip);
}

void EnergyBallFixedDestroy::Created() {
    EnergyBall::Created();
    if (!sprAnim_animator) return;
    sprAnim_animator->CLIP_COMPLETED.Add<&EnergyBallFixedDestroy::AnimationCompleted>(*this);
    sprAnim_animator->FRAME_EVENT.Add<&EnergyBallFixedDestroy::AnimationEventTriggered>(*this);
}

// ---- On its way and back

void EnergyBallFixedDestroy::Setup(PlayerController* player, Sprite* sprPlayer, bool sendToBack) {
    constexpr int BESIDE_OWNER = 3;  // in drawing order
    if (!player) return;
    playerController_controller = player;
    // The depth taken here lasts for the flight, for MovimentationProcessor renews only x.
    v2_groundReference = player->v2_groundReference;
    ForceOrientation(player->b_right);
    if (sprPlayer) ForceSortingOrder(sprPlayer->order + (sendToBack ? -BESIDE_OWNER : BESIDE_OWNER));
}

void EnergyBallFixedDestroy::ResetFlight() {
    b_forcedMovimentation = false;
    f_forcedSpeed = f_horizontalSpeed = f_currentTimeToDestroy = 0;
    b_firstAnimation = true;
}

void EnergyBallFixedDestroy::EnableEnergyBall(bool recycle) {
    ResetFlight();
    EnergyBall::EnableEnergyBall(recycle);
    // A box without an owner hits nobody, so the boxes get the present owner at each launch.
    for (auto& box : list_colliders)
        if (box) box->playerController_player = playerController_controller;
    f_currentTimeToDestroy = f_timeToDestroy;
    if (attackInfo_myAttackInfo) {
        // Undoes the AttackLevelUp events of an earlier flight before the speed is read.
        attackInfo_myAttackInfo->ResetLevel();
        f_horizontalSpeed = attackInfo_myAttackInfo->GetAttackConfigurations()->f_attackDisplacementInX;
    }
    Play(str_initialAnimation, /*locked=*/false);
}

void EnergyBallFixedDestroy::DisableEnergyBall() {
    Play(str_finishAnimation, /*locked=*/false);
    EnergyBall::DisableEnergyBall();
    ResetFlight();
}

bool EnergyBallFixedDestroy::Play(const std::string& clip, bool locked) {
    return AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), clip, locked);
}

// Stands still for its last clip. False when there is none.
bool EnergyBallFixedDestroy::Close(const std::string& clip, bool locked) {
    // Tried first, so that without a clip the flight goes on unchanged and the caller decides what
    // happens.
    if (!Play(clip, locked)) return false;
    // A forced 0 is needed to stand still: MovimentationProcessor keeps the normal speed from
    // falling below the attack's minimum.
    f_forcedSpeed = 0;
    b_forcedMovimentation = true;
    b_firstAnimation = false;
    return true;
}

// ---- In flight

void EnergyBallFixedDestroy::AfterFrame() {
    if (!b_enabled) return;
    const bool rests = !b_dontPauseObject && StageController::IsWorldStill();
    if (sprAnim_animator) sprAnim_animator->paused = rests;
    if (rests) return;
    AdjustCollider();
    MovimentationProcessor();
    if (shadow_shadow) shadow_shadow->UpdateShadow();

    const bool endsByTime = enum_destroyType != DESTROY_TYPE::ANIMATION_COMPLETE && b_firstAnimation;
    // 0 means no end by time, or a timer that has run out already; so the miss below is dealt with
    // once.
    if (!endsByTime || f_currentTimeToDestroy <= 0) return;
    // Clamped to exactly 0 for the test below: 0.01 left and a frame of 0.016 give 0, not -0.006.
    f_currentTimeToDestroy = std::max(f_currentTimeToDestroy - GetFrameTime(), 0.f);
    if (f_currentTimeToDestroy == 0 && !Close(str_missAnimation, /*locked=*/false)) DestroyPower();
}

void EnergyBallFixedDestroy::MovimentationProcessor() {
    if (!attackInfo_myAttackInfo) return;
    const auto attack = attackInfo_myAttackInfo->GetAttackConfigurations();
    // With a speed of 300, a drag of 200 and a minimum of 100, half a second brings it to 200 and
    // a whole one to 100, where it stays. This goes on beneath a forced speed.
    f_horizontalSpeed = std::max(f_horizontalSpeed - attack->f_attackDisplacementDrag * GetFrameTime(),
                                 attack->f_attackMinDisplacementInX);
    const float way = (b_forcedMovimentation ? f_forcedSpeed : f_horizontalSpeed) * GetFrameTime();
    SetTransformPosition(GetTransformPosition() + Vector2{b_right ? way : -way, 0});
    v2_groundReference.x = GetTransformPosition().x;
}

void EnergyBallFixedDestroy::ConfirmHit(bool callAction) {
    EnergyBall::ConfirmHit(callAction);
    // With no hit clip the ball flies on and can hit others.
    if (enum_destroyType == DESTROY_TYPE::HIT) Close(str_hitAnimation, /*locked=*/false);
}

void EnergyBallFixedDestroy::AnimationCompleted(SpriteAnimator&, const SheetClip&) {
    const bool endsNow = enum_destroyType == DESTROY_TYPE::ANIMATION_COMPLETE;
    // For HIT and TIME the end of the first clip changes nothing. ANIMATION_COMPLETE goes over to
    // the finish clip, or ends at once when there is none. After a closing clip all three end.
    if (!b_firstAnimation || (endsNow && !Close(str_finishAnimation, /*locked=*/true))) DestroyPower();
}

void EnergyBallFixedDestroy::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int step) {
    const SheetClip::Step& now = clip.steps[size_t(step)];
    ForEachCommand(now.event, [&](std::string_view command) {
        if (command == "AttackLevelUp" && attackInfo_myAttackInfo) attackInfo_myAttackInfo->LevelUp();
        if (command == "ForceMovimentationXSpeed") {
            b_forcedMovimentation = true;
            f_forcedSpeed = now.eventFloat;
        }
        if (command == "CreateEnergyBall") Split(now.eventInt);
    });
}

// Lets go of others, which are on their own.
void EnergyBallFixedDestroy::Split(int order) {
    Sprite* own = GetSprite();
    const SheetFrame* frame = own ? own->CurrentFrame() : nullptr;
    if (!frame || !attackInfo_myAttackInfo) return;
    const std::string kind = attackInfo_myAttackInfo->GetAttackConfigurations()->EnergyBall_bullet;
    if (kind.empty()) return;
    PlayerController* owner = playerController_controller.Get();
    Sprite* beside = owner && owner->GetStrikingSprite() ? owner->GetStrikingSprite() : own;
    for (const SheetBox& point : frame->boxes) {
        if (point.name != "P_BULLET") continue;
        // Mirrored with the ball: from x = 50, a point at 12 lies at 62 facing right and at 38
        // facing left.
        const Vector2 place = GetTransformPosition() + Vector2{b_right ? point.x : -point.x, point.y};
        auto* ball = World::Spawn(kind, place).Get<EnergyBall>();
        if (!ball) continue;
        ball->Setup(owner, beside, order < 0);
        // It belongs to no pool, so DestroyPower destroys it.
        ball->EnableEnergyBall(/*recycle=*/false);
    }
}
