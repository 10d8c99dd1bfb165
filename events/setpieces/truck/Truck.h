// The truck at the players' backs. It drives to the right, breaks down, and creeps on in short pushes while
// a wave is fought. When it reaches the right edge of the picture before the wave is down, the run is over.
//
// Online the master decides when it starts, and whether it has run the players over. Each machine times the
// pushes and sees the path's end for itself. A master who says nothing may be gone, and the stage waits for
// the truck: then the other machine goes on alone.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"
#include "events/setpieces/StrikingLevelObject.h"

class NormalPlayerColliderInfo;
class PlayerSlot;
class TruckColliderInfo;
class Wave;

class Truck : public StrikingLevelObject {
public:
    enum class MovementType { FullSpeed, Breaking, Broken, Working, Stoped, SlowAdvance, FullBreak, RunOver };

    SimpleEvent OnHit, OnBreaking, OnBroke, OnStop, OnWorking, OnSlowAdvance, OnAnctionEnded, OnKillAll,
        OnFullSpeed, OnFullBreak;

    // Content.
    Ref<SceneObject> EndLimit;  // of its path
    float BorderEndLimit = 0;   // so near to the picture's right edge, it has run the players over
    bool SetCameraLimit = true;
    std::vector<Ref<Wave>> Waves;  // when one ends it drives on
    float WaitBeforeRunTime = 0;
    std::string Idle, Moving, Breaked;              // clips
    float FullSpeed = 0, Breaking = 0, Broken = 0;  // units a second; it pushes at the second
    float OnBreakTime = 1.6f, MovingTime = 1.6f,
          BreakTime = 1.6f;                        // before the first push, of one, between two
    Ref<TruckColliderInfo> Collider, BigCollider;  // the second takes all lives
    std::shared_ptr<AttackInfo> hit, BigHit;
    Ref<SceneObject> WallCollider;
    std::vector<Ref<SceneObject>> RespawnPoints;  // by seat
    float MaximumAllowedXDifference = 2.5f;       // from the master's truck

    bool IsCheckingTimeout = true;  // it goes and stops by itself
    MovementType State() const { return _actualState; }

    void StartFullSpeed();
    void CutSceneEnded() { StartFullSpeed(); }
    void StartBreaking();
    void Break();

    void ChangeState(MovementType type, float p_x = -1);  // on all machines
    void DoChangeState(MovementType type, float p_x = -1);
    void RPCChangeTruckState(int type, float p_x);
    void SetCollidersActive(bool state);
    void SetActonsForSpawn(bool isOn);
    void Hited(NormalPlayerColliderInfo& other);

    void OnStart() override;
    void OnTriggered() override;
    void MovimentationProcessor() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void Enter(MovementType type);
    void Drive(float speed);
    void Stand(const std::string& clip, float speed);
    void CheckTimeout();
    void FlashBoxes();
    void Move();

    void CheckScreenPosition();
    void CheckPathEnd();
    void DoGameOver();
    void DoEndPath();
    void WaveEnded(Wave& p_wave);
    Routine DriveOnLater();
    Routine DriveOnUntold();

    void RepositionPlayers(PlayerSlot& playerSlot, Vector2 pos, bool lifeEmpty);
    Routine PutAhead(Ref<PlayerSlot> seat);

    MovementType _actualState = MovementType::FullBreak;
    bool _isMoving = false, _isOnWave = false;
    bool _onceTimeout = false;  // the state's timer may still fire
    float _lastEventOcurrence = 0;
    float _speed = 0, _lastSpeed = 0, _moveTime = 0;  // it eases from the last one to the present one
    float _colliderFlashTimer = 0;
    bool _actionsEnded = false;     // its path is over, for good
    bool isAheadOfMaster_ = false;  // it has driven on untold
};

class TruckColliderInfo : public PlayerColliderInfo {
public:
    bool hitKill = false;
    Ref<Truck> Root;
    std::shared_ptr<AttackInfo> hit;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED
};
