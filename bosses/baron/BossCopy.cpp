// How Baron Gantry's copies follow his owner. Each goes through a visit to the table by itself.
#include "bosses/baron/BossController.h"

// ---- Calls

void BossController::RPCBossMakeAction(int action, bool side, Vector2 ground, Vector2 position,
                                       bool minLife) {
    // Nothing has been checked yet when the number from the call becomes an Act; IsNamed then
    // turns away a number that has no action.
    const Act wanted = Act(action);
    if (!IsFighting() || !IsNamed(wanted)) return;
    // For the leap, minLife carries what GoToTable was given as toEat. It is kept before the
    // return below, so that a copy already on its way still chooses rightly between eating and
    // ringing after its smile.
    if (wanted == Act::JUMP_ON_THE_TABLE_START) b_recharge = minLife;
    if (minLife) {
        // With f_minLife 0.3 and 1000 life the copy stands at 300, the least that KeepLeastLife
        // leaves the owner.
        f_currentLife = Tuning().f_minLife * f_maxLife;
        counters.f_nextLaneForCallEnemies = BaronCounters::NO_LANE;
    }
    if (IsLeaping() || Does(Act::SMILE)) return;  // it would miss the change of phase

    // A punch may follow another without breaking it off. Whatever else comes, or a punch that
    // finds the copy still in its visit to the table, first clears what the copy was doing.
    if (!IsOneOf(wanted, Act::PUNCH_1, Act::PUNCH_2) || IsIn(JUMP, ON_TABLE)) {
        // Must be read before b_inAir is cleared below, or a copy in the air would be left where
        // it hangs.
        const bool isAstray =
            b_inAir || IsIn(ON_TABLE) || Distance(v2_groundReference, ground) > TOO_FAR_TO_WALK;
        BreakOff();
        CancelBlock();
        counters.f_currentTimeToRecoveryFromDamage = 0;
        b_inAir = false;
        if (isAstray) PlaceAt(ground, position);
    } else if (Does(Act::PUNCH_1)) {
        DropAttack();  // its last frames
    }
    MakeAction(wanted, side);
}

void BossController::RPCBossReceiveHit(Vector2 ground, Vector3, float life, float stun, int attackerId,
                                       Vector3 damageOrigin, bool side, bool forceHitSuccess, bool blocked,
                                       const AttackConfigurations& configuration, Vector2 spark) {
    if (!IsFighting() || IsLeaping() || IsIn(ON_TABLE)) return;
    // In a stagger or a block a small drift is let be, and only a great one corrected. Otherwise
    // the copy takes the owner's ground and side, unless it is in the middle of an attack.
    if (IsIn(RECEIVE_DAMAGE, BLOCK)) {
        if (Distance(v2_groundReference, ground) > TOO_FAR_TO_WALK) ShiftTo(ground);
    } else if (!b_attackInAction) {
        ShiftTo(ground);
        ForceOrientation(side);
    }
    if (blocked) counters.i_currentHitsToBlock = 0;
    HearHit(life, stun, attackerId, damageOrigin, forceHitSuccess, configuration, spark);
}

// ---- Records

BossVO BossController::GetBossVO() const {
    // The braces follow the order of BossVO: its two bases, then its own fields. The walking part
    // starts empty and goes to FillRecord.
    BossVO vo{counters, {}, GetPlayerState(), GetCurrentAction(), f_currentLife};
    FillRecord(vo);
    return vo;
}

void BossController::FillFromBossVO(const BossVO& vo) {
    if (!IsFighting()) return;
    HearRecord(vo);
    const bool isOwnerOnFloor = !IsOneOf(vo.i_playerState, JUMP, ON_TABLE);
    // Both must be on the floor, for a place told from the table or the air would pull a walking
    // copy there.
    if (MaySnap() && isOwnerOnFloor) {
        SteerOrSnapTo(vo);
        if (!b_attackInAction) ForceOrientation(vo.b_right);
    }
    if (!IsLeaping() && !IsIn(ON_TABLE)) FollowState(vo);
    // The copy eats at its own pace. Once the owner has left the table it is made to finish, and
    // goes on through its remaining clips from there.
    if (Does(Act::RECHARGE_LOOP) && vo.i_playerState != ON_TABLE) MakeAction(Act::RECHARGE_END, b_right);
    FollowCounters(vo);
    // Comes last, so the owner's life replaces whatever the copy has eaten or lost by its own
    // count.
    f_currentLife = vo.f_currentLife;
}

// His attacks come by calls; a record only begins and ends a stagger or a block.
void BossController::FollowState(const BossVO& vo) {
    const BaronState told = vo.i_playerState;
    if (IsIn(told)) return;
    if (IsOneOf(told, BLOCK, RECEIVE_DAMAGE)) {
        BreakOff();
        Enter(told);
        if (animation_playerAnimation) animation_playerAnimation->b_changeHitSprite = true;
        return;
    }
    // Reached only when the owner is in neither state, so the copy's own timer decides when it
    // ends.
    const bool isOver = (IsIn(RECEIVE_DAMAGE) && counters.f_currentTimeToRecoveryFromDamage <= 0) ||
                        (IsIn(BLOCK) && counters.f_currentTimeToCancelBlock <= 0);
    if (isOver && !b_inAir) CancelBlock();
}

// A stagger or a block that only the copy has begun runs out by its own timer: the owner's stands still.
void BossController::FollowCounters(const BossVO& vo) {
    // Both are saved before TakeTimers can overwrite them. If the copy has 0.4 seconds of stagger
    // left and the owner tells of walking, the 0.4 is put back, and the stagger isn't cut short.
    const float block = counters.f_currentTimeToCancelBlock;
    const float stagger = counters.f_currentTimeToRecoveryFromDamage;
    TakeTimers(counters, vo, {&BaronCounters::f_currentTimeToRecoveryFromDamage});
    if (vo.i_playerState != BLOCK) counters.f_currentTimeToCancelBlock = block;
    if (vo.i_playerState != RECEIVE_DAMAGE) counters.f_currentTimeToRecoveryFromDamage = stagger;
}
