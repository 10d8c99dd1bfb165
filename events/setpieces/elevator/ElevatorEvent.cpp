/*
 * Runs a lift ride leg by leg. Run sets the scenery for the leg in _actualLayer and opens the
 * doors; StartWave and CloseDoors, called by name from content, then set off the fight and the
 * travel, which go on side by side. Travel ends in Arrive and the wave ends in EndWave; both raise
 * a flag and call TryNextCutscene, which acts when the two flags are up. That step moves
 * _actualLayer on, opens a door and starts the stop's cutscene. Speeds, floors and motor pitch all
 * pass through SetPace.
 */
#include "events/setpieces/elevator/ElevatorEvent.h"

#include <numbers>

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "events/staging/Clips.h"
#include "stage/StageController.h"

DESCRIBE(ElevatorEvent, ComplexEvent,
         FIELDS(WallsLeft, WallsRight, KillingWalls, _timeBeforeActivatingKillingWalls, DeactivateAfterEnter,
                LightsEffects, Waves, Doors, DoorsLight, DoorOpenAnimationName, DoorCloseAnimationName,
                DoorLightOpenAnimationName, DoorLightCloseAnimationName, doorSound, motorSound, arrivalSound,
                Floors, AnimationFPS, FloorAnimationName, PoolingSystems, SidePoolingSystem, BGLayer,
                BGToResetOnPool, BGLayerSpeed, BGLayerDuration, Cutscenes, FinalCutsceneIfSkipActive,
                _timeBeforeMovingElevatorBG, _shakeCamera, _shakeMode, _shakeEase, _shakeStrength,
                _shakeTime),
         METHODS(StartWave, CloseDoors, CloseRightDoors, CloseLeftDoors, SetWallsOn, SetWallsOff,
                 SetWallsLeftOn, SetWallsRightOn, SetWallsLeftOff, SetWallsRightOff, StopAnimations,
                 ResetAnimationsFrames))

void ElevatorEvent::CheckContent(Reading& reading) const {
    // These lists are indexed by _actualLayer, while HasLeg compares it with Cutscenes alone, so
    // their lengths have to agree.
    for (size_t entries : {Waves.size(), BGLayerSpeed.size(), BGLayerDuration.size()})
        if (entries != Cutscenes.size())
            return reading.Mistake("each leg needs a wave, a speed, a duration and a cutscene");
    if (Doors.size() != 2 || DoorsLight.size() != 2)
        reading.Mistake("a lift has two Doors and two DoorsLight");
}

template<class T>
static void SwitchAll(const std::vector<Ref<T>>& things, bool on) {
    for (const Ref<T>& thing : things) {
        if constexpr (std::is_same_v<T, SceneObject>)
            thing->SetActive(on);
        else
            thing->Host().SetActive(on);
    }
}

static void PlayIfThere(const Ref<AudioSFX>& sound) {
    if (sound) sound->PlaySFX();
}

// ---- Before the ride

void ElevatorEvent::Created() {
    // Run puts the parents back to these positions, so they must be read before anything has
    // moved.
    for (const Ref<SceneObject>& set : BGLayer) _iniBGLayerPos.push_back(set->Parent()->Position());
    for (const Ref<SceneObject>& each : BGToResetOnPool)
        _iniBGToRestartLayerPos.push_back(each->LocalPosition());
    // Read here because Started sets the pace to 0, which overwrites the layer's speed; SetPace
    // scales this kept value.
    if (SidePoolingSystem) _iniSpeed = SidePoolingSystem->GetLayerSpeed(0);
}

void ElevatorEvent::Started() {
    SetWallsOff();
    // The handler takes the name and not the wave, so EndWave needs nothing of the wave after its
    // pause.
    for (const Ref<Wave>& wave : Waves)
        wave->WaveEnded.Add(*this, [this](Wave& ended) { StartRoutine(EndWave(ended.Host().Name())); });
    if (SidePoolingSystem) SidePoolingSystem->Interact();
    for (const Ref<ScenarioLoop>& loop : PoolingSystems) loop->Interact();
    // The loops have been started but stand still until Travel gives them a pace.
    SetPace(0);
}

Routine ElevatorEvent::Run() {
    // Later runs are stops in mid-ride, where the camera and the arrow are already taken care of.
    if (_actualLayer == 0) BeginRide();
    for (size_t leg = 0; leg < BGLayer.size(); ++leg) {
        BGLayer[leg]->Parent()->SetPosition(_iniBGLayerPos[leg]);
        BGLayer[leg]->SetActive(leg == _actualLayer);
    }
    for (size_t i = 0; i < BGToResetOnPool.size(); ++i)
        BGToResetOnPool[i]->SetLocalPosition(_iniBGToRestartLayerPos[i]);
    SetPace(0);
    OpenDoors();
    co_await NextFrame{};
}

// Between two waves the camera would follow the players out of the cabin, and the arrow would send them on.
void ElevatorEvent::BeginRide() {
    if (!camera_) camera_.emplace();
    if (StageController::Instance) StageController::Instance->SupressBora(true);
}

void ElevatorEvent::EndRide() {
    camera_.reset();
    if (StageController::Instance) StageController::Instance->SupressBora(false);
}

bool ElevatorEvent::HasLeg() const {
    // After the last stop _actualLayer equals Cutscenes.size(), so StartWave and CloseDoors must
    // ask here before they index a leg.
    if (_actualLayer < Cutscenes.size()) return true;
    Log::Error("The lift \"" + Host().Name() + "\" has made its last stop.");
    return false;
}

// ---- Doors and walls

// False for a door that is there already: it would jump.
static bool SwingDoor(SpriteAnimator& door, const std::string& clip) {
    return !(door.CurrentClip() && door.CurrentClip()->name == clip) && door.Play(clip);
}

void ElevatorEvent::OpenDoors() {
    OpenDoor(RIGHT);
    OpenDoor(LEFT);
    SwitchAll(LightsEffects, true);
}

void ElevatorEvent::OpenDoor(size_t side) {
    SwingDoor(*DoorsLight[side], DoorLightOpenAnimationName);
    // The sound depends on the door's own swing, so a door that is already open stays silent.
    if (SwingDoor(*Doors[side], DoorOpenAnimationName)) PlayIfThere(doorSound);
}

void ElevatorEvent::CloseDoor(size_t side) {
    SwingDoor(*DoorsLight[side], DoorLightCloseAnimationName);
    if (SwingDoor(*Doors[side], DoorCloseAnimationName)) PlayIfThere(doorSound);
    // One closing door is enough to put the lights out.
    SwitchAll(LightsEffects, false);
}

void ElevatorEvent::SetWallsOn() {
    SetWallsRightOn();
    SetWallsLeftOn();
}

void ElevatorEvent::SetWallsOff() {
    SetWallsLeftOff();
    SetWallsRightOff();
}

// Either side switches the shared things as well: turning one side off also drops the killing
// walls and brings back DeactivateAfterEnter.
void ElevatorEvent::SetWalls(const std::vector<Ref<Wall>>& side, bool on) {
    SwitchAll(side, on);
    SwitchAll(DeactivateAfterEnter, !on);
    // A pending timer must go first, or it would raise the killing walls after the walls were
    // switched off. In SetWallsOn the left side restarts the timer that the right side began, so
    // the delay counts from the last call.
    StopRoutine(_activateKillingWallsCR);
    if (on)
        _activateKillingWallsCR = StartRoutine(ActivateKillingWalls());
    else
        SwitchAll(KillingWalls, false);
}

Routine ElevatorEvent::ActivateKillingWalls() {
    co_await StageController::WaitInPlay(_timeBeforeActivatingKillingWalls);
    SwitchAll(KillingWalls, true);
}

void ElevatorEvent::StopAnimations() {
    ResetAnimationsFrames();
    SetWallsOff();
}

void ElevatorEvent::ResetAnimationsFrames() {
    for (const auto& floor : Floors) {
        // The qualified call goes to SpriteAnimator's own Play even if the derived class has one
        // too; the Stop after it leaves the floor standing on that clip.
        floor->SpriteAnimator::Play(FloorAnimationName);
        floor->Stop();
    }
}

// ---- A leg

void ElevatorEvent::StartWave() {
    if (!HasLeg()) return;
    // Cleared before the wave begins, so the end of an earlier one can't count for this leg.
    _waveEnded = false;
    Waves[_actualLayer]->StartWave();
}

void ElevatorEvent::CloseDoors() {
    // A second call during the travel is ignored; it would otherwise start a second Travel over
    // the same scenery.
    if (!HasLeg() || Routines::IsRunning(travel_)) return;
    _elevatorEndMove = false;
    CloseDoor(RIGHT);
    CloseDoor(LEFT);
    travel_ = StartRoutine(Travel());
}

// A tenth at both ends, and all of it but in the first and the last fifth of the time.
float ElevatorEvent::SpeedFactor(float time, float duration) {
    constexpr float QUARTER_TURN = std::numbers::pi_v<float> / 2;
    const float ramp = duration / 5;
    // With a duration of 10 the ramp is 2: time 0 gives 0.1, time 1 about 0.74, and time 2 gives
    // 1. Between the ramps max() yields 0, so the sine drops out; time 9 gives about 0.36.
    // Travel's loop makes no pass for a duration of 0, so the ramp is not 0 when it calls this.
    if (time < ramp) return 0.1f + 0.9f * std::cos((ramp - time) / ramp * QUARTER_TURN);
    return 1 - 0.9f * std::sin(std::max(time - (duration - ramp), 0.f) / ramp * QUARTER_TURN);
}

Routine ElevatorEvent::Travel() {
    // The doors are awaited one after the other; one that has finished meanwhile, or was closed
    // before, holds nothing up.
    for (const Ref<SpriteAnimator>& door : Doors)
        if (door->IsPlaying(DoorCloseAnimationName)) co_await WaitForClip(door);
    PlayIfThere(motorSound);
    const float duration = BGLayerDuration[_actualLayer];
    // _actualLayer stays put during the loop, because TryNextCutscene needs _elevatorEndMove,
    // which CloseDoors has cleared.
    for (float time = 0; time < duration; time += Clock::Delta()) {
        SetPace(SpeedFactor(time, duration));
        _movingBG = time > _timeBeforeMovingElevatorBG;
        co_await NextFrameInPlay();
    }
    Arrive();
}

// Takes 0 for standing and 1 for full speed. With a layer speed of 8, a factor of 0.5 gives the
// loops 4.
void ElevatorEvent::SetPace(float factor) {
    for (size_t i = 0; i < PoolingSystems.size(); ++i) {
        // With a factor of 0 BGLayerSpeed isn't read at all, which matters after the last stop,
        // when _actualLayer is past its end.
        const bool moves = factor > 0 && (i == 0 || _actualLayer > 0);
        PoolingSystems[i]->Speed = moves ? BGLayerSpeed[_actualLayer] * factor : 0;
    }
    if (SidePoolingSystem) SidePoolingSystem->SetSpeed(_iniSpeed * factor, /*p_layer=*/-1);
    for (const auto& floor : Floors) {
        if (factor > 0)
            floor->Play(FloorAnimationName, AnimationFPS * factor);
        else
            floor->Stop();
    }
    // The pitch follows the pace: 0.55 at the slowest tenth, 1 at full speed.
    if (motorSound && motorSound->sfx) motorSound->sfx->pitch = Lerp(0.5f, 1.f, factor);
}

void ElevatorEvent::Arrive() {
    constexpr float RUN_OUT = 0.3f;
    SetPace(0);
    _movingBG = false;
    // Must be set before TryNextCutscene below, which otherwise returns without doing anything.
    _elevatorEndMove = true;
    if (motorSound) motorSound->StopSFX(RUN_OUT);
    PlayIfThere(arrivalSound);
    if (CameraShake* shake = _shakeCamera ? CameraShake::Instance() : nullptr)
        shake->ShakeInY(_shakeMode, _shakeEase, _shakeStrength, _shakeTime, /*useUnscaledTime=*/true);
    Log::Info("Elevator Ended");
    TryNextCutscene();
}

// The name is taken by value, since a coroutine keeps its own copy of it across the wait, whereas
// a reference could outlive its string.
Routine ElevatorEvent::EndWave(std::string name) {
    constexpr float BREATHER = 2;
    Log::Info("Waiting to end Wave " + name);
    co_await StageController::WaitInPlay(BREATHER);
    _waveEnded = true;
    Log::Info("Wave " + name + " Ended");
    TryNextCutscene();
}

// The leg moves on first: the cutscene may start the next one with its first step.
void ElevatorEvent::TryNextCutscene() {
    // Whichever of Arrive and EndWave comes second gets past this line; clearing both flags then
    // lets a leg end just once.
    if (!_waveEnded || !_elevatorEndMove) return;
    _waveEnded = _elevatorEndMove = false;
    const size_t leg = _actualLayer++;
    // With three cutscenes, leg 2 raises _actualLayer to 3 and is the last.
    const bool isLast = _actualLayer == Cutscenes.size();
    if (isLast) {
        OpenDoors();
        EndRide();
    } else {
        // Stops in mid-ride alternate: leg 0 opens the left door, leg 1 the right one, leg 2 the
        // left one again.
        OpenDoor(leg % 2 == 1 ? RIGHT : LEFT);
    }
    Log::Info(std::string("Run Cutscene ") + (leg < 10 ? "0" : "") + std::to_string(leg));
    const bool isShort = isLast && !GameState::currentCutsceneDialogsEnabled && FinalCutsceneIfSkipActive;
    (isShort ? FinalCutsceneIfSkipActive : Cutscenes[leg])->Interact();
}
