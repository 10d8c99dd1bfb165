// How Tigro's copies follow his owner. Every machine runs his clips and timers by itself.
#include "bosses/espirro/EspirroController.h"
#include "bosses/espirro/EspirroGhostController.h"

// ---- Calls

// A ghost begins when it comes out here.
void EspirroController::RPCEspirroTurnOn() {
    if (!b_isGhost) b_turnOn = true;
}

void EspirroController::RPCEspirroAction(Act action, bool side, Vector2 groundPosition, Vector2 transPosition,
                                         bool makeStun) {
    if (!HearDecision()) return;
    // Pip must land in the same place everywhere.
    if (action == Act::THROW || Distance(v2_groundReference, groundPosition) > TOO_FAR_TO_WALK)
        PlaceAt(groundPosition, transPosition);
    if (action == Act::THROW) b_makeStun = makeStun;
    MakeAttack(action, side);
}

void EspirroController::RPCEspirroStartSearch() {
    if (IsFighting()) StartGasporinhoSearch();
}

void EspirroController::RPCEspirroTigerRun(int tigerId, Vector2 target, float center, float leftLimit,
                                           float rightLimit) {
    if (IsFighting()) MakeTigerRun(tigerId, target, center, leftLimit, rightLimit);
}

void EspirroController::RPCEspirroReceiveHit(Vector2, Vector3, float currentLife, float currentStun,
                                             int badPlayerId, Vector3 damageOrigin, bool,
                                             bool forceHitSuccess, bool killGhost,
                                             const AttackConfigurations& config, Vector2 hitSparkPosi) {
    if (!IsFighting()) return;
    b_killGhost = killGhost;
    HearHit(currentLife, currentStun, badPlayerId, damageOrigin, forceHitSuccess, config, hitSparkPosi);
}

void EspirroController::RPCEspirroDeath() {
    if (!b_isGhost) DeadStart();
}

// ---- Records

EspirroVO EspirroController::GetEspirroVO() const {
    EspirroVO vo{timers,           {},
                 GetPlayerState(), GetCurrentAction(),
                 enum_currentSpot, i_currentHitsToStun,
                 f_currentLife,    f_currentTimeToSendNewStartGasporinhoSearch,
                 b_withGasporinho, b_callTigersRun,
                 b_firstGhost,     b_secondGhost};
    FillRecord(vo);
    return vo;
}

void EspirroController::FillFromEspirroVO(const EspirroVO& vo) {
    if (IsDying()) return;
    if (espirroGhost_myGhost && !espirroGhost_myGhost->GetGhostInAction())
        return steering.ResetOwnerPositions();
    HearRecord(vo);
    if (!IsIn(SEARCH, STUN, STUN_FINISH)) FollowPlace(vo);
    CatchUp(vo);
    FollowGhosts(vo);

    enum_currentSpot = vo.i_currentSpot;
    f_currentLife = vo.f_currentLife;
    diesAt_ = vo.v2_groundReference.x;
    const float punchWait = timers.f_currentTimeBetweenPunchAttacks;
    TakeTimers(
        timers, vo,
        {&EspirroTimers::f_currentTimeToRecoveryFromStun, &EspirroTimers::f_currentTimeToRecoveryFromDamage});
    timers.f_currentTimeBetweenPunchAttacks = punchWait;
}

void EspirroController::FollowPlace(const EspirroVO& vo) {
    if (IsIn(RECOVERY, CLONE))
        SteerTo(vo);
    else if (!IsIn(RECEIVE_DAMAGE) || Distance(v2_groundReference, vo.v2_groundReference) > TOO_FAR_TO_WALK)
        SteerOrSnapTo(vo);
    if (IsIn(IDLE, WALK)) ForceOrientation(vo.b_right);
}

// Records that still speak of a throw also come after it has ended here, when Pip is gone.
void EspirroController::CatchUp(const EspirroVO& vo) {
    if (vo.i_playerState == ATTACK && vo.i_currentAction == Act::THROW) {
        if (b_withGasporinho && !IsIn(ATTACK)) MakeAttack(Act::THROW, vo.b_right);
    } else if (IsOneOf(vo.i_currentAction, Act::ATTACK_PUNCH, Act::ATTACK_FIRE) && !b_withGasporinho) {
        DropAttack();
        GetGasporinho();
        Enter(IDLE);
    } else if (vo.i_playerState == RECOVERY && IsIn(STUN_FINISH) && !b_isGhost) {
        Enter(RECOVERY);  // the blow that woke him here came too late there
    }
}
