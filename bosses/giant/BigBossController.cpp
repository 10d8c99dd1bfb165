// What the giant decides.
#include "bosses/giant/BigBossController.h"

#include "bosses/giant/CraneArm.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"
#include "gui/StageGUI.h"
#include "stage/StageController.h"

DESCRIBE(BigBossController, StageBoss,
         FIELDS(setups, list_elementalHands, list_special, attackInfo_punchSimple, attackInfo_punchDouble,
                attackInfo_grabHit, attackInfo_spawn, groundDamage_simplePunch, groundDamage_doublePunch,
                f_xMargin, go_grabSearchLimit, go_center, v2_deadVelocity, f_timeToInvertSideInDeath,
                go_deadLimit, specialContent_specials, gui_inGameGui, list_leftHandColliders,
                list_rightHandColliders, list_leftHandWalls, list_rightHandWalls, go_leftHandGroundRef,
                go_rightHandGroundRef, str_playerLayer, str_backgroundLayer, str_deadSpritePivoBase,
                str_hideSpritePivoBase, str_introSpritePivoBase, go_minHandLimit, f_headDisplacement,
                hitColor_leftArm, hitColor_rightArm, hitColor_headArm, arms),
         METHODS(RPCBigBossTurnOn, RPCBigBossMakeAction, RPCBigBossReceiveHit, RPCBigBossDeath,
                 RPCBigBossGrabPlayer, RPCBigBossBreakGrab))

void BigBossController::CheckContent(Reading& reading) const {
    CheckAttacks(reading,
                 {&attackInfo_punchSimple, &attackInfo_punchDouble, &attackInfo_grabHit, &attackInfo_spawn});
    // Looks() casts his animation without a test, and grabs and blows do nothing without the left
    // ground reference.
    if (!go_leftHandGroundRef || !go_rightHandGroundRef || !Get<BigBossAnimation>())
        reading.Mistake("he needs his animation, and a ground reference for each hand");
}

void BigBossController::Created() {
    StageBoss::Created();
    for (const Boxes* hand : {&list_leftHandColliders, &list_rightHandColliders})
        for (const auto& box : *hand) box->playerController_player = this;
    f_currentSpecial = f_maxSpecial;
    Enter(INTRO);
}

void BigBossController::Started() {
    if (!gui_inGameGui) gui_inGameGui = StageGUI::Current;
    if (gui_inGameGui) {
        gui_inGameGui->FLASH_FINISH.Add<&BigBossController::FlashFinish>(*this);
        gui_inGameGui->RegisterSpecial(this);
    }
    if (!specialContent_specials) specialContent_specials = SpecialContent::Instance;
    CacheSpecials();
    for (const Ref<PlayableCharacter>& kind : list_elementalHands) kind->KeepPictures();
    StageBoss::Started();
}

void BigBossController::BeginBattle() {
    // The first duel thus comes a full waiting time after the battle begins, not at once.
    f_currentTimeToAuthorizeJokenpo = Tuning().f_timeToAuthorizeJokenpo;
    TellAsOwner("RPCBigBossTurnOn");
}

// Movement comes before the animation, because AdjustParts measures the hands' lowest place
// against where he stands now.
void BigBossController::Processors() {
    FollowDecisions();
    if (StandsStill()) return;
    LifeProcessor();
    if (!IsDying()) AttackProcessor();
    GrabProcessor();
    MovimentationProcessor();
    AnimationProcessor();

    // These three are undone by looking at his state, not at each way out of it. However a charge
    // is broken off, its sound and glow end in the same frame. The glow may last through all of
    // SPECIAL, the sound only through the loop.
    if (!Does(Act::SPECIAL_LOOP)) sounds.StopAudio(CHARGE_CHANNEL);
    if (!IsIn(SPECIAL)) ShowCharge(false);
    if (!IsIn(IDLE, WALK)) b_stepOn = false;
}

// Looked up at each use, so it follows the number of players in the stage; without a stage it asks
// for the row of 0.
BigBossSetup::Row BigBossController::TuningForPlayers() {
    return Tuning().For(GetStageController() ? GetStageController()->players.size() : 0);
}

// ---- What he does next

void BigBossController::AttackProcessor() {
    if (b_attackInAction) return;
    // Only the owner decides, and an interruption goes before the plan. What stands below runs on
    // the copies too, so leaving HIDE and the punch loops needs no message.
    if (GetPlayerIsOwner() && !IsDeciding()) {
        ChooseTarget();
        if (IsInterrupted()) return AnswerInterruption();
        FollowPlan();
    }
    if (IsIn(HIDE)) ComeOutOfHiding();
    if (IsIn(PUNCH_SIMPLE_LOOP, PUNCH_DOUBLE_LOOP)) RecoverFromPunch();
}

// He keeps his target until it is down, gone or no NormalPlayerController, and only then takes the
// closest player.
void BigBossController::ChooseTarget() {
    const auto* player = dynamic_cast<NormalPlayerController*>(controller_target.Get());
    if ((!player || IsDown(*player)) && GetStageController())
        controller_target = GetStageController()->GetClosestPlayer(v2_groundReference);
}

// The damage must exceed the limit: at a limit of 30, exactly 30 breaks off nothing. The punches'
// loops and recoveries and that of the grab are left out, so that he can finish them.
bool BigBossController::IsInterrupted() {
    const BigBossSetup::Row bears = TuningForPlayers();
    return f_currentDamageToPunchCancel > (IsIn(SPECIAL) ? bears.breaksSpecial : bears.breaksDuel) &&
           !b_blockPunchCancel &&
           !IsIn(GRAB_RECOVERY, PUNCH_SIMPLE_LOOP, PUNCH_SIMPLE_RECOVERY, PUNCH_DOUBLE_LOOP,
                 PUNCH_DOUBLE_RECOVERY);
}

void BigBossController::AnswerInterruption() {
    // Cleared before anything else, even if he is already grabbing or punching and goes on with
    // that; otherwise the same blows would interrupt him again on the next frame.
    f_currentDamageToPunchCancel = 0;
    f_currentTimeToAuthorizeJokenpo = Tuning().f_timeToAuthorizeJokenpo / 2;
    if (Does(Act::GRAB_SEARCH, Act::GRAB_START, Act::PUNCH_SIMPLE)) return;
    // A sweep goes towards smaller x. With a margin of 2 and the limit at 3, a right hand at 6 has
    // room, as 4 is beyond 3, but one at 5 has none. Without a limit there is always room.
    const bool hasRoomToSweep =
        !go_grabSearchLimit ||
        Looks().spr_rightHand->Position().x - Tuning().f_grabMargin > go_grabSearchLimit->Position().x;
    // Out of a charge he always answers with the fist; otherwise it is even odds, as long as there
    // is room.
    if (Random::Value() < 0.5f && !IsIn(SPECIAL) && hasRoomToSweep)
        MakeAction(Act::GRAB_START);  // his copies join in when the sweep begins
    else
        SendAction(Act::PUNCH_SIMPLE, v2_groundPositionInLastFrame);
}

// One decision at most per call. Each countdown stands behind the test of its state, so it runs
// only while he is in that state and pauses elsewhere.
void BigBossController::FollowPlan() {
    if (Does(Act::GRAB_START) && isReadyToSweep_) {
        SendAction(Act::GRAB_SEARCH, v2_groundReference);
    } else if (Does(Act::SPECIAL_LOOP) && CountDown(f_currentTimeToMakeSpecial)) {
        // From here on blows no longer break it off; MakeAction lifts this at the next duel or
        // charge.
        b_blockPunchCancel = true;
        SendAction(Act::SPECIAL_EXECUTE, v2_groundPositionInLastFrame);
    } else if (IsIn(JOKENPO) && !Does(Act::JOKENPO_IN_ACTION) &&
               CountDown(f_currentTimeToExecuteJokenpoAction)) {
        b_blockPunchCancel = true;
        // The current action is the shape that he has been showing since AnimationCompleted. Sent
        // through MakeAction, the same value now means to carry it out.
        SendAction(GetCurrentAction(), v2_groundReference);
    } else if (IsIn(IDLE, WALK) && CountDown(f_currentTimeToAuthorizeJokenpo)) {
        SendAction(Act::JOKENPO_IN_ACTION, v2_groundReference);
    }
}

void BigBossController::RecoverFromPunch() {
    if (CountDown(f_currentTimeToRecoveryFromPunch))
        Enter(IsIn(PUNCH_SIMPLE_LOOP) ? PUNCH_SIMPLE_RECOVERY : PUNCH_DOUBLE_RECOVERY);
}

void BigBossController::ComeOutOfHiding() {
    // He stays hidden while enemies are left. Without a stage there is nobody to wait for, and he
    // comes out at once.
    if (GetStageController() && !GetStageController()->enemies.empty()) return;
    Enter(INTRO);
    if (go_center) PlaceAt(go_center->Position(), go_center->Position());
}

// ---- What all machines do on a decision

void BigBossController::MakeAction(Act action) {
    // The action can arrive as a plain number from another machine, so one that names no action is
    // refused here.
    if (IsDying() || !HasSetup() || action == Act::NONE || !IsNamed(action)) return;
    DropAttack();  // a copy may still be at the last one
    switch (action) {
        case Act::GRAB_START:
        case Act::GRAB_SEARCH:
            // The owner fixes the end when GRAB_START begins and keeps it for the sweep. A copy
            // that joins only at GRAB_SEARCH has none yet and works it out now.
            if (!Does(Act::GRAB_START)) f_grabSearch = SweepEnd();
            i_currentHitsInGrab = 0;
            isReadyToSweep_ = hasCaught_ = false;
            Enter(GRAB, action);
            break;
        case Act::JOKENPO_IN_ACTION:
            b_blockPunchCancel = false;
            Enter(JOKENPO, action);
            // Only one machine may draw, or each would get a duel of its own.
            if (GetPlayerIsOwner()) DrawDuel();
            break;
        case Act::JOKENPO_ROCK:
        case Act::JOKENPO_SCISSORS:
            // Rest leaves the duel and restarts the wait for the next one before the attack is
            // tried. If that is refused, he stands idle and is not stuck in the duel.
            Rest();
            StartAttack(action == Act::JOKENPO_ROCK ? Act::PUNCH_DOUBLE : Act::SPAWN);
            break;
        case Act::JOKENPO_PAPER:
        case Act::SPECIAL_START:
            // FollowPlan blocked interruptions when it sent the paper; the charge that follows can
            // be broken off again.
            b_blockPunchCancel = false;
            Enter(SPECIAL, Act::SPECIAL_START);
            break;
        case Act::SPECIAL_LOOP:
            // Blows from before the loop don't count towards breaking it off.
            f_currentDamageToPunchCancel = 0;
            f_currentTimeToMakeSpecial = Tuning().f_timeToMakeSpecial;
            Enter(SPECIAL, action);
            ShowCharge(true);
            break;
        default:
            Enter(IDLE);
            StartAttack(action);
    }
}

// No scissors while enemies are on the roof.
void BigBossController::DrawDuel() {
    i_spiritualHandsToCreate = RandomHandsNumber();
    i_specialSelected = DrawSpecial();
    const bool isAlone = !GetStageController() || GetStageController()->enemies.empty();
    // With enemies about, rock takes the place of scissors and so fills two of the three places.
    const Act shapes[] = {isAlone ? Act::JOKENPO_SCISSORS : Act::JOKENPO_ROCK, Act::JOKENPO_ROCK,
                          Act::JOKENPO_PAPER};
    enum_jokenpoAction = Random::OneOf(shapes);
}

int BigBossController::RandomHandsNumber() {
    const BigBossSetup::Row row = TuningForPlayers();
    return Random::Range(row.fewestHands, row.mostHands + 1);
}

// Any type not named here uses the spawning attack. A refused attack changes neither his state nor
// the counts.
void BigBossController::StartAttack(Act type) {
    if (type == Act::SPECIAL_EXECUTE) return UnleashSpecial();
    const Attack& attack = type == Act::GRAB_HIT       ? attackInfo_grabHit
                           : type == Act::PUNCH_SIMPLE ? attackInfo_punchSimple
                           : type == Act::PUNCH_DOUBLE ? attackInfo_punchDouble
                                                       : attackInfo_spawn;
    if (!StartAttack(attack)) return;
    Enter(type == Act::GRAB_HIT ? GRAB : ATTACK, type);
    // Counted down at the start: of 3 hands drawn, the first attack leaves 2, and AttackCompleted
    // starts another while any are left.
    if (type == Act::SPAWN) --i_spiritualHandsToCreate;
    if (type != Act::GRAB_HIT) return;
    ++i_currentHitsInGrab;
    // The last squeeze of a grab is the stronger one: with a maximum of 3, the third. MakeAction
    // set the count to 0 when the grab began.
    if (i_currentHitsInGrab >= Tuning().i_maxHitsInGrab) attack->LevelUp();
}

// ---- What follows from a clip's end

void BigBossController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    if (!HasSetup()) return;
    // A running attack goes first, as its states would otherwise match none of the branches below
    // or the wrong one.
    if (b_attackInAction) {
        AttackCompleted();
    } else if (IsIn(DEAD_START)) {
        v2_currentDeadSpeed = v2_deadVelocity;
        f_currentTimeToInvertSideInDeath = f_timeToInvertSideInDeath;
        Enter(DEAD_LOOP);
    } else if (IsIn(INTRO)) {
        Enter(IDLE);
    } else if (Does(Act::JOKENPO_IN_ACTION)) {
        // Anything that is not paper or scissors, such as a shape that was never set, is played as
        // rock.
        if (!IsOneOf(enum_jokenpoAction, Act::JOKENPO_PAPER, Act::JOKENPO_SCISSORS))
            enum_jokenpoAction = Act::JOKENPO_ROCK;
        f_currentTimeToExecuteJokenpoAction = Tuning().f_timeToExecuteJokenpoAction;
        Enter(JOKENPO, enum_jokenpoAction);
    } else if (Does(Act::GRAB_START)) {
        // Only noted here; the owner's FollowPlan then sends the sweep, which starts it for all.
        isReadyToSweep_ = true;
    } else if (Does(Act::SPECIAL_START)) {
        // Each machine goes on to the loop by itself, without a message; only the super at its end
        // is sent.
        MakeAction(Act::SPECIAL_LOOP);
    } else if (IsIn(GRAB_RECOVERY, PUNCH_SIMPLE_RECOVERY, PUNCH_DOUBLE_RECOVERY)) {
        Rest();
    }
}

// Chooses by the action just finished, which must therefore outlast DropAttack. Grabs and spawns
// repeat until their counts are used up, and punches wait in a loop for RecoverFromPunch.
void BigBossController::AttackCompleted() {
    DropAttack();
    if (Does(Act::GRAB_HIT) && i_currentHitsInGrab < Tuning().i_maxHitsInGrab) {
        MakeAction(Act::GRAB_HIT);
    } else if (Does(Act::GRAB_HIT)) {
        Enter(GRAB_RECOVERY);
    } else if (Does(Act::PUNCH_SIMPLE)) {
        f_currentTimeToRecoveryFromPunch = Tuning().f_timeToRecoveryFromPunch;
        Enter(PUNCH_SIMPLE_LOOP);
    } else if (Does(Act::PUNCH_DOUBLE)) {
        f_currentTimeToRecoveryFromPunch = Tuning().f_timeToRecoveryFromDoublePunch;
        Enter(PUNCH_DOUBLE_LOOP);
    } else if (Does(Act::SPAWN) && i_spiritualHandsToCreate > 0) {
        MakeAction(Act::SPAWN);
    } else {
        i_spiritualHandsToCreate = 0;
        // Idle without Rest: the wait for the next duel goes on from where it stood.
        Enter(IDLE);
    }
}

// Unlike merely entering IDLE, this makes him wait the full time before the next duel.
void BigBossController::Rest() {
    f_currentTimeToAuthorizeJokenpo = Tuning().f_timeToAuthorizeJokenpo;
    Enter(IDLE);
}
