// What a fighter's template sets. Speeds are in units a second (x along the street, y across it), times in
// seconds.
#pragma once

#include "core/attack/Combo.h"
#include "engine/object/SceneObject.h"

struct PlayerAnchorsInfo {
    Ref<SceneObject> go_lowerLeftAnchor, go_upperRightAnchor;  // how far the fighter reaches left and right
    Ref<SceneObject> go_centerAnchor;
};
DESCRIBED_RECORD(PlayerAnchorsInfo)

// Names of clips.
struct PlayerAnimationsInfo {
    std::string str_idle, str_fidget, str_walk, str_walkBack, str_run;
    std::string str_prepareToJump, str_jump, str_jumpAirborne, str_groundTouch, str_block;
    std::string str_stun, str_stunAnim, str_stunAir, str_stunRecovery;
    std::string str_topple;  // before any that lies, for who was on its feet
    float f_animatedStunChance = 0.5f;
    std::string str_dead, str_deadAir;
    std::vector<std::string> list_receiveDamageAnimations;
    std::string str_grab, str_captured, str_capturedHorizontal, str_capturedVertical, str_capturedByHand;
    std::vector<std::string> list_capturedHits;
    std::string str_bigSpecialStart, str_bigSpecialEnd;
    std::string str_getItem, str_getItemReturn;
    // With a weapon in hand: its prefix, then what the fighter does.
    std::string str_knife, str_bat, str_pipe, str_bottle, str_brokenBottle;
    std::string str_itemIdle, str_itemWalk, str_itemRun, str_itemJump, str_itemJumpAirborne;
    std::string str_itemGetItem, str_itemGetItemReturn;
};
DESCRIBED_RECORD(PlayerAnimationsInfo)

struct PlayerMovimentationInfo {
    Vector2 v2_walkingSpeed, v2_runningSpeed;
    Vector2 v2_inAirHorizontalMobility, v2_inAirRunningHorizontalMobility;
    float f_upperLimit = 0, f_lowerLimit = 0;  // of the lane that it may walk on
};
DESCRIBED_RECORD(PlayerMovimentationInfo)

struct PlayerJumpInfo {
    bool b_jumpEnabled = true;
    bool b_prepareToJumpAnimationEnabled = false;
    bool b_groundTouchAnimationFromJumpEnabled = false;
    float f_jumpPower = 0;
    float f_gravity = 0;  // its sign doesn't matter
};
DESCRIBED_RECORD(PlayerJumpInfo)

struct PlayerDamageInfo {
    float f_timeToRecoveryFromStun = 0;
    float f_invincibilityTimeFromStunRecovery = 0;
    float f_deadTimeToDestroy = 0;
    std::shared_ptr<AttackInfo> attackInfo_stunAirDamage;  // what it does to those it is thrown into
    float f_hitFactor = 1;                                 // how far blows push it
    bool b_ignoreStun = false;
    bool b_ignoreElementalDamage = false;
};
DESCRIBED_RECORD(PlayerDamageInfo)

struct PlayerGrabInfo {
    int i_maxGrabHits = 0;
    float f_timeToBreakGrab = 0;
    int i_totalMovesToBreakCapture = 6;
};
DESCRIBED_RECORD(PlayerGrabInfo)

class SpecialContent;

struct PlayerAttacksInfo {
    using Attack = std::shared_ptr<AttackInfo>;

    Attack attackInfo_commonPunch, attackInfo_commonKick, attackInfo_jumpPunch, attackInfo_jumpKick;
    Attack attackInfo_areaSpecialAttack;
    std::vector<Attack> list_blitzPunch, list_blitzKick, list_blitzPunchInCombo,
        list_blitzKickInCombo;  // by level
    std::vector<Ref<ComboList>> list_combos;
    Attack attackInfo_punchBreak, attackInfo_kickBreak;  // when no chain goes on so
    Attack attackInfo_grabCommonAttack, attackInfo_grabFinisherAttack;
    Attack attackInfo_grabForwardThrow, attackInfo_grabBackThrow, attackInfo_grabSuplexThrow;

    Ref<SpecialContent> specialContent_specials;
    std::vector<int> list_specialLevel1, list_specialLevel2;  // ids

    Attack attackInfo_itemAirAttack, attackInfo_itemBlitzPunch, attackInfo_itemBlitzKick;
    Attack attackInfo_itemThrown, attackInfo_itemPunch;
    Attack attackInfo_heavyItemAirAttack, attackInfo_heavyItemBlitzPunch, attackInfo_heavyItemBlitzKick;
    Attack attackInfo_heavyItemThrown, attackInfo_heavyItemPunch;
};
DESCRIBED_RECORD(PlayerAttacksInfo)

// How far enemies step back.
struct EnemyVO {
    Vector2 v2_minWalkBackDistance, v2_middleWalkBackDistance, v2_maxWalkBackDistance;
};
DESCRIBED_RECORD(EnemyVO)
