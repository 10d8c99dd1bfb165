// The base of every fighter: players, common enemies, bosses. It has what all of them share; how a fighter
// acts is in the operations that they override.
#pragma once

#include "core/attack/ActionStruct.h"
#include "core/fighter/FighterSounds.h"
#include "core/fighter/PlayerState.h"
#include "core/object/DynamicObject.h"
#include "engine/object/Event.h"

class Enemy;
class EnergyBall;
class NetView;
class PlayerAnimation;
class PlayerColliderInfo;
class Sprite;
class SpriteAnimator;
class SpriteCollection;
class StageController;
class TriggerBox;
struct SheetClip;

class PlayerController : public DynamicObject {
public:
    using Attack = std::shared_ptr<AttackInfo>;

    Event<PlayerController&, Vector2> DEAD;                   // has died; where it stood
    Event<PlayerController&, Vector2> DEAD_START;             // a boss begins to die
    Event<PlayerController&, PlayerController*> CONFIRM_HIT;  // with whom it hit, if a fighter
    Event<PlayerController&, PlayerController*> RECEIVE_HIT;  // with who hit it, if a fighter
    Event<PlayerController&, const std::string&, const Attack&>
        StartSpecialAction;  // with the full-screen clip
    Event<PlayerController&> EndSpecialAction;
    Event<PlayerController&, const Attack&, bool> HIT_ALL_PLAYERS, HIT_ALL_ENEMIES, HIT_ALL_BOSSES;
    Event<int> POINTS;
    Event<> SHAKE_CAM;

    // Content.
    float f_maxLife = 0, f_maxStun = 0, f_maxSpecial = 0;
    bool b_isEnemy = false;
    int i_deahtPoints = 0;  // for whoever kills it
    bool b_initialOrientationIsRight = true;
    std::vector<Ref<PlayerColliderInfo>> list_colliders;
    std::vector<Ref<SpriteAnimator>> list_hitSparks;
    std::vector<Ref<EnergyBall>>
        list_energyBalls;  // other machines name a ball by its place here: never reorder it
    Ref<SceneObject> go_grabPivo, go_capturedPivo;
    std::shared_ptr<SpriteCollection> collectionData_playerSprites;
    std::string str_grabPositionSpriteNameInCollection, str_capturedPositionSpriteNameInCollection;
    FighterSounds sounds{*this};
    int i_maxActionsCache = 10;

    // Found on its own object.
    Ref<PlayerAnimation> animation_playerAnimation;
    Ref<NetView> pv_netView;
    Ref<Enemy> enemy_config;  // what an enemy thinks with, which puts itself here

    Ref<StageController> stageController_stageController;
    bool b_friendlyFire = false;
    float f_currentLife = 0, f_currentStun = 0, f_currentSpecial = 0;
    LIFE_LEVEL enum_lifeLevel = LIFE_LEVEL::HIGH;
    bool b_inWalkBack = false;
    bool b_receiveHit = false;       // in this frame
    bool b_hitConfirmation = false;  // in this frame
    float f_currentJumpPower = 0;
    bool b_deadActionStartCalled = false, b_deadActionFinishCalled = false;
    Vector2 v2_groundPositionInLastFrame;

    bool b_stopUpdateProcessor = false, b_stopAttackProcessor = false;
    bool b_stopMovimentationProcessor = false, b_stopAnimationUpdate = false;

    Attack attackInfo_currentAttack;  // or the last one
    bool b_attackInAction = false;
    std::optional<Vector2> placeOfBlow;  // of the fist, boot or weapon that strikes; from where it stands
    const void* sprAnimFrame_lastFrame = nullptr;  // the step of a clip whose boxes are in place

    Ref<PlayerController> controller_playerCapturedByMe, controller_playerWhoCapturedMe;
    bool b_thrown = false;
    CAPTURED_STATE enum_capturedState = CAPTURED_STATE::NORMAL;

    // What it decided, to be sent, and what its owner decided, to be done here.
    std::vector<ActionStruct> list_generatedPlayerActions, list_actionsForExecution;
    bool b_executeActions = false;
    bool b_inAction = false;
    float f_minTimeToExecuteAction = 0.2f;
    float f_timeBetweenActions = 0;  // when the last one began, in stage time

    void Created() override;

    virtual void MasterChange(int /*newMaster*/) {}
    virtual void TransferOwnership() {}
    virtual void ChangeOwner() {}
    virtual void SetStageController(StageController* stage);
    virtual StageController* GetStageController();

    virtual void LifeProcessor() {}
    virtual void AttackProcessor() {}
    virtual void AnimationProcessor() {}
    virtual void ActionProcessor() {}

    // Can this attack of somebody who stands there hit it?
    virtual bool GenericHitConfirmation(const AttackInfo& /*attackInfo*/, bool /*friendlyFire*/,
                                        bool /*isEnemy*/, Vector2 /*otherGroundReference*/) {
        return false;
    }
    // It has hit somebody. Boxes and fighter may be missing.
    virtual void ConfirmHit(TriggerBox* /*myCollider*/, TriggerBox* /*otherCollider*/,
                            PlayerController* /*other*/, bool /*playSound*/) {}
    virtual void ConfirmHit(TriggerBox* /*myCollider*/, TriggerBox* /*otherCollider*/,
                            PlayerController* /*other*/, bool /*playSound*/, bool /*validHit*/) {}
    virtual void ConfirmHit(TriggerBox* /*myCollider*/, TriggerBox* /*otherCollider*/,
                            PlayerController* /*other*/, bool /*playSound*/, bool /*validHit*/,
                            bool /*stopMovimentation*/) {}
    // It is hit. False when it doesn't take the blow. `blockRPC`, here and elsewhere: another machine has
    // told of this, so that nobody needs to hear of it.
    virtual bool ReceiveHit(TriggerBox* /*myCollider*/, TriggerBox* /*otherCollider*/,
                            PlayerController* /*hitMe*/, const Attack& /*receivedAttackInfo*/,
                            Vector3 /*damageOrigin*/, bool /*forceHitSuccess*/, bool /*blockRPC*/) {
        return false;
    }
    virtual void GameOverHit(PlayerController* /*hitMe*/) {}
    virtual void PlayConfirmHitSound(const AttackInfo* /*attack*/) {}
    virtual void PlayReceiveHitSound() {}

    virtual void AdjustCollidersAndPivos() {}
    virtual void GrabPlayer(PlayerController* /*capturedPlayer*/, bool /*blockRpc*/) {}
    virtual void CapturedByPlayer(PlayerController* /*playerWhoCapturedMe*/) {}
    virtual void BreakGrab(bool /*selfCall*/, bool /*blockRpc*/) {}

    // `animator` and `clip` may be missing.
    virtual void AnimationCompleted(SpriteAnimator* /*animator*/, const SheetClip* /*clip*/) {}
    virtual void AnimationEventTriggered(SpriteAnimator& /*animator*/, const SheetClip& /*clip*/,
                                         int /*step*/) {}

    virtual void DeadStart() {}
    virtual void DeadFinish() {}
    virtual void KillPlayer() {}
    virtual void SpecialStart() {}
    virtual void SpecialEnd() {}

    // Bosses take blows on their own terms.
    virtual bool IsBoss() const { return false; }
    // What a blow on one of a boss's boxes comes to: was it taken? None: it doesn't count there.
    virtual std::optional<bool> ReceiveHitOnBox(TriggerBox* strikingBox, PlayerColliderInfo& struckBox,
                                                PlayerController& hitMe, const Attack& attack,
                                                Vector3 damageOrigin, bool byProjectile);
    virtual bool StopsAttackers() const { return true; }  // they don't push on through it
    virtual Sprite* GetStrikingSprite() const;            // sparks are drawn above it

    bool GetPlayerIsOwner() const;
    bool GetInAirborneState() const { return b_inAir && v2_currentSpeed.y < 0; }
    void ForceOrientation(bool right) { b_right = right; }
    void SetCapturedState(CAPTURED_STATE state, bool breakGrab);
    // Is the other's depth less its own (or the reverse) between these?
    bool CheckObjectInLane(Vector2 objectPosition, float min, float max, bool otherReference) const;
    // The test that every fighter and boss puts a blow to: lane, side, height, and its own attack's defence.
    bool IsInReachOf(const AttackInfo& attackInfo, bool friendlyFire, bool isEnemy,
                     Vector2 otherGroundReference);
    // Is its own attack the stronger one?
    bool Withstands(const AttackInfo& attackInfo, Vector2 otherGroundReference) const;
    virtual float Weight() const { return 1; }  // a share of the heaviest one's
    void RegisterShakeCam();
    void AddPoints(int points);  // by its owner
    void ForceAddPoints(int points) { POINTS(points); }

    void AddGeneratedAction(const ActionStruct& action);
    void AddActionForExecution(const ActionStruct& action);
    void ClearGeneratedPlayerActions() { list_generatedPlayerActions.clear(); }
    void ClearActionsForExecutions() { list_actionsForExecution.clear(); }

    // At the fist, or in the middle of what the boxes share; (0, 0) without both.
    static Vector2 GetPointOfContact(const TriggerBox* a, const TriggerBox* b);
    virtual Vector2 ShowHitSpark(TriggerBox* colliderA, TriggerBox* colliderB, Sprite* spr);  // returns where
    void ShowHitSpark(Vector2 posi, Sprite* spr);
    void ShowHitSparkFake(Vector2 posi, PlayerController* hitMe);  // of a hit on another machine
    virtual void HitSparkAnimationCompleted(SpriteAnimator& spark) { HideHitSpark(spark); }
    void HideHitSpark(SpriteAnimator& spark);

    EnergyBall* GetEnergyBall(int id) const;
    int GetIdFromEnergyBall(const EnergyBall* ball) const;  // -1 for none of its own
    void LaunchEnergyBall(EnergyBall& ball, Vector2 place, bool sendToBack, bool recycle);
    void TakeEnergyBall(EnergyBall* ball);  // back into the pool

    DESCRIBED

private:
    int SparkOrder(Sprite* spr) const;
};
