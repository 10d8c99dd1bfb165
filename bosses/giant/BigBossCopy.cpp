// How the giant's copies follow his owner. States come by decisions and the ends of clips, never by the
// record.
#include "bosses/giant/BigBossController.h"
#include "stage/StageController.h"

// ---- Decisions

void BigBossController::SendAction(Act action, Vector2 ground) {
    Decide("RPCBigBossMakeAction", int(action), ground, GetTransformPosition());
}

void BigBossController::RPCBigBossMakeAction(int action, Vector2 groundPosition, Vector2 transPosition) {
    if (!HearDecision()) return;
    decisions_.push_back({Act(action), groundPosition, transPosition});
    FollowDecisions();
}

// His flash would cut off the super that fills the screen, and one of his decisions may begin another.
void BigBossController::FollowDecisions() {
    while (!decisions_.empty() && !StageController::SpecialInAction && !IsDying()) {
        const Decision decision = decisions_.front();
        decisions_.erase(decisions_.begin());
        PlaceAt(decision.ground, decision.position);
        MakeAction(decision.action);
    }
}

// ---- Other calls

void BigBossController::RPCBigBossReceiveHit(Vector2, Vector3, float life, float stun, int badPlayerId,
                                             Vector3 damageOrigin, bool forceHitSuccess, bool leftArmHit,
                                             bool headHit, bool fakeHit, const AttackConfigurations& config,
                                             Vector2 hitSparkPosi) {
    HitLeftArm(leftArmHit);
    if (fakeHit) landing_ = headHit ? Landing::OnHisHead : Landing::FromAJump;
    HearHit(life, stun, badPlayerId, damageOrigin, forceHitSuccess, config, hitSparkPosi);
    landing_ = Landing::FromTheGround;
}

// Each machine may have caught its own player at once. Then the one on his owner's stays in his fist.
void BigBossController::RPCBigBossGrabPlayer(Vector2 myGroundPosition, Vector3 myTransformPosition,
                                             int capturedViewId, bool capturedOrientationIsRight) {
    PlayerController* captive = FindFighter(capturedViewId);
    if (!IsFighting() || !captive || (GetPlayerIsOwner() && hasCaught_)) return;
    PlaceAt(myGroundPosition, myTransformPosition);
    captive->ForceOrientation(capturedOrientationIsRight);
    GrabPlayer(captive, /*blockRpc=*/true);
}

// Each machine ends the grab by its own clip, so this may come when he is at something else.
void BigBossController::RPCBigBossBreakGrab() {
    if (IsFighting()) BreakGrab(/*selfCall=*/true, /*blockRpc=*/true);
}

// ---- Records

BigBossVO BigBossController::GetBigBossVO() const {
    return {GetPlayerState(),  GetCurrentAction(), enum_jokenpoAction, i_spiritualHandsToCreate,
            i_specialSelected, f_currentLife,      b_goToLeft,         b_goToRight};
}

void BigBossController::FillFromBigBossVO(const BigBossVO& vo) {
    enum_jokenpoAction = vo.i_jokenpoAction;
    i_spiritualHandsToCreate = vo.i_spiritualHandsToCreate;
    i_specialSelected = vo.i_specialSelected;
    f_currentLife = vo.f_currentLife;
    b_goToLeft = vo.b_goToLeft;
    b_goToRight = vo.b_goToRight;
}
