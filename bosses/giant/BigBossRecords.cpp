/*
 * Names the giant's tuning fields for the engine's reader and picks from them what depends on the
 * number of players. The record holds those values as separate fields for one to four players, and
 * the lookup gathers four of them into one row, so callers needn't know the field names. It only
 * reads the record and keeps no state.
 */
#include "bosses/giant/BigBossRecords.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(BigBossSetup, v2_speed, v2_grabSpeed, f_timeToAuthorizeJokenpo, f_timeToExecuteJokenpoAction,
                f_timeToStopSimpleShake, f_timeToStopDoubleShake, f_timeToRecoveryFromPunch,
                f_timeToRecoveryFromDoublePunch, f_grabMargin, i_maxHitsInGrab, f_timeToMakeSpecial,
                f_maxDamageToExecutePunchForOnePlayer, f_maxDamageToCancelSpecialForOnePlayer,
                f_maxDamageToExecutePunchForTwoPlayer, f_maxDamageToCancelSpecialForTwoPlayer,
                f_maxDamageToExecutePunchForThreePlayer, f_maxDamageToCancelSpecialForThreePlayer,
                f_maxDamageToExecutePunchForFourPlayer, f_maxDamageToCancelSpecialForFourPlayer,
                i_minSpiritualHandsForOnePlayer, i_maxSpiritualHandsForOnePlayer,
                i_minSpiritualHandsForTwoPlayer, i_maxSpiritualHandsForTwoPlayer,
                i_minSpiritualHandsForThreePlayer, i_maxSpiritualHandsForThreePlayer,
                i_minSpiritualHandsForFourPlayer, i_maxSpiritualHandsForFourPlayer, f_damageFactorInFingers,
                f_damageFactorInArm, f_specialDamage, waveConfig_Config)

BigBossSetup::Row BigBossSetup::For(size_t players) const {
    // Each row is filled by position: the damage that breaks a duel, the damage that breaks a
    // special, then the fewest and the most hands. The two limits are both floats and the two
    // counts both ints, so a swapped pair would still compile. For(3) gives the three-player
    // fields, while For(0) and For(5) both reach the default.
    switch (players) {
        case 1:
            return {f_maxDamageToExecutePunchForOnePlayer, f_maxDamageToCancelSpecialForOnePlayer,
                    i_minSpiritualHandsForOnePlayer, i_maxSpiritualHandsForOnePlayer};
        case 2:
            return {f_maxDamageToExecutePunchForTwoPlayer, f_maxDamageToCancelSpecialForTwoPlayer,
                    i_minSpiritualHandsForTwoPlayer, i_maxSpiritualHandsForTwoPlayer};
        case 3:
            return {f_maxDamageToExecutePunchForThreePlayer, f_maxDamageToCancelSpecialForThreePlayer,
                    i_minSpiritualHandsForThreePlayer, i_maxSpiritualHandsForThreePlayer};
        case 4:
            return {f_maxDamageToExecutePunchForFourPlayer, f_maxDamageToCancelSpecialForFourPlayer,
                    i_minSpiritualHandsForFourPlayer, i_maxSpiritualHandsForFourPlayer};
        default:
            return {f_maxDamageToExecutePunchForFourPlayer, f_maxDamageToCancelSpecialForFourPlayer, 0, 0};
    }
}
