// Once it has come on the screen it waits a little, and then wakes another object. Once in a scene.
#pragma once

#include "engine/object/Component.h"
#include "events/triggers/PlaceTrigger.h"

class StageReferences;

class VisibleInFrustum : public Component, public PlaceTrigger {
public:
    // Content.
    Ref<SceneObject> eventReceiver;
    float waitTimeBeforeDispatch = 0;
    bool TurnOnReceiver = false;  // otherwise it is told to "Interact"

    const SceneObject* Receiver() const override { return eventReceiver.Get(); }
    float PlaceInPicture() const override { return 1; }

    void Started() override { StartRoutine(WaitToBeSeen()); }
    DESCRIBED

private:
    Routine WaitToBeSeen();
    virtual bool IsOnScreen(const StageReferences& screen);
    virtual void Wake(SceneObject& receiver);
};

class VisibleInFrustumTurnOnOff : public VisibleInFrustum {
public:
    bool TurnOnOrOff = false;
    DESCRIBED

private:
    void Wake(SceneObject& receiver) override { receiver.SetActive(TurnOnOrOff); }
};

// When a point of the picture has passed it, however long ago.
class ConfigurableFrustumEvent : public VisibleInFrustum {
public:
    enum class Anchor { anchor_lowerLeft, anchor_upperRight, anchor_middleCenter };

    std::string Message = "Interact";
    Anchor ActivationPoint = Anchor::anchor_upperRight;

    float PlaceInPicture() const override;
    DESCRIBED

private:
    bool IsOnScreen(const StageReferences& screen) override;
    void Wake(SceneObject& receiver) override { receiver.Send(Message); }
};
NAMED_VALUES(ConfigurableFrustumEvent::Anchor, anchor_lowerLeft, anchor_upperRight, anchor_middleCenter)
