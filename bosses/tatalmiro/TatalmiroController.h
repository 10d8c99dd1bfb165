// Gumbo, who fishes in the park's pond. He swings at who is near, spins after who backs off a step, and
// casts a fish at who keeps away; now and then he climbs a tree and drops on somebody. No blow staggers him.
// He is open when he is out of breath or stuck in the lawn, and a blow stuns him while he tugs at a snagged
// line.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/framework/BossOf.h"
#include "bosses/framework/GroundDamage.h"
#include "bosses/framework/WalkingBoss.h"
#include "bosses/tatalmiro/TatalmiroRecords.h"
#include "bosses/tatalmiro/Tree.h"

class TatalmiroController
    : public BossOf<WalkingBoss, TatalmiroState, TatalmiroAction, TatalmiroSetup, TatalmiroAudioBank> {
public:
    using enum TatalmiroState;
    using Act = TatalmiroAction;

    // Content.
    Attack attackInfo_areaAttack, attackInfo_punch, attackInfo_throw, attackInfo_throwStun,
        attackInfo_cyclonic;
    Ref<GenericAABB> aabb_areaPunch, aabb_areaCyclonic, aabb_areaRod;  // where a player draws that attack
    Vector2 v2_alignMargin;                                            // he walks up to so near
    std::vector<Ref<Tree>> list_targets;
    Vector2 v2_treeMargin;       // more than he walks in a frame
    float f_maxClimbHeight = 0;  // above the picture
    std::string fish_fish;       // a template
    Ref<GroundDamage> groundDamage_stun;
    Ref<SceneObject> go_leftObject, go_rightObject;  // his spin turns there; none: at the picture's edge

    TatalmiroTimers timers;

    void MakeAction(Act action, bool side);
    bool IsInTree() const { return IsIn(PREPARE_TO_CLIMB, CLIMB, AIMING, FALLING); }
    bool CanBeStunned() const { return b_getFishStunAuthorized; }
    bool ShakesGround() const { return groundDamage_stun && groundDamage_stun->IsShaking(); }
    float GetHaste() const;  // above 1 for a copy that has to catch up with its owner
    bool GetDeadWithHat() const { return b_deadWithHat; }
    Tree* GetTreeFromId(int id) const;
    int GetIdFromTree(const Tree* tree) const;  // -1 for none of his

    // His mind.
    void Reset() override;
    void LifeProcessor() override;
    void AttackProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;

    // His body.
    void AdjustCollidersAndPivos() override;
    void MovimentationProcessor() override;
    using StageBoss::ConfirmHit;
    void ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                    bool playSound) override;
    void PlayReceiveHitSound() override { PlayAudio(BOSS_SFX::RECEIVE_DAMAGE); }

    // His copies.
    TatalmiroVO GetTatalmiroVO() const;
    void FillFromTatalmiroVO(const TatalmiroVO& vo);
    void RPCTatalmiroTurnOn() { b_turnOn = true; }
    void RPCTatalmiroMakeAction(int action, bool orientation, Vector2 groundPosition, Vector2 transPosition,
                                Vector2 target, int punchCount);
    void RPCTatalmiroGoToTree(int treeIndex);
    void RPCTatalmiroClimb(int treeIndex, Vector2 groundPosition, Vector2 transPosition);
    void RPCTatalmiroReceiveHit(Vector2 myGroundPosition, Vector3 myTransformPosition, float currentLife,
                                float currentStun, int badPlayerId, Vector3 damageOrigin, bool myOrientation,
                                bool forceHitSuccess, bool stunHit, const AttackConfigurations& config,
                                Vector2 hitSparkPosi);
    void RPCTatalmiroDeath(Vector2 groundPosition, Vector2 transPosition) {
        HearDeath(groundPosition, transPosition);
    }

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void BeginBattle() override;
    void Processors() override;
    void InputProcessor() override;
    void CoolDown();
    void ChooseAttack();
    void Order(Act action, bool side);
    void MakeAttack(Act action, bool side);
    const Attack& AttackOf(Act action) const;
    void DropAttack() override;
    void AttackCompleted();
    void Exhaust(PLAYER_STATE how, float seconds);
    void Stun();
    void Recover();

    void SelectTree();
    void WalkToTree();
    void Climb();
    void Aim();
    void SelectFallingTarget();
    void MoveOverTarget();
    void Land();
    void LandingCompleted();

    void Walk();
    void StartSpin();
    void Spin();
    void Bounce();
    bool TakesBlows() const override { return b_startBattle && HasSetup(); }
    bool TakeBlow(const Blow& blow) override;
    float DamageFactor() const;
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    void MakeFish(bool isThrown);
    void BeginDeath() override;
    bool BelongsToDeath(PLAYER_STATE state) const override { return state == DEAD_TIME; }

    bool MaySnap() const override { return !IsIn(ATTACK) && !IsInTree(); }
    void CatchUp();
    void FollowState(const TatalmiroVO& vo);
    bool IsBehind(const TatalmiroVO& vo) const;
    void BreakOff();

    bool b_isBehind = false;       // as a copy
    int i_punchCount = 0;          // since his last rest
    Act enum_ordered = Act::NONE;  // and not back yet
    bool b_orderedSide = false;
    bool b_getFishStunAuthorized = false;
    bool b_forceStun = false;  // the blow that is being told has stunned him there
    bool b_deadWithHat = false;

    bool b_authorizeCyclonicAttack = false;  // he has cried
    float f_currentTimeToAuthorizeCyclonicAttack = 0, f_currentCyclonicTime = 0;
    Vector2 v2_initialCyclonicVelocity, v2_currentCyclonicVelocity;

    bool b_goToTree = false, b_selectedTarget = false, b_areaAttackHit = false;
    Ref<Tree> tree_targetTree;
    Vector2 v2_fallingTarget;
};
