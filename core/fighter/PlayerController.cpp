#include "core/fighter/PlayerController.h"

#include "core/animation/PlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "core/projectile/EnergyBall.h"
#include "engine/object/Read.h"
#include "engine/service/NetView.h"
#include "stage/StageController.h"

DESCRIBE(PlayerController, DynamicObject,
         FIELDS(f_maxLife, f_maxStun, f_maxSpecial, b_isEnemy, i_deahtPoints, b_initialOrientationIsRight,
                list_colliders, list_hitSparks, list_energyBalls, go_grabPivo, go_capturedPivo,
                collectionData_playerSprites, str_grabPositionSpriteNameInCollection,
                str_capturedPositionSpriteNameInCollection, sounds, i_maxActionsCache),
         METHODS())

constexpr int SPARK_ABOVE_FIGHTER = 5;  // in drawing order

void PlayerController::Created() {
    animation_playerAnimation = Get<PlayerAnimation>();
    pv_netView = Get<NetView>();
    for (const Ref<PlayerColliderInfo>& box : list_colliders)
        if (box) box->playerController_player = this;
    for (const Ref<SpriteAnimator>& spark : list_hitSparks) {
        if (!spark) continue;
        spark->Host().SetActive(false);
        spark->CLIP_COMPLETED.Add(
            *this, [this](SpriteAnimator& done, const SheetClip&) { HitSparkAnimationCompleted(done); });
    }
}

void PlayerController::SetStageController(StageController* stage) { stageController_stageController = stage; }
StageController* PlayerController::GetStageController() { return stageController_stageController.Get(); }

bool PlayerController::GetPlayerIsOwner() const { return !pv_netView || pv_netView->IsMine(); }

void PlayerController::SetCapturedState(CAPTURED_STATE state, bool breakGrab) {
    enum_capturedState = state;
    if (breakGrab) return;
    AnimationProcessor();
    AdjustCollidersAndPivos();
}

bool PlayerController::CheckObjectInLane(Vector2 objectPosition, float min, float max,
                                         bool otherReference) const {
    float difference = objectPosition.y - v2_groundReference.y;
    if (otherReference) difference = -difference;
    return min < difference && difference < max;
}

bool PlayerController::IsInReachOf(const AttackInfo& attackInfo, bool friendlyFire, bool isEnemy,
                                   Vector2 otherGroundReference) {
    const Lane lane = attackInfo.GetLane();
    if (!CheckObjectInLane(otherGroundReference, lane.lower, lane.upper, /*otherReference=*/true))
        return false;
    if (attackInfo.GetIgnoreDamageForMultiHit(this) || (isEnemy == b_isEnemy && !friendlyFire)) return false;

    const auto attack = attackInfo.GetAttackConfigurations();
    const float height = GetTransformPosition().y - v2_groundReference.y;
    if (attack->b_heightDamage &&
        (attack->f_height >= 0 ? b_inAir && height > attack->f_height : height < -attack->f_height))
        return false;
    return !Withstands(attackInfo, otherGroundReference);
}

bool PlayerController::Withstands(const AttackInfo& attackInfo, Vector2 otherGroundReference) const {
    const Attack& own = attackInfo_currentAttack;
    if (!b_attackInAction || !own) return false;
    const bool isAhead = (otherGroundReference.x > v2_groundReference.x) == b_right;
    const bool goesAllRound = own->enum_attackType == ATTACK_TYPE::SPECIAL_AREA;
    return (isAhead || goesAllRound) &&
           attackInfo.GetAttackConfigurations()->i_attack < own->GetAttackConfigurations()->i_defense;
}

void PlayerController::RegisterShakeCam() {
    if (StageController* stage = GetStageController()) stage->RegisterInShakeCam(*this);
}

void PlayerController::AddPoints(int points) {
    if (GetPlayerIsOwner()) POINTS(points);
}

std::optional<bool> PlayerController::ReceiveHitOnBox(TriggerBox* strikingBox, PlayerColliderInfo& struckBox,
                                                      PlayerController& hitMe, const Attack& attack,
                                                      Vector3 damageOrigin, bool /*byProjectile*/) {
    return ReceiveHit(strikingBox, struckBox.collider_boxCollider.Get(), &hitMe, attack, damageOrigin,
                      /*forceHitSuccess=*/false,
                      /*blockRPC=*/false);
}

// ---- Actions

static void AddAction(std::vector<ActionStruct>& list, const ActionStruct& action, int most) {
    list.push_back(action);
    if (list.size() > size_t(most)) list.erase(list.begin());
}

void PlayerController::AddGeneratedAction(const ActionStruct& action) {
    AddAction(list_generatedPlayerActions, action, i_maxActionsCache);
}

void PlayerController::AddActionForExecution(const ActionStruct& action) {
    AddAction(list_actionsForExecution, action, i_maxActionsCache);
}

// ---- Sparks

static Vector2 CentreOf(const TriggerBox& box) { return Vector2(box.Position()) + box.centre; }

static const PlayerController* StrikerWith(const TriggerBox& box) {
    const auto* its = box.Get<PlayerColliderInfo>();
    const PlayerController* fighter = its ? its->playerController_player.Get() : nullptr;
    return fighter && its->enum_colliderType == COLLIDER_TYPE::HIT && fighter->placeOfBlow ? fighter
                                                                                           : nullptr;
}

// At the fist, if it got that far: its box reaches back to where it came from. But never far beyond who is
// struck. Without a fist, in the middle of what they share.
Vector2 PlayerController::GetPointOfContact(const TriggerBox* a, const TriggerBox* b) {
    if (!a || !b) return {};
    const Rect one = a->InWorld().bounds, other = b->InWorld().bounds;
    const Vector2 least{std::max(one.left, other.left), std::max(one.bottom, other.bottom)},
        most{std::min(one.right, other.right), std::min(one.top, other.top)};
    const PlayerController *ofA = StrikerWith(*a), *striker = ofA ? ofA : StrikerWith(*b);
    if (!striker) return (least + most) / 2;
    const Vector2 fist = striker->GetTransformPosition() + *striker->placeOfBlow;
    constexpr float BEYOND = 20;
    return {striker->placeOfBlow->x > 0 ? std::max(least.x, std::min(fist.x, most.x + BEYOND))
                                        : std::min(most.x, std::max(fist.x, least.x - BEYOND)),
            std::max(least.y, std::min(fist.y, most.y))};
}

Sprite* PlayerController::GetStrikingSprite() const {
    return animation_playerAnimation ? animation_playerAnimation->spr_base.Get() : nullptr;
}

int PlayerController::SparkOrder(Sprite* spr) const {
    int order = 0;
    if (Sprite* own = animation_playerAnimation ? animation_playerAnimation->spr_base.Get() : nullptr)
        order = own->order + SPARK_ABOVE_FIGHTER;
    return spr ? std::max(order, spr->order + SPARK_ABOVE_FIGHTER) : order;
}

Vector2 PlayerController::ShowHitSpark(TriggerBox* colliderA, TriggerBox* colliderB, Sprite* spr) {
    if (!colliderA && !colliderB) return {};
    Vector2 place = GetPointOfContact(colliderA, colliderB);
    if (place == Vector2{}) place = CentreOf(colliderB ? *colliderB : *colliderA);
    if (GetStageController()) {
        ShowHitSpark(place, spr);
    } else if (SpriteAnimator* spark = list_hitSparks.empty() ? nullptr : list_hitSparks.front().Get()) {
        spark->Host().SetActive(true);
        spark->Host().SetParent(nullptr);
        spark->SetPosition(place);
        if (spark->GetSprite()) spark->GetSprite()->order = SparkOrder(spr);
        if (spark->CurrentClip()) spark->Play(spark->CurrentClip()->name);
    }
    return place;
}

void PlayerController::ShowHitSpark(Vector2 posi, Sprite* spr) {
    if (StageController* stage = GetStageController()) stage->ShowSpark(posi, SparkOrder(spr));
}

void PlayerController::ShowHitSparkFake(Vector2 posi, PlayerController* hitMe) {
    if (posi != Vector2{}) ShowHitSpark(posi, hitMe ? hitMe->GetStrikingSprite() : nullptr);
}

void PlayerController::HideHitSpark(SpriteAnimator& spark) {
    spark.Host().SetActive(false);
    spark.Host().SetParent(&Host());
}

// ---- Projectiles

EnergyBall* PlayerController::GetEnergyBall(int id) const {
    return size_t(id) < list_energyBalls.size() ? list_energyBalls[size_t(id)].Get() : nullptr;
}

int PlayerController::GetIdFromEnergyBall(const EnergyBall* ball) const {
    auto found = std::find(list_energyBalls.begin(), list_energyBalls.end(), ball);
    return ball && found != list_energyBalls.end() ? int(found - list_energyBalls.begin()) : -1;
}

void PlayerController::LaunchEnergyBall(EnergyBall& ball, Vector2 place, bool sendToBack, bool recycle) {
    if (ball.b_enabled) ball.DisableEnergyBall();
    ball.SetTransformPosition(place);
    ball.Setup(this, GetStrikingSprite(), sendToBack);
    ball.EnableEnergyBall(recycle);
}

void PlayerController::TakeEnergyBall(EnergyBall* ball) {
    if (!ball) return;
    ball->DisableEnergyBall();
    ball->Host().SetParent(&Host());
    ball->Host().SetLocalPosition({});
    if (GetIdFromEnergyBall(ball) < 0) list_energyBalls.push_back(ball);
}
