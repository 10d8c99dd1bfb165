/*
 * Takes a barrel through its flight: up to the waiting height, a pause there, the fall, the burst
 * and the way home to its boss. AfterFrame drives the movement and the wait, while clip events and
 * the end of the burst clip change the shadow, the attack's level and the state. The attack set
 * last is the one the colliders deal to a fighter. EnableBarrel doesn't reset the state, so a used
 * barrel has to pass through DisableBarrel before it can rise again.
 */
#include "bosses/hardokko/ExplosiveBarrel.h"

#include "audio/Volumes.h"
#include "bosses/framework/HitBoxes.h"
#include "bosses/hardokko/HardOkkoController.h"
#include "core/animation/FrameCommands.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"
#include "stage/scenery/LayerSorting.h"

DESCRIBE(ExplosiveBarrel, DynamicObject,
         FIELDS(v2_upVelocity, v2_downVelocity, f_maxDistance, f_timeToStartFalling, attackInfo_kamikaze,
                attackInfo_explosion, str_goToSky, str_kamikaze, str_explosion, sprAnim_animator,
                shadow_shadow, landingMark, list_colliders, list_sources),
         METHODS())
DESCRIBE(ExplosiveBarrelColliderInfo, PlayerColliderInfo, FIELDS(eb_barrel), METHODS())

void ExplosiveBarrel::CheckContent(Reading& reading) const {
    if (!sprAnim_animator) return;
    for (const std::string& clip : {str_goToSky, str_kamikaze, str_explosion})
        sprAnim_animator->CheckClip(reading, clip);
}

void ExplosiveBarrel::Created() {
    if (sprAnim_animator) {
        sprAnim_animator->CLIP_COMPLETED.Add<&ExplosiveBarrel::AnimationCompleted>(*this);
        sprAnim_animator->FRAME_EVENT.Add<&ExplosiveBarrel::AnimationEventTriggered>(*this);
    }
    // "RemoveShadow" sets the alpha to 0 during a flight; EnableBarrel puts this value back for
    // the next one.
    if (shadow_shadow && shadow_shadow->spr_shadow)
        f_originalShadowAlpha = shadow_shadow->spr_shadow->color.a;
}

// ---- Out of the tub, and back

void ExplosiveBarrel::SetHardOkkoController(HardOkkoController* boss) { controller_hardOkko = boss; }

void ExplosiveBarrel::SetTarget(PlayerController* target, TriggerBox* smallArea, TriggerBox* bigArea) {
    controller_target = target;
    collider_rndArea = smallArea;
    collider_bigRndArea = bigArea;
}

void ExplosiveBarrel::EnableBarrel() {
    b_enabled = true;
    Host().SetActive(true);
    // TakeBarrel hangs it under the boss. Without a parent it no longer follows his moves while it
    // flies.
    Host().SetParent(nullptr);
    SetShadowAlpha(f_originalShadowAlpha);
    UpdateAnimations();
}

// Undoes what a flight leaves behind, since EnableBarrel restores little more than the shadow. The
// attacks lose the levels that "AttackLevelUp" gave them, and the forgotten step makes the hit
// boxes be placed anew. The boss and lastBurst_ are kept.
void ExplosiveBarrel::DisableBarrel() {
    for (const Ref<ExplosiveBarrelColliderInfo>& box : list_colliders)
        if (box) box->Host().SetActive(false);
    Host().SetActive(false);
    b_enabled = false;
    enum_currentState = BARREL_STATE::GO_TO_SKY;
    sprAnimFrame_lastFrame = nullptr;
    v2_target = {};
    SetTarget(nullptr, nullptr, nullptr);
    for (AttackInfo* attack : {attackInfo_kamikaze.get(), attackInfo_explosion.get()})
        if (attack) attack->ResetLevel();
}

void ExplosiveBarrel::GoHome() {
    // TakeBarrel calls DisableBarrel in its turn and hangs the barrel under the boss again, ready
    // for another throw. A barrel without a boss has nobody to keep it and is destroyed.
    if (controller_hardOkko)
        controller_hardOkko->TakeBarrel(this);
    else
        World::Destroy(Host());
}

// ---- Its flight

void ExplosiveBarrel::AfterFrame() {
    // The clip has to be paused before the early return, or it would run on while the barrel hangs
    // still.
    if (sprAnim_animator) sprAnim_animator->paused = StageController::IsWorldStill();
    if (StageController::IsWorldStill()) return;
    AdjustCollidersAndPivos();
    MovimentationProcessor();
    // On machines that don't own the boss the count runs on below 0 and the barrel stays up until
    // ForceAttack gives it a landing place.
    if (enum_currentState == BARREL_STATE::STAY) {
        f_currentTimeToStartFalling -= GetFrameTime();
        if (f_currentTimeToStartFalling <= 0 && controller_hardOkko &&
            controller_hardOkko->GetPlayerIsOwner())
            KamikazeAttack();
    }
    UpdateAnimations();
}

void ExplosiveBarrel::MovimentationProcessor() {
    const bool rises = enum_currentState == BARREL_STATE::GO_TO_SKY;
    if (!rises && enum_currentState != BARREL_STATE::KAMIKAZE) return;
    // The y of v2_downVelocity has to be negative, as the fall ends when the barrel is below
    // v2_groundReference.
    SetTransformPosition(GetTransformPosition() + (rises ? v2_upVelocity : v2_downVelocity) * GetFrameTime());
    if (rises && Position().y > f_maxDistance) {
        enum_currentState = BARREL_STATE::STAY;
        f_currentTimeToStartFalling = f_timeToStartFalling;
    } else if (!rises && Position().y < v2_groundReference.y) {
        Burst();
    }
}

// With a player and the small area, the landing place is drawn around the player's ground point;
// otherwise it is drawn in the big area where that stands. With neither area the barrel goes home
// unburst.
void ExplosiveBarrel::KamikazeAttack() {
    const bool isAimed = controller_target && collider_rndArea;
    const TriggerBox* area = (isAimed ? collider_rndArea : collider_bigRndArea).Get();
    if (!area) return GoHome();
    const Vector2 middle =
        (isAimed ? controller_target->v2_groundReference : Vector2(area->Position())) + area->centre;
    // Half the size to either side of the middle: a size of {40, 10} around {100, 20} gives an x
    // from 80 to 120 and a y from 15 to 25.
    const Vector2 half = area->size / 2;
    ForceAttack(middle + Vector2{Random::Range(-half.x, half.x), Random::Range(-half.y, half.y)});
}

// Starts the fall from whatever state the barrel is in, also from the tub. It jumps to a point
// straight above the target at the waiting height, and the target becomes its ground, which
// decides where Burst comes and how the sprite is sorted.
void ExplosiveBarrel::ForceAttack(Vector2 target) {
    if (!b_enabled) EnableBarrel();
    v2_target = v2_groundReference = target;
    SetTransformPosition({target.x, f_maxDistance});
    enum_currentState = BARREL_STATE::KAMIKAZE;
    attackInfo_lastAttack = attackInfo_kamikaze;
}

void ExplosiveBarrel::Burst() {
    // The last step of the fall ends below the ground, by up to a frame's way, so the barrel is
    // lifted back onto it.
    SetTransformPosition({Position().x, v2_groundReference.y});
    enum_currentState = BARREL_STATE::EXPLOSION;
    attackInfo_lastAttack = attackInfo_explosion;
    // DisableBarrel clears v2_target when the burst is over. This copy lets HasBurstAt answer
    // after that.
    lastBurst_ = v2_target;
    PlayAudio(HardOkkoAudioBank::BOSS_SFX::BARREL_EXPLOSION, 0, /*loop=*/false);
}

bool ExplosiveBarrel::CheckInAttack() const {
    return IsOneOf(enum_currentState, BARREL_STATE::KAMIKAZE, BARREL_STATE::EXPLOSION);
}

// ---- What is seen and heard

void ExplosiveBarrel::UpdateAnimations() {
    constexpr float FRONT_OF_FLOOR = 5, DEPTH_STEP = 0.2f;
    const bool falls = enum_currentState == BARREL_STATE::KAMIKAZE;
    if (shadow_shadow) shadow_shadow->UpdateShadow();
    if (landingMark) landingMark->SetActive(falls);
    if (!sprAnim_animator) return;
    // Rising and waiting share one clip. The clips of the fall and the burst are played as locked
    // ones.
    const std::string& clip = falls ? str_kamikaze : CheckInAttack() ? str_explosion : str_goToSky;
    AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), clip, /*lockedAnimation=*/CheckInAttack());
    // Sorted by the ground point and not by its own height, so that a barrel high in the air keeps
    // the depth of the place it belongs to.
    if (Sprite* sprite = sprAnim_animator->GetSprite())
        sprite->order = 1 + LayerSorting::CalculateOrderInLayer(v2_groundReference.y, FRONT_OF_FLOOR,
                                                                DEPTH_STEP, 1, 0, /*inverseValue=*/true);
}

void ExplosiveBarrel::SetShadowAlpha(float alpha) {
    if (shadow_shadow && shadow_shadow->spr_shadow) shadow_shadow->spr_shadow->color = {1, 1, 1, alpha};
}

void ExplosiveBarrel::AnimationCompleted(SpriteAnimator&, const SheetClip&) {
    // The clips of the rise and the fall may end too, but there the position decides what comes
    // next.
    if (enum_currentState == BARREL_STATE::EXPLOSION) GoHome();
}

void ExplosiveBarrel::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int step) {
    ForEachCommand(clip.steps[size_t(step)].event, [this](std::string_view name) {
        if (name == "RemoveShadow") SetShadowAlpha(0);
        // The level lasts until DisableBarrel resets it, so later hits of the same burst count
        // with the raised one.
        if (name == "AttackLevelUp" && attackInfo_lastAttack) attackInfo_lastAttack->LevelUp();
    });
}

void ExplosiveBarrel::PlayAudio(HardOkkoAudioBank::BOSS_SFX sfx, int channel, bool loop) {
    // A negative channel becomes a huge size_t and is turned away by the same comparison.
    if (!controller_hardOkko || size_t(channel) >= list_sources.size()) return;
    const auto* bank = dynamic_cast<const HardOkkoAudioBank*>(controller_hardOkko->sounds.GetAudioBank());
    SoundSource* source = list_sources[size_t(channel)].Get();
    const std::shared_ptr<SoundClip> sound = bank ? bank->GetAudioClip(sfx) : nullptr;
    if (!source || !sound) return;
    source->loop = loop;
    if (!loop) return source->PlayOnce(sound, VolumeSFX());
    source->clip = sound;
    source->Play();
}

// ---- Whom it hits

void ExplosiveBarrel::AdjustCollidersAndPivos() {
    const SheetClip* clip = sprAnim_animator ? sprAnim_animator->CurrentClip() : nullptr;
    if (!clip || !sprAnim_animator->GetSprite()) return;
    const SheetClip::Step* step = &clip->steps[size_t(sprAnim_animator->CurrentStep())];
    // Steps are told apart by their address. The boxes are placed once when a step begins and left
    // alone until the next.
    if (step == sprAnimFrame_lastFrame) return;
    sprAnimFrame_lastFrame = step;

    PlaceHitBoxes(list_colliders, *sprAnim_animator->GetSprite()->CurrentFrame(), b_right);
}

// Each machine sees for its own players whether they are hit.
void ExplosiveBarrelColliderInfo::ContactBegan(TriggerBox& mine, TriggerBox& other) {
    const auto* its = other.Get<PlayerColliderInfo>();
    const std::shared_ptr<AttackInfo> attack = eb_barrel ? eb_barrel->GetLastAttackInfo() : nullptr;
    // Before the first fall there is no last attack, so a barrel on its first way up hits nobody.
    // Boxes of another type than HIT don't strike either.
    if (!attack || !its || enum_colliderType != COLLIDER_TYPE::HIT) return;
    // Reach is judged from the ground point, not from where the barrel hangs in the air.
    auto* fighter = its->FighterInReach(eb_barrel->v2_groundReference, *attack, /*friendlyFire=*/false);
    if (!fighter || !fighter->GetPlayerIsOwner()) return;
    attack->AddTargetToCancelHits(fighter);
    fighter->ReceiveHit(&mine, &other, nullptr, attack, eb_barrel->GetTransformPosition(),
                        /*forceHitSuccess=*/false,
                        /*blockRPC=*/false);
    // A burst has already sounded on channel 0, which ConfirmHit uses as well, so the hit sound is
    // kept for the fall.
    if (eb_barrel->GetBarrelState() == ExplosiveBarrel::BARREL_STATE::KAMIKAZE) eb_barrel->ConfirmHit();
}
