// The lives mode on the bridge. After each level of the endless wave a cutscene lets the players run from the
// truck; then camera, bridge, truck and players are put back to the start without anybody seeing it.
#pragma once

#include "engine/animation/ParticleSystem.h"

class CameraController;
class CameraTargetController;
class Cutscene;
class EndlessWave;
class InGameGUI_Trovalis;
class MovingObjectsController;
class NormalPlayerController;
class StageController_Trovalis;
class Truck;
class TruckSoundFXVibration;

class FinalRoundController : public Component {
public:
    // Content.
    Ref<StageController_Trovalis> m_stageController;
    Ref<InGameGUI_Trovalis> m_inGameGUI;
    Ref<MovingObjectsController> m_ponteLoop;  // the bridge: to the left, without a speed
    Ref<CameraTargetController> m_cameraTarget;
    Ref<CameraController> m_cameraController;
    Ref<Truck> m_truck;
    Ref<TruckSoundFXVibration> m_truckSound;
    std::vector<Ref<ParticleSystem>> m_truckParticles;
    Ref<Cutscene> m_waveLvlUpCutscene;
    Ref<SceneObject> m_bora;  // shown while it plays
    Ref<SceneObject> m_cameraStartingPos;
    std::vector<Ref<SceneObject>> m_playersStartingPos,
        m_playersEndPos;                     // by seat: from the second to the first
    float m_truckStartingLeftDistance = 50;  // of the picture

    void Interact();  // the round begins; the truck must be at work by then
    void StartBetweenWaveEvent();
    void RPCStartBetweenWaveEvent() { StartBetweenWaveEvent(); }

    void Created() override;
    void Started() override;
    void Frame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    struct Held {
        Ref<NormalPlayerController> fighter;
        Vector2 place;
        bool wasWaiting;
    };

    void OnWaveStarted(EndlessWave* obj);
    void OnWaveLeveledUp(EndlessWave* p_wave);
    void HoldRound(bool isHeld);
    Routine WaitCutsceneFinish();
    std::vector<Held> HoldFighters();
    void RewindStage();
    void RewindFighters(const std::vector<Held>& fighters);

    Ref<EndlessWave> m_wave;
    Vector3 m_truckStartingPos;
    long event_ = 0;
    bool isDue_ = false;  // as soon as the last one has ended
};
