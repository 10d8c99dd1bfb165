// Captain Suds, who never leaves his tub. He steams from spot to spot over whoever is in the way, stops, and
// throws a volley of barrels. A blow while he lies still or throws is answered with a flood all round. But
// broken volleys make him dirty, and then he must have a bath: struck with soap in his eyes, he is stunned,
// and the colour goes out of the world.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/framework/BossOf.h"
#include "bosses/hardokko/HardOkkoRecords.h"

class Camera;
class ExplosiveBarrel;
class HardOkkoAnimation;

class HardOkkoController
    : public BossOf<StageBoss, HardOkkoState, HardOkkoAction, HardOkkoSetup, HardOkkoAudioBank> {
public:
    using enum HardOkkoState;
    using Act = HardOkkoAction;

    // Content.
    std::vector<std::string> list_hitWithGlasses, list_hit;  // clips of pain: in a volley, and while stunned
    std::vector<Ref<SceneObject>> list_spots;
    Ref<SceneObject> go_startSpot;  // one of them, or none
    Attack attackInfo_starAttack;   // his bow wave
    Attack attackInfo_areaAttackWithGlasses, attackInfo_areaAttack;
    Attack attackInfo_throwBarrelsFirst, attackInfo_throwBarrelsOthers;
    std::vector<Ref<ExplosiveBarrel>> list_explosiveBarrels;  // no more than a record holds
    Ref<TriggerBox> collider_playerBarrelArea;                // barrels land within it, laid around a player
    Ref<TriggerBox> collider_bigBarrelArea;                   // or, without one, here
    float f_pbTime = 0;                                       // seconds in which the colour goes or comes

    HardOkkoTimers timers;
    int i_currentHitsToStun = 0;

    // His mind.
    void Reset() override;
    void LifeProcessor() override;
    void ActionProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;
    void MakeAction(Act action);
    void MakeAreaAttack(Act type);

    // His body.
    void MovimentationProcessor() override;
    void SelectNewSpots(bool setSpots);
    Vector2 CalculateValidPoint(Vector2 point);
    bool GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                Vector2 otherGroundReference) override;
    void PlayReceiveHitSound() override { PlayAudio(BOSS_SFX::RECEIVE_HIT); }
    ExplosiveBarrel* ThrownBarrel();  // the next one in his tub, aimed; none when all are out
    void TakeBarrel(ExplosiveBarrel* barrel);
    void ScreenColor(bool makeColor);

    // His copies.
    HardOkkoVO GetHardOkkoVO() const;
    void FillFromHardOkkoVO(const HardOkkoVO& vo);
    void RPCHardOkkoTurnOn() { b_turnOn = true; }
    void RPCHardOkkoStartWalk(int spot1, int spot2, int spot3, int spot4, int spot5);
    void RPCHardOkkoMakeAction(int action, int barrels, Vector2 position);
    void RPCHardOkkoBathingPreparing(Vector2 groundPosition, Vector2 transPosition);
    void RPCHardOkkoStunStart(Vector2 position);
    void RPCHardOkkoReceiveHit(Vector2 myGroundPosition, Vector3 myTransformPosition, float currentLife,
                               float currentStun, int badPlayerId, Vector3 damageOrigin, bool myOrientation,
                               bool forceHitSuccess, const AttackConfigurations& config,
                               Vector2 hitSparkPosi);
    void RPCHardOkkoDeath(Vector2 groundPosition, Vector2 transPosition) {
        HearDeath(groundPosition, transPosition);
    }
    void ChangeOwner() override;
    void MasterChange(int /*newMaster*/) override { ChangeOwner(); }

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void BeginBattle() override;
    void Processors() override;
    static int Between(int least, int most);
    void Arrive();
    void Rest(float seconds);
    void StartVolley();
    const Attack& NextThrow();
    void AttackCompleted();
    void RecoverFromPain();
    void CountStunDown();

    void DrawCourse();
    void HeadForNextSpot();
    bool TakeBlow(const Blow& blow) override;
    float DamageFactor() const;
    void BreakVolley();
    void Flinch(float seconds, const std::vector<std::string>& clips);
    void ShowDaze();
    void FollowStateWithColor();
    Routine FadeColor(Ref<Camera> lens, float goal);
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    void ReleaseBarrel(Vector2 place);
    void TakeAllBarrels();
    void BeginDeath() override;
    void EndDeath() override;
    bool BelongsToDeath(PLAYER_STATE state) const override { return state == DEAD_TIME; }
    HardOkkoAnimation* GetOwnAnimation() const;

    void RPCSendHardOkkoStartWalk();
    void RPCSendHardOkkoMakeAction(Act action, int barrels);
    void FollowState(const HardOkkoVO& vo);
    void FollowBarrels(const HardOkkoVO& vo);
    void FollowBarrel(Vector2 landing);

    int i_currentBarrels = 0;        // throws left of the volley; -1 after a flood
    bool b_startDelay = false;       // he has arrived: a volley or a bath comes next, not a cruise
    bool b_firstBarrel = false;      // the next throw opens a volley
    bool b_validHitForStun = false;  // this volley has been broken

    bool b_firstAttack = false;  // his first course has been drawn
    std::vector<Ref<SceneObject>> list_spotsSequence;
    Ref<SceneObject> go_targetPosition;
    Vector2 heading_;  // his way to it when he set out; an axis is 0 once he has covered it
    float f_currentSpotTimeOut = 0;

    bool isDazed_ = false;
    bool b_colorScreen = true;  // or on its way there
    long colorFade_ = 0;
    std::vector<ExplosiveBarrel*> list_voTest;  // those that the record in hand hasn't claimed yet
};
