// The giant on the roof plays rock, paper, scissors. Rock: both fists come down. Scissors: he cuts out hired
// hands. Paper: he charges a super of the players' own kind. Enough blows on his fingers break off a duel or
// a charge, and he answers with one fist or a grab. Between duels only jumps reach him.
//
// He looks out of the picture, so his left hand is on its right.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/framework/BossOf.h"
#include "bosses/framework/GroundDamage.h"
#include "bosses/giant/BigBossAnimation.h"
#include "bosses/giant/BigBossColliderInfo.h"
#include "bosses/giant/BigBossRecords.h"
#include "bosses/giant/ChangeHitColor.h"

class CraneArm;
class SpecialContent;
class StageGUI;
class Wall;

class BigBossController
    : public BossOf<StageBoss, BigBossState, BigBossAction, BigBossSetup, BigBossAudioBank> {
public:
    using enum BigBossState;
    using Act = BigBossAction;
    using Boxes = std::vector<Ref<PlayerColliderInfo>>;

    // Content: his fight.
    std::vector<Ref<PlayableCharacter>> list_elementalHands;
    std::vector<int> list_special;  // ids of the supers that he may use
    Attack attackInfo_punchSimple, attackInfo_punchDouble, attackInfo_grabHit, attackInfo_spawn;
    Ref<GroundDamage> groundDamage_simplePunch, groundDamage_doublePunch;
    float f_xMargin = 0;                  // he follows who is further to the side
    Ref<SceneObject> go_grabSearchLimit;  // a sweep takes him to here; he begins none that would go beyond
    Ref<SceneObject> go_center;           // where he comes out of hiding
    Vector2 v2_deadVelocity;
    float f_timeToInvertSideInDeath = 0;
    Ref<SceneObject> go_deadLimit;                // below this he is gone
    Ref<SpecialContent> specialContent_specials;  // this and the next: the scene's, if none is given
    Ref<StageGUI> gui_inGameGui;

    // Content: his body. The head's boxes are list_colliders.
    Boxes list_leftHandColliders, list_rightHandColliders;
    std::vector<Ref<Wall>> list_leftHandWalls, list_rightHandWalls;
    Ref<SceneObject> go_leftHandGroundRef,
        go_rightHandGroundRef;  // switched on while the hand is over the roof
    std::string str_playerLayer, str_backgroundLayer;
    // Frames that place his parts where the one on show doesn't.
    std::string str_deadSpritePivoBase, str_hideSpritePivoBase, str_introSpritePivoBase;
    Ref<SceneObject> go_minHandLimit;  // below him, so that it sinks with him
    float f_headDisplacement = 0;
    Ref<ChangeHitColor> hitColor_leftArm, hitColor_rightArm, hitColor_headArm;
    std::vector<Ref<CraneArm>> arms;

    BigBossAction enum_jokenpoAction{};  // the shape of this duel
    int i_spiritualHandsToCreate = 0, i_specialSelected = -1;
    float f_currentDamageToPunchCancel = 0;

    // His mind.
    BossPhase GetPhase() const override { return BossPhase::Basic; }
    void MakeAction(Act action);
    int RandomHandsNumber();
    void AttackProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;

    // His moves.
    void MovimentationProcessor() override;
    bool CanGrab(const NormalPlayerController& player) const;
    void GrabPlayer(PlayerController* capturedPlayer, bool blockRpc) override;
    void BreakGrab(bool selfCall, bool blockRpc) override;
    void FlashFinish();
    void SpecialStart() override;
    void SpecialEnd() override;

    // His body.
    void AnimationProcessor() override;
    void AdjustCollidersAndPivos() override;
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) override;
    Sprite* GetStrikingSprite() const override;

    // Blows on him.
    void HitLeftArm(bool hit) { b_hitInLeftArm = hit; }
    bool LastHitInLeftArm() const { return b_hitInLeftArm; }
    bool CheckLeftHandConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                   Vector2 otherGround);
    bool CheckRightHandConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                    Vector2 otherGround);
    bool CheckHeadConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                               Vector2 otherGround);
    bool GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                Vector2 otherGround) override;
    std::optional<bool> ReceiveHitOnBox(TriggerBox* strikingBox, PlayerColliderInfo& struckBox,
                                        PlayerController& hitMe, const Attack& attack, Vector3 damageOrigin,
                                        bool byProjectile) override;
    // A blow out of a jump, which hurts him whatever he does.
    bool ReceiveHitFake(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* hitMe,
                        const Attack& attack, Vector3 damageOrigin, bool head, bool blockRPC);

    // His copies.
    BigBossVO GetBigBossVO() const;
    void FillFromBigBossVO(const BigBossVO& vo);
    void RPCBigBossTurnOn() { b_turnOn = true; }
    void RPCBigBossMakeAction(int action, Vector2 groundPosition, Vector2 transPosition);
    void RPCBigBossReceiveHit(Vector2 myGroundPosition, Vector3 myTransformPosition, float life, float stun,
                              int badPlayerId, Vector3 damageOrigin, bool forceHitSuccess, bool leftArmHit,
                              bool headHit, bool fakeHit, const AttackConfigurations& config,
                              Vector2 hitSparkPosi);
    void RPCBigBossDeath(Vector2 groundPosition, Vector2 transPosition) {
        HearDeath(groundPosition, transPosition);
    }
    void RPCBigBossGrabPlayer(Vector2 myGroundPosition, Vector3 myTransformPosition, int capturedViewId,
                              bool capturedOrientationIsRight);
    void RPCBigBossBreakGrab();

    void Created() override;
    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    static constexpr int CHARGE_CHANNEL = 2;

    void BeginBattle() override;
    void Processors() override;
    BigBossSetup::Row TuningForPlayers();
    void ChooseTarget();
    bool IsInterrupted();
    void AnswerInterruption();
    void FollowPlan();
    void RecoverFromPunch();
    void ComeOutOfHiding();
    void DrawDuel();
    void StartAttack(Act type);
    using StageBoss::StartAttack;
    void AttackCompleted();
    void Rest();

    float WantedSpeed();
    void Slide();
    void Sweep();
    float SweepEnd() const;
    void GrabProcessor();
    void SummonHand(Vector2 place);
    void CacheSpecials();
    bool ReadsFewSpecials() const;
    int DrawSpecial() const;
    void UnleashSpecial();
    void BeginDeath() override;
    void Sink();
    bool BelongsToDeath(BigBossState state) const override { return IsOneOf(state, DEAD_START, DEAD_LOOP); }

    // Clips break into each other anywhere. A part then glides from where it was into the new one.
    struct Glide {
        Vector3 shown, behind;  // x, y and turn
        Vector3 Follow(Vector3 wanted, bool breaksIn);
    };
    struct Part {
        SpriteAnimator& animator;
        const Boxes& boxes;
        std::span<const Ref<Wall>> walls;
        SceneObject* ground;
        SpriteAnimator *smokeFront, *smokeBack;
        const void*& lastFrame;
    };
    BigBossAnimation& Looks() const { return static_cast<BigBossAnimation&>(*animation_playerAnimation); }
    void AdjustParts();
    const SheetFrame* FrameWithPivots() const;
    void AdjustBoxes(const Part& part);
    void PlacePoint(const Part& part, const SheetBox& point);
    void ShowCharge(bool show);
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    void RunSoundCommand(std::string_view name);
    void RunLayerCommand(std::string_view name);

    enum class Landing { FromTheGround, FromAJump, OnHisHead };
    bool IsReachedAt(const SceneObject* hand, float lowerLane, const AttackInfo& attack, bool friendlyFire,
                     bool isEnemy, Vector2 otherGround);
    bool TakeBlow(const Blow& blow) override;
    float DamageFactor() const;
    void ShowPain();

    struct Decision {
        Act action;
        Vector2 ground, position;
    };
    void SendAction(Act action, Vector2 ground);
    void FollowDecisions();

    Ref<PlayerController> controller_target;
    float f_currentTimeToAuthorizeJokenpo = 0, f_currentTimeToExecuteJokenpoAction = 0;
    float f_currentTimeToMakeSpecial = 0, f_currentTimeToRecoveryFromPunch = 0;
    float f_currentTimeToInvertSideInDeath = 0;
    float f_grabSearch = 0;  // where the sweep ends
    int i_currentHitsInGrab = 0;
    bool b_stepOn = false;  // he only moves while his clip takes a step
    bool b_goToLeft = false, b_goToRight = false;
    bool b_blockPunchCancel = false;  // too late to break off what he does
    bool b_hitInLeftArm = false;
    bool isReadyToSweep_ = false;
    bool hasCaught_ = false;  // somebody in this sweep
    Vector2 v2_currentDeadSpeed;
    long summons_ = 0;                 // the stage's routine that brings a hired hand
    Landing landing_{};                // of the blow that he is taking
    std::vector<Decision> decisions_;  // have come while a super fills the screen

    const SheetClip* placedFor_ = nullptr;
    Glide chest_, head_, leftHand_, rightHand_;
    const void *sprAnimFrame_lastFrameLeft = nullptr, *sprAnimFrame_lastFrameRight = nullptr;
    const void* sprAnimFrame_lastFrameHead = nullptr;
};
