// What Gumbo decides on the ground.
#include "bosses/tatalmiro/TatalmiroController.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"

DESCRIBE_RECORD(TatalmiroSetup, v2_walkingSpeed, f_climbVelocity, f_fallingVelocity, f_timeToAuthorizeWarCry,
                f_timeToAuthorizeCyclonicAttack, f_timeToAuthorizeRodAttack, f_timeToAuthorizeAreaAttack,
                f_timeToRecoveryFromStun, f_exhaustedCyclonicTime, f_exhaustedPunchTime,
                f_exhaustedAreaAttackTime, f_getFishStunChance, v2_cyclonicVelocity, v2_cyclonicMinVelocity,
                f_cyclonicTime, f_stopCyclonicTime, f_aimingTime, v2_fishForce, i_validPunchs, f_shakeTime,
                f_damageFactor, f_damageFactorOutOfStun, f_damageFactorInExhausted, waveConfig_Config)
DESCRIBE(TatalmiroController, WalkingBoss,
         FIELDS(setups, attackInfo_areaAttack, attackInfo_punch, attackInfo_throw, attackInfo_throwStun,
                attackInfo_cyclonic, aabb_areaPunch, aabb_areaCyclonic, aabb_areaRod, v2_alignMargin,
                list_targets, v2_treeMargin, f_maxClimbHeight, fish_fish, groundDamage_stun, go_leftObject,
                go_rightObject),
         METHODS(RPCTatalmiroTurnOn, RPCTatalmiroMakeAction, RPCTatalmiroGoToTree, RPCTatalmiroClimb,
                 RPCTatalmiroReceiveHit, RPCTatalmiroDeath))

void TatalmiroController::CheckContent(Reading& reading) const {
    CheckAttacks(reading, {&attackInfo_areaAttack, &attackInfo_punch, &attackInfo_throw,
                           &attackInfo_throwStun, &attackInfo_cyclonic});
}

void TatalmiroController::BeginBattle() {
    const TatalmiroSetup& setup = Tuning();
    // These three start full, so he opens the fight with nothing but punches, which have no wait.
    timers.f_currentTimeToAuthorizeWarCry = setup.f_timeToAuthorizeWarCry;
    timers.f_currentTimeToAuthorizeRodAttack = setup.f_timeToAuthorizeRodAttack;
    timers.f_currentTimeToAuthorizeTreeAttack = setup.f_timeToAuthorizeAreaAttack;
    TellAsOwner("RPCTatalmiroTurnOn");
}

void TatalmiroController::Reset() {
    if (IsDying()) return;
    // Comes before the base's reset, since it goes by the state he is still in.
    BreakOff();
    i_punchCount = 0;
    b_goToTree = false;
    BossOf::Reset();
}

void TatalmiroController::Processors() {
    WalkingBoss::Processors();
    // Worked out anew after the processors in each frame, so it goes off by itself however the
    // attack ends.
    b_friendlyFire = b_attackInAction && Does(Act::ATTACK_CYCLONIC, Act::ATTACK_AREA);
}

// ---- Where he goes

void TatalmiroController::InputProcessor() {
    // Returns before the stick is reset, so during an attack it stays as it was.
    if (b_attackInAction) return;
    input_boss->ResetAll();
    // The tree goes before any player: on his way there he follows nobody, though he still strikes
    // at those within reach.
    if (b_goToTree) return WalkToTree();
    ChooseTarget();
    if (controller_target && !b_inWalkBack)
        WalkTowards(controller_target->v2_groundReference, v2_alignMargin);
}

// ---- What he strikes with

void TatalmiroController::AttackProcessor() {
    if (!GetPlayerIsOwner()) return;
    // These waits stand still during an attack and in the tree. The one for the tree, on the next
    // line, runs on through an attack, so he may choose a tree in the middle of a blow and set out
    // after it.
    if (!b_attackInAction && !IsIn(CLIMB, AIMING, FALLING)) CoolDown();
    if (!b_goToTree && CountDown(timers.f_currentTimeToAuthorizeTreeAttack)) SelectTree();
    if (IsIn(AIMING))
        Aim();
    else if (IsIn(IDLE, WALK))
        ChooseAttack();
}

void TatalmiroController::CoolDown() {
    CountDown(timers.f_currentTimeToAuthorizeWarCry);
    CountDown(timers.f_currentTimeToAuthorizeRodAttack);
    // The flag is raised by the war cry and ties the spin to it: the timer stays at 0 when it has
    // run out and would order a spin in every frame. It is cleared before the order, so one cry
    // gives one spin.
    if (!CountDown(f_currentTimeToAuthorizeCyclonicAttack) || !b_authorizeCyclonicAttack) return;
    b_authorizeCyclonicAttack = false;
    Order(Act::ATTACK_CYCLONIC, b_right);
}

// He doesn't change his mind until his order is back: a copy may have missed the first call and hear another.
void TatalmiroController::ChooseAttack() {
    if (enum_ordered != Act::NONE) return Order(enum_ordered, b_orderedSide);
    bool side = false;
    auto finds = [&](const Ref<GenericAABB>& area) {
        // A punch also asks that the player stand in his lane; for the rod and the cry the area
        // alone is enough.
        auto isThere = [&](const NormalPlayerController& player) {
            return IsInside(area, player) && (IsInLane(player, v2_alignMargin.y) || area != aabb_areaPunch);
        };
        return FindPlayer(isThere, side);
    };
    const bool punches = finds(aabb_areaPunch);
    // The timer is tested first, so no player is looked for while the wait still runs.
    const bool casts = timers.f_currentTimeToAuthorizeRodAttack <= 0 && finds(aabb_areaRod);
    const bool cries = timers.f_currentTimeToAuthorizeWarCry <= 0 && finds(aabb_areaCyclonic);

    // The rod goes before the cry and the cry before the punch. Whoever stands in both the rod's
    // and the punch's area is cast at if the rod's wait is over, and punched if not. With a chance
    // of 0.3 about three casts in ten are the kind that leaves him open to a stun.
    if (casts)
        enum_ordered =
            Random::Value() <= Tuning().f_getFishStunChance ? Act::ATTACK_FISH_STUN : Act::ATTACK_FISH;
    else if (cries)
        enum_ordered = Act::CYCLONIC_WAR_CRY;
    else if (punches)
        enum_ordered = Act::ATTACK_PUNCH;
    else
        return;
    b_orderedSide = side;
    Order(enum_ordered, side);
}

// Online it goes out in every frame until it is back: the repeats reach a copy whose pause ends a little
// later.
void TatalmiroController::Order(Act action, bool side) {
    Announce("RPCTatalmiroMakeAction", int(action), side, v2_groundReference, GetTransformPosition(),
             v2_fallingTarget, i_punchCount);
}

void TatalmiroController::MakeAction(Act action, bool side) {
    if (action == Act::START_FALLING) {
        b_right = side;
        // The target came with the order, so each machine moves him over the same spot before he
        // falls.
        MoveOverTarget();
        Enter(FALLING);
    } else if (action == Act::CYCLONIC_WAR_CRY) {
        if (IsInTree()) return;  // he got there while the order was on its way
        // No clip's end leads out of the cry. He stays in it until this time has run out and
        // CoolDown orders the spin.
        b_authorizeCyclonicAttack = true;
        f_currentTimeToAuthorizeCyclonicAttack = Tuning().f_timeToAuthorizeCyclonicAttack;
        Enter(CYCLONIC_WAR_CRY);
    } else if (action != Act::NONE) {
        MakeAttack(action, side);
    }
}

void TatalmiroController::MakeAttack(Act action, bool side) {
    // FALLING is let through for the landing and CYCLONIC_WAR_CRY for the spin that follows it.
    // The test of b_attackInAction also swallows an order that is repeated while its attack is
    // running.
    if (!IsIn(IDLE, WALK, FALLING, CYCLONIC_WAR_CRY) || b_attackInAction) return;
    b_right = side;
    // Forgets the hits of the last landing, before the boxes of the new attack can strike.
    b_areaAttackHit = false;
    if (!StartAttack(AttackOf(action))) return;
    Enter(ATTACK, action);
    // After b_right is set, since the spin starts out to the side he faces.
    if (action == Act::ATTACK_CYCLONIC) StartSpin();
}

const StageBoss::Attack& TatalmiroController::AttackOf(Act action) const {
    switch (action) {
        case Act::ATTACK_CYCLONIC:
            return attackInfo_cyclonic;
        case Act::ATTACK_FISH:
            return attackInfo_throw;
        case Act::ATTACK_FISH_STUN:
            return attackInfo_throwStun;
        case Act::ATTACK_AREA:
            return attackInfo_areaAttack;
        // MakeAction has already dealt with NONE, START_FALLING and CYCLONIC_WAR_CRY, so what
        // comes here from it is the punch.
        default:
            return attackInfo_punch;
    }
}

void TatalmiroController::DropAttack() {
    WalkingBoss::DropAttack();
    b_getFishStunAuthorized = false;
}

// ---- What follows from a clip's end

void TatalmiroController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    // The attack is asked for first; only without one does the state tell whose clip has ended. A
    // clip's end in another state, such as IDLE, changes nothing.
    if (b_attackInAction) {
        AttackCompleted();
    } else if (IsIn(STUN_INITIAL)) {
        // The stun's time is counted from the end of its first clip, not from the blow.
        timers.f_currentTimeToRecoveryFromStun = Tuning().f_timeToRecoveryFromStun;
        Stun();
    } else if (IsIn(RECOVERY)) {
        Recover();
    } else if (IsIn(PREPARE_TO_CLIMB)) {
        b_selectedTarget = false;
        Enter(CLIMB);
        // The tree shakes for as long as he climbs; Climb stills it at the top, and BreakOff if he
        // is knocked out of it.
        if (tree_targetTree) tree_targetTree->Shake();
    } else if (IsIn(AREA_ATTACK_SUCCESS)) {
        Enter(IDLE);
    } else if (IsIn(DEAD_TIME)) {
        DeadFinish();
    }
}

void TatalmiroController::AttackCompleted() {
    // The tests below rely on the action outliving DropAttack; it must not be cleared there.
    DropAttack();
    if (Does(Act::ATTACK_AREA)) return LandingCompleted();
    // With i_validPunchs at 3, the first two punches lead back to IDLE, and the third sets the
    // count to 0 and leaves him exhausted. The count isn't cleared by a pause between punches, but
    // a plain cast clears it.
    if (Does(Act::ATTACK_PUNCH) && ++i_punchCount >= Tuning().i_validPunchs) {
        i_punchCount = 0;
        return Exhaust(EXHAUSTED, Tuning().f_exhaustedPunchTime);
    }
    if (Does(Act::ATTACK_FISH)) {
        i_punchCount = 0;
        timers.f_currentTimeToAuthorizeRodAttack = Tuning().f_timeToAuthorizeRodAttack;
    }
    Enter(IDLE);
}

// ---- When he is open

void TatalmiroController::LifeProcessor() {
    // The voice loops, so it has to be stopped here by hand when the stun runs out.
    if (IsIn(STUN) && CountDown(timers.f_currentTimeToRecoveryFromStun)) {
        sounds.StopAudio(VOICE);
        Enter(RECOVERY);
    }
    if (IsIn(EXHAUSTED, EXHAUSTED_AREA_ATTACK) && CountDown(timers.f_currentExhaustedTime)) {
        i_punchCount = 0;
        Enter(IDLE);
    }
    StageBoss::LifeProcessor();
}

void TatalmiroController::Exhaust(PLAYER_STATE how, float seconds) {
    // LifeProcessor counts this down only in EXHAUSTED and EXHAUSTED_AREA_ATTACK, so how has to be
    // one of the two, or he wouldn't come out of it.
    timers.f_currentExhaustedTime = seconds;
    Enter(how);
}

void TatalmiroController::Stun() {
    // Enter's answer guards the sound, so the loop isn't started when the state wasn't entered.
    if (Enter(STUN)) PlayAudio(BOSS_SFX::STUN, VOICE, /*loop=*/true);
}

// He has forgotten what he was about.
void TatalmiroController::Recover() {
    const TatalmiroSetup& setup = Tuning();
    timers.f_currentTimeToAuthorizeRodAttack = setup.f_timeToAuthorizeRodAttack;
    timers.f_currentTimeToAuthorizeTreeAttack = setup.f_timeToAuthorizeAreaAttack;
    timers.f_currentTimeToAuthorizeWarCry = setup.f_timeToAuthorizeCyclonicAttack;
    // A tree chosen before the stun is given up, and the wait for the next starts from the full
    // time.
    b_goToTree = false;
    i_punchCount = 0;
    Enter(IDLE);
}

// Whatever he was at.
void TatalmiroController::BreakOff() {
    // Goes by the current state, so it has to be called before Enter. It sets no state itself;
    // that is left to the caller.
    if (IsIn(STUN)) sounds.StopAudio(VOICE);
    if (IsIn(CLIMB) && tree_targetTree) tree_targetTree->Idle();
    DropAttack();
    // Without this, a cry that was broken off would still bring its spin as soon as CoolDown had
    // run out the time.
    b_authorizeCyclonicAttack = false;
}
