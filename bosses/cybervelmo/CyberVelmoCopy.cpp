// How Volto-9's decisions come back to every machine, and how his copies follow his owner.
#include "bosses/cybervelmo/CyberVelmoController.h"

// ---- Calls

void CyberVelmoController::RPCCyberVelmoTeleporting(int kind, int fighterId, Vector2 point, bool side,
                                                    int light, int waveCount) {
    if (!HearDecision()) return;
    if (light >= LEFT_LIGHT && light <= TOP_NEON) energyPoint_currentPoint = Lights()[size_t(light)];
    if (waveCount > 0) i_wavesToShot = waveCount;
    CatchUp();
    TeleportWithOwner(Act(kind), FindFighter(fighterId), point, side);
}

// The decision may reach a copy long before his owner, who still tells of his old place meanwhile. Or it
// comes in the middle of the last teleport, which has used up most of the time.
void CyberVelmoController::TeleportWithOwner(Act kind, PlayerController* target, Vector2 point, bool side) {
    constexpr float LONGEST_LEAD = 2;  // seconds; then his owner has been kept from it
    if (!Teleporting(kind, target, point, side) || GetPlayerIsOwner()) return;
    f_timeAheadOfOwner = LONGEST_LEAD;
    f_timeToFinishTeleporting = LONGEST_TELEPORT;
}

// Where he can't stay he only shows up, and teleports once more.
bool CyberVelmoController::HasOwnerAppeared(const CyberVelmoVO& vo) const {
    return vo.i_playerState == TELEPORTING_END && IsWithinLimits(vo.v2_groundReference.x) &&
           (!IsTeleporting() || Does(vo.i_currentAction));
}

void CyberVelmoController::RPCCyberVelmoMakeAttack(int action, Vector2 ground, Vector2 position, bool side,
                                                   int shotCount, int waveCount) {
    if (!HearDecision()) return;
    if (waveCount > 0) i_wavesToShot = waveCount;
    if (shotCount > 0) i_energyBallsToShot = shotCount;
    CatchUp();
    PlaceAt(ground, position);
    MakeAttack(Act(action), side);
}

// A copy staggers a little longer than his owner, and would miss what that decides first.
void CyberVelmoController::CatchUp() {
    if (IsIn(RECEIVE_DAMAGE) && !GetPlayerIsOwner()) Enter(IDLE);
}

void CyberVelmoController::RPCCyberVelmoOutOfStun() {
    if (!HearDecision()) return;
    ShowAllEnergyPoints();
    i_stunCount = 0;
    Enter(IDLE);
    TeleportWithOwner(Act::TELEPORTING_ESCAPE, nullptr, DeadSpot(), b_right);
}

void CyberVelmoController::RPCCyberVelmorReceiveHit(Vector2, Vector3, float life, float stun, int attackerId,
                                                    Vector3 damageOrigin, bool, bool forceHitSuccess,
                                                    bool stunHit, const AttackConfigurations& config,
                                                    Vector2 spark) {
    if (!IsFighting()) return;
    b_forceStun = stunHit;
    HearHit(life, stun, attackerId, damageOrigin, forceHitSuccess, config, spark);
}

// ---- Records

static int LampCode(const Ref<EnergyPoint>& light) {
    if (light && light->GetState() == EnergyPoint::ON) return CyberVelmoVO::LIT;
    if (light && light->GetState() == EnergyPoint::OFF) return CyberVelmoVO::DARK;
    return CyberVelmoVO::FLICKERING;
}

static void FollowLampCode(const Ref<EnergyPoint>& light, int code) {
    if (light && code == CyberVelmoVO::LIT) light->Switch(EnergyPoint::ON);
    if (light && code == CyberVelmoVO::DARK) light->Switch(EnergyPoint::OFF);
}

CyberVelmoVO CyberVelmoController::GetCyberVelmoVO() const {
    CyberVelmoVO vo{timers,
                    {},
                    GetPlayerState(),
                    GetCurrentAction(),
                    i_stunCount,
                    LampCode(energyPoint_lightLeft),
                    LampCode(energyPoint_lightRight),
                    LampCode(energyPoint_topNeon),
                    f_currentLife};
    FillRecord(vo);
    return vo;
}

void CyberVelmoController::FillFromCyberVelmoVO(const CyberVelmoVO& vo) {
    if (IsDying()) return;
    f_currentLife = vo.f_currentLife;
    i_stunCount = vo.i_stunCount;
    TakeTimers(timers, vo,
               {&CyberVelmoTimers::f_currentTimeToRecoveryFromStun,
                &CyberVelmoTimers::f_currentTimeToRecoveryFromDamage});
    if (HasOwnerAppeared(vo)) f_timeAheadOfOwner = 0;
    if (f_timeAheadOfOwner > 0 || vo.i_playerState == TELEPORTING_START) return;

    HearRecord(vo);
    if (IsTeleporting()) {
        if (IsIn(TELEPORTING_END) && vo.i_playerState == TELEPORTING_END) SnapTo(vo);
    } else {
        FollowPlace(vo);
        FollowState(vo);
        if (!b_attackInAction) ForceOrientation(vo.b_right);
    }
    FollowLampCode(energyPoint_lightLeft, vo.i_leftPointOn);
    FollowLampCode(energyPoint_lightRight, vo.i_rightPointOn);
    FollowLampCode(energyPoint_topNeon, vo.i_centerPointOn);
}

void CyberVelmoController::FollowPlace(const CyberVelmoVO& vo) {
    if (IsReeling())
        SteerTo(vo);
    else
        SteerOrSnapTo(vo);
}

// Only his reeling and its end are taken from a record; all else comes by calls.
void CyberVelmoController::FollowState(const CyberVelmoVO& vo) {
    const CyberVelmoState told = vo.i_playerState;
    if (IsIn(told)) return;
    if (IsOneOf(told, STUN, RECEIVE_DAMAGE)) {
        DropAttack();
        InvertControls(false);  // the blow itself may have found this copy at something else
        Enter(told, vo.i_currentAction);
        if (told == STUN) PlayAudio(BOSS_SFX::STUN, HUM, /*loop=*/true);
        SnapTo(vo);
    } else if (IsReeling() && IsOneOf(told, IDLE, WALK, ATTACK)) {
        // Not for CHARGE: that owner has yet to hear of the blow that was struck here.
        Enter(told == WALK ? WALK : IDLE);
    }
}
