// Tigro's states, actions and spots, what tunes him, and what his owner tells of him.
#pragma once

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class EspirroState {
    IDLE,
    WALK,
    SEARCH,
    STUN,
    STUN_FINISH,
    RECEIVE_DAMAGE,
    RECOVERY,
    ATTACK,
    DEATH_WALK,
    DEATH_FALLING,
    DROP_GASPORINHO,
    CLONE
};
NAMED_VALUES(EspirroState, IDLE, WALK, SEARCH, STUN, STUN_FINISH, RECEIVE_DAMAGE, RECOVERY, ATTACK,
             DEATH_WALK, DEATH_FALLING, DROP_GASPORINHO, CLONE)

enum class EspirroAction {
    NONE,
    RUN,
    BLITZ,
    ATTACK_PUNCH,
    ATTACK_FIRE,
    ATTACK_AREA,
    ATTACK_AREA_RECOVERY,
    THROW
};
NAMED_VALUES(EspirroAction, NONE, RUN, BLITZ, ATTACK_PUNCH, ATTACK_FIRE, ATTACK_AREA, ATTACK_AREA_RECOVERY,
             THROW)

enum class EspirroSpot { NONE, GO_TO_RIGHT, GO_TO_LEFT, IN_SPOT_RIGHT, IN_SPOT_LEFT };
NAMED_VALUES(EspirroSpot, NONE, GO_TO_RIGHT, GO_TO_LEFT, IN_SPOT_RIGHT, IN_SPOT_LEFT)

struct EspirroSetup {
    Vector2 v2_walkingVelocity;
    float f_runningVelocity = 0, f_blitzVelocity = 0;  // to Pip
    float f_timeToAlign = 0;                           // in a spot, until he follows a player's depth
    float f_timeToChangeSide = 0;                      // so long he puts up with players on his side
    float f_startBlitzMargin = 0;                      // so far he runs without hurting
    float f_timeToAuthorizeThrowGasporinho = 0, f_timeBetweenFireAttacks = 0, f_timeBetweenPunchAttacks = 0;
    float f_throwForce = 0, f_throwMinForce = 0, f_throwDrag = 0, f_noGravityTime = 0;
    int i_maxHitsToStun = 0;  // air hits on Pip until he falls off
    float f_timeToRecoveryFromStun = 0, f_timeToRecoveryFromDamage = 0;
    float f_damageFactor = 0;  // while he is stunned
    float f_damageFactorOutOfStun = 0;
    float f_stunChance = 0;                  // when he reaches Pip, from 0 to 1
    float f_stayTimeToSearchGasporinho = 0;  // from Pip's landing to his run
    bool b_killGhostInAnyHit = false;        // else only in a ghost's stun
    WaveConfig waveConfig_Config;
};
DESCRIBED_RECORD(EspirroSetup)

// Seconds that are left.
struct EspirroTimers {
    float f_currentTimeToAuthorizeThrowGasporinho = 0;
    float f_currentTimeToRecoveryFromStun = 0, f_currentTimeToRecoveryFromDamage = 0;
    float f_currentTimeBetweenFireAttacks = 0;
    float f_currentTimeBetweenPunchAttacks = 0;  // doesn't travel
    float f_currentTimeToAling = 0, f_currentTimeToSearchGasporinho = 0, f_currentTimeToChangeSide = 0;
};

struct EspirroVO : EspirroTimers, WalkingBossVO {
    EspirroState i_playerState{};
    EspirroAction i_currentAction{};
    EspirroSpot i_currentSpot{};
    int i_currentHitsToStun = 0;
    float f_currentLife = 0, f_currentTimeToSendNewStartGasporinhoSearch = 0;
    bool b_withGasporinho = false, b_callTigersRun = false, b_firstGhost = false, b_secondGhost = false;

    void Reset() { *this = {}; }
    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, i_currentSpot, i_currentHitsToStun, f_currentLife,
             f_currentTimeToRecoveryFromStun, f_currentTimeToRecoveryFromDamage, f_currentTimeToChangeSide,
             f_currentTimeBetweenFireAttacks, f_currentTimeToAuthorizeThrowGasporinho,
             f_currentTimeToSearchGasporinho, f_currentTimeToAling,
             f_currentTimeToSendNewStartGasporinhoSearch, b_withGasporinho, b_callTigersRun, b_firstGhost,
             b_secondGhost);
        WalkingBossVO::Fields(each);
    }
};
