// Gumbo's states and actions, what tunes him, and what his owner tells of him.
#pragma once

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class TatalmiroState {
    IDLE,
    WALK,
    STUN_INITIAL,
    STUN,
    RECOVERY,
    DEAD_TIME,
    ATTACK,
    PREPARE_TO_CLIMB,
    CLIMB,
    AIMING,
    FALLING,
    EXHAUSTED,
    EXHAUSTED_AREA_ATTACK,
    AREA_ATTACK_SUCCESS,
    CYCLONIC_WAR_CRY,
};
NAMED_VALUES(TatalmiroState, IDLE, WALK, STUN_INITIAL, STUN, RECOVERY, DEAD_TIME, ATTACK, PREPARE_TO_CLIMB,
             CLIMB, AIMING, FALLING, EXHAUSTED, EXHAUSTED_AREA_ATTACK, AREA_ATTACK_SUCCESS, CYCLONIC_WAR_CRY)

enum class TatalmiroAction {
    NONE,
    ATTACK_PUNCH,
    ATTACK_CYCLONIC,  // the spin
    ATTACK_FISH,
    ATTACK_FISH_STUN,  // his line snags: a blow stuns him while he tugs at it
    ATTACK_AREA,       // his landing
    START_FALLING,     // these two are only told: they lead to a state
    CYCLONIC_WAR_CRY,
};
NAMED_VALUES(TatalmiroAction, NONE, ATTACK_PUNCH, ATTACK_CYCLONIC, ATTACK_FISH, ATTACK_FISH_STUN, ATTACK_AREA,
             START_FALLING, CYCLONIC_WAR_CRY)

struct TatalmiroSetup {
    Vector2 v2_walkingSpeed;
    float f_climbVelocity = 0;
    float f_fallingVelocity = 0;                // below 0
    float f_timeToAuthorizeWarCry = 0;          // to the first one
    float f_timeToAuthorizeCyclonicAttack = 0;  // from the cry to the spin, and from the spin to the next cry
    float f_timeToAuthorizeRodAttack = 0;
    float f_timeToAuthorizeAreaAttack = 0;  // until he makes for a tree
    float f_timeToRecoveryFromStun = 0;
    float f_exhaustedCyclonicTime = 0, f_exhaustedPunchTime = 0, f_exhaustedAreaAttackTime = 0;
    float f_getFishStunChance = 0;
    Vector2 v2_cyclonicVelocity, v2_cyclonicMinVelocity;
    float f_cyclonicTime = 0;
    float f_stopCyclonicTime = 0;  // the end of it, in which he slows down
    float f_aimingTime = 0;
    Vector2 v2_fishForce;
    int i_validPunchs = 0;  // until he is out of breath
    float f_shakeTime = 0;
    float f_damageFactor = 0;  // while he is stunned
    float f_damageFactorOutOfStun = 0, f_damageFactorInExhausted = 0;
    WaveConfig waveConfig_Config;
};
DESCRIBED_RECORD(TatalmiroSetup)

// Seconds that are left.
struct TatalmiroTimers {
    float f_currentTimeToRecoveryFromStun = 0;
    float f_currentTimeToAuthorizeWarCry = 0, f_currentTimeToAuthorizeRodAttack = 0;
    float f_currentTimeToAuthorizeTreeAttack = 0;
    float f_currentAimingTime = 0, f_currentExhaustedTime = 0;
};

struct TatalmiroVO : TatalmiroTimers, WalkingBossVO {
    TatalmiroState i_playerState{};
    TatalmiroAction i_currentAction{};
    float f_currentLife = 0;
    // Unused, but part of the record on the wire.
    float f_currentTimeToRecoveryFromDamage = 0;
    bool b_cyclonicOrientationIsRight = false;

    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, f_currentLife, f_currentTimeToRecoveryFromStun,
             f_currentTimeToRecoveryFromDamage, f_currentTimeToAuthorizeWarCry,
             f_currentTimeToAuthorizeRodAttack, f_currentTimeToAuthorizeTreeAttack, f_currentAimingTime,
             f_currentExhaustedTime, b_cyclonicOrientationIsRight);
        WalkingBossVO::Fields(each);
    }
};
