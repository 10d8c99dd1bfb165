#include "events/triggers/VisibleInFrustum.h"

#include "engine/object/Read.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(VisibleInFrustum, Component, FIELDS(eventReceiver, waitTimeBeforeDispatch, TurnOnReceiver),
         METHODS())
DESCRIBE(VisibleInFrustumTurnOnOff, VisibleInFrustum, FIELDS(TurnOnOrOff), METHODS())
DESCRIBE(ConfigurableFrustumEvent, VisibleInFrustum, FIELDS(Message, ActivationPoint), METHODS())

Routine VisibleInFrustum::WaitToBeSeen() {
    const Ref<StageReferences> screen = StageReferences::Main();
    do co_await NextFrame{};
    while (!hasCome_ && (!screen || !IsOnScreen(*screen)));
    co_await WaitSeconds{waitTimeBeforeDispatch};
    if (eventReceiver && IsEnabled()) Wake(*eventReceiver);
}

bool VisibleInFrustum::IsOnScreen(const StageReferences& screen) {
    constexpr float MARGIN = 50;  // from the left edge
    const float x = Position().x;
    return x < screen.maximumPosition.x && x > screen.minimumPosition.x + MARGIN;
}

void VisibleInFrustum::Wake(SceneObject& receiver) {
    if (TurnOnReceiver)
        receiver.SetActive(true);
    else
        receiver.Send("Interact");
}

float ConfigurableFrustumEvent::PlaceInPicture() const {
    if (ActivationPoint == Anchor::anchor_lowerLeft) return 0;
    return ActivationPoint == Anchor::anchor_middleCenter ? 0.5f : 1;
}

bool ConfigurableFrustumEvent::IsOnScreen(const StageReferences& screen) {
    return Position().x < Lerp(screen.minimumPosition.x, screen.maximumPosition.x, PlaceInPicture());
}
