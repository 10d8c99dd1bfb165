// Which blows reach the giant's head and hands, and what they do to him.
#include "bosses/giant/BigBossController.h"

// ---- Reach

static constexpr float GIANT_LOWER_LANE = -15;

// An attack with its own lane brings its own limit, and all others get -15.
static float LowerLaneOf(const AttackInfo& attack) {
    const auto configuration = attack.GetAttackConfigurations();
    return configuration->b_enableCustomLane ? configuration->f_lowerLane : GIANT_LOWER_LANE;
}

// A part is so large that its lane has no far side.
bool BigBossController::IsReachedAt(const SceneObject* hand, float lowerLane, const AttackInfo& attack,
                                    bool friendlyFire, bool isEnemy, Vector2 otherGround) {
    // A missing or inactive hand falls back on the depth of his own ground, which is also how the
    // head is measured.
    const float depth = hand && hand->IsActiveSelf() ? hand->Position().y : v2_groundReference.y;
    // With a hand at depth 40 and a limit of -15, the attacker's ground must lie above 25. The
    // base check is then given the giant's own ground, so the attacker's depth is weighed only
    // here.
    return otherGround.y > depth + lowerLane &&
           StageBoss::GenericHitConfirmation(attack, friendlyFire, isEnemy, v2_groundReference);
}

bool BigBossController::CheckLeftHandConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                                  Vector2 otherGround) {
    return IsReachedAt(go_leftHandGroundRef.Get(), LowerLaneOf(attack), attack, friendlyFire, isEnemy,
                       otherGround);
}

bool BigBossController::CheckRightHandConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                                   Vector2 otherGround) {
    return IsReachedAt(go_rightHandGroundRef.Get(), LowerLaneOf(attack), attack, friendlyFire, isEnemy,
                       otherGround);
}

// With no hand to measure from, the head lies at his own depth. It keeps the fixed lane even for
// an attack that has a custom one.
bool BigBossController::CheckHeadConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                              Vector2 otherGround) {
    return IsReachedAt(nullptr, GIANT_LOWER_LANE, attack, friendlyFire, isEnemy, otherGround);
}

// Attackers ask this before they say which part they have touched.
bool BigBossController::GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                               Vector2 otherGround) {
    return CheckLeftHandConfirmation(attack, friendlyFire, isEnemy, otherGround) ||
           CheckRightHandConfirmation(attack, friendlyFire, isEnemy, otherGround) ||
           CheckHeadConfirmation(attack, friendlyFire, isEnemy, otherGround);
}

// Empty means that this box took no blow. The box decides which part's reach is tested. A head, or
// a hand in IDLE or WALK, then yields only to a jump attack made in person, and a hand in other
// states takes the ordinary path.
std::optional<bool> BigBossController::ReceiveHitOnBox(TriggerBox* strikingBox, PlayerColliderInfo& struckBox,
                                                       PlayerController& hitMe, const Attack& attack,
                                                       Vector3 damageOrigin, bool byProjectile) {
    const auto* box = dynamic_cast<const BigBossColliderInfo*>(&struckBox);
    if (!box) return std::nullopt;
    HitLeftArm(box->b_leftHand);
    const auto check = box->b_head       ? &BigBossController::CheckHeadConfirmation
                       : box->b_leftHand ? &BigBossController::CheckLeftHandConfirmation
                                         : &BigBossController::CheckRightHandConfirmation;
    if (!(this->*check)(*attack, hitMe.b_friendlyFire, hitMe.b_isEnemy, hitMe.v2_groundReference))
        return std::nullopt;

    if (!box->b_head && !IsIn(IDLE, WALK))
        return StageBoss::ReceiveHitOnBox(strikingBox, struckBox, hitMe, attack, damageOrigin, byProjectile);
    if (byProjectile || !attack->IsJumpAttack()) return std::nullopt;
    return ReceiveHitFake(strikingBox, box->collider_boxCollider.Get(), &hitMe, attack, damageOrigin,
                          box->b_head,
                          /*blockRPC=*/false);
}

// ---- Damage

bool BigBossController::ReceiveHitFake(TriggerBox* myCollider, TriggerBox* otherCollider,
                                       PlayerController* hitMe, const Attack& attack, Vector3 damageOrigin,
                                       bool head, bool blockRPC) {
    // TakeBlow, DamageFactor and ShowPain read landing_ while ReceiveHit runs. It must be put back
    // afterwards, or the next ordinary blow would count as one from a jump.
    landing_ = head ? Landing::OnHisHead : Landing::FromAJump;
    const bool isTaken = ReceiveHit(myCollider, otherCollider, hitMe, attack, damageOrigin,
                                    /*forceHitSuccess=*/false, blockRPC);
    landing_ = Landing::FromTheGround;
    return isTaken;
}

// Only the owner's machine takes life away, while the pain is shown wherever this runs. A blow of
// 20 with a factor of 0.5 costs him 10.
bool BigBossController::TakeBlow(const Blow& blow) {
    const bool isFromAJump = landing_ != Landing::FromTheGround;
    const float damage = blow.configuration.f_damage * DamageFactor();
    if (GetPlayerIsOwner()) {
        f_currentLife -= damage;
        // This sum counts only blows from the ground: to either hand during SPECIAL, but only to
        // the right one during JOKENPO. UnleashSpecial sets it back to zero.
        if (!isFromAJump && (IsIn(SPECIAL) || (IsIn(JOKENPO) && !b_hitInLeftArm)))
            f_currentDamageToPunchCancel += damage;
    }
    ShowPain();
    // The last three values arrive as leftArmHit, headHit and fakeHit, so their order must match
    // RPCBigBossReceiveHit. From them a copy sets landing_ again before it hears the hit.
    TellHit("RPCBigBossReceiveHit", blow, blow.forced, b_hitInLeftArm, landing_ == Landing::OnHisHead,
            isFromAJump);
    return true;
}

// The order of the tests matters. A landing from a jump is settled first, so it hurts him even in
// IDLE, where a blow from the ground does nothing. A grab or a special gives the fingers' factor
// for both hands, and a double punch the arm's for both. In what remains, the left hand counts as
// arm and the right as fingers.
float BigBossController::DamageFactor() const {
    const float fingers = Tuning().f_damageFactorInFingers, arm = Tuning().f_damageFactorInArm;
    if (landing_ != Landing::FromTheGround || IsIn(GRAB, GRAB_RECOVERY, SPECIAL)) return fingers;
    if (IsIn(IDLE, WALK, HIDE, INTRO)) return 0;
    const bool isDoublePunch = Does(Act::PUNCH_DOUBLE) || IsIn(PUNCH_DOUBLE_LOOP, PUNCH_DOUBLE_RECOVERY);
    return isDoublePunch || b_hitInLeftArm ? arm : fingers;
}

// The head goes before the hands in the choice of blink and of part, but the side of the jolt
// follows b_hitInLeftArm alone: 7 degrees for the left, -7 otherwise.
void BigBossController::ShowPain() {
    constexpr float JOLT = 7;  // degrees
    const bool isHead = landing_ == Landing::OnHisHead;
    const Ref<ChangeHitColor>& blink = isHead           ? hitColor_headArm
                                       : b_hitInLeftArm ? hitColor_leftArm
                                                        : hitColor_rightArm;
    if (blink) blink->ReceiveHit();
    (isHead ? head_ : b_hitInLeftArm ? leftHand_ : rightHand_).behind.z = b_hitInLeftArm ? JOLT : -JOLT;

    // Blows from the ground make no sound in these states. During a grab they still cost life,
    // since DamageFactor isn't zero there.
    const bool isSilent =
        landing_ == Landing::FromTheGround && IsIn(IDLE, WALK, HIDE, INTRO, GRAB, GRAB_RECOVERY);
    if (!isSilent) PlayAudio(isHead ? BOSS_SFX::RECEIVE_DAMAGE_HARD : BOSS_SFX::RECEIVE_DAMAGE_FINGERS);
}
