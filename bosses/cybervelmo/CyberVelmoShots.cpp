/*
 * Brings Volto-9's shots to life, moves them and tells fighters of their hits. Setup() ties a shot
 * to its shooter and has to come before EnableEnergyBall(), which hands that shooter on to the
 * boxes and lets Begin() start the particular kind. After that AfterFrame() drives boxes, movement
 * and shadow for as long as the world isn't still, while commands in the animation frames raise
 * the attack's level or force a speed. Simple shots and waves share one flight between two limits;
 * the laser stretches its box to a fixed length instead. Shots are used again, so each start must
 * undo what the last flight left behind.
 */
#include "bosses/cybervelmo/CyberVelmoShots.h"

#include "core/animation/FrameCommands.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(FlyingShot, EnergyBall, FIELDS(str_loopAnimation), METHODS())
DESCRIBE(SimpleShot, FlyingShot, FIELDS(str_hitAnimation), METHODS())
DESCRIBE(WaveShot, FlyingShot, FIELDS(str_initialAnimation), METHODS())
DESCRIBE(LaserBeam, EnergyBall,
         FIELDS(sprTile_tiledLaser, sprAnim_tiledLaser, str_laserBaseAnimation, str_laserTileAnimation),
         METHODS())
DESCRIBE(CyberVelmoSimpleShotCollider, EnergyBallColliderInfo, FIELDS(), METHODS())

// ---- All three

void CyberVelmoShot::Created() {
    EnergyBall::Created();
    if (shadow_shadow) shadow_shadow->dy_object = this;
    if (!sprAnim_animator) return;
    sprAnim_animator->CLIP_COMPLETED.Add<&CyberVelmoShot::AnimationCompleted>(*this);
    sprAnim_animator->FRAME_EVENT.Add<&CyberVelmoShot::AnimationEventTriggered>(*this);
}

// Ground and facing are taken once, at the moment of the shot. Whatever the shooter does later,
// the shot keeps its lane and its direction.
void CyberVelmoShot::Setup(PlayerController* player, Sprite* sprPlayer, bool /*sendToBack*/) {
    if (!player) return;
    playerController_controller = player;
    v2_groundReference = player->v2_groundReference;
    ForceOrientation(player->b_right);
    if (sprPlayer) ForceSortingOrder(sprPlayer->order + BEFORE_HIM);
}

void CyberVelmoShot::EnableEnergyBall(bool recycle) {
    EnergyBall::EnableEnergyBall(recycle);
    for (const Ref<EnergyBallColliderInfo>& box : list_colliders)
        if (box) box->playerController_player = playerController_controller;
    // Frames of an earlier flight may have raised the level. It goes back before Begin(), where a
    // flying shot reads its speed from the attack.
    if (attackInfo_myAttackInfo) attackInfo_myAttackInfo->ResetLevel();
    Begin();
}

void CyberVelmoShot::Play(const std::string& clip) {
    if (sprAnim_animator) sprAnim_animator->Play(clip);
}

void CyberVelmoShot::AfterFrame() {
    if (!b_enabled) return;
    const bool rests = StageController::IsWorldStill();
    // Set in both directions each frame, so the animation goes on by itself once the world moves
    // again.
    if (sprAnim_animator) sprAnim_animator->paused = rests;
    if (rests) return;
    AdjustCollider();
    MovimentationProcessor();
    if (shadow_shadow) shadow_shadow->UpdateShadow();
}

void CyberVelmoShot::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int step) {
    const SheetClip::Step& now = clip.steps[size_t(step)];
    // One frame may carry several commands. They all get the same step, and so share its
    // eventFloat.
    ForEachCommand(now.event, [&](std::string_view name) { RunCommand(name, now); });
}

void CyberVelmoShot::RunCommand(std::string_view name, const SheetClip::Step&) {
    if (name == "AttackLevelUp" && attackInfo_myAttackInfo) attackInfo_myAttackInfo->LevelUp();
}

// ---- Those that fly

void FlyingShot::Begin() {
    // A forced speed outlives the flight, for instance the 0 after a hit. Kept on, it would leave
    // a reused shot hanging in the air.
    b_forcedMovimentation = false;
    if (attackInfo_myAttackInfo)
        f_horizontalSpeed = attackInfo_myAttackInfo->GetAttackConfigurations()->f_attackDisplacementInX;
}

void FlyingShot::SetDestroyReferences(const Ref<SceneObject>& left, const Ref<SceneObject>& right) {
    go_leftReference = left;
    go_rightReference = right;
}

void FlyingShot::RunCommand(std::string_view name, const SheetClip::Step& step) {
    if (name == "ForceMovimentationXSpeed") ForceSpeed(step.eventFloat);
    // Passed on for every name, or the commands of the base, such as AttackLevelUp, would be lost
    // to flying shots.
    CyberVelmoShot::RunCommand(name, step);
}

void FlyingShot::ForceSpeed(float speed) {
    b_forcedMovimentation = true;
    f_forcedSpeed = speed;
}

void FlyingShot::MovimentationProcessor() {
    if (!attackInfo_myAttackInfo) return;
    // Read anew each frame, so a level gained in flight counts at once. Drag lowers the speed down
    // to the minimum: from 10, with a drag of 4 and a minimum of 6, it is 8 after half a second
    // and 6 from one second on.
    const auto flight = attackInfo_myAttackInfo->GetAttackConfigurations();
    f_horizontalSpeed -= flight->f_attackDisplacementDrag * GetFrameTime();
    f_horizontalSpeed = std::max(f_horizontalSpeed, flight->f_attackMinDisplacementInX);
    const float speed = (b_forcedMovimentation ? f_forcedSpeed : f_horizontalSpeed) * (b_right ? 1 : -1);
    SetTransformPosition(GetTransformPosition() + Vector2{speed * GetFrameTime(), 0});

    // Only x follows the flight. The ground's y stays that of the lane, by which a hit is judged.
    const float x = v2_groundReference.x = GetTransformPosition().x;
    if (!go_leftReference || !go_rightReference) return;
    // Only the limit ahead counts. A shot to the right that starts left of the left limit still
    // flies through the hall. Unless both limits are given, neither ends it.
    if (b_right ? x > go_rightReference->Position().x : x < go_leftReference->Position().x) DestroyPower();
}

void SimpleShot::Begin() {
    FlyingShot::Begin();
    b_inAir = true;
    Play(str_loopAnimation);
}

void SimpleShot::ConfirmHit(bool callAction) {
    EnergyBall::ConfirmHit(callAction);
    // It stops at the victim only if there is a hit clip to play there; otherwise it flies on.
    if (AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), str_hitAnimation, /*lockedAnimation=*/false))
        ForceSpeed(0);
}

void WaveShot::Begin() {
    constexpr int UNDER_ALL_FEET = -900;
    FlyingShot::Begin();
    // Replaces the ground and the order that Setup() took from the shooter, which works only
    // because Begin() runs after it.
    v2_groundReference = GetTransformPosition();
    ForceSortingOrder(UNDER_ALL_FEET);
    Play(str_initialAnimation);
}

// ---- The laser

void LaserBeam::Created() {
    CyberVelmoShot::Created();
    const TriggerBox* box = list_colliders.empty() ? nullptr : list_colliders.back()->Get<TriggerBox>();
    if (!box) return;
    // Measured from the last box as it was built, before any frame of the sheet reshapes it. A box
    // at x 1 with its centre at 0.5 gives a middle of 1.5.
    length_ = box->size.x;
    middle_ = box->Host().LocalPosition().x + box->centre.x;
}

void LaserBeam::Setup(PlayerController* player, Sprite* sprPlayer, bool sendToBack) {
    CyberVelmoShot::Setup(player, sprPlayer, sendToBack);
    if (!player || !sprTile_tiledLaser) return;
    SceneObject& beam = sprTile_tiledLaser->Host();
    const Vector3 place = beam.LocalPosition();
    // Turned means facing left, so equality here means that the beam still faces the wrong way. A
    // beam at x 2, not turned, goes to -2 for a shot to the left; a second shot to the left finds
    // it turned and leaves it there. Without the test, each reuse would flip it again.
    if (beam.IsTurned() == b_right) beam.SetLocalPosition({-place.x, place.y, place.z});
    beam.SetTurned(!b_right);
    if (sprPlayer) sprTile_tiledLaser->order = sprPlayer->order + BEFORE_HIM;
}

void LaserBeam::Begin() {
    Play(str_laserBaseAnimation);
    if (sprAnim_tiledLaser) sprAnim_tiledLaser->Play(str_laserTileAnimation);
    for (const Ref<EnergyBallColliderInfo>& box : list_colliders)
        if (box) box->DisableCollider();  // until a frame has it
}

void LaserBeam::AfterFrame() {
    // The beam has an animator of its own, which the pause in the base doesn't reach.
    if (sprAnim_tiledLaser) sprAnim_tiledLaser->paused = StageController::IsWorldStill();
    CyberVelmoShot::AfterFrame();
}

void LaserBeam::ConfigureCollider(EnergyBallColliderInfo& box, const SheetBox& definition) {
    SpecialConfigureCollider(box, definition, length_, middle_);
}

void LaserBeam::SpecialConfigureCollider(EnergyBallColliderInfo& box, const SheetBox& definition, float size,
                                         float origin) {
    // The base call has to come first, as the lines below then replace the box's x and width with
    // those of the beam. Its y and height stay as the frame gave them.
    EnergyBall::ConfigureCollider(box, definition);
    box.Host().SetLocalPosition({b_right ? origin : -origin, box.Host().LocalPosition().y});
    box.collider_boxCollider->size.x = size;
}

// ---- What they touch

void CyberVelmoSimpleShotCollider::ContactBegan(TriggerBox& mine, TriggerBox& other) {
    const auto* its = other.Get<PlayerColliderInfo>();
    if (!its) return EnergyBallColliderInfo::ContactBegan(mine, other);
    PlayerController* shooter = playerController_player.Get();
    const auto attack = energyBall_ball ? energyBall_ball->attackInfo_myAttackInfo : nullptr;
    if (!shooter || !attack || enum_colliderType != COLLIDER_TYPE::HIT) return;
    // Where it flies counts; he has moved on meanwhile.
    NormalPlayerController* victim =
        its->FighterInReach(energyBall_ball->v2_groundReference, *attack, shooter->b_friendlyFire);
    if (!victim) return;
    // The shooter and the ball learn of the hit on every machine that sees it, but the damage is
    // dealt only where the victim is owned, so it isn't counted once per machine.
    shooter->ConfirmHit(&mine, &other, victim, /*playSound=*/false);
    if (victim->GetPlayerIsOwner())
        victim->ReceiveHit(&mine, &other, shooter, attack, DamageOrigin(), /*forceHitSuccess=*/false,
                           /*blockRPC=*/false);
    energyBall_ball->ConfirmHit(/*callAction=*/true);
}
