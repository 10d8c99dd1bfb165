// How a fighter strikes: which attack a button means now, the action that comes of it, chains, what clips
// command.
#pragma once

#include "core/attack/ActionStruct.h"
#include "core/fighter/FighterConfiguration.h"
#include "core/fighter/PlayerState.h"

class NormalPlayerController;
class SpriteAnimator;
struct SheetClip;
class TriggerBox;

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
    std::shared_ptr<HitCost> costOfHit;
    bool b_authorizePlayMissAttackSound = false, b_authorizePlayVoiceAttackSound = false;

    int i_blitzPunchLevel = 0, i_blitzKickLevel = 0;  // from 1; 0: none
    int i_comboPunchLevel = 0, i_comboKickLevel = 0;

    float f_currentTimeToResetAction = 0;  // until then the last action holds the fighter

    explicit FighterAttacks(NormalPlayerController& fighter) : fighter(fighter) {}

    void AttackProcessor();
    void ActionProcessor();
    // False while another action holds the fighter.
    bool MakeAction(const ActionStruct& action, bool addItemInGeneratedActionList,
                    bool callingByActionProcessors);
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step);

    void CountActionDown();
    void StopCurrentAction();
    void NoteHit(bool isValid);  // the first one of this frame
    void FinishAttack();         // its clip has ended
    void ForgetAttack();
    void CancelAttack();  // and its lunge
    void MakeBlock();
    void CancelBlock();

    bool CanPay(const AttackConfigurations& configuration) const;
    void Pay(float life, float special);
    void PayForHit(const TriggerBox* strikingBox);
    void StartAttack(const Attack& attack, bool continuesChain);  // doesn't ask, nor pay
    // Once in an attack.
    void PlayVoice(bool onSpeaker);
    void PlayVoiceOf(const AttackInfo* attack, bool onSpeaker);
    void PlayMissSound();

    void ComboLevelUp(int punchFinisher, int level);  // above 0: chains that end in a punch
    void BlitzPunchLevelUp(int level);
    void BlitzKickLevelUp(int level);
    Attack GetCurrentBlitzPunchAttackInfo(bool inCombo);
    Attack GetCurrentBlitzKickAttackInfo(bool inCombo);
    bool GetComboInAction() const { return f_currentTimeToDisableCombo > 0; }

    void BreakChain();  // the fighter is hit
    void Reset();

private:
    struct Wish;
    struct Rule;
    static const Rule RULES[];

    void CountDown();
    void ReportHits();
    void TimeChain(const AttackConfigurations& configuration);
    void ForgetChain();
    static bool CanDo(const Attack& attack) { return attack && attack->b_attackEnabled; }
    bool WantsAreaSpecial() const;
    bool HasBegunWithOneOfTwoButtons() const;
    void TakeBackLastAction();
    bool EndsWith(const std::vector<ATTACK_SEQUENCE>& sequence) const;
    bool IsFreeToStrike(bool withAreaSpecial) const;
    bool CanStrike(bool withAreaSpecial) const;
    bool MayGoOn() const;
    bool ChainIsNearlyOver() const;
    void Decide(const Wish& wish, PLAYER_ACTIONS action);

    float TimeSinceLastAction() const;
    bool Do(const ActionStruct& action);
    bool Block();
    bool Strike(const ActionStruct& action);
    Attack ChooseAttack(PLAYER_ACTIONS action, bool& continuesChain);
    Attack ChooseStrike(bool punch, bool& continuesChain);
    Attack ForWeapon(const Attack& light, const Attack& heavy) const;
    Attack ChooseGrabAttack() const;
    Attack CheckValidComboAttack(ATTACK_TYPE type) const;
    void LeaveHold();
    void MarkThrow(PLAYER_ACTIONS action, const AttackInfo& attack);
    void PlayClip(const std::string& name);

    NormalPlayerController& fighter;
};
DESCRIBED_RECORD(FighterAttacks)
