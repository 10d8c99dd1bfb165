// Where Baron Gantry goes on the floor, and what he strikes with.
#include "bosses/baron/BossController.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

DESCRIBE_RECORD(BossSetup, v2_walkingSpeed, v2_inAirSpeed, f_timeToAuthorizePunch,
                f_timeToAuthorizePunchInArea, f_timeToAuthorizePunchAfterMiss,
                f_timeToAuthorizeAirCounterAttack, f_timeToAuthorizeAreaAttack, f_timeToAuthorizeAxeAttack,
                f_timeToCancelBlock, i_minHitsToBlock, i_maxHitsToBlock, i_minHitsInBlockToMakeAreaAttack,
                i_maxHitsInBlockToMakeAreaAttack, f_jumpPower, i_bounceJumps, i_stopMovimentationWithXBounces,
                f_coefficientOfRestitution, i_maxHitsInGrab, f_damageFactor, f_damageFactorInAttack,
                f_damageFactorInDefence, f_rechargePercentage, f_minLife, list_enemiesLanes,
                waveConfig_Config)
DESCRIBE(BossController, WalkingBoss,
         FIELDS(setups, attackInfo_punch1, attackInfo_punch2, attackInfo_areaAttack, attackInfo_jumpAttack,
                attackInfo_grabAttack, attackInfo_grabThrow, attackInfo_throwFireAxe, attackInfo_throwIceAxe,
                attackInfo_throwEarthAxe, attackInfo_throwThunderAxe, aabb_punch, aabb_airCounter,
                aabb_areaAttack, aabb_throwAxe, v2_alignMargin, v2_walkBackMargin, i_totalActionsToChange,
                f_gravity, f_highLifeMeter, f_normalLifeMeter, go_table, go_airSpot, go_airLimit,
                v2_jumpOnTheTableVelocity, v2_minJumpOnTheTableVelocity, f_rechargeVelocity),
         METHODS(RPCBossTurnOn, RPCBossMakeAction, RPCBossReceiveHit, RPCBossDeath, RPCBossGrabPlayer,
                 RPCBossBreakGrab))

void BossController::CheckContent(Reading& reading) const {
    CheckAttacks(reading,
                 {&attackInfo_punch1, &attackInfo_punch2, &attackInfo_areaAttack, &attackInfo_jumpAttack,
                  &attackInfo_grabAttack, &attackInfo_grabThrow, &attackInfo_throwFireAxe,
                  &attackInfo_throwIceAxe, &attackInfo_throwEarthAxe, &attackInfo_throwThunderAxe});
    // Only the last phase matters, since he is kept alive in those before it. A lane counts when
    // it lies below f_rechargePercentage and not below f_minLife: with 50 and 10 a lane at 30 is
    // reached, while 50 and 5 are not. Without a least life no lane is needed.
    for (const auto& phases : setups.byDifficulty) {
        const BossSetup& last = phases.back();
        auto isReached = [&](float lane) {
            return lane < last.f_rechargePercentage && lane >= last.f_minLife;
        };
        if (last.f_minLife > 0 && std::ranges::none_of(last.list_enemiesLanes, isReached))
            reading.Mistake("he can't die without a lane in his last phase");
    }
}

void BossController::BeginBattle() {
    const BossSetup& setup = Tuning();
    const std::vector<float>& lanes = setup.list_enemiesLanes;
    // The whole record is replaced, so counters that aren't named here go back to their defaults.
    // Without lanes the index is -1 and the next lane is NO_LANE, and lanes.front() isn't touched.
    counters = {.i_currentActionsToChange = i_totalActionsToChange,
                .i_currentLifeLaneToCallEnemies = lanes.empty() ? -1 : 0,
                .i_currentHitsToBlock = Random::Range(setup.i_minHitsToBlock, setup.i_maxHitsToBlock),
                .f_currentTimeToAuthorizePunch = setup.f_timeToAuthorizePunch,
                .f_currentTimeToAuthorizePunchInArea = setup.f_timeToAuthorizePunchInArea,
                .f_currentTimeToAuthorizeAirCounterAttack = setup.f_timeToAuthorizeAirCounterAttack,
                .f_currentTimeToAuthorizeAreaAttack = setup.f_timeToAuthorizeAreaAttack,
                .f_currentTimeToAuthorizeAxeAttack = setup.f_timeToAuthorizeAxeAttack,
                .f_currentTimeToCancelBlock = setup.f_timeToCancelBlock,
                .f_nextLaneForCallEnemies = lanes.empty() ? BaronCounters::NO_LANE : lanes.front()};
    TellAsOwner("RPCBossTurnOn");
}

void BossController::Reset() {
    // A death under way isn't interrupted by a reset.
    if (IsDying()) return;
    BreakOff();
    phase_ = BossPhase::Basic;
    b_recharge = false;
    BossOf::Reset();
}

void BossController::Processors() {
    GrabProcessor();
    WalkingBoss::Processors();
}

// Whatever he was at.
void BossController::BreakOff() {
    // Reset, Stagger and MakeBlock call this before they bring in a new state. The grab is let go
    // first, and the recharge sound is looked for while the action is still there, ahead of
    // DropAttack.
    BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    if (Does(Act::RECHARGE_LOOP)) sounds.StopAudio(VOICE);
    DropAttack();
    push.StopForcedMovimentation();
    b_prepareJumpState = false;
}

// ---- Where he goes

static bool IsCharging(const PlayerController& player) {
    // The attack pointer may be null, so it is tested before its type is read. Other attacks than
    // these three kinds don't make him evade.
    return player.b_attackInAction && player.attackInfo_currentAttack &&
           IsOneOf(player.attackInfo_currentAttack->enum_attackType, ATTACK_TYPE::SPECIAL_AREA,
                   ATTACK_TYPE::BLITZ_PUNCH, ATTACK_TYPE::BLITZ_KICK);
}

void BossController::InputProcessor() {
    // The stick is cleared before any early return, so no direction stays held through an attack
    // or on the table.
    input_boss->ResetAll();
    if (b_attackInAction || IsIn(ON_TABLE)) return;
    // The target is renewed even while he staggers or blocks; the test of his state comes only
    // afterwards.
    FindTarget();
    if (!controller_target) return;
    const Vector2 place = controller_target->v2_groundReference;
    if (!IsIn(IDLE, WALK)) return;
    // Getting out of the way of a charge comes before backing off, and both before the approach.
    if (IsCharging(*controller_target))
        Evade(place);
    else if (b_inWalkBack)
        BackAwayFrom(place, v2_walkBackMargin.x);
    else
        WalkTowards(place, v2_alignMargin);
}

// When his target is down, or has had its share, and there is no other, he steps back.
void BossController::FindTarget() {
    if (controller_target && !controller_target->Host().IsActive()) controller_target = nullptr;
    // Backing off is decided afresh in each call, so it ends as soon as its reason is gone.
    b_inWalkBack = false;
    const bool wantsAnother =
        !controller_target || IsDown(*controller_target) || counters.i_currentActionsToChange <= 0;
    if (!wantsAnother || !GetStageController()) return;
    // The count is filled up even if nobody else is found. A sole target whose share is used up is
    // therefore backed away from in this call, and the next one finds a full count. If it is down,
    // the search and the backing off repeat with each call.
    counters.i_currentActionsToChange = i_totalActionsToChange;
    NormalPlayerController* nearest = GetStageController()->GetValidClosestPlayer(v2_groundReference);
    if (nearest && controller_target != nearest)
        controller_target = nearest;
    else
        b_inWalkBack = bool(controller_target);
}

void BossController::Evade(Vector2 danger) {
    const Vector2 way = danger - v2_groundReference;
    // Set here too, so that the walk is shown backwards while he evades.
    b_inWalkBack = true;
    // He keeps facing the danger; at the very same x he stays turned as he was.
    if (way.x != 0) b_right = way.x > 0;
    // Far enough away in depth he holds no direction and just waits.
    if (std::abs(way.y) >= v2_walkBackMargin.y) return;
    BackAwayFrom(danger, v2_walkBackMargin.x);
    // He steps away in depth as well: at y = 10 with the danger at 12, way.y is 2 and he holds
    // down. At equal y neither is held, and he only backs off along x.
    input_boss->GetDummyInput().DownDown(way.y > 0);
    input_boss->GetDummyInput().UpDown(way.y < 0);
}

// ---- What he strikes with

void BossController::AttackProcessor() {
    if (!IsIn(IDLE, WALK, JUMP, RECEIVE_DAMAGE, BLOCK) || b_attackInAction || IsLeaping()) return;
    if (IsIn(BLOCK)) {
        // The time of the block runs down on every machine, but only the owner ends it, and only
        // on the ground.
        if (CountDown(counters.f_currentTimeToCancelBlock) && GetPlayerIsOwner() && !b_inAir) CancelBlock();
        return;
    }
    // From here on the owner alone decides; the other machines are told through RPCBossMakeAction.
    if (!GetPlayerIsOwner()) return;
    // These run even while he staggers, though MakeAttack refuses to strike then.
    // f_currentTimeToAuthorizePunchInArea is left out because ChooseAttack runs it down under its
    // own conditions.
    for (float* timer :
         {&counters.f_currentTimeToAuthorizeAreaAttack, &counters.f_currentTimeToAuthorizeAirCounterAttack,
          &counters.f_currentTimeToAuthorizePunch, &counters.f_currentTimeToAuthorizeAxeAttack})
        CountDown(*timer);
    bool side = false;
    const Act action = ChooseAttack(side);
    // Act::NONE goes this way too: AttackOf gives an empty attack for it, and StartAttack has to
    // refuse that.
    MakeAndTell(action, side);
}

// Tests each kind of attack first and then picks by rank: area attack, punch, axe, air counter.
// All tests run before the choice, so the punch's waiting time goes on even when something else
// wins.
BaronAction BossController::ChooseAttack(bool& side) {
    auto isInLane = [this](const NormalPlayerController& player) {
        return IsInLane(player, v2_alignMargin.y);
    };
    auto finds = [&](const auto& test) { return FindPlayer(test, side); };
    using Player = const NormalPlayerController&;
    auto isNear = [&](Player player) { return IsInside(aabb_punch, player) && isInLane(player); };
    auto isFar = [&](Player player) { return IsInside(aabb_throwAxe, player) && isInLane(player); };
    auto jumps = [&](Player player) {
        return player.b_inAir && !player.IsIn(::PLAYER_STATE::RECEIVE_DAMAGE) &&
               IsInside(aabb_airCounter, player) && isInLane(player);
    };

    // CountDown stands last, so this time runs only while the punch is ready, he is on the ground
    // and somebody is near. It pauses when they leave and doesn't start over: with 0.5 set, two
    // stays of 0.25 are enough.
    const bool punches = counters.f_currentTimeToAuthorizePunch == 0 && !b_inAir && finds(isNear) &&
                         CountDown(counters.f_currentTimeToAuthorizePunchInArea);
    // The searches below can write side again, so the punch keeps its own.
    const bool punchSide = side;
    const bool throws = counters.f_currentTimeToAuthorizeAxeAttack == 0 && !b_inAir && finds(isFar);
    const bool answersJump = counters.f_currentTimeToAuthorizeAirCounterAttack == 0 && finds(jumps);
    if (counters.f_currentTimeToAuthorizeAreaAttack == 0 && IsSurrounded(side)) return Act::AREA_ATTACK;
    if (punches) {
        side = punchSide;
        return b_firstPunchHit ? Act::PUNCH_2 : Act::PUNCH_1;
    }
    constexpr Act AXES[] = {Act::AXE_FIRE, Act::AXE_ICE, Act::AXE_THUNDER, Act::AXE_EARTH};
    if (throws) return Random::OneOf(AXES);
    return answersJump ? Act::AIR_COUNTER : Act::NONE;
}

// Who stands at his very x counts on the side that he looked at last.
bool BossController::IsSurrounded(bool& side) {
    struct {
        bool last, left = false, right = false;
    } sides{side};
    // The test collects and always answers false, so the search doesn't stop at a first match and
    // goes on through the players. One at 30 to his left and one at 20 to his right set both
    // flags; two on the same side set only one.
    FindPlayer([&](const NormalPlayerController& player) {
        if (!IsInside(aabb_areaAttack, player)) return false;
        const float way = player.v2_groundReference.x - v2_groundReference.x;
        if (way != 0) sides.last = way > 0;
        (sides.last ? sides.right : sides.left) = true;
        return false;
    });
    // side is changed only when he is surrounded, so a failed test leaves the caller's value as it
    // was.
    if (sides.left && sides.right) side = sides.last;
    return sides.left && sides.right;
}

// Others are told only of an action that has really begun here, along with where he stood, so that
// a refused one never reaches them.
bool BossController::MakeAndTell(Act action, bool side, bool minLife) {
    if (!MakeAction(action, side)) return false;
    TellAsOwner("RPCBossMakeAction", int(action), side, v2_groundReference, GetTransformPosition(), minLife);
    return true;
}

bool BossController::MakeAction(Act action, bool side) {
    if (!IsFighting()) return false;
    switch (action) {
        // What belongs to the table goes by its own rules; everything else, jump attack included,
        // passes the checks in MakeAttack.
        case Act::JUMP_ON_THE_TABLE_START:
            Crouch();
            return true;
        case Act::RECHARGE_START:
            // The phase changes before the state is entered, so the recharge already belongs to
            // the new one.
            BeginNextPhase();
            return Enter(ON_TABLE, action);
        case Act::RECHARGE_LOOP:
        case Act::RECHARGE_END:
            return Enter(ON_TABLE, action);
        case Act::CALL_ENEMIES:
            RingForStaff();
            return Enter(ON_TABLE, action);
        default:
            return MakeAttack(action, side);
    }
}

const StageBoss::Attack& BossController::AttackOf(Act action) const {
    // Static, because a reference to it is returned and has to outlive the call.
    static const Attack none;
    // The pairs hold references to the members, so the result stays valid after this table is
    // gone. The air counter shares the data of the area attack.
    const std::pair<Act, const Attack&> attacks[] = {
        {Act::PUNCH_1, attackInfo_punch1},          {Act::PUNCH_2, attackInfo_punch2},
        {Act::AREA_ATTACK, attackInfo_areaAttack},  {Act::AIR_COUNTER, attackInfo_areaAttack},
        {Act::GRAB_ATTACK, attackInfo_grabAttack},  {Act::GRAB_THROW, attackInfo_grabThrow},
        {Act::AXE_FIRE, attackInfo_throwFireAxe},   {Act::AXE_ICE, attackInfo_throwIceAxe},
        {Act::AXE_EARTH, attackInfo_throwEarthAxe}, {Act::AXE_THUNDER, attackInfo_throwThunderAxe},
        {Act::JUMP_ATTACK, attackInfo_jumpAttack}};
    for (const auto& [kind, attack] : attacks)
        if (kind == action) return attack;
    return none;
}

bool BossController::MakeAttack(Act action, bool side) {
    // StartAttack stands last, so it isn't begun when an earlier test refuses. His side and flags
    // change only after it has agreed.
    if (IsIn(RECEIVE_DAMAGE) || b_attackInAction || IsLeaping() || !StartAttack(AttackOf(action)))
        return false;
    b_right = side;
    b_authorizeHit = false;
    if (action == Act::JUMP_ATTACK) {
        JumpOffTable();
        return Enter(JUMP, action);
    }
    if (IsOneOf(action, Act::GRAB_ATTACK, Act::GRAB_THROW)) {
        // The throw counts as well as the blows; AttackCompleted compares this with
        // i_maxHitsInGrab.
        ++i_currentHitsInGrab;
        return Enter(GRAB, action);
    }
    if (IsOneOf(action, Act::PUNCH_1, Act::PUNCH_2)) b_firstPunchHit = false;
    if (action == Act::AIR_COUNTER)
        counters.f_currentTimeToAuthorizeAirCounterAttack = Tuning().f_timeToAuthorizeAirCounterAttack;
    // PUNCH_2 belongs to the punch before it and costs no second action. Jump and grab attacks
    // have returned above, so they don't use up the target's share either.
    if (action != Act::PUNCH_2) --counters.i_currentActionsToChange;
    return Enter(ATTACK, action);
}

// ---- What follows from a clip's end

void BossController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    // What follows reads Tuning(), so without a setup a clip's end is ignored.
    if (!HasSetup()) return;
    // The crouch before a leap is asked about first. JUMP_ATTACK is left out below because its end
    // is the last landing, not a clip's.
    if (b_prepareJumpState)
        Leap();
    else if (b_attackInAction && !Does(Act::JUMP_ATTACK))
        AttackCompleted();
    else if (IsIn(ON_TABLE) && !IsDying())
        TableClipCompleted();
}

void BossController::AttackCompleted() {
    // Read before DropAttack, as everything below depends on which attack has just ended.
    const Act action = GetCurrentAction();
    const BossSetup& setup = Tuning();
    DropAttack();
    PlayMissSound();
    if (action == Act::GRAB_ATTACK && controller_playerCapturedByMe) {
        // From a count of 0 and with a maximum of 3, three grab attacks follow one another,
        // counted 1, 2 and 3, and then comes the throw. Nothing is told here, and this isn't
        // limited to the owner.
        MakeAttack(i_currentHitsInGrab < setup.i_maxHitsInGrab ? Act::GRAB_ATTACK : Act::GRAB_THROW, b_right);
        return;
    }
    Enter(IDLE);
    if (IsOneOf(action, Act::PUNCH_1, Act::PUNCH_2, Act::GRAB_ATTACK))
        ArmPunch();
    else if (IsOneOf(action, Act::AREA_ATTACK, Act::GRAB_THROW))
        counters.f_currentTimeToAuthorizeAreaAttack = setup.f_timeToAuthorizeAreaAttack;
    else if (action == Act::AIR_COUNTER)
        counters.f_currentTimeToAuthorizeAreaAttack = setup.f_timeToAuthorizeAirCounterAttack;
    else
        counters.f_currentTimeToAuthorizeAxeAttack = setup.f_timeToAuthorizeAxeAttack;

    // The second punch follows at once, without waiting for ArmPunch's times, unless the target is
    // stunned or in DEAD_TIME. DropAttack has to come before it, since MakeAttack refuses while an
    // attack is under way.
    const bool isTargetUp =
        controller_target && !controller_target->IsIn(::PLAYER_STATE::STUN, ::PLAYER_STATE::DEAD_TIME);
    if (action == Act::PUNCH_1 && GetPlayerIsOwner() && isTargetUp) MakeAndTell(Act::PUNCH_2, b_right);
}

// Every other time he strikes the moment that somebody is within reach.
void BossController::ArmPunch() {
    counters.f_currentTimeToAuthorizePunch = Tuning().f_timeToAuthorizePunch;
    // Zero takes away only the wait within reach; the time set above still has to run out first.
    counters.f_currentTimeToAuthorizePunchInArea =
        Random::Value() < 0.5f ? 0 : Tuning().f_timeToAuthorizePunchInArea;
}
