// What Captain Suds decides.
#include "bosses/hardokko/HardOkkoController.h"

#include "bosses/hardokko/ExplosiveBarrel.h"
#include "bosses/hardokko/HardOkkoAnimation.h"
#include "engine/math/Random.h"

DESCRIBE_RECORD(HardOkkoSetup, f_velocity, i_minSpots, i_maxSpots, f_stayTimeToStartThrowBarrels,
                f_stayTimeAfterThrowBarrels, f_stayTimeToStartBath, f_stayTimeAfterBath,
                f_stayTimeAfterAreaAttackInNomalHits, i_minBarrels, i_maxBarrels, i_maxHitsToStun,
                f_timeToRecoveryFromStun, f_damageFactor, f_damageFactorOutOfStun, waveConfig_Config)
DESCRIBE(HardOkkoController, StageBoss,
         FIELDS(setups, list_hitWithGlasses, list_hit, list_spots, go_startSpot, attackInfo_starAttack,
                attackInfo_areaAttackWithGlasses, attackInfo_areaAttack, attackInfo_throwBarrelsFirst,
                attackInfo_throwBarrelsOthers, list_explosiveBarrels, collider_playerBarrelArea,
                collider_bigBarrelArea, f_pbTime),
         METHODS(RPCHardOkkoTurnOn, RPCHardOkkoStartWalk, RPCHardOkkoMakeAction, RPCHardOkkoBathingPreparing,
                 RPCHardOkkoStunStart, RPCHardOkkoReceiveHit, RPCHardOkkoDeath))

void HardOkkoController::CheckContent(Reading& reading) const {
    CheckAttacks(reading, {&attackInfo_starAttack, &attackInfo_areaAttackWithGlasses, &attackInfo_areaAttack,
                           &attackInfo_throwBarrelsFirst, &attackInfo_throwBarrelsOthers});
    if (const auto* animation = Get<HardOkkoAnimation>())
        for (const auto* clips : {&list_hit, &list_hitWithGlasses})
            for (const std::string& clip : *clips) animation->CheckClips(reading, {clip});
}

void HardOkkoController::BeginBattle() {
    // The hits left carry over from cruise to cruise; after this, only a finished bath fills them
    // up again.
    i_currentHitsToStun = Tuning().i_maxHitsToStun;
    for (const Ref<ExplosiveBarrel>& barrel : list_explosiveBarrels)
        if (barrel) barrel->SetHardOkkoController(this);
    // With WALK and no spot chosen yet, MovimentationProcessor draws the first course.
    if (GetPlayerIsOwner()) Enter(WALK);
    TellAsOwner("RPCHardOkkoTurnOn");
}

void HardOkkoController::Reset() {
    if (IsDying()) return;
    BossOf::Reset();
    timers = {};
    // Together with the cleared spot this makes the next cruise draw a new course that opens with
    // go_startSpot.
    b_firstAttack = false;
    go_targetPosition = nullptr;
    TakeAllBarrels();
    // Needs the cleared timers above, or the stars and the stun sound would stay on.
    ShowDaze();
    ScreenColor(true);
}

void HardOkkoController::Processors() {
    AdjustCollidersAndPivos();
    LifeProcessor();
    ActionProcessor();
    MovimentationProcessor();
    // Outside these states he faces left. It has to come after the movement, which turns him, and
    // before the animation, which shows the side.
    if (!IsIn(WALK, STUN, RECEIVE_DAMAGE, DEAD_TIME)) b_right = false;
    AnimationProcessor();
    ShowDaze();
    FollowStateWithColor();
}

// Range leaves out its upper end for whole numbers, hence the 1: from 2 to 4 it is asked for 2 to
// 5 and gives 2, 3 or 4.
int HardOkkoController::Between(int least, int most) { return Random::Range(least, std::max(most, 0) + 1); }

// ---- Cruise, volley, cruise, bath

void HardOkkoController::ActionProcessor() {
    if (!GetPlayerIsOwner() || !IsIn(IDLE) || IsDeciding()) return;
    // With nothing pending, a decision has been lost on its way: he takes it again.
    if (!CountDown(timers.f_currentBossActionTime)) return;
    timers.f_currentBossActionTime = HardOkkoTimers::NOTHING_PENDING;
    // Rest clears b_startDelay and Arrive sets it. So a pause after an attack or a bath leads to a
    // new cruise, and a pause at the end of a cruise leads to a bath or a volley.
    if (!b_startDelay) {
        SelectNewSpots(/*setSpots=*/true);
        Enter(WALK);
    } else if (Does(Act::BATHING)) {
        Decide("RPCHardOkkoBathingPreparing", v2_groundReference, GetTransformPosition());
    } else {
        StartVolley();
    }
}

// Reached at the last spot of a course. With no hits left he is due for a bath, and the act stored
// with IDLE tells ActionProcessor so when the pause is over; otherwise a volley follows.
void HardOkkoController::Arrive() {
    const bool isDirty = i_currentHitsToStun <= 0;
    b_startDelay = b_firstBarrel = true;
    Enter(IDLE, isDirty ? Act::BATHING : Act::NONE);
    timers.f_currentBossActionTime =
        isDirty ? Tuning().f_stayTimeToStartBath : Tuning().f_stayTimeToStartThrowBarrels;
}

// A cruise comes after it.
void HardOkkoController::Rest(float seconds) {
    b_startDelay = false;
    Enter(IDLE);
    timers.f_currentBossActionTime = seconds;
}

void HardOkkoController::StartVolley() {
    // Lets the new volley cost him a hit again; see BreakVolley.
    b_validHitForStun = false;
    RPCSendHardOkkoMakeAction(Act::ATTACK_BARRELS, Between(Tuning().i_minBarrels, Tuning().i_maxBarrels));
}

// ---- His attacks

void HardOkkoController::MakeAreaAttack(Act type) {
    // The owner alone starts these attacks, and not while another decision is on its way.
    // Elsewhere the call does nothing, so callers needn't ask who owns him.
    const bool isFlood = IsOneOf(type, Act::ATTACK_AREA_FROM_BARRELS, Act::ATTACK_AREA_FROM_STUN,
                                 Act::ATTACK_AREA_FROM_RECOVERY);
    if (!isFlood || !GetPlayerIsOwner() || IsDeciding()) return;
    DropAttack();
    if (IsIn(IDLE, ATTACK)) Enter(IDLE);  // and no bath is pending any more
    timers.f_currentBossActionTime = HardOkkoTimers::NOTHING_PENDING;
    RPCSendHardOkkoMakeAction(type, -1);
}

void HardOkkoController::MakeAction(Act action) {
    if (b_attackInAction || !IsNamed(action) || IsOneOf(action, Act::NONE, Act::BATHING)) return;
    // No barrel is left, as when a blow has broken the volley meanwhile: he rests and throws
    // nothing.
    if (action == Act::ATTACK_BARRELS && i_currentBarrels <= 0)
        return Rest(Tuning().f_stayTimeAfterThrowBarrels);
    const Attack& attack = action == Act::ATTACK_BARRELS          ? NextThrow()
                           : action == Act::ATTACK_AREA_FROM_STUN ? attackInfo_areaAttack
                                                                  : attackInfo_areaAttackWithGlasses;
    // The state follows only when the attack has really started, so a refused one leaves him as he
    // was.
    if (StartAttack(attack)) Enter(ATTACK, action);
}

// Uses up a barrel with each call, so it may be called just once per throw. In a volley of 3, the
// first throw has its own attack and the other two share one; Arrive sets b_firstBarrel for the
// next volley.
const HardOkkoController::Attack& HardOkkoController::NextThrow() {
    const Attack& attack = b_firstBarrel ? attackInfo_throwBarrelsFirst : attackInfo_throwBarrelsOthers;
    b_firstBarrel = false;
    --i_currentBarrels;
    return attack;
}

// ---- What comes of a clip's end

void HardOkkoController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    // Asked first, because the clip that ended is then the attack's and the state is no guide to
    // it.
    if (b_attackInAction) {
        AttackCompleted();
    } else if (IsIn(STUN_INITIAL)) {
        Enter(STUN);
        // Set after entering STUN, since CountStunDown holds it at 0 in the states before. The
        // stun is thus counted from the end of the falling clip.
        timers.f_currentTimeToRecoveryFromStun = Tuning().f_timeToRecoveryFromStun;
    } else if (IsIn(RECOVERY)) {
        MakeAreaAttack(Act::ATTACK_AREA_FROM_RECOVERY);
    } else if (IsIn(BATHING_PREPARING)) {
        Enter(BATHING_RAINBOW);
    } else if (IsIn(BATHING_RAINBOW, BATHING_FULL)) {
        // Both ways into the bath end here, the quiet one by BATHING_RAINBOW and the one after a
        // stun by BATHING_FULL, and both give him his full count of hits.
        i_currentHitsToStun = Tuning().i_maxHitsToStun;
        Rest(Tuning().f_stayTimeAfterBath);
    } else if (IsIn(DEAD_TIME)) {
        DeadFinish();
    }
}

void HardOkkoController::AttackCompleted() {
    DropAttack();
    // After a stun the chain is area attack, RECOVERY, a second area attack, BATHING_FULL and a
    // rest. An area attack that answers a blow leads straight to a rest.
    if (Does(Act::ATTACK_AREA_FROM_BARRELS)) {
        Rest(Tuning().f_stayTimeAfterAreaAttackInNomalHits);
    } else if (Does(Act::ATTACK_AREA_FROM_STUN)) {
        Enter(RECOVERY);
    } else if (Does(Act::ATTACK_AREA_FROM_RECOVERY)) {
        Enter(BATHING_FULL);
    } else if (i_currentBarrels <= 0) {
        Rest(Tuning().f_stayTimeAfterThrowBarrels);
    } else {
        // Between two throws he passes through IDLE, and the next throw is sent with the number of
        // barrels still left.
        Enter(IDLE);
        RPCSendHardOkkoMakeAction(Act::ATTACK_BARRELS, i_currentBarrels);
    }
}

// ---- Pain and stun

void HardOkkoController::LifeProcessor() {
    // The stun time must not go through CountStunDown while he is in pain, as that clears it
    // outside STUN. RecoverFromPain counts it instead.
    if (IsIn(RECEIVE_DAMAGE)) {
        RecoverFromPain();
    } else {
        timers.f_currentTimeToRecoveryFromDamage = 0;
        CountStunDown();
    }
    StageBoss::LifeProcessor();
}

void HardOkkoController::RecoverFromPain() {
    // Read before the countdown, which may bring the time to 0 in this very frame.
    const bool isStunned = timers.f_currentTimeToRecoveryFromStun > 0;
    const bool isOver = CountDown(timers.f_currentTimeToRecoveryFromDamage);
    const bool wakes = isStunned && CountDown(timers.f_currentTimeToRecoveryFromStun);
    // The end of the stun time takes him back to STUN on whichever machine counts it, but the end
    // of the pain alone does so just for the owner. Pain outside a stun is answered with an area
    // attack.
    if (wakes || (isStunned && isOver && GetPlayerIsOwner())) {
        timers.f_currentTimeToRecoveryFromDamage = 0;
        Enter(STUN);
    } else if (isOver) {
        MakeAreaAttack(Act::ATTACK_AREA_FROM_BARRELS);
    }
}

void HardOkkoController::CountStunDown() {
    if (!IsIn(STUN))
        timers.f_currentTimeToRecoveryFromStun = 0;
    else if (CountDown(timers.f_currentTimeToRecoveryFromStun))
        MakeAreaAttack(Act::ATTACK_AREA_FROM_STUN);
}
