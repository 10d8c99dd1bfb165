/*
 * Runs a vehicle's pass through the fight, while something else moves it. Each call of
 * MovimentationProcessor() notes how far it came, resets the attack, and then either sounds horn
 * and engine or, when it no longer runs, switches it off out of sight. Hits come from the box
 * instead: ContactBegan() sorts out what was touched and strikes it with the AttackInfo and the
 * ground position of its Root. Started() must have linked the box to the vehicle before that.
 */
#include "events/setpieces/MovingObstacles.h"

#include "core/attack/NormalPlayerColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/object/AnimatedSpriteObject.h"
#include "engine/object/Read.h"
#include "events/staging/AtEnd.h"
#include "items/ItemColliderInfo.h"
#include "items/ItemContainer.h"
#include "platform/devices/IPlatformInput.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"

DESCRIBE(MovingObstacles, StrikingLevelObject,
         FIELDS(Collider, hit, damage_easy, damage_normal, damage_hard, damage_elite, length, checkIfIsInside,
                DisableDistance, _breakVibrationTime, leftMotor, rightMotor, sfx, Passing, Horn, IsRunning),
         METHODS(UpdateGround, ResetAttack, InitializeHitColliders, DisableAllDamage))
DESCRIBE(MovingObstaclesInfo, PlayerColliderInfo, FIELDS(), METHODS())

void MovingObstacles::CheckContent(Reading& reading) const {
    // Started() uses both, and the first configuration, without asking whether they are there.
    if (!Collider || !hit || hit->list_configurations.empty())
        reading.Mistake("a vehicle needs its Collider and its hit");
}

void MovingObstacles::Started() {
    StrikingLevelObject::Started();
    // DisableAllDamage() may have come before this, and its 0 must not be overwritten.
    hit->list_configurations.front()->f_damage =
        isHarmless_ ? 0 : AtThisDifficulty(damage_easy, damage_normal, damage_hard, damage_elite);
    cam = StageReferences::Main();
    m_sprite = GetAnimatedSprite() ? GetAnimatedSprite()->sprite.Get() : Host().GetBelow<Sprite>();
    GetGameSession();
    InitializeHitColliders();
    ChangeVisibility(true);
}

void MovingObstacles::InitializeHitColliders() {
    // Both now hold the same AttackInfo, so a change of damage or a ResetLevel() on the vehicle
    // counts for its box, too.
    Collider->Root = this;
    Collider->hit = hit;
}

// The carrier has to place it first: UpdateGround() takes the new position as reference, so that
// the next step is real movement and not the jump back to the start.
void MovingObstacles::BeginPass() {
    IsRunning = true;
    hornOnce = passOnce = false;
    UpdateGround();
    Host().SetActive(true);
    Collider->Host().SetActive(true);
    ChangeVisibility(true);
}

void MovingObstacles::DisableAllDamage() {
    isHarmless_ = true;  // also when it has not been out yet
    hit->list_configurations.front()->f_damage = 0;
}

void MovingObstacles::UpdateGround() {
    // From x 100 to x 112 the step is 12. A second call without movement in between makes it 0,
    // and WhereItComesFrom() then gives the vehicle's own place.
    step_ = Vector2(Position()) - v2_groundReference;
    v2_groundReference = Position();
}

// So far behind it that it doesn't matter who ran into whom.
Vector2 MovingObstacles::WhereItComesFrom() const {
    constexpr float FAR = 1000;
    return v2_groundReference - step_ * FAR;
}

Rect MovingObstacles::HitArea() const {
    const TriggerBox* box = Collider->Get<TriggerBox>();
    return box ? box->InWorld().bounds : Rect{Position().x, Position().y, Position().x, Position().y};
}

bool MovingObstacles::IsNearPicture(float margin) const { return cam && cam->Shows(Position().x, margin); }

void MovingObstacles::MovimentationProcessor() {
    UpdateGround();
    ResetAttack();
    if (IsRunning) {
        Sound();
        if (!hit->GetAttackConfigurations()->b_blinkDamage) return;
        // Near the picture the box goes off and on again within one frame; farther away it stays
        // off. Only DisableDistance counts here, not length or checkIfIsInside.
        Collider->Host().SetActive(false);
        Collider->Host().SetActive(IsNearPicture(DisableDistance));
    } else if (!CheckInsideCamera()) {
        // Cleared so that it can be heard again if it is switched on later.
        hornOnce = passOnce = false;
        Collider->Host().SetActive(false);
        Host().SetActive(false);
    }
}

void MovingObstacles::Sound() {
    constexpr float HEARD_FROM = 100;  // left of the picture
    if (!sfx || !cam) return;
    // The passing sound waits until the horn has finished; without a Horn there is nothing to wait
    // for.
    const bool honks = hornOnce && Horn && sfx->IsPlayingSFX();
    if (!hornOnce && CheckInsideCamera()) {
        hornOnce = true;
        if (Horn) sfx->PlaySFX(Horn);
    } else if (!passOnce && !honks && Position().x > cam->anchor_lowerLeft->Position().x - HEARD_FROM) {
        passOnce = true;
        if (Passing) sfx->PlaySFX(Passing);
    }
}

void MovingObstacles::Hited(NormalPlayerColliderInfo& other) {
    ShowHitSpark(Collider->collider_boxCollider.Get(), other.collider_boxCollider.Get(), GetSprite());
    if (other.playerController_player && !other.playerController_player->b_isEnemy)
        StartRoutine(Rumble(other.playerController_player));
}

// The fighter is taken by value because the routine outlives the call that started it.
Routine MovingObstacles::Rumble(Ref<PlayerController> fighter) {
    PlayerSlot::Input pad;
    if (!gameSession) co_return;
    for (const PlayerSlot* seat : SeatsInGame())
        if (seat->m_playerController.Get() == fighter.Get()) pad = seat->m_playerInput;
    if (!pad) co_return;
    // The loop ends without setting the motors back to 0, so that is left to this.
    const AtEnd rest(*gameSession, [pad] { pad->SetRumble(0, 0); });
    for (float left = _breakVibrationTime; left > 0;) {
        // While the world stands still the motors rest and no time is used up: 0.5 seconds left
        // remain 0.5.
        const float share = StageController::IsWorldStill() ? 0 : 1;
        pad->SetRumble(leftMotor * share, rightMotor * share);
        co_await NextFrame{};
        left -= Clock::Delta() * share;
    }
}

// ---- Its box

void MovingObstaclesInfo::ContactBegan(TriggerBox&, TriggerBox& other) {
    if (enum_colliderType != COLLIDER_TYPE::HIT || !Root) return;
    if (auto* fighters = other.Get<NormalPlayerColliderInfo>())
        StrikeFighter(*fighters);
    else if (auto* items = other.Get<ItemColliderInfo>())
        StrikeContainer(*items);
}

void MovingObstaclesInfo::StrikeFighter(NormalPlayerColliderInfo& its) {
    NormalPlayerController* fighter = its.FighterInReach(Root->v2_groundReference, *hit);
    // Only the machine that owns the fighter goes on from here, with spark, rumble and hit alike.
    if (!fighter || !fighter->GetPlayerIsOwner()) return;
    Root->Hited(its);
    fighter->ReceiveHit(collider_boxCollider.Get(), its.collider_boxCollider.Get(), nullptr, hit,
                        Root->WhereItComesFrom(), /*forceHitSuccess=*/false, /*blockRPC=*/false);
}

void MovingObstaclesInfo::StrikeContainer(ItemColliderInfo& its) {
    // Containers are the only items it strikes, and here no ownership is asked for.
    if (its.enum_type != ItemColliderInfo::COLLIDER_TYPE::CONTAINER) return;
    const Vector2 ground = Root->v2_groundReference;
    if (ItemContainer* container = its.ContainerInReach(ground, hit.get()))
        container->ReceiveHit(ground, collider_boxCollider.Get(), Root->GetSprite(), hit.get(),
                              /*forceBreak=*/true,
                              /*blockRpc=*/false);
}
