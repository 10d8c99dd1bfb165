// What Mister Tilt decides.
#include "bosses/srwilmaro/SrWilmaroController.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"

DESCRIBE_RECORD(SrWilmaroSetup, v2_walkingSpeed, v2_inAirSpeed, f_timeToAuthorizeCombo, f_timeToAuthorizeKick,
                f_timeToAuthorizeAirKick, f_timeToAuthorizeBlitz, f_timeToAuthorizeGlitchCombo,
                f_timeToRecoveryFromJumpKick, f_timeToRecoveryFromGlitch, i_minPunchsInCombo,
                i_maxPunchsInCombo, i_punchsInGlitch, i_punchsAfterGlitch, f_damageFactor,
                f_damageFactorOutOfGlitch, f_damageFactorInExhausted, f_jumpPower, f_gravity,
                waveConfig_Config)
DESCRIBE(SrWilmaroController, WalkingBoss,
         FIELDS(setups, attackInfo_punch1, attackInfo_punch1Finish, attackInfo_punch2,
                attackInfo_punch2Finish, attackInfo_kick, attackInfo_airKick, attackInfo_blitzPunch,
                aabb_punch, aabb_kick, aabb_jump, aabb_blitz, v2_alignMargin, v2_walkBackMargin),
         METHODS(RPCSrWilmaroTurnOn, RPCSrWilmaroMakeAction, RPCSrWilmaroGlitchOver, RPCSrWilmaroReceiveHit,
                 RPCSrWilmaroDeath))

void SrWilmaroController::CheckContent(Reading& reading) const {
    CheckAttacks(reading,
                 {&attackInfo_punch1, &attackInfo_punch1Finish, &attackInfo_punch2, &attackInfo_punch2Finish,
                  &attackInfo_kick, &attackInfo_airKick, &attackInfo_blitzPunch});
}

void SrWilmaroController::BeginBattle() {
    const SrWilmaroSetup& setup = Tuning();
    // Each kind of attack starts with its full waiting time, so none of them comes in the first
    // moments of the battle.
    timers.f_currentTimeToAuthorizeCombo = setup.f_timeToAuthorizeCombo;
    timers.f_currentTimeToAuthorizeAirKick = setup.f_timeToAuthorizeAirKick;
    timers.f_currentTimeToAuthorizeBlitz = setup.f_timeToAuthorizeBlitz;
    timers.f_currentTimeToAuthorizeKick = setup.f_timeToAuthorizeKick;
    timers.f_currentTimeToAuthorizeGlitchCombo = setup.f_timeToAuthorizeGlitchCombo;
    TellAsOwner("RPCSrWilmaroTurnOn");
}

void SrWilmaroController::Reset() {
    if (IsDying()) return;
    // BreakOff tells by the state whether the glitch sound is looping, so it has to run before the
    // base resets him.
    BreakOff();
    // With the count at 0 the next combo draws a new length.
    i_punchCount = 0;
    BossOf::Reset();
}

// ---- Where he goes

void SrWilmaroController::InputProcessor() {
    if (b_attackInAction) return;
    // Cleared before a target is looked for, so that without one the stick stays at rest.
    input_boss->ResetAll();
    ChooseTarget();
    if (!controller_target) return;
    if (b_inWalkBack)
        BackAwayFrom(controller_target->v2_groundReference, v2_walkBackMargin.x);
    else
        WalkTowards(controller_target->v2_groundReference, v2_alignMargin);
}

// ---- What he strikes with

void SrWilmaroController::AttackProcessor() {
    // The waiting times run only in these states, so they stand still while he is frozen or
    // exhausted. RECEIVE_DAMAGE is let in although MakeAttack turns it down: a jump doesn't pass
    // through MakeAttack and can take him out of a stagger.
    if (!IsIn(IDLE, WALK, JUMP, RECEIVE_DAMAGE) || IsBusy()) return;
    CoolDown();
    if (!GetPlayerIsOwner()) {
        if (b_inAir && IsIn(JUMP)) MakeAction(ActionOf(Act::AIR_KICK, b_right));  // each machine by itself
        return;
    }
    const ActionStruct action = ChooseAction();
    // The action is told only after it has worked here, and it still holds the count from before
    // the first punch. With a combo of 3 this machine already stands at 2, while the copy gets 3
    // and counts down to 2 itself.
    if (MakeAction(action) && !Does(Act::AIR_KICK))
        Tell("RPCSrWilmaroMakeAction", action, v2_groundReference, GetTransformPosition());
}

void SrWilmaroController::CoolDown() {
    for (float* timer : {&timers.f_currentTimeToAuthorizeAirKick, &timers.f_currentTimeToAuthorizeBlitz,
                         &timers.f_currentTimeToAuthorizeCombo, &timers.f_currentTimeToAuthorizeGlitchCombo,
                         &timers.f_currentTimeToAuthorizeKick})
        CountDown(*timer);
}

ActionStruct SrWilmaroController::ChooseAction() {
    bool side = b_inAir && b_right;
    auto finds = [&](const Ref<GenericAABB>& area, bool onlyInAir = false) {
        auto isThere = [&](const NormalPlayerController& player) {
            return IsInside(area, player) && IsInLane(player, v2_alignMargin.y) &&
                   (player.b_inAir || !onlyInAir);
        };
        return FindPlayer(isThere, side);
    };
    // The clocks are compared with exactly 0, so CountDown has to stop there and not run below it.
    const bool overheats = timers.f_currentTimeToAuthorizeGlitchCombo == 0 && !b_inAir;
    // An area is searched only when its clock has run out. Overheating allows punches even while
    // the wait for an ordinary combo is still running.
    const bool punches = (timers.f_currentTimeToAuthorizeCombo == 0 || overheats) && finds(aabb_punch);
    const bool kicks = timers.f_currentTimeToAuthorizeKick == 0 && !b_inAir && finds(aabb_kick);
    // He leaps only at a player who is in the air himself.
    const bool jumps = timers.f_currentTimeToAuthorizeAirKick == 0 && finds(aabb_jump, /*onlyInAir=*/true);
    const bool dashes = timers.f_currentTimeToAuthorizeBlitz == 0 && !b_inAir && finds(aabb_blitz);

    // Once in the air he kicks whether or not anyone was found. On the ground the order is dash,
    // jump, punches, kick.
    if (b_inAir) return ActionOf(IsIn(JUMP) ? Act::AIR_KICK : Act::NONE, side);
    if (dashes) return ActionOf(Act::BLITZ_PUNCH, side);
    if (jumps) return ActionOf(Act::JUMP, side);
    if (!punches) return ActionOf(kicks ? Act::KICK : Act::NONE, side);
    // An overheated combo has a fixed length. An ordinary one draws a new length only when the old
    // count is used up: if 2 are left from a combo that was broken off, those 2 are used.
    if (overheats)
        i_punchCount = Tuning().i_punchsInGlitch;
    else if (i_punchCount <= 0)
        i_punchCount = Random::Range(Tuning().i_minPunchsInCombo, Tuning().i_maxPunchsInCombo);
    return ActionOf(overheats ? Act::PUNCH_GLITCH : Act::PUNCH, side);
}

ActionStruct SrWilmaroController::ActionOf(Act action, bool side) const {
    ActionStruct made;
    made.i_action = int(action);
    made.f_timeToCallNextAction = f_minTimeToExecuteAction;
    // The count goes along with each action, but MakeAction reads it only for the two kinds of
    // punches.
    made.i_randomNumber = i_punchCount;
    made.b_side = side;
    return made;
}

bool SrWilmaroController::MakeAction(const ActionStruct& action) {
    const Act wanted = Act(action.i_action);
    // The action may come from another machine as a bare number, so a value outside the enum is
    // turned away before anything acts on it.
    if (wanted == Act::NONE || !IsNamed(wanted) || !IsFighting()) return false;
    if (wanted == Act::JUMP) {
        // A jump already under way counts as made, and its clip isn't started over.
        if (b_prepareJumpState || b_makeJump) return true;
        DropAttack();
        push.StopForcedMovimentation();
        // This only begins the jump. The end of the preparing clip sets b_makeJump, and
        // MovimentationProcessor then takes off.
        b_prepareJumpState = true;
        return Enter(IDLE, Act::JUMP);
    }
    if (b_stopAttackProcessor) return false;
    // Taken over before NextPunch counts down, so that a copy ends the combo with the same punch
    // as the owner.
    if (IsOneOf(wanted, Act::PUNCH, Act::PUNCH_GLITCH)) i_punchCount = action.i_randomNumber;
    return MakeAttack(wanted, action.b_side);
}

bool SrWilmaroController::MakeAttack(Act action, bool side) {
    if (!IsIn(IDLE, WALK, JUMP) || IsBusy() || (action == Act::AIR_KICK && !b_inAir)) return false;
    b_right = side;
    // Only the chosen branch is evaluated, and that matters: NextPunch uses up a punch and changes
    // hands, which a kick or a dash must not do.
    const Attack& attack = action == Act::KICK          ? attackInfo_kick
                           : action == Act::AIR_KICK    ? attackInfo_airKick
                           : action == Act::BLITZ_PUNCH ? attackInfo_blitzPunch
                                                        : NextPunch();
    return StartAttack(attack) && Enter(GetPlayerState(), action);
}

// Left and right by turns; the last of a combo knocks down.
const StageBoss::Attack& SrWilmaroController::NextPunch() {
    // A count of 3 goes to 2, 1 and 0, and the third punch is the last. A count of 1 gives the
    // last punch straight away.
    const bool isLast = --i_punchCount < 1;
    b_firstPunch = !b_firstPunch;
    if (b_firstPunch) return isLast ? attackInfo_punch1Finish : attackInfo_punch1;
    return isLast ? attackInfo_punch2Finish : attackInfo_punch2;
}

// ---- What follows from a clip's end

void SrWilmaroController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    if (b_prepareJumpState) {
        b_prepareJumpState = false;
        b_makeJump = true;
    } else if (b_attackInAction) {
        AttackCompleted();
    } else if (IsIn(DEAD_TIME) && !b_inAir) {
        DeadFinish();
    } else if (IsIn(KICK_RECOVERY)) {
        timers.f_currentTimeToRecoveryFromJumpKick = Tuning().f_timeToRecoveryFromJumpKick;
        Enter(EXHAUSTED);
    }
}

void SrWilmaroController::AttackCompleted() {
    // Read before DropAttack, because the choices below depend on what he was doing.
    const Act action = GetCurrentAction();
    DropAttack();
    PlayMissSound();
    // He is still in the air, so his state is left to the jump and to Land.
    if (action == Act::AIR_KICK) return;
    Enter(IDLE);
    if (IsOneOf(action, Act::PUNCH, Act::PUNCH_GLITCH) && i_punchCount > 0) {
        // Each machine carries the combo on by itself from the count it was given; only the first
        // punch is told.
        MakeAttack(action, b_right);
    } else if (action == Act::PUNCH_GLITCH) {
        timers.f_currentTimeToRecoveryFromGlitch = Tuning().f_timeToRecoveryFromGlitch;
        Freeze();
    } else if (action == Act::PUNCH) {
        // The wait starts when the combo is over, not with its first punch.
        timers.f_currentTimeToAuthorizeCombo = Tuning().f_timeToAuthorizeCombo;
    } else if (action == Act::KICK) {
        timers.f_currentTimeToAuthorizeKick = Tuning().f_timeToAuthorizeKick;
    } else if (action == Act::BLITZ_PUNCH) {
        timers.f_currentTimeToAuthorizeBlitz = Tuning().f_timeToAuthorizeBlitz;
    }
}

// ---- When he is open

void SrWilmaroController::LifeProcessor() {
    if (IsIn(RECEIVE_DAMAGE)) RecoverFromStagger();
    if (IsIn(EXHAUSTED) && CountDown(timers.f_currentTimeToRecoveryFromJumpKick) && GetPlayerIsOwner())
        Enter(IDLE);
    // The owner is asked before CountDown, so a copy's freeze clock doesn't run here; a copy is
    // thawed by the call below. The clock for exhaustion above runs on each machine, though only
    // the owner acts on its end.
    if (IsIn(GLITCH) && GetPlayerIsOwner() && CountDown(timers.f_currentTimeToRecoveryFromGlitch)) {
        timers.f_currentTimeToAuthorizeGlitchCombo = Tuning().f_timeToAuthorizeGlitchCombo;
        Tell("RPCSrWilmaroGlitchOver", Tuning().i_punchsAfterGlitch, b_right);
        Thaw(Tuning().i_punchsAfterGlitch, b_right);
    }
    StageBoss::LifeProcessor();
}

// A new owner may find him staggering where the old one had him frozen.
void SrWilmaroController::RecoverFromStagger() {
    // Counted before the branches, so that this clock runs on each machine and in the air as well.
    const bool isOver = CountDown(timers.f_currentTimeToRecoveryFromDamage);
    if (GetPlayerIsOwner() && timers.f_currentTimeToRecoveryFromGlitch > 0) {
        // Whichever clock runs out first puts him back into GLITCH, from where LifeProcessor can
        // end the freeze in the usual way.
        if (CountDown(timers.f_currentTimeToRecoveryFromGlitch) || isOver) Freeze();
    } else if (isOver && !b_inAir) {
        push.StopForcedMovimentation();
        Enter(IDLE);
    }
}

void SrWilmaroController::Freeze() {
    push.StopForcedMovimentation();
    // The sound loops until BreakOff stops it, so it starts only if the state was really entered.
    if (Enter(GLITCH)) PlayAudio(BOSS_SFX::GLITCH, VOICE, /*loop=*/true);
}

// He comes out of it swinging.
void SrWilmaroController::Thaw(int punches, bool side) {
    // Has to come before Enter(IDLE), since the loop is stopped only while he is still in GLITCH.
    BreakOff();
    // Anything left on this clock would send him back into the freeze at his next stagger.
    timers.f_currentTimeToRecoveryFromGlitch = 0;
    Enter(IDLE);
    // Set first, because ActionOf copies the count into the action it makes.
    i_punchCount = punches;
    MakeAction(ActionOf(Act::PUNCH, side));
}

// Whatever he was at.
void SrWilmaroController::BreakOff() {
    if (IsIn(GLITCH)) sounds.StopAudio(VOICE);
    DropAttack();
    push.StopForcedMovimentation();
    b_prepareJumpState = b_makeJump = false;
}
