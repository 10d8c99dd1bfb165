// Captain Suds's states and actions, what tunes him, and what his owner tells of him.
#pragma once

#include <array>

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class HardOkkoState {
    IDLE,
    WALK,
    STUN_INITIAL,
    STUN,
    RECEIVE_DAMAGE,
    DEAD_TIME,
    BATHING_PREPARING,  // a blow stuns him
    BATHING_RAINBOW,    // nobody has disturbed him
    BATHING_FULL,       // after a stun; nothing reaches him
    ATTACK,
    RECOVERY,
};
NAMED_VALUES(HardOkkoState, IDLE, WALK, STUN_INITIAL, STUN, RECEIVE_DAMAGE, DEAD_TIME, BATHING_PREPARING,
             BATHING_RAINBOW, BATHING_FULL, ATTACK, RECOVERY)

enum class HardOkkoAction {
    NONE,
    ATTACK_AREA_FROM_BARRELS,  // his answer to a blow
    ATTACK_AREA_FROM_STUN,
    ATTACK_AREA_FROM_RECOVERY,
    ATTACK_BARRELS,  // one throw of a volley
    BATHING,         // he is about to
};
NAMED_VALUES(HardOkkoAction, NONE, ATTACK_AREA_FROM_BARRELS, ATTACK_AREA_FROM_STUN, ATTACK_AREA_FROM_RECOVERY,
             ATTACK_BARRELS, BATHING)

struct HardOkkoSetup {
    float f_velocity = 0;
    int i_minSpots = 0, i_maxSpots = 0;  // of one cruise
    // Seconds that he lies still.
    float f_stayTimeToStartThrowBarrels = 0, f_stayTimeAfterThrowBarrels = 0;
    float f_stayTimeToStartBath = 0, f_stayTimeAfterBath = 0, f_stayTimeAfterAreaAttackInNomalHits = 0;
    int i_minBarrels = 0, i_maxBarrels = 0;  // throws of one volley
    int i_maxHitsToStun = 0;                 // volleys that must be broken before he needs a bath
    float f_timeToRecoveryFromStun = 0;
    float f_damageFactor = 0, f_damageFactorOutOfStun = 0;
    WaveConfig waveConfig_Config;
};
DESCRIBED_RECORD(HardOkkoSetup)

// Seconds that are left.
struct HardOkkoTimers {
    static constexpr float NOTHING_PENDING = -1;

    float f_currentBossActionTime = NOTHING_PENDING;  // to his next decision
    float f_currentTimeToRecoveryFromStun = 0, f_currentTimeToRecoveryFromDamage = 0;
};

struct HardOkkoVO : HardOkkoTimers {
    HardOkkoState i_playerState{};
    HardOkkoAction i_currentAction{};
    int i_currentHitsToStun = 0;
    float f_currentLife = 0;
    Vector2 v2_position, v2_currentSpeed, v2_groundReference;
    // Where each will land, (0, 0) until that is chosen; z is 1 while it is out of the tub.
    std::array<Vector3, 5> v3_barrels{};

    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, i_currentHitsToStun, f_currentLife, f_currentBossActionTime,
             f_currentTimeToRecoveryFromStun, f_currentTimeToRecoveryFromDamage, v2_position, v2_currentSpeed,
             v2_groundReference);
        for (Vector3& barrel : v3_barrels) each(barrel);
    }
};
