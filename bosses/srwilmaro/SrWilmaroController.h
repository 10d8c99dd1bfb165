// Mister Tilt, who runs the arcade. He walks up to a player and answers to where they stand: punches for who
// is near, a kick for who is a step away, a dash for who is far, a flying kick for who jumps. He is open
// twice: out of breath after the flying kick, and frozen after the long combo that is too much for his
// sixteen bits.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/framework/BossOf.h"
#include "bosses/framework/WalkingBoss.h"
#include "bosses/srwilmaro/SrWilmaroRecords.h"

class SrWilmaroController
    : public BossOf<WalkingBoss, SrWilmaroState, SrWilmaroAction, SrWilmaroSetup, SrWilmaroAudioBank> {
public:
    using enum SrWilmaroState;
    using Act = SrWilmaroAction;

    // Content.
    Attack attackInfo_punch1, attackInfo_punch1Finish, attackInfo_punch2, attackInfo_punch2Finish;
    Attack attackInfo_kick, attackInfo_airKick, attackInfo_blitzPunch;
    Ref<GenericAABB> aabb_punch, aabb_kick, aabb_jump, aabb_blitz;  // where a player draws that attack
    Vector2 v2_alignMargin;                                         // he walks up to so near
    Vector2 v2_walkBackMargin;                                      // and so far back from who lies

    SrWilmaroTimers timers;

    bool GetInPrepareToJumpState() const { return b_prepareJumpState; }
    bool MakeAction(const ActionStruct& action);  // false when he can't now

    // His mind.
    void Reset() override;
    void LifeProcessor() override;
    void AttackProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;

    // His body.
    void AdjustCollidersAndPivos() override;
    void MovimentationProcessor() override;
    bool StopsAttackers() const override { return !IsIn(RECEIVE_DAMAGE); }
    void PlayReceiveHitSound() override { PlayAudio(BOSS_SFX::RECEIVE_DAMAGE); }

    // His copies.
    SrWilmaroVO GetSrWilmaroVO() const;
    void FillFromSrWilmaroVO(const SrWilmaroVO& vo);
    void RPCSrWilmaroTurnOn() { b_turnOn = true; }
    void RPCSrWilmaroMakeAction(const ActionStruct& action, Vector2 groundPosition, Vector2 transPosition);
    void RPCSrWilmaroGlitchOver(int punchCounts, bool side);
    void RPCSrWilmaroReceiveHit(Vector2 myGroundPosition, Vector3 myTransformPosition, float currentLife,
                                float currentStun, int badPlayerId, Vector3 damageOrigin, bool myOrientation,
                                bool forceHitSuccess, const AttackConfigurations& config,
                                Vector2 hitSparkPosi);
    void RPCSrWilmaroDeath(Vector2 groundPosition, Vector2 transPosition) {
        HearDeath(groundPosition, transPosition);
    }

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void BeginBattle() override;
    void InputProcessor() override;
    bool IsBusy() const { return b_attackInAction || b_prepareJumpState || b_makeJump; }
    void CoolDown();
    ActionStruct ChooseAction();
    ActionStruct ActionOf(Act action, bool side) const;
    bool MakeAttack(Act action, bool side);
    const Attack& NextPunch();
    void AttackCompleted();
    void RecoverFromStagger();
    void Freeze();
    void Thaw(int punches, bool side);

    Vector2 KeepOnFloor(Vector2 ground) const override;
    void Land();
    bool TakeBlow(const Blow& blow) override;
    void Stagger(const Blow& blow);
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    void BeginDeath() override;
    bool BelongsToDeath(PLAYER_STATE state) const override { return state == DEAD_TIME; }

    bool MaySnap() const override { return !IsIn(RECEIVE_DAMAGE); }
    void FollowPlace(const SrWilmaroVO& vo);
    void FollowState(const SrWilmaroVO& vo);
    void BreakOff();

    int i_punchCount = 0;  // left of the combo
    bool b_firstPunch = true;
    bool b_prepareJumpState = false, b_makeJump = false;  // he crouches; he takes off in this frame
    bool isOwnerInAir_ = false;
};
