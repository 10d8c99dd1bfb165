/*
 * Chooses the clip that fits what BossController is doing, and only reads the controller for it.
 * The state decides first; in ON_TABLE the current action decides instead. Pain is the exception,
 * as it waits for a flag that BossController::Stagger raises with each blow. CheckContent goes
 * through the same clip names when the content is read.
 */
#include "bosses/baron/BossAnimation.h"

#include "bosses/baron/BossController.h"
#include "engine/math/Random.h"

DESCRIBE(BossAnimation, StageBossAnimation,
         FIELDS(list_hit, str_idle, str_walk, str_walkBack, str_prepareToJump, str_jump, str_jumpAirborne,
                str_grab, str_block, str_smile, str_rechargeStart, str_rechargeLoop, str_rechargeEnd,
                str_callEnemies),
         METHODS())

void BossAnimation::CheckContent(Reading& reading) const {
    CheckClips(reading,
               {str_idle, str_walk, str_walkBack, str_prepareToJump, str_jump, str_jumpAirborne, str_grab,
                str_block, str_smile, str_rechargeStart, str_rechargeLoop, str_rechargeEnd, str_callEnemies});
    for (const std::string& clip : list_hit) CheckClips(reading, {clip});
}

void BossAnimation::ShowAttack() {
    // Of the attacks only the jump takes its clip from the state, because it changes between
    // crouch, rise and airborne; for the others nothing is chosen here.
    if (Shown<BossController>().IsIn(BaronState::JUMP)) ShowState();
}

void BossAnimation::ShowState() {
    const auto& boss = Shown<BossController>();
    switch (boss.GetPlayerState()) {
        using enum BaronState;
        case IDLE:
        case ATTACK:
            return Repeat(str_idle);
        case WALK:
            return Walk(boss.b_inWalkBack ? str_walkBack : str_walk,
                        boss.GetCurrentSetup()->v2_walkingSpeed.x);
        case JUMP:
            if (boss.GetInPrepareToJumpState()) return Hold(str_prepareToJump);
            return Hold(boss.GetInAirborneState() ? str_jumpAirborne : str_jump);
        case GRAB:
            return Repeat(str_grab);
        case BLOCK:
            return Repeat(str_block);
        case RECEIVE_DAMAGE:
            return ShowPain();
        case ON_TABLE:
            return ShowTable();
    }
}

void BossAnimation::ShowPain() {
    // The flag is used up here, so each blow draws one random clip and later calls let it play on.
    // With an empty list_hit the clip before it stays.
    if (!b_changeHitSprite || list_hit.empty()) return;
    b_changeHitSprite = false;
    Restart(Random::OneOf(list_hit));
}

void BossAnimation::ShowTable() {
    switch (Shown<BossController>().GetCurrentAction()) {
        using enum BaronAction;
        case SMILE:
            return Hold(str_smile);
        case RECHARGE_START:
            return Hold(str_rechargeStart);
        case RECHARGE_LOOP:
            return Repeat(str_rechargeLoop);
        case RECHARGE_END:
            return Hold(str_rechargeEnd);
        case CALL_ENEMIES:
            return Hold(str_callEnemies);
        // Actions on the table that have no clip of their own show him idle.
        default:
            return Repeat(str_idle);
    }
}
