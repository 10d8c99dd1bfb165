// How the giant wades along the parapet, grabs, calls for hands, unleashes a super, and sinks.
#include "audio/MasterAudioBank.h"
#include "bosses/giant/BigBossController.h"
#include "core/Utils.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/math/Random.h"
#include "gui/StageGUI.h"
#include "stage/StageController.h"

// ---- Along the parapet

void BigBossController::MovimentationProcessor() {
    // The speed starts from zero in each frame, so he stands still unless one of the steps below
    // sets it. The owner also clears both directions and decides them anew, while a copy keeps
    // those that the record gave it.
    v2_groundPositionInLastFrame = v2_groundReference;
    v2_currentSpeed = {};
    if (GetPlayerIsOwner()) b_goToLeft = b_goToRight = false;
    if (IsIn(IDLE, WALK) && !b_attackInAction) Slide();
    if (Does(Act::GRAB_SEARCH)) Sweep();
    if (IsIn(DEAD_LOOP)) Sink();
    const Vector2 place = GetTransformPosition() + v2_currentSpeed * GetFrameTime();
    PlaceAt(place, place);
}

// The owner turns the way to his target into the two flags, and a copy only reads them. With a
// margin of 2, a target 1.5 away leaves him standing, and one at -3 sends him left. Without a
// target the owner's flags stay cleared, so the answer is 0.
float BigBossController::WantedSpeed() {
    if (GetPlayerIsOwner() && controller_target) {
        const float way = controller_target->v2_groundReference.x - v2_groundReference.x;
        b_goToLeft = way < -f_xMargin;
        b_goToRight = way > f_xMargin;
    }
    return b_goToLeft ? -Tuning().v2_speed.x : b_goToRight ? Tuning().v2_speed.x : 0;
}

// He neither sets out nor comes to rest in the middle of a step.
void BigBossController::Slide() {
    const float wanted = WantedSpeed();
    // While b_stepOn is false the speed keeps the zero from the start of the frame, even in WALK.
    if (b_stepOn) v2_currentSpeed.x = wanted;
    if (b_stepOn && wanted != 0) Enter(WALK);
    if (!b_stepOn && wanted == 0) Enter(IDLE);
}

// ---- The grab

float BigBossController::SweepEnd() const {
    // A limit placed in the scene wins. Otherwise, with the right hand at 30 and a margin of 12,
    // the end is at 18.
    return go_grabSearchLimit ? go_grabSearchLimit->Position().x
                              : Looks().spr_rightHand->Position().x - Tuning().f_grabMargin;
}

// Each machine moves him by itself here. In the frame that finds him past the end he gets no
// speed, and recovery begins.
void BigBossController::Sweep() {
    if (v2_groundReference.x < f_grabSearch) {
        Enter(GRAB_RECOVERY);
        return;
    }
    if (GetPlayerIsOwner()) b_goToLeft = true;
    v2_currentSpeed.x = -Tuning().v2_grabSpeed.x;
}

// He holds one captive at a time, and takes only an opponent who stands on the ground, is in
// nobody's grip and hasn't just got free.
bool BigBossController::CanGrab(const NormalPlayerController& player) const {
    return !controller_playerCapturedByMe && player.b_isEnemy != b_isEnemy && !player.b_inAir &&
           !IsDown(player) && !player.IsIn(::PLAYER_STATE::CAPTURED) && !player.grabs.HasJustGotFree();
}

void BigBossController::GrabPlayer(PlayerController* capturedPlayer, bool blockRpc) {
    if (!capturedPlayer || !IsFighting()) return;
    // A copy may hold another captive than the owner named, so the old one is let go first,
    // without telling anyone.
    BreakGrab(/*selfCall=*/true, /*blockRpc=*/true);
    MakeAction(Act::GRAB_HIT);
    AnimationProcessor();  // his fist is where the captive will hang
    capturedPlayer->CapturedByPlayer(this);
    // The capture can fail, and the captive's own pointer is the proof. Nobody has been told of
    // the grab yet, so it is undone silently, and controller_playerCapturedByMe is set only after
    // this test.
    if (capturedPlayer->controller_playerWhoCapturedMe != this)  // it has died on its own machine
        return BreakGrab(/*selfCall=*/true, /*blockRpc=*/true);
    controller_playerCapturedByMe = capturedPlayer;
    // On the owner's machine this makes RPCBigBossGrabPlayer ignore a catch that another machine
    // reports.
    hasCaught_ = true;
    // A grab that came by RPC is not told again, or the machines would echo each other.
    if (!blockRpc)
        Tell("RPCBigBossGrabPlayer", v2_groundReference, Position(), ViewIdOf(capturedPlayer),
             capturedPlayer->b_right);
}

// Others are told only if there was a captive. Outside GRAB his state is left alone, so a late
// call can't cut off another move.
void BigBossController::BreakGrab(bool selfCall, bool blockRpc) {
    if (controller_playerCapturedByMe && !blockRpc) Tell("RPCBigBossBreakGrab");
    StageBoss::BreakGrab(selfCall, blockRpc);
    i_currentHitsInGrab = 0;
    if (!IsIn(GRAB)) return;
    DropAttack();
    Enter(GRAB_RECOVERY);
}

// A captive still held once GRAB_HIT is over is let go, and the others are told.
void BigBossController::GrabProcessor() {
    if (controller_playerCapturedByMe && !Does(Act::GRAB_HIT))
        BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
}

// ---- Scissors

void BigBossController::SummonHand(Vector2 place) {
    // Only the owner summons. The routine is kept so that BeginDeath can stop it.
    if (IsFighting() && GetPlayerIsOwner() && GetStageController() && !list_elementalHands.empty())
        summons_ =
            GetStageController()->InstantiateEnemy(*Random::OneOf(list_elementalHands), place, nullptr);
}

// ---- Paper

bool BigBossController::ReadsFewSpecials() const {
    return specialContent_specials &&
           (specialContent_specials->PlatformsToReduceNumberOfSpecials & Utils::CurrentPlatformToFlag());
}

// Where few specials are wanted, one is drawn and cached, and DrawSpecial later picks from the
// loaded ones only. Ids without a level 2 special are skipped.
void BigBossController::CacheSpecials() {
    if (!specialContent_specials || list_special.empty()) return;
    for (int id : ReadsFewSpecials() ? std::vector{Random::OneOf(list_special)} : list_special)
        if (specialContent_specials->GetSpecialLevel2FromID(id))
            specialContent_specials->CacheSpecialAnimatorFromID(id, /*sendRPC=*/true);
}

// With nothing to draw from, the result is -1.
int BigBossController::DrawSpecial() const {
    const std::vector<int>& ids =
        ReadsFewSpecials() ? specialContent_specials->m_loadedSpecialsIDs : list_special;
    return ids.empty() ? -1 : Random::OneOf(ids);
}

void BigBossController::UnleashSpecial() {
    const Attack players = specialContent_specials
                               ? specialContent_specials->GetSpecialLevel2FromID(i_specialSelected)
                               : nullptr;
    if (!players || players->list_configurations.empty()) return;
    const auto special = std::make_shared<AttackInfo>(*players);
    special->list_configurations.front()->f_damage = Tuning().f_specialDamage;
    special->m_specialID = i_specialSelected;
    special->ResetLevel();
    // The attack and its flag must be in place before the flash, because FlashFinish and
    // SpecialStart read them. Without a GUI there is no flash to wait for, so the super starts at
    // once.
    attackInfo_currentAttack = special;
    b_attackInAction = true;
    Enter(IDLE, Act::SPECIAL_EXECUTE);
    f_currentDamageToPunchCancel = 0;
    ShowCharge(false);
    if (gui_inGameGui)
        gui_inGameGui->MakeFlash();
    else
        SpecialStart();
}

// Others make flashes too.
void BigBossController::FlashFinish() {
    if (Does(Act::SPECIAL_EXECUTE) && b_attackInAction) SpecialStart();
}

// He may have begun to die during the flash, and then the super ends before it starts. An attack
// of another type than SPECIAL_SCREEN has no show either and goes straight to its blow in
// SpecialEnd.
void BigBossController::SpecialStart() {
    const Attack special = attackInfo_currentAttack;
    if (IsDying() || !special || special->enum_attackType != ATTACK_TYPE::SPECIAL_SCREEN) return SpecialEnd();
    // His own channels are silent while a super runs.
    if (MasterAudioBank::Instance && specialContent_specials)
        MasterAudioBank::Instance->PlayAudio(specialContent_specials->GetAudioClip(special.get()));
    StartSpecialAction(*this, special->GetAttackConfigurations()->str_animation, special);
}

void BigBossController::SpecialEnd() {
    // The attack is held here because DropAttack comes before the end. EndSpecialAction runs even
    // if he no longer fights, so that a super under way is still closed.
    if (const Attack special = attackInfo_currentAttack; IsFighting()) {
        SetAudible(true);  // the super is over
        sounds.PlaySuperBlow();
        if (special) HIT_ALL_PLAYERS(*this, special, special->enum_attackType == ATTACK_TYPE::SPECIAL_SCREEN);
        DropAttack();
        Rest();
    }
    EndSpecialAction(*this);
}

// ---- His end

void BigBossController::BeginDeath() {
    // Stopped first, so that a hand still being summoned doesn't arrive after his death.
    if (GetStageController()) GetStageController()->StopRoutine(summons_);
    Enter(DEAD_START);
    TellAsOwner("RPCBigBossDeath", v2_groundReference, GetTransformPosition());
}

void BigBossController::Sink() {
    if (b_deadActionFinishCalled) return;
    // Without a limit in the scene he is finished at once instead of sinking for ever.
    if (!go_deadLimit || Position().y < go_deadLimit->Position().y) return DeadFinish();
    if (CountDown(f_currentTimeToInvertSideInDeath)) {
        f_currentTimeToInvertSideInDeath = f_timeToInvertSideInDeath;
        // He sways as he sinks: with a velocity of 4 along x, the speed goes 4, -4, 4, one turn
        // each time the countdown ends.
        v2_currentDeadSpeed.x = v2_currentDeadSpeed.x > 0 ? -std::abs(v2_deadVelocity.x) : v2_deadVelocity.x;
    }
    v2_currentSpeed = v2_currentDeadSpeed;
}
