// Baron Gantry's states and actions, what tunes him, and what his owner tells of him.
#pragma once

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class BaronState { IDLE, WALK, JUMP, GRAB, RECEIVE_DAMAGE, ATTACK, ON_TABLE, BLOCK };
NAMED_VALUES(BaronState, IDLE, WALK, JUMP, GRAB, RECEIVE_DAMAGE, ATTACK, ON_TABLE, BLOCK)

enum class BaronAction {
    NONE,
    PUNCH_1,
    PUNCH_2,
    AREA_ATTACK,
    AIR_COUNTER,
    GRAB_THROW,
    GRAB_ATTACK,
    JUMP_ON_THE_TABLE_START,
    JUMP_ON_THE_TABLE_FINISH,
    JUMP_ATTACK,
    SMILE,
    RECHARGE_START,
    RECHARGE_LOOP,
    RECHARGE_END,
    CALL_ENEMIES,
    AXE_FIRE,
    AXE_ICE,
    AXE_EARTH,
    AXE_THUNDER,
    BLOCK
};
NAMED_VALUES(BaronAction, NONE, PUNCH_1, PUNCH_2, AREA_ATTACK, AIR_COUNTER, GRAB_THROW, GRAB_ATTACK,
             JUMP_ON_THE_TABLE_START, JUMP_ON_THE_TABLE_FINISH, JUMP_ATTACK, SMILE, RECHARGE_START,
             RECHARGE_LOOP, RECHARGE_END, CALL_ENEMIES, AXE_FIRE, AXE_ICE, AXE_EARTH, AXE_THUNDER, BLOCK)

struct BossSetup {
    Vector2 v2_walkingSpeed, v2_inAirSpeed;
    // Seconds between two attacks of a kind; "in area" is how long a player may stand within his reach.
    float f_timeToAuthorizePunch = 0, f_timeToAuthorizePunchInArea = 0, f_timeToAuthorizePunchAfterMiss = 0;
    float f_timeToAuthorizeAirCounterAttack = 0, f_timeToAuthorizeAreaAttack = 0;
    float f_timeToAuthorizeAxeAttack = 0;

    // Of two bounds, the maximum itself never comes.
    float f_timeToCancelBlock = 0;  // after the last blow on it
    int i_minHitsToBlock = 0, i_maxHitsToBlock = 0;
    int i_minHitsInBlockToMakeAreaAttack = 0, i_maxHitsInBlockToMakeAreaAttack = 0;

    // How he bounces off the table.
    float f_jumpPower = 0;
    int i_bounceJumps = 0;
    int i_stopMovimentationWithXBounces = 0;  // the last so many are on the spot
    float f_coefficientOfRestitution = 0;

    int i_maxHitsInGrab = 0;
    float f_damageFactor = 0, f_damageFactorInAttack = 0, f_damageFactorInDefence = 0;

    // Shares of his life.
    float f_rechargePercentage = 0;        // he eats until he has so much, to begin this phase
    float f_minLife = 0;                   // where this phase ends
    std::vector<float> list_enemiesLanes;  // where he rings for his staff, from the highest down
    WaveConfig waveConfig_Config;
};
DESCRIBED_RECORD(BossSetup)

// All that he counts down. Timers are in seconds; an attack is allowed at 0.
struct BaronCounters {
    static constexpr float NO_LANE = -1;

    int i_currentActionsToChange = 0;  // until he looks for another target
    int i_currentLifeLaneToCallEnemies = -1;
    int i_currentHitsToBlock = 0;
    float f_currentTimeToAuthorizePunch = 0, f_currentTimeToAuthorizePunchInArea = 0;
    float f_currentTimeToAuthorizeAirCounterAttack = 0, f_currentTimeToAuthorizeAreaAttack = 0;
    float f_currentTimeToAuthorizeAxeAttack = 0;
    float f_currentTimeToCancelBlock = 0, f_currentTimeToRecoveryFromDamage = 0;
    float f_nextLaneForCallEnemies = NO_LANE;
};

struct BossVO : BaronCounters, WalkingBossVO {
    BaronState i_playerState{};
    BaronAction i_currentAction{};
    float f_currentLife = 0;

    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, i_currentActionsToChange, i_currentLifeLaneToCallEnemies,
             i_currentHitsToBlock, f_currentLife, f_currentTimeToAuthorizePunch,
             f_currentTimeToAuthorizePunchInArea, f_currentTimeToAuthorizeAirCounterAttack,
             f_currentTimeToAuthorizeAreaAttack, f_currentTimeToAuthorizeAxeAttack,
             f_currentTimeToCancelBlock, f_currentTimeToRecoveryFromDamage, f_nextLaneForCallEnemies);
        WalkingBossVO::Fields(each);
    }
};
