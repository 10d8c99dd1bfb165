// Wakes another object, once, when the players have walked past it. Where the stage leads to the left, so
// does it.
#pragma once

#include <array>

#include "engine/object/Component.h"
#include "events/triggers/PlaceTrigger.h"
#include "stage/session/GameState.h"

class CameraTargetController;

class PlayerProximityTrigger : public Component, public PlaceTrigger {
public:
    // Content.
    Ref<SceneObject> m_eventReceiver;
    bool m_turnOnReceiver = false;  // otherwise it is told to "Interact"
    float m_waitTimeBeforeDispatch = 0;
    bool m_checkLocalPlayersOnly = true;  // with none of them alive, the camera counts
    bool m_allPlayersMustTrigger = false;

    const SceneObject* Receiver() const override { return m_eventReceiver.Get(); }
    float PlaceInPicture() const override { return 0.7f; }  // where players walk who go on

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    bool HaveThePlayersPassed();
    bool HasPassed(float x, float early = 0) const;
    void Fail(const std::string& why);

    Ref<CameraTargetController> m_cameraTargetController;
    std::array<bool, GameState::kMaxPlayerSlots> m_triggeredPlayer{};
    float m_triggerX = 0, m_timer = 0;
    bool m_triggered = false;
};
