// Volto-9's states and actions, what tunes him, and what his owner tells of him.
#pragma once

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class CyberVelmoState {
    IDLE,
    WALK,
    STUN,
    RECEIVE_DAMAGE,
    DEAD_TIME,
    ATTACK,
    CHARGE,
    TELEPORTING_START,
    TELEPORTING_END
};
NAMED_VALUES(CyberVelmoState, IDLE, WALK, STUN, RECEIVE_DAMAGE, DEAD_TIME, ATTACK, CHARGE, TELEPORTING_START,
             TELEPORTING_END)

enum class CyberVelmoAction {
    NONE,
    ATTACK_SIMPLE,
    ATTACK_CHARGE,  // the laser
    ATTACK_WAVE,
    ATTACK_INVERT_CONTROLS,
    CHANGE_SIDE,  // reserved
    // A teleport is named for what follows it.
    TELEPORTING_ESCAPE,
    TELEPORTING_SHOT,
    TELEPORTING_WAVE,
    TELEPORTING_CHARGE,
    TELEPORTING_DEAD,
    TELEPORTING_INVERT_CONTROLS,
};
NAMED_VALUES(CyberVelmoAction, NONE, ATTACK_SIMPLE, ATTACK_CHARGE, ATTACK_WAVE, ATTACK_INVERT_CONTROLS,
             CHANGE_SIDE, TELEPORTING_ESCAPE, TELEPORTING_SHOT, TELEPORTING_WAVE, TELEPORTING_CHARGE,
             TELEPORTING_DEAD, TELEPORTING_INVERT_CONTROLS)

struct CyberVelmoSetup {
    Vector2 v2_walkingSpeed;
    // Seconds from one attack to the next of its kind. They don't pass while he attacks or reels.
    float f_timeToAuthorizeChargeAttack = 0, f_timeToAuthorizeWaveAttack = 0;
    float f_timeToAuthorizeCommonAttack = 0, f_timeToAuthorizeInvertControls = 0;
    float f_timeToRecoveryFromStun = 0;
    bool b_authorizeInvertControls = false;
    // Both bounds may come. With a pause of 0, a series ends after its first.
    int i_minWaveShots = 0, i_maxWaveShots = 0;
    float f_timeBetweenWaves = 0;
    int i_minNormalShots = 0, i_maxNormalShots = 0;
    float f_timeBetweenNormalShots = 0;
    int i_hitsToStun = 0;      // broken charges, with no laser between them
    float f_damageFactor = 0;  // while he is stunned
    float f_damageFactorOutOfStun = 0;
    float f_timeDebitForEachTeleporting = 0;  // brings his next charge, wave and shot nearer
    int i_maxChangeSidesInEscape = 0;         // who passes him more often makes him teleport
    float f_proximitTeleportingDistance = 0;  // as does who corners him so closely
    float f_escapeTeleportingDistance = 0, f_attackTeleportingDistance = 0;
    WaveConfig waveConfig_Config;
};
DESCRIBED_RECORD(CyberVelmoSetup)

// Seconds that are left. An attack is allowed at 0.
struct CyberVelmoTimers {
    float f_currentTimeToRecoveryFromStun = 0, f_currentTimeToRecoveryFromDamage = 0;
    float f_currentTimeToAuthorizeChargeAttack = 0, f_currentTimeToAuthorizeWaveAttack = 0;
    float f_currentTimeToAuthorizeCommonAttack = 0, f_currentTimeToAuthorizeInvertControlsAttack = 0;
};

struct CyberVelmoVO : CyberVelmoTimers, WalkingBossVO {
    static constexpr int LIT = 1, DARK = 0, FLICKERING = -1;

    CyberVelmoState i_playerState{};
    CyberVelmoAction i_currentAction{};
    int i_stunCount = 0;
    int i_leftPointOn = DARK, i_rightPointOn = DARK, i_centerPointOn = DARK;
    float f_currentLife = 0;

    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, i_stunCount, i_leftPointOn, i_rightPointOn, i_centerPointOn,
             f_currentLife, f_currentTimeToRecoveryFromStun, f_currentTimeToRecoveryFromDamage,
             f_currentTimeToAuthorizeChargeAttack, f_currentTimeToAuthorizeWaveAttack,
             f_currentTimeToAuthorizeCommonAttack, f_currentTimeToAuthorizeInvertControlsAttack);
        WalkingBossVO::Fields(each);
        int reserved = 0;
        each(reserved, reserved);
    }
};
