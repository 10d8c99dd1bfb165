// Volto-9, who keeps the power plant. He never touches a guest: he floats out of reach, shoots along his
// lane, sends waves over the whole floor, turns the controls round, and answers a blow by a teleport and a
// shot. He is open while he charges his laser at a lamp. A blow then puts that lamp out, and with the last of
// them he is stunned in the dark.
//
// His owner decides on teleports, on the first shot of a series and on the end of a stun. What follows from
// those, each machine does by itself.
#pragma once

#include "audio/BossAudioBanks.h"
#include "bosses/cybervelmo/CyberVelmoRecords.h"
#include "bosses/cybervelmo/EnergyPoint.h"
#include "bosses/framework/BossOf.h"
#include "bosses/framework/WalkingBoss.h"

class LaserBeam;

class CyberVelmoController
    : public BossOf<WalkingBoss, CyberVelmoState, CyberVelmoAction, CyberVelmoSetup, CyberVelmoAudioBank> {
public:
    using enum CyberVelmoState;
    using Act = CyberVelmoAction;

    // Content.
    Attack attackInfo_simpleEnergyBall, attackInfo_chargedEnergyBall, attackInfo_wave,
        attackInfo_invertControls;
    Ref<GenericAABB> aabb_normalAttackArea;        // where a player draws shots
    float f_minXDistance = 0, f_maxXDistance = 0;  // he flees from the first to the second
    float f_laneMargin = 0;
    Ref<SceneObject> go_helmet;  // comes off when he dies
    // His hall; he does without any of it.
    Ref<EnergyPoint> energyPoint_lightLeft, energyPoint_lightRight, energyPoint_topNeon;
    Ref<SceneObject> go_lowerLeftSpotBase, go_upperRightSpotBase;  // he charges at the sides of this area
    Ref<SceneObject> go_leftWaveSpot, go_rightWaveSpot, go_deadSpot;
    Ref<SceneObject> go_lowerLeftLimit, go_upperRightLimit;                             // his own
    Ref<SceneObject> go_simpleShotLeft, go_simpleShotRight, go_waveLeft, go_waveRight;  // those of his shots

    CyberVelmoTimers timers;
    int i_stunCount = 0;                        // charges broken since his last laser or stun
    Ref<EnergyPoint> energyPoint_currentPoint;  // of this charge, or the last
    Ref<LaserBeam> laser_laserBeam;

    // His mind.
    void Reset() override;
    void AttackProcessor() override;
    void MakeAttack(Act action, bool side);
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;

    // His ways. He lands to that side of the fighter or the point, and looks back at it.
    void MovimentationProcessor() override;
    bool Teleporting(Act kind, PlayerController* target, Vector2 point, bool side);
    Vector2 CalculateTeleportingPoint(const PlayerController* target, Vector2 defaultPosition, bool rightSide,
                                      bool attack) const;

    // His body.
    void AdjustCollidersAndPivos() override;
    void LifeProcessor() override;
    void PlayReceiveHitSound() override { PlayAudio(BOSS_SFX::RECEIVE_DAMAGE); }
    void ShowAllEnergyPoints();
    void ShowLagOnOffEnergyPoints();

    // His copies.
    CyberVelmoVO GetCyberVelmoVO() const;
    void FillFromCyberVelmoVO(const CyberVelmoVO& vo);
    void RPCCyberVelmoTurnOn() { b_turnOn = true; }
    void RPCCyberVelmoDeath() { DeadStart(); }
    void RPCCyberVelmoTeleporting(int kind, int fighterId, Vector2 point, bool side, int light,
                                  int waveCount);
    void RPCCyberVelmoMakeAttack(int action, Vector2 ground, Vector2 position, bool side, int shotCount,
                                 int waveCount);
    void RPCCyberVelmoOutOfStun();
    void RPCCyberVelmorReceiveHit(Vector2 ground, Vector3 position, float life, float stun, int attackerId,
                                  Vector3 damageOrigin, bool facesRight, bool forceHitSuccess, bool stunHit,
                                  const AttackConfigurations& config, Vector2 spark);

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    static constexpr int HUM = VOICE;  // the channel of his charge and his stun
    static constexpr int NOT_GIVEN = -1, LEFT_LIGHT = 0, RIGHT_LIGHT = 1, TOP_NEON = 2;  // in his calls
    static constexpr float LONGEST_TELEPORT = 0.6f;

    void BeginBattle() override;
    void Processors() override;
    bool IsFree() const { return IsIn(IDLE, WALK); }
    bool IsReeling() const { return IsIn(STUN, RECEIVE_DAMAGE); }
    bool IsTeleporting() const { return IsIn(TELEPORTING_START, TELEPORTING_END); }

    void CoolDown();
    void ChooseAttack();
    void DecideCharge();
    void DecideWaves();
    void DecideInversion();
    void DecideShots();
    bool IsAnybodyLeftToInvert();
    void ShootAgain();
    void AttackCompleted();
    void WaitAgainFor(Act attack);

    void InputProcessor() override;
    bool FollowTarget();
    void KeepDistance(float distance);
    bool IsAtLimit(bool right, float x) const;
    bool IsWithinLimits(float x) const;
    bool DecideTeleport(Act kind, Vector2 point, bool side, int light = NOT_GIVEN, int waveCount = NOT_GIVEN);
    void TeleportProcessor();
    void AdvanceTeleport();
    void Appear();
    void Arrive();
    Vector2 DeadSpot() const { return PlaceOf(go_deadSpot, v2_groundReference); }
    static Vector2 PlaceOf(const Ref<SceneObject>& spot, Vector2 otherwise);

    bool TakeBlow(const Blow& blow) override;
    void BreakCharge(const Blow& blow);
    void BreakSeries();
    void Stun();
    void RecoverFromStagger();
    void BeginDeath() override;
    bool BelongsToDeath(PLAYER_STATE state) const override {
        return IsOneOf(state, TELEPORTING_START, TELEPORTING_END, DEAD_TIME);
    }
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    EnergyBall* CreateEnergyBall(Vector2 place, bool sendToBack) override;
    std::array<EnergyPoint*, 3> Lights() const;  // by their number in his calls; each may be missing
    void SetCurrentLight(EnergyPoint::CURRENT_STATE state);
    void InvertControls(bool inverted);  // of this machine's players

    bool MaySnap() const override { return IsIn(IDLE, WALK, DEAD_TIME, CHARGE); }
    void CatchUp();
    void TeleportWithOwner(Act kind, PlayerController* target, Vector2 point, bool side);
    bool HasOwnerAppeared(const CyberVelmoVO& vo) const;
    void FollowPlace(const CyberVelmoVO& vo);
    void FollowState(const CyberVelmoVO& vo);

    int i_wavesToShot = 0, i_energyBallsToShot = 0;  // left of the series
    float f_currentTimeBetweenWaves = 0, f_currentTimeBetweenNormalShots = 0;
    bool b_goRight = false;  // is away from his target
    bool b_maxDistanceAchieved = false;
    int i_currentChangeSidesInEscape = 0;
    bool b_forceStun = false;  // by the next blow

    Ref<PlayerController> controller_teleportingTarget;
    Vector2 v2_teleportingTarget;
    bool b_teleportingSide = false;
    float f_timeToFinishTeleporting =
        LONGEST_TELEPORT;  // runs on from one half, and one teleport, to the next
    int missedLandings_ = 0;
    float f_timeAheadOfOwner = 0;  // a copy waits so long for his owner to begin the same teleport
};
