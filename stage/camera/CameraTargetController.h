// The point of the street that the camera looks at: the middle between the fighters, a little ahead of them
// when they keep together. It stays within the limits of the stage or of the wave.
#pragma once

#include <array>

#include "engine/object/Component.h"
#include "stage/session/GameState.h"

class NormalPlayerController;
class StageReferences;

enum class MovementDirection { NONE, RIGHT, LEFT };

struct CameraTargetConfiguration {
    float LookAheadValue = 10;
    float WiggleRoom = 20;                 // so far somebody may step back before the camera turns
    float MovementSpeed = 8;               // the share of its way that the camera covers in a second
    float ChangeDirectionSmoothSpeed = 1;  // it takes 1 / this to come up to speed, in real seconds
};
DESCRIBED_RECORD(CameraTargetConfiguration)

class CameraTargetController : public Component {
public:
    // Content.
    CameraTargetConfiguration m_onePlayerConfiguration, m_twoPlayerConfiguration, m_threePlayerConfiguration,
        m_fourPlayerConfiguration;
    bool m_floorToIntPosition = false;
    bool m_lockMovementToLeft = true, m_lockMovementToRight = false;
    float m_limitLeft = 0, m_limitRight = 2000;  // of the picture's edges

    bool IgnoreProcessing = false;  // a script moves the target or the camera
    float m_halfCameraSize = 0;
    Vector3 m_halfCamSizeVector;  // from a place of the camera to that of the target

    void Initialize(float p_cameraSize, StageReferences* p_stageReferences, Vector3 p_cameraPosition);
    Vector3 GetCameraPosition() const;  // where the camera should go

    void PauseProcessing(bool p_pause) { IgnoreProcessing = p_pause; }
    float MovementSpeed() const { return m_currentSpeed; }
    void SetMovementSpeed(float speed) { m_currentSpeed = std::max(speed, 0.f); }
    float HalfCameraSize() const { return m_halfCameraSize; }
    Vector3 HalfCameraSizeVector() const { return m_halfCamSizeVector; }

    // With `p_forceSmooth` the camera sets out slowly.
    void SetLimits(float p_limitLeft, float p_limitRight, bool p_inWave, bool p_forceSmooth);
    void SetLimitLeft(float p_limitLeft, bool p_inWave, bool p_force) {
        SetLimits(p_limitLeft, m_limitRight, p_inWave, p_force);
    }
    void SetLimitRight(float p_limitRight, bool p_inWave, bool p_force) {
        SetLimits(m_limitLeft, p_limitRight, p_inWave, p_force);
    }
    void LockMovementToLeft(bool p_lock) { m_lockMovementToLeft = p_lock; }
    void LockMovementToRight(bool p_lock) { m_lockMovementToRight = p_lock; }
    bool IsMovementLocked() const;

    void Frame() override;
    DESCRIBED

private:
    struct Walker {  // what it remembers of a seat's fighter
        float x = 0;
        float steppedBack = 0;  // against its direction; below 0 to the right
        MovementDirection direction = MovementDirection::NONE;
    };

    void MoveTo(float x);
    void FollowOwnPlace();
    void ResetPlayers();
    float GetPlayersMedianAndCheckLockers();
    void Watch(const NormalPlayerController& fighter, Walker& walker);
    void ChooseConfiguration();
    void ChooseDirection(float median);
    void ChooseTarget();
    float LookAhead() const;

    void StartSpeedRamp(Routine ramp);
    void StopSpeedRamp();
    float RampStep() const;
    Routine IncreaseSpeed();
    Routine DecreaseSpeed();

    const CameraTargetConfiguration* m_currentConfiguration = &m_onePlayerConfiguration;
    Ref<StageReferences> m_stageReferences;
    Vector3 m_cameraPosition;
    float m_currentSpeed = 0;
    long m_speedRoutine = 0;
    bool m_wasLocked = false;  // a script has moved it until now
    bool m_inWave = false;

    float m_targetX = 0;
    MovementDirection m_moveDirection = MovementDirection::NONE;
    float m_playersMedian = 0;
    float m_playersMedianDelta = 0;  // how far they have stepped back; below 0 to the right

    std::array<Walker, GameState::kMaxPlayerSlots> walkers_;
    int m_activePlayers = 0;
    float m_minPlayerX = 0, m_maxPlayerX = 0;
    bool m_playersMovingInDifferentDirections = false;
    // Somebody stands at the other edge of the picture and would be left behind.
    bool m_playerLockingMoveToLeft = false, m_playerLockingMoveToRight = false;
};
