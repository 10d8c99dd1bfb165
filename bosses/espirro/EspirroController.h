// Tigro, who carries little Pip on his back. He holds a spot at one end of the pier, claws who comes close,
// blows a ring of fire at who keeps off, and throws Pip at who stays in his lane. Then he has to fetch the
// boy, and that run ends on his bottom: the time to hit him. Jump kicks knock Pip off too. When he changes
// ends his tigers come, and when he is losing he switches on ghosts, each of which is one more of this class.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/espirro/EspirroRecords.h"
#include "bosses/espirro/RunLocks.h"
#include "bosses/framework/BossOf.h"
#include "bosses/framework/WalkingBoss.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"

class AABBObject;
class EspirroGhostController;
class GasporinhoController;
class TigradaInfinityBlitz;

class EspirroController
    : public BossOf<WalkingBoss, EspirroState, EspirroAction, EspirroSetup, EspirroAudioBank> {
public:
    using enum EspirroState;
    using Act = EspirroAction;
    using ACTION_SPOT = EspirroSpot;

    // Content: his own.
    Attack attackInfo_areaAttack, attackInfo_punch, attackInfo_fire, attackInfo_blitz, attackInfo_throw;
    Ref<GenericAABB> aabb_areaPunch, aabb_areaFire, aabb_areaAttack,
        aabb_throwArea;  // where a player draws each
    Ref<GasporinhoController> controller_gasporinho;
    Ref<SceneObject> go_myContent;  // all that is seen of him, and his boxes
    Ref<SceneObject> go_cryTarget;  // the point of him that must reach Pip
    float f_alignMargin = 0;
    std::string str_hit;  // the clip of an air hit on Pip
    Ref<SpriteAnimator> sprAnim_remoteControl;
    std::string str_dropControl;
    float f_deathVelocity = 0, f_deathLimit = 0;  // he totters back to this depth, and falls
    Ref<SceneObject> go_deathParticle;

    // Content: the arena. Spot 1 of a side is the outer one.
    Ref<GenericAABB> aabb_right1, aabb_right2, aabb_left1, aabb_left2;
    float f_rightMargin = 0, f_leftMargin = 0;  // so far outside of a spot's box he stands
    Ref<GenericAABB> aabb_areaTigers;
    std::vector<Ref<TigradaInfinityBlitz>> list_tigers;  // one for each player
    Ref<SceneObject> go_center, go_tigersLimitLeft, go_tigersLimitRight;
    Ref<EspirroGhostController> espirroGhost_ghost1, espirroGhost_ghost2;

    // Content: of a ghost.
    bool b_isGhost = false;
    Ref<EspirroGhostController> espirroGhost_myGhost;

    EspirroTimers timers;

    bool IsGhost() const { return b_isGhost; }
    bool GetEspirroWithGasporinho() const { return b_withGasporinho; }
    ACTION_SPOT GetCurrentActionSpot() const { return enum_currentSpot; }
    bool GetLaneLevel1() const { return b_laneLevel1; }
    NormalPlayerController* GetTarget() const { return controller_target.Get(); }
    void SetTarget(NormalPlayerController* target);

    // His mind.
    void Reset() override;
    void AttackProcessor() override;
    void MakeAttack(Act action, bool side);
    void StartGasporinhoSearch();
    void MakeTigerRun(int tigerId, Vector2 target, float center, float leftLimit, float rightLimit);
    void LifeProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;

    // His spots.
    ACTION_SPOT SelectSpot(bool invertSide);
    static bool CheckEspirroInSpotArea(const Ref<GenericAABB>& aabb, Vector2 point,
                                       ACTION_SPOT spotDirection);
    bool CheckPlayersInAABBArea(const Ref<GenericAABB>& area) { return FindPlayerIn(area); }

    // His body.
    void GetGasporinho();
    void AdjustCollidersAndPivos() override;
    void MovimentationProcessor() override;
    std::optional<bool> ReceiveHitOnBox(TriggerBox* strikingBox, PlayerColliderInfo& struckBox,
                                        PlayerController& hitMe, const Attack& attack, Vector3 damageOrigin,
                                        bool byProjectile) override;
    bool SpecialReceiveHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* hitMe,
                           const Attack& receivedAttackInfo, Vector3 damageOrigin);  // an air hit on Pip
    void PlayReceiveHitSound() override { PlayAudio(BOSS_SFX::RECEIVE_DAMAGE); }
    void DropControl();
    void ResetControl();

    // His ghosts.
    void Clone(bool forceFirst, bool forceSecond);
    void KillCloneMaster(const EspirroGhostController* ghost);  // it is gone
    void ResetCloneGhost();                                     // of a ghost: it stops fighting
    void KillCloneGhost() { ResetCloneGhost(); }
    void ComeOutAt(Vector2 place);  // of a ghost

    // His copies.
    EspirroVO GetEspirroVO() const;
    void FillFromEspirroVO(const EspirroVO& vo);
    void RPCEspirroTurnOn();
    void RPCEspirroAction(Act action, bool side, Vector2 groundPosition, Vector2 transPosition,
                          bool makeStun);
    void RPCEspirroStartSearch();
    void RPCEspirroTigerRun(int tigerId, Vector2 target, float center, float leftLimit, float rightLimit);
    void RPCEspirroReceiveHit(Vector2 myGroundPosition, Vector3 myTransformPosition, float currentLife,
                              float currentStun, int badPlayerId, Vector3 damageOrigin, bool myOrientation,
                              bool forceHitSuccess, bool killGhost, const AttackConfigurations& config,
                              Vector2 hitSparkPosi);
    void RPCEspirroDeath();
    void RPCEspirroReset() { Reset(); }

    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void BeginBattle() override;
    void Processors() override;
    bool CallsEscort() const override { return !b_isGhost; }
    bool WaitsForSearchStart();
    void ChooseAttack();
    void GuardOrSearch();
    void LaunchTigers();
    void SendAction(Act action, bool side);
    const Attack* AttackOf(Act action) const;
    Vector2 SearchPoint() const;
    void RunToPip();
    void ReachPip();
    void AttackCompleted();
    void LeaveStun();

    void InputProcessor() override;
    bool HasSpots() const { return aabb_right1 && aabb_right2 && aabb_left1 && aabb_left2; }
    bool ArePlayersAt(bool right);
    bool HasReached(bool right, bool outer) const;
    bool HoldsSide(bool right) const;
    void Arrive(ACTION_SPOT spot);
    void HoldSpot(bool right);
    void FollowDepth(bool right, const Ref<GenericAABB>& box);
    std::array<const EspirroController*, 2> Others() const;

    void Face();
    void TotterBack();
    float WayToOpenWater() const;
    bool TakeBlow(const Blow& blow) override;
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    void LetGoOfPip(bool isThrow);
    void BeginDeath() override;
    void EndDeath() override;
    bool BelongsToDeath(PLAYER_STATE state) const override {
        return IsOneOf(state, DROP_GASPORINHO, DEATH_WALK, DEATH_FALLING);
    }

    int CountMissingGhosts() const;
    bool DiesOfBlow(const Blow& blow);
    void SendGhostsAway();
    void FollowGhosts(const EspirroVO& vo);

    void TellReset() override { TellAsOwner("RPCEspirroReset"); }
    bool MaySnap() const override { return IsIn(IDLE, WALK, CLONE, DROP_GASPORINHO); }
    void FollowPlace(const EspirroVO& vo);
    void CatchUp(const EspirroVO& vo);

    ACTION_SPOT enum_currentSpot = ACTION_SPOT::NONE;
    bool b_laneLevel1 = false;  // his spot is the outer one
    bool b_callTigersRun = false;
    bool b_withGasporinho = true;
    int i_currentHitsToStun = 0;

    bool b_starGasporinhoSearch = false;  // its start is on its way
    float f_currentTimeToSendNewStartGasporinhoSearch = 0;
    RunLocks locks_;
    Vector2 v2_runOrigin;
    bool b_makeStun = false, b_hitInStun = false;
    bool b_moveInDeath = false;
    float diesAt_ = 0;  // x, as his owner saw him last: he falls on the same side everywhere

    bool b_firstGhost = false, b_secondGhost = false;  // it is out
    int ghostsToCall_ = 0;     // one after the other; who is lost meanwhile waits for his next recovery
    bool b_killGhost = false;  // the blow that another machine tells of has done that
    int i_ghost1CheckVo = 0, i_ghost2CheckVo = 0;  // records in a row that say otherwise
};
