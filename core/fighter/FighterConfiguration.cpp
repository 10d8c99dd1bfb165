#include "core/fighter/FighterConfiguration.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(PlayerAnchorsInfo, go_lowerLeftAnchor, go_upperRightAnchor, go_centerAnchor)
DESCRIBE_RECORD(PlayerAnimationsInfo, str_idle, str_fidget, str_walk, str_walkBack, str_run,
                str_prepareToJump, str_jump, str_jumpAirborne, str_groundTouch, str_block, str_stun,
                str_stunAnim, str_stunAir, str_stunRecovery, str_topple, f_animatedStunChance, str_dead,
                str_deadAir, list_receiveDamageAnimations, str_grab, str_captured, str_capturedHorizontal,
                str_capturedVertical, str_capturedByHand, list_capturedHits, str_bigSpecialStart,
                str_bigSpecialEnd, str_getItem, str_getItemReturn, str_knife, str_bat, str_pipe, str_bottle,
                str_brokenBottle, str_itemIdle, str_itemWalk, str_itemRun, str_itemJump, str_itemJumpAirborne,
                str_itemGetItem, str_itemGetItemReturn)
DESCRIBE_RECORD(PlayerMovimentationInfo, v2_walkingSpeed, v2_runningSpeed, v2_inAirHorizontalMobility,
                v2_inAirRunningHorizontalMobility, f_upperLimit, f_lowerLimit)
DESCRIBE_RECORD(PlayerJumpInfo, b_jumpEnabled, b_prepareToJumpAnimationEnabled,
                b_groundTouchAnimationFromJumpEnabled, f_jumpPower, f_gravity)
DESCRIBE_RECORD(PlayerDamageInfo, f_timeToRecoveryFromStun, f_invincibilityTimeFromStunRecovery,
                f_deadTimeToDestroy, attackInfo_stunAirDamage, f_hitFactor, b_ignoreStun,
                b_ignoreElementalDamage)
DESCRIBE_RECORD(PlayerGrabInfo, i_maxGrabHits, f_timeToBreakGrab, i_totalMovesToBreakCapture)
DESCRIBE_RECORD(PlayerAttacksInfo, attackInfo_commonPunch, attackInfo_commonKick, attackInfo_jumpPunch,
                attackInfo_jumpKick, attackInfo_areaSpecialAttack, list_blitzPunch, list_blitzKick,
                list_blitzPunchInCombo, list_blitzKickInCombo, list_combos, attackInfo_punchBreak,
                attackInfo_kickBreak, attackInfo_grabCommonAttack, attackInfo_grabFinisherAttack,
                attackInfo_grabForwardThrow, attackInfo_grabBackThrow, attackInfo_grabSuplexThrow,
                list_specialLevel1, list_specialLevel2, attackInfo_itemAirAttack, attackInfo_itemBlitzPunch,
                attackInfo_itemBlitzKick, attackInfo_itemThrown, attackInfo_itemPunch,
                attackInfo_heavyItemAirAttack, attackInfo_heavyItemBlitzPunch, attackInfo_heavyItemBlitzKick,
                attackInfo_heavyItemThrown, attackInfo_heavyItemPunch)
DESCRIBE_RECORD(EnemyVO, v2_minWalkBackDistance, v2_middleWalkBackDistance, v2_maxWalkBackDistance)
