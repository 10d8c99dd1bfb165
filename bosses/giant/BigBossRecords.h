// The giant's states and actions, what tunes him, and what his owner tells of him.
#pragma once

#include "bosses/framework/BossRecord.h"
#include "stage/waves/WaveConfig.h"

enum class BigBossState {
    IDLE,
    WALK,
    DEAD_START,
    DEAD_LOOP,
    HIDE,
    INTRO,
    JOKENPO,
    ATTACK,
    GRAB,
    GRAB_RECOVERY,
    PUNCH_SIMPLE_LOOP,
    PUNCH_SIMPLE_RECOVERY,
    PUNCH_DOUBLE_LOOP,
    PUNCH_DOUBLE_RECOVERY,
    SPECIAL
};
NAMED_VALUES(BigBossState, IDLE, WALK, DEAD_START, DEAD_LOOP, HIDE, INTRO, JOKENPO, ATTACK, GRAB,
             GRAB_RECOVERY, PUNCH_SIMPLE_LOOP, PUNCH_SIMPLE_RECOVERY, PUNCH_DOUBLE_LOOP,
             PUNCH_DOUBLE_RECOVERY, SPECIAL)

enum class BigBossAction {
    NONE,
    GRAB_SEARCH,
    GRAB_START,
    GRAB_HIT,
    JOKENPO_IN_ACTION,
    JOKENPO_PAPER,
    JOKENPO_ROCK,
    JOKENPO_SCISSORS,
    PUNCH_SIMPLE,
    PUNCH_DOUBLE,
    SPAWN,
    SPECIAL_START,
    SPECIAL_LOOP,
    SPECIAL_EXECUTE
};
NAMED_VALUES(BigBossAction, NONE, GRAB_SEARCH, GRAB_START, GRAB_HIT, JOKENPO_IN_ACTION, JOKENPO_PAPER,
             JOKENPO_ROCK, JOKENPO_SCISSORS, PUNCH_SIMPLE, PUNCH_DOUBLE, SPAWN, SPECIAL_START, SPECIAL_LOOP,
             SPECIAL_EXECUTE)

// Times are in seconds.
struct BigBossSetup {
    Vector2 v2_speed, v2_grabSpeed;          // he only moves along x
    float f_timeToAuthorizeJokenpo = 0;      // between two duels
    float f_timeToExecuteJokenpoAction = 0;  // he shows his shape for so long
    float f_timeToStopSimpleShake = 0, f_timeToStopDoubleShake = 0;
    float f_timeToRecoveryFromPunch = 0, f_timeToRecoveryFromDoublePunch = 0;
    float f_grabMargin = 0;  // a sweep ends so far left of his right hand
    int i_maxHitsInGrab = 0;
    float f_timeToMakeSpecial = 0;
    // More damage than this to his fingers breaks off a duel, or his special.
    float f_maxDamageToExecutePunchForOnePlayer = 0, f_maxDamageToCancelSpecialForOnePlayer = 0;
    float f_maxDamageToExecutePunchForTwoPlayer = 0, f_maxDamageToCancelSpecialForTwoPlayer = 0;
    float f_maxDamageToExecutePunchForThreePlayer = 0, f_maxDamageToCancelSpecialForThreePlayer = 0;
    float f_maxDamageToExecutePunchForFourPlayer = 0, f_maxDamageToCancelSpecialForFourPlayer = 0;
    int i_minSpiritualHandsForOnePlayer = 0, i_maxSpiritualHandsForOnePlayer = 0;
    int i_minSpiritualHandsForTwoPlayer = 0, i_maxSpiritualHandsForTwoPlayer = 0;
    int i_minSpiritualHandsForThreePlayer = 0, i_maxSpiritualHandsForThreePlayer = 0;
    int i_minSpiritualHandsForFourPlayer = 0, i_maxSpiritualHandsForFourPlayer = 0;
    float f_damageFactorInFingers = 0, f_damageFactorInArm = 0;
    float f_specialDamage = 0;  // in his hands a super hurts so much
    WaveConfig waveConfig_Config;

    struct Row {
        float breaksDuel, breaksSpecial;
        int fewestHands, mostHands;
    };
    Row For(size_t players) const;  // for a count that there can't be: as for four, and no hands
};
DESCRIBED_RECORD(BigBossSetup)

struct BigBossVO {
    BigBossState i_playerState{};
    BigBossAction i_currentAction{}, i_jokenpoAction{};
    int i_spiritualHandsToCreate = 0, i_specialSelected = 0;
    float f_currentLife = 0;
    bool b_goToLeft = false, b_goToRight = false;

    void Fields(auto&& each) {
        each(i_playerState, i_currentAction, i_jokenpoAction, i_spiritualHandsToCreate, i_specialSelected,
             f_currentLife, b_goToLeft, b_goToRight);
    }
};
