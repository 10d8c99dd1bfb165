// A ride in a lift, in legs with a wave each. The cabin stays and the shaft passes. When both the leg and its
// wave are over, a door opens and the stop's cutscene runs; that one starts the next wave, closes the doors
// and switches the walls.
#pragma once

#include <optional>

#include "audio/AudioSFX.h"
#include "core/walk/Wall.h"
#include "events/cutscene/ActionList.h"
#include "events/cutscene/ComplexEvent.h"
#include "events/props/SpriteAnimatorTimeControled.h"
#include "events/setpieces/loops/MovingObjectsController.h"
#include "events/setpieces/loops/ScenarioLoop.h"
#include "events/staging/CameraTakeover.h"
#include "stage/camera/CameraShake.h"
#include "stage/waves/Wave.h"

class ElevatorEvent : public ComplexEvent {
public:
    // Content: the cabin.
    std::vector<Ref<Wall>> WallsLeft, WallsRight;
    std::vector<Ref<Wall>> KillingWalls;  // for who is left outside
    float _timeBeforeActivatingKillingWalls = 1;
    std::vector<Ref<SceneObject>> DeactivateAfterEnter;  // off while the walls are on
    std::vector<Ref<SceneObject>> LightsEffects;         // on while the doors are open
    std::vector<Ref<SpriteAnimator>> Doors, DoorsLight;  // the right one, then the left one
    std::string DoorOpenAnimationName, DoorCloseAnimationName;
    std::string DoorLightOpenAnimationName, DoorLightCloseAnimationName;
    Ref<AudioSFX> doorSound, motorSound, arrivalSound;

    // What moves with its speed.
    std::vector<Ref<SpriteAnimatorTimeControled>> Floors;
    float AnimationFPS = 0;
    std::string FloorAnimationName;
    std::vector<Ref<ScenarioLoop>> PoolingSystems;  // on the first leg only the first one
    Ref<MovingObjectsController> SidePoolingSystem;
    std::vector<Ref<SceneObject>> BGToResetOnPool;  // back to their places at each departure
    float _timeBeforeMovingElevatorBG = 0.4f;

    // One entry for each leg.
    std::vector<Ref<Wave>> Waves;
    std::vector<Ref<SceneObject>> BGLayer;  // shown on that leg alone; its parent goes back to its place
    std::vector<float> BGLayerSpeed, BGLayerDuration;
    std::vector<Ref<ActionList>> Cutscenes;
    Ref<ActionList> FinalCutsceneIfSkipActive;  // in place of the last one, when dialogs are off

    // The jolt on arrival.
    bool _shakeCamera = true;
    CameraShakeMode _shakeMode = CameraShakeMode::SINE;
    CameraEaseMode _shakeEase = CameraEaseMode::OUT;
    float _shakeStrength = 3, _shakeTime = 0.25f;

    Routine Run() override;  // makes ready to leave, with open doors
    void StartWave();
    void CloseDoors();  // and leaves
    void CloseRightDoors() { CloseDoor(RIGHT); }
    void CloseLeftDoors() { CloseDoor(LEFT); }

    void SetWallsOn();
    void SetWallsOff();
    void SetWallsLeftOn() { SetWalls(WallsLeft, true); }
    void SetWallsRightOn() { SetWalls(WallsRight, true); }
    void SetWallsLeftOff() { SetWalls(WallsLeft, false); }
    void SetWallsRightOff() { SetWalls(WallsRight, false); }
    void StopAnimations();
    void ResetAnimationsFrames();

    size_t Leg() const { return _actualLayer; }
    bool IsMoving() const { return _movingBG; }
    static float SpeedFactor(float time, float duration);

    void Created() override;
    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    static constexpr size_t RIGHT = 0, LEFT = 1;

    bool HasLeg() const;
    void BeginRide();
    void EndRide();
    void OpenDoors();
    void OpenDoor(size_t side);
    void CloseDoor(size_t side);
    void SetWalls(const std::vector<Ref<Wall>>& side, bool on);
    Routine ActivateKillingWalls();

    Routine Travel();
    void SetPace(float factor);
    void Arrive();
    Routine EndWave(std::string name);
    void TryNextCutscene();

    std::vector<Vector3> _iniBGLayerPos, _iniBGToRestartLayerPos;
    float _iniSpeed = 0;  // of the side walls
    size_t _actualLayer = 0;
    bool _movingBG = false, _waveEnded = false, _elevatorEndMove = false;
    long _activateKillingWallsCR = 0, travel_ = 0;
    std::optional<CameraTakeover> camera_;  // from the first departure to the last stop
};
