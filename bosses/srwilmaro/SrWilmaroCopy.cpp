// How Mister Tilt's copies follow his owner.
#include "bosses/srwilmaro/SrWilmaroController.h"

// ---- Calls

void SrWilmaroController::RPCSrWilmaroMakeAction(const ActionStruct& action, Vector2 groundPosition,
                                                 Vector2 transPosition) {
    // A call that comes outside the fight is dropped, so a late order can't start an attack on a
    // copy that is dying or not yet turned on.
    if (!IsFighting()) return;
    // AIR_KICK is left out because it belongs to a jump that is under way: the reset below would
    // clear b_inAir and put him on the floor in the middle of it.
    if (IsOneOf(Act(action.i_action), Act::PUNCH, Act::PUNCH_GLITCH, Act::KICK, Act::BLITZ_PUNCH,
                Act::JUMP)) {
        // The copy may be staggered, frozen or at another blow when the order comes. He is broken
        // off, stood in IDLE at the owner's place and freed of the stagger's wait, so that
        // MakeAction finds him ready.
        BreakOff();
        Enter(IDLE);
        b_inAir = false;
        PlaceAt(groundPosition, transPosition);
        timers.f_currentTimeToRecoveryFromDamage = 0;
    }
    MakeAction(action);
}

void SrWilmaroController::RPCSrWilmaroGlitchOver(int punchCounts, bool side) {
    if (IsFighting()) Thaw(punchCounts, side);
}

void SrWilmaroController::RPCSrWilmaroReceiveHit(Vector2 myGroundPosition, Vector3, float currentLife,
                                                 float currentStun, int badPlayerId, Vector3 damageOrigin,
                                                 bool, bool forceHitSuccess,
                                                 const AttackConfigurations& config, Vector2 hitSparkPosi) {
    if (!IsFighting()) return;
    // While he staggers, small gaps are left alone and only one beyond TOO_FAR_TO_WALK is closed.
    // Otherwise he is shifted at once, except in an attack or while frozen.
    const bool isFar = Distance(v2_groundReference, myGroundPosition) > TOO_FAR_TO_WALK;
    if (IsIn(RECEIVE_DAMAGE) ? isFar : !b_attackInAction && !IsIn(GLITCH)) ShiftTo(myGroundPosition);
    HearHit(currentLife, currentStun, badPlayerId, damageOrigin, forceHitSuccess, config, hitSparkPosi);
}

// ---- Records

SrWilmaroVO SrWilmaroController::GetSrWilmaroVO() const {
    SrWilmaroVO vo{timers, {}, GetPlayerState(), GetCurrentAction(), f_currentLife};
    FillRecord(vo);
    return vo;
}

void SrWilmaroController::FillFromSrWilmaroVO(const SrWilmaroVO& vo) {
    if (IsDying()) return;
    HearRecord(vo);
    isOwnerInAir_ = vo.b_inAir;
    // A stagger moves him by itself on each machine, so the owner's place is not followed until it
    // ends.
    if (!IsIn(RECEIVE_DAMAGE)) FollowPlace(vo);
    FollowState(vo);

    f_currentLife = vo.f_currentLife;
    TakeTimers(timers, vo,
               {&SrWilmaroTimers::f_currentTimeToRecoveryFromGlitch,
                &SrWilmaroTimers::f_currentTimeToRecoveryFromJumpKick,
                &SrWilmaroTimers::f_currentTimeToRecoveryFromDamage});
}

void SrWilmaroController::FollowPlace(const SrWilmaroVO& vo) {
    // The dash is only steered, with no snap in the middle of it.
    if (Does(Act::BLITZ_PUNCH))
        SteerTo(vo);
    else
        SteerOrSnapTo(vo);
    // A copy that is still frozen when the owner no longer is keeps its side here; FollowState,
    // called next, takes it out of GLITCH.
    if (!b_attackInAction && (vo.i_playerState == GLITCH || !IsIn(GLITCH))) ForceOrientation(vo.b_right);
}

// His attacks come by calls, and his death too.
void SrWilmaroController::FollowState(const SrWilmaroVO& vo) {
    const SrWilmaroState told = vo.i_playerState;
    if (IsIn(told) || told == DEAD_TIME) return;
    if (told == GLITCH && Does(Act::PUNCH_GLITCH)) return;  // it is at the last punches still
    // Told EXHAUSTED, a copy follows from whatever it does. Told IDLE, it follows only out of a
    // state it may be stuck in: from EXHAUSTED on the floor it does, from KICK_RECOVERY it doesn't
    // and ends that by itself.
    const bool isForced = IsOneOf(told, JUMP, GLITCH, EXHAUSTED, RECEIVE_DAMAGE);
    const bool catchesUp = IsIn(GLITCH, JUMP) || (IsIn(EXHAUSTED, RECEIVE_DAMAGE) && !b_inAir);
    if (!isForced && !catchesUp) return;

    if (told == JUMP && !IsIn(GLITCH, RECEIVE_DAMAGE))
        DropAttack();  // a crouch goes on into its own jump
    else
        BreakOff();
    // Freezing takes more than the state, so it goes through Freeze and not through a bare Enter.
    if (told == GLITCH)
        Freeze();
    else
        Enter(told);
    if (IsOneOf(told, GLITCH, EXHAUSTED)) SnapTo(vo);
}
