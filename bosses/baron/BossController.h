// Baron Gantry at his table. He punches who is near, throws an axe at who is far, and splits the floor
// under who jumps, or when he has a player on each side; who comes too close is picked up. A few blows
// stagger him, then he hides behind a lid, and answers further ones with the great axe. As his life falls he
// leaps onto the table to ring for his staff, and twice to eat himself back to strength.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/baron/BossRecords.h"
#include "bosses/framework/BossOf.h"
#include "bosses/framework/WalkingBoss.h"

class BossController : public BossOf<WalkingBoss, BaronState, BaronAction, BossSetup, BossAudioBank> {
public:
    using enum BaronState;
    using Act = BaronAction;

    // Content.
    Attack attackInfo_punch1, attackInfo_punch2, attackInfo_areaAttack, attackInfo_jumpAttack;
    Attack attackInfo_grabAttack, attackInfo_grabThrow;
    Attack attackInfo_throwFireAxe, attackInfo_throwIceAxe, attackInfo_throwEarthAxe,
        attackInfo_throwThunderAxe;
    Ref<GenericAABB> aabb_punch, aabb_airCounter, aabb_areaAttack, aabb_throwAxe;  // who draws that attack
    Vector2 v2_alignMargin;                                                        // he walks up to so near
    Vector2 v2_walkBackMargin;  // and so far back from who lies, or out of the way of a charge
    int i_totalActionsToChange = 3;
    float f_gravity = 0;
    float f_highLifeMeter = 0.6f, f_normalLifeMeter = 0.3f;  // shares of his life, for his bar

    // He leaps out of the picture, up to the limit, and drops from the spot onto the table.
    Ref<SceneObject> go_table, go_airSpot, go_airLimit;
    Vector2 v2_jumpOnTheTableVelocity, v2_minJumpOnTheTableVelocity;
    float f_rechargeVelocity = 0;  // life in each sixtieth of a second

    BaronCounters counters;

    BossPhase GetPhase() const override { return phase_; }
    float GetLifePercentage() const;  // from 0 to 1, in thousandths
    bool GetInPrepareToJumpState() const { return b_prepareJumpState; }
    bool IsLeaping() const { return Does(Act::JUMP_ON_THE_TABLE_START, Act::JUMP_ON_THE_TABLE_FINISH); }
    bool MakeAction(Act action, bool side);  // false when he can't now

    // His mind.
    void Reset() override;
    void LifeProcessor() override;
    void AttackProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;

    // His body.
    void AdjustCollidersAndPivos() override;
    void MovimentationProcessor() override;
    bool MayStrike(const NormalPlayerController& player) const override;
    using StageBoss::ConfirmHit;
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound) override;
    void PlayReceiveHitSound() override { PlayAudio(BOSS_SFX::RECEIVE_DAMAGE); }

    // His grip.
    bool CanGrab(const NormalPlayerController& player) const;
    void GrabPlayer(PlayerController* capturedPlayer, bool blockRpc) override;
    void BreakGrab(bool selfCall, bool blockRpc) override;
    void AnimationProcessor() override;

    // His copies.
    BossVO GetBossVO() const;
    void FillFromBossVO(const BossVO& vo);
    void RPCBossTurnOn() { b_turnOn = true; }
    void RPCBossMakeAction(int action, bool side, Vector2 ground, Vector2 position, bool minLife);
    void RPCBossReceiveHit(Vector2 ground, Vector3 position, float life, float stun, int attackerId,
                           Vector3 damageOrigin, bool side, bool forceHitSuccess, bool blocked,
                           const AttackConfigurations& configuration, Vector2 spark);
    void RPCBossDeath(Vector2 ground, Vector2 position) { HearDeath(ground, position); }
    void RPCBossGrabPlayer(Vector2 ground, Vector3 position, bool side, int heldId, bool heldSide);
    void RPCBossBreakGrab();

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void BeginBattle() override;
    void Processors() override;
    void InputProcessor() override;
    void FindTarget();
    void Evade(Vector2 danger);
    Act ChooseAttack(bool& side);
    bool IsSurrounded(bool& side);
    bool MakeAndTell(Act action, bool side, bool minLife = false);
    bool MakeAttack(Act action, bool side);
    const Attack& AttackOf(Act action) const;
    void AttackCompleted();
    void ArmPunch();
    void BreakOff();

    bool IsInLastPhase() const { return phase_ == BossPhase::SecondRange; }
    bool MayGoToTable() const { return !b_inAir && !IsLeaping() && !IsIn(ON_TABLE); }
    void GoToTable(bool toEat);
    void KeepLeastLife();
    void Crouch();
    void Leap();
    void FlyToTable();
    void LandOnTable();
    void TableClipCompleted();
    void BeginNextPhase();
    void Eat();
    void RingForStaff();
    bool CallsEscort() const override { return false; }
    void BeginDeath() override;
    bool BelongsToDeath(PLAYER_STATE state) const override { return IsOneOf(state, JUMP, ON_TABLE); }

    Vector2 KeepOnFloor(Vector2 ground) const override;
    void MoveInRoom();
    void JumpOffTable();
    void Bounce();
    void Land();
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;

    bool TakeBlow(const Blow& blow) override;
    void BlockBlow(const Blow& blow);
    void Stagger(const Blow& blow);
    void RecoverFromStagger();
    void MakeBlock();
    void CancelBlock();

    bool HasHandsFree() const { return !b_inAir && !IsIn(GRAB, JUMP, ON_TABLE); }
    void GrabProcessor();

    bool MaySnap() const override { return IsIn(IDLE, WALK, GRAB, ATTACK); }
    void FollowState(const BossVO& vo);
    void FollowCounters(const BossVO& vo);

    BossPhase phase_ = BossPhase::Basic;
    bool b_recharge = false;          // he eats at the table, or has at his last visit
    bool b_prepareJumpState = false;  // he crouches
    bool b_firstPunchHit = false;
    bool b_authorizeHit = false;  // a blow breaks off his attack
    int i_currentHitsInBlockToMakeAreaAttack = 0, i_currentHitsInGrab = 0, i_currentBounceJumps = 0;
    float f_lastJumpValue = 0;
};
