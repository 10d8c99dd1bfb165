/*
 * Flies a fish in an arc from the one who casts it, lets it flop where it lands and destroys it
 * when its time is up. ThrownFish sets the owner, the speeds and the floor line; DropFish raises
 * its flag and then takes the same way with no force. From then on AfterFrame drives it: the
 * collider, the flight, the clip, and on the floor the countdown. b_inAir divides the two halves,
 * and the countdown is filled at the landing.
 */
#include "bosses/tatalmiro/Fish.h"

#include "core/object/JumpArc.h"
#include "core/projectile/EnergyBallColliderInfo.h"
#include "engine/object/Read.h"
#include "engine/sprite/SpriteAnimator.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(Fish, EnergyBall,
         FIELDS(b_invertSideOnHit, f_lifeTime, f_startBlinkTime, blink_blink, f_gravity, f_xSpeedDrag,
                f_xSpeedMin, str_drop, str_inAir, str_inGround),
         METHODS())

void Fish::ThrownFish(PlayerController* player, Vector2 startPosition, Vector2 force) {
    constexpr int OVER_HIM = 3;
    if (!player) return;
    playerController_controller = player;
    for (const auto& box : list_colliders) box->playerController_player = player;
    player->DEAD_START.Add(*this, [this](PlayerController&, Vector2) { DestroyPower(); });
    f_currentXPower = force.x;
    f_currentYPower = force.y;
    b_inAir = true;
    b_right = player->b_right;
    // The floor line is the thrower's, not the height of the hand: MovimentationProcessor lands
    // the fish when it comes down to this y.
    v2_groundReference = {startPosition.x, player->v2_groundReference.y};
    SetTransformPosition(startPosition);
    if (const Sprite* his = player->GetStrikingSprite()) ForceSortingOrder(his->order + OVER_HIM);
    Show();
}

void Fish::DropFish(PlayerController* player, Vector2 startPosition) {
    // Set before ThrownFish, which already calls Show and picks the clip by this flag.
    b_droped = true;
    ThrownFish(player, startPosition, {});
}

void Fish::AfterFrame() {
    if (sprAnim_animator) sprAnim_animator->paused = StageController::IsWorldStill();
    // Nothing below runs while the world is still, so neither the flight nor the time on the floor
    // goes on.
    if (StageController::IsWorldStill()) return;
    AdjustCollider();
    MovimentationProcessor();
    Show();
    if (!b_inAir) Flop();
}

void Fish::AdjustCollider() {
    if (!b_droped) return EnergyBall::AdjustCollider();
    // Done in each frame in place of the base's own placing of the boxes, so a dropped fish has no
    // active collider.
    for (const auto& box : list_colliders) box->Host().SetActive(false);
}

void Fish::MovimentationProcessor() {
    if (!b_inAir) return;
    // Drag wears the speed down to f_xSpeedMin and no further: from 5 with a drag of 10 and a
    // minimum of 2, frames of 0.1 s give 4, 3, 2, 2. A dropped fish starts at 0 and so takes a
    // minimum above 0 in its first frame.
    f_currentXPower = std::max(f_currentXPower - f_xSpeedDrag * GetFrameTime(), f_xSpeedMin);
    v2_currentSpeed.x = b_right ? f_currentXPower : -f_currentXPower;
    FollowJumpArc(f_currentYPower, v2_currentSpeed.y, f_gravity);
    const Vector2 place = GetTransformPosition() + v2_currentSpeed * GetFrameTime();
    v2_groundReference.x = place.x;
    b_inAir = place.y > v2_groundReference.y;
    // The frame that would carry it to the floor or below puts it exactly on the floor line.
    SetTransformPosition(b_inAir ? place : v2_groundReference);
    if (b_inAir) return;
    v2_currentSpeed = {};
    f_currentLifeTime = f_lifeTime;
}

void Fish::Show() {
    if (shadow_shadow) shadow_shadow->UpdateShadow();
    ForceOrientation(b_right);
    const std::string& inAir = b_droped ? str_drop : str_inAir;
    AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), b_inAir ? inAir : str_inGround,
                                /*lockedAnimation=*/false);
}

void Fish::Flop() {
    f_currentLifeTime -= GetFrameTime();
    // With a life of 5 and a blink time of 1 it blinks from the fourth second on. StartBlink is
    // called again in each frame of that last stretch.
    if (f_currentLifeTime <= 0)
        DestroyPower();
    else if (f_currentLifeTime <= f_startBlinkTime && blink_blink)
        blink_blink->StartBlink();
}

void Fish::ConfirmHit(bool callAction) {
    EnergyBall::ConfirmHit(callAction);
    if (playerController_controller)
        playerController_controller->PlayConfirmHitSound(attackInfo_myAttackInfo.get());
    // The flight takes its sign from b_right, so a hit in the air sends the fish back with the
    // speed it has left.
    if (b_invertSideOnHit) b_right = !b_right;
}
