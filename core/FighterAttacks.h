// How a fighter strikes: which attack a button means now, the action that comes of it, chains, what clips
// command.
#pragma once

#include "core/ActionStruct.h"
#include "core/FighterConfiguration.h"
#include "core/PlayerState.h"
#include "engine/routine/Routine.h"

class NormalPlayerController;
class SpriteAnimator;
struct SheetClip;

class FighterAttacks {
public:
    using Attack = std::shared_ptr<AttackInfo>;

    // Content.
    PlayerAttacksInfo info_attacks;
    float f_timeToClearHitCounts = 0;

    bool b_block = false;
    bool b_lastHitBoss = false;

    // The chain: what has hit so far, and for how long it may go on.
    std::vector<ATTACK_TYPE> list_lastAttacks;
    float f_currentTimeToDisableCombo = 0;
    float f_currentTimeToEnableNextComboAttack = 0;
    bool b_hitConfirmationForCombo = false;
    int i_hitCount = 0;
    float f_currentTimeToClearHits = 0;

    bool b_missAttack = false;  // has not hit yet
    bool b_authorizePlayMissAttackSound = false, b_authorizePlayVoiceAttackSound = false;

    int i_blitzPunchLevel = 0, i_blitzKickLevel = 0;  // from 1; 0: none
    int i_comboPunchLevel = 0, i_comboKickLevel = 0;

    float f_currentTimeToResetAction = 0;

    explicit FighterAttacks(NormalPlayerController& fighter) : fighter(fighter) {}

    void AttackProcessor();
    void ActionProcessor();
    // False while another action holds the fighter.
    bool MakeAction(const ActionStruct& action, bool addItemInGeneratedActionList,
                    bool callingByActionProcessors);
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step);

    void StopCurrentAction();
    void CancelAttack();
    void MakeBlock();
    void CancelBlock();

    void ComboLevelUp(int punchFinisher, int level);  // above 0: chains that end in a punch
    void BlitzPunchLevelUp(int level);
    void BlitzKickLevelUp(int level);
    Attack GetCurrentBlitzPunchAttackInfo(bool inCombo);
    Attack GetCurrentBlitzKickAttackInfo(bool inCombo);
    bool GetComboInAction() const { return f_currentTimeToDisableCombo > 0; }

    void ForgetChain();
    void Reset();

private:
    NormalPlayerController& fighter;
};
DESCRIBED_RECORD(FighterAttacks)
