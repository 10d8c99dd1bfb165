#include "core/fighter/FighterGrabs.h"

#include "core/animation/ClipCues.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Read.h"

DESCRIBE_RECORD(FighterGrabs, info_grabInfo, i_capturedPlayerLayerBonus)

using enum PLAYER_STATE;

bool FighterGrabs::CanGrab(const NormalPlayerController& other) const {
    const Lane lane;
    const float ahead = other.v2_groundReference.x - fighter.v2_groundReference.x;
    const bool hasTurnedAway = fighter.b_right ? ahead < 0 : ahead > 0;  // since its hand got there
    return !hasTurnedAway && fighter.b_isEnemy != other.b_isEnemy && !fighter.b_inAir && !other.b_inAir &&
           !fighter.b_attackInAction && !fighter.IsIn(GRAB) &&
           !other.IsIn(CAPTURED, STUN, RECOVERY, DEAD_TIME) && other.hits.f_currentInvincibilityTime <= 0 &&
           !other.hits.b_disableReceiveHit && fighter.GetPlayerIsOwner() &&
           (!fighter.b_isEnemy || (other.GetPlayerIsOwner() && !other.grabs.HasJustGotFree())) &&
           fighter.CheckObjectInLane(other.v2_groundReference, lane.lower, lane.upper,
                                     /*otherReference=*/false);
}

void FighterGrabs::GrabPlayer(PlayerController* capturedPlayer, bool blockRpc) {
    if (!capturedPlayer) return;
    fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    fighter.ResetToIdle();
    fighter.boxes.ForceAdjustPivos();
    fighter.controller_playerCapturedByMe = capturedPlayer;
    capturedPlayer->CapturedByPlayer(&fighter);
    // The dead can't be held, and who needs no struggling is free again already.
    if (capturedPlayer->controller_playerWhoCapturedMe != &fighter) {
        fighter.controller_playerCapturedByMe = nullptr;
        return;
    }
    b_frontGrab = capturedPlayer->b_right != fighter.b_right;
    f_currentTimeToBreakGrab = info_grabInfo.f_timeToBreakGrab;
    i_capturedPlayerLayerBonus = 0;
    fighter.Enter(GRAB);
    ClipCues::Play(fighter, "Grab");
    if (!blockRpc) fighter.calls->RPCSendPlayerGrabPlayer();
}

void FighterGrabs::CapturedByPlayer(PlayerController* playerWhoCapturedMe) {
    if (fighter.IsIn(DEAD_TIME)) return;
    fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    fighter.controller_playerWhoCapturedMe = playerWhoCapturedMe;
    fighter.SetTransformPosition({fighter.GetTransformPosition().x, fighter.v2_groundReference.y});
    fighter.ResetToIdle();
    fighter.boxes.ForceAdjustPivos();
    fighter.f_currentStun = 0;
    fighter.Enter(CAPTURED);
    fighter.SetCapturedState(CAPTURED_STATE::NORMAL, /*breakGrab=*/false);
    b_lockedYReferenceForGroundPosition = true;
    f_lastYReference = fighter.v2_groundReference.y = playerWhoCapturedMe->v2_groundReference.y;
    CapturedMovimentationXY();
}

void FighterGrabs::CapturedMovimentationXY() {
    PlayerController* captor = fighter.controller_playerWhoCapturedMe.Get();
    if (!captor) return fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    HangFrom(*captor);
    CountEscapeMoves();
    if (i_currentMovesToBreakCapture >= info_grabInfo.i_totalMovesToBreakCapture)
        fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
}

void FighterGrabs::HangFrom(PlayerController& captor) {
    constexpr float PULL = 0.12f;
    captor.AdjustCollidersAndPivos();  // it may not have had its turn yet
    fighter.boxes.ForceAdjustCaptured();
    fighter.b_inAir = true;
    fighter.v2_currentSpeed = {};
    if (!captor.go_grabPivo || !fighter.go_capturedPivo) return;
    const Vector2 place = fighter.GetTransformPosition();
    const Vector2 newPlace = place + captor.go_grabPivo->Position() - fighter.go_capturedPivo->Position();
    if (const Hold hold{fighter.enum_capturedState, captor.b_right}; hold_ != hold) {
        hold_ = hold;
        pulledFrom_ = place - newPlace;
        timeToPull_ = PULL;
    }
    timeToPull_ = std::max(timeToPull_ - fighter.GetFrameTime(), 0.f);
    const float left = timeToPull_ / PULL;
    fighter.SetTransformPosition(newPlace + pulledFrom_ * (left * left * (3 - 2 * left)));
}

// Right and left by turns, beginning with right.
void FighterGrabs::CountEscapeMoves() {
    const PlayerInput* input = fighter.input_playerInput.Get();
    if (!input) return;
    bool& last = b_lastDirectionPressedInCaptureIsRight;
    if (last ? input->LeftPressed() : input->RightPressed()) {
        last = !last;
        ++i_currentMovesToBreakCapture;
    }
}

void FighterGrabs::BreakGrab(bool selfCall, bool blockRpc) {
    const Ref<PlayerController> partner = fighter.IsIn(CAPTURED) ? fighter.controller_playerWhoCapturedMe
                                                                 : fighter.controller_playerCapturedByMe;
    if (fighter.IsIn(CAPTURED)) {
        constexpr float REST = 1.5f;
        timeToStayFree_ = REST;
        // A throw may let go of it upside down, with its feet in the ground.
        const Vector2 place = fighter.GetTransformPosition();
        fighter.SetTransformPosition({place.x, std::max(place.y, fighter.v2_groundReference.y)});
    }
    if (!fighter.IsIn(GRAB)) {
        fighter.b_attackInAction = false;
        fighter.SetCapturedState(CAPTURED_STATE::NORMAL, /*breakGrab=*/true);
    }
    fighter.items.DropItem();
    Reset();
    fighter.b_thrown = false;
    fighter.Enter(IDLE);
    fighter.controller_playerCapturedByMe = fighter.controller_playerWhoCapturedMe = nullptr;
    if (!selfCall || !partner) return;
    partner->BreakGrab(/*selfCall=*/false, /*blockRpc=*/false);
    if (!blockRpc) fighter.calls->RPCSendPlayerBreakGrab();
}

void FighterGrabs::GrabProcessor() {
    timeToStayFree_ -= fighter.GetFrameTime();
    const PlayerController* held = fighter.controller_playerCapturedByMe.Get();
    if (fighter.IsIn(GRAB)) {
        if (held) b_frontGrab = held->b_right != fighter.b_right;
        if (b_throw || f_currentTimeToBreakGrab <= 0) return;
        f_currentTimeToBreakGrab -= fighter.GetFrameTime();
        if (f_currentTimeToBreakGrab <= 0) fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    } else if (fighter.IsIn(CAPTURED)) {
        float& pain = fighter.hits.f_currentTimeToRecoveryFromDamage;
        pain = std::max(pain - fighter.GetFrameTime(), 0.f);
    } else if (fighter.IsIn(IDLE) && held) {
        fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    }
}

void FighterGrabs::TurnAbout() {
    b_frontGrab = !b_frontGrab;
    fighter.b_right = !fighter.b_right;
    fighter.boxes.ForceAdjustPivos();
}

void FighterGrabs::NoteHit() {
    ++i_currentGrabHits;
    f_currentTimeToBreakGrab = info_grabInfo.f_timeToBreakGrab;
}

void FighterGrabs::FinishThrow() {
    b_throw = false;
    fighter.Enter(IDLE);
    if (fighter.controller_playerCapturedByMe) fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
}

void FighterGrabs::ClearWhatHasEnded() {
    if (!fighter.IsIn(CAPTURED, STUN)) fighter.b_thrown = false;
    if (!fighter.IsIn(GRAB) || !fighter.b_attackInAction) b_throw = false;
    if (!fighter.IsIn(GRAB))
        i_currentGrabHits = 0;
    else if (!fighter.controller_playerCapturedByMe)
        fighter.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
}

void FighterGrabs::Reset() {
    hold_.reset();
    f_currentTimeToBreakGrab = f_lastYReference = 0;
    i_currentMovesToBreakCapture = 0;
    b_lastDirectionPressedInCaptureIsRight = b_lockedYReferenceForGroundPosition = false;
}
