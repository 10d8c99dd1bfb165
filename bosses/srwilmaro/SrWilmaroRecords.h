// Mister Tilt's states and actions, what tunes him, and what his owner tells of him.
#pragma once

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class SrWilmaroState { IDLE, WALK, JUMP, GLITCH, KICK_RECOVERY, EXHAUSTED, RECEIVE_DAMAGE, DEAD_TIME };
NAMED_VALUES(SrWilmaroState, IDLE, WALK, JUMP, GLITCH, KICK_RECOVERY, EXHAUSTED, RECEIVE_DAMAGE, DEAD_TIME)

enum class SrWilmaroAction { NONE, PUNCH, PUNCH_GLITCH, KICK, AIR_KICK, BLITZ_PUNCH, JUMP };
NAMED_VALUES(SrWilmaroAction, NONE, PUNCH, PUNCH_GLITCH, KICK, AIR_KICK, BLITZ_PUNCH, JUMP)

struct SrWilmaroSetup {
    Vector2 v2_walkingSpeed, v2_inAirSpeed;
    // Seconds from the end of an attack to the next of its kind; for the air kick only to the first.
    float f_timeToAuthorizeCombo = 0, f_timeToAuthorizeKick = 0, f_timeToAuthorizeAirKick = 0;
    float f_timeToAuthorizeBlitz = 0, f_timeToAuthorizeGlitchCombo = 0;
    float f_timeToRecoveryFromJumpKick =
        0;  // he is exhausted for so long, and then waits as long to jump again
    float f_timeToRecoveryFromGlitch = 0;
    int i_minPunchsInCombo = 0, i_maxPunchsInCombo = 0;  // the maximum itself never comes
    int i_punchsInGlitch = 0, i_punchsAfterGlitch = 0;
    float f_damageFactor = 0;  // while he is frozen
    float f_damageFactorOutOfGlitch = 0, f_damageFactorInExhausted = 0;
    float f_jumpPower = 0, f_gravity = 0;
    WaveConfig waveConfig_Config;
};
DESCRIBED_RECORD(SrWilmaroSetup)

// Seconds that are left. An attack is allowed at 0.
struct SrWilmaroTimers {
    float f_currentTimeToAuthorizeCombo = 0, f_currentTimeToAuthorizeAirKick = 0;
    float f_currentTimeToAuthorizeBlitz = 0, f_currentTimeToAuthorizeKick = 0;
    float f_currentTimeToAuthorizeGlitchCombo = 0;
    float f_currentTimeToRecoveryFromJumpKick = 0, f_currentTimeToRecoveryFromGlitch = 0;
    float f_currentTimeToRecoveryFromDamage = 0;
};

struct SrWilmaroVO : SrWilmaroTimers, WalkingBossVO {
    SrWilmaroState i_playerState{};
    SrWilmaroAction i_currentAction{};
    float f_currentLife = 0;

    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, f_currentLife, f_currentTimeToAuthorizeCombo,
             f_currentTimeToAuthorizeAirKick, f_currentTimeToAuthorizeBlitz, f_currentTimeToAuthorizeKick,
             f_currentTimeToAuthorizeGlitchCombo, f_currentTimeToRecoveryFromJumpKick,
             f_currentTimeToRecoveryFromGlitch, f_currentTimeToRecoveryFromDamage);
        WalkingBossVO::Fields(each);
    }
};
