// How Gumbo's copies follow his owner.
#include "bosses/tatalmiro/TatalmiroController.h"

// ---- Calls

void TatalmiroController::RPCTatalmiroMakeAction(int action, bool orientation, Vector2, Vector2,
                                                 Vector2 target, int punchCount) {
    const Act told = Act(action);
    enum_ordered = Act::NONE;
    if (!IsFighting() || b_attackInAction || !IsNamed(told)) return;
    // What was decided before his cry came back is void, or the spin would follow it without a warning.
    if (IsIn(CYCLONIC_WAR_CRY) && told != Act::ATTACK_CYCLONIC && told != Act::START_FALLING) return;
    if (!GetPlayerIsOwner()) CatchUp();
    if (told == Act::ATTACK_PUNCH) i_punchCount = punchCount;
    if (told == Act::START_FALLING) {
        BreakOff();
        v2_fallingTarget = target;
    }
    MakeAction(told, orientation);
}

// Records draw a copy's pauses out; an order shows that the owner's is over.
void TatalmiroController::CatchUp() {
    if (IsIn(RECOVERY)) Recover();
    if (IsIn(EXHAUSTED, EXHAUSTED_AREA_ATTACK, AREA_ATTACK_SUCCESS)) Enter(IDLE);
}

void TatalmiroController::RPCTatalmiroGoToTree(int treeIndex) {
    if (!HearDecision()) return;
    b_goToTree = true;
    tree_targetTree = GetTreeFromId(treeIndex);
}

void TatalmiroController::RPCTatalmiroClimb(int treeIndex, Vector2 groundPosition, Vector2 transPosition) {
    if (!IsFighting() || IsInTree()) return;
    BreakOff();
    PlaceAt(groundPosition, transPosition);
    if (treeIndex != -1) tree_targetTree = GetTreeFromId(treeIndex);
    Enter(PREPARE_TO_CLIMB);
}

void TatalmiroController::RPCTatalmiroReceiveHit(Vector2, Vector3, float currentLife, float currentStun,
                                                 int badPlayerId, Vector3 damageOrigin, bool,
                                                 bool forceHitSuccess, bool stunHit,
                                                 const AttackConfigurations& config, Vector2 hitSparkPosi) {
    b_forceStun = stunHit;
    HearHit(currentLife, currentStun, badPlayerId, damageOrigin, forceHitSuccess, config, hitSparkPosi);
    b_forceStun = false;
}

// ---- Records

TatalmiroVO TatalmiroController::GetTatalmiroVO() const {
    TatalmiroVO vo{timers, {}, GetPlayerState(), GetCurrentAction(), f_currentLife};
    FillRecord(vo);
    return vo;
}

void TatalmiroController::FillFromTatalmiroVO(const TatalmiroVO& vo) {
    if (IsDying()) return;
    HearRecord(vo);
    if (IsInTree() || Does(Act::ATTACK_CYCLONIC))
        SteerTo(vo);
    else
        SteerOrSnapTo(vo);
    if (!b_goToTree && !b_attackInAction) ForceOrientation(vo.b_right);
    FollowState(vo);
    b_isBehind = IsBehind(vo);

    f_currentLife = vo.f_currentLife;
    TakeTimers(timers, vo,
               {&TatalmiroTimers::f_currentTimeToRecoveryFromStun, &TatalmiroTimers::f_currentExhaustedTime});
}

// Each late packet costs a copy some steps, which it would never make up for at its owner's pace. Walking it
// stays a little behind the last report, or it would have to stop and wait for the next.
bool TatalmiroController::IsBehind(const TatalmiroVO& vo) const {
    constexpr float SOME_STEPS = 12;
    const Vector2 way = vo.v2_groundReference - v2_groundReference;
    const bool isAhead = way.x * v2_currentSpeed.x + way.y * v2_currentSpeed.y <= 0;
    if (!Does(Act::ATTACK_CYCLONIC)) return !isAhead && way.Length() > SOME_STEPS;
    // Where only one of them has turned at the edge yet, the way between them doesn't tell who is ahead.
    const bool goTheSameWay = vo.v2_currentSpeed.x * v2_currentSpeed.x > 0;
    return goTheSameWay ? !isAhead : b_isBehind;
}

float TatalmiroController::GetHaste() const {
    constexpr float HASTE = 1.3f;
    return b_isBehind && !GetPlayerIsOwner() ? HASTE : 1;
}

// Only his openings: all else comes by calls, or follows from them. Of one that is nearly over the copy has
// seen the end when the report was late.
void TatalmiroController::FollowState(const TatalmiroVO& vo) {
    constexpr float NEARLY_OVER = 0.5f;  // seconds
    const TatalmiroState told = vo.i_playerState;
    if (!IsOneOf(told, STUN, EXHAUSTED, EXHAUSTED_AREA_ATTACK) || IsIn(told)) return;
    if (told == STUN && IsIn(STUN_INITIAL)) return;
    const float left = told == STUN ? vo.f_currentTimeToRecoveryFromStun : vo.f_currentExhaustedTime;
    if (left < NEARLY_OVER) return;
    BreakOff();
    b_inAir = false;
    SnapTo(vo);
    if (told == STUN)
        Stun();
    else
        Enter(told);
}
