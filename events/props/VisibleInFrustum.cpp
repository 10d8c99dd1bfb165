/*
 * Waits once, from Started on, until its place is within the picture's width, then wakes another
 * object after a delay.
 */
#include "events/props/VisibleInFrustum.h"

#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(VisibleInFrustum, Component, FIELDS(eventReceiver, waitTimeBeforeDispatch, TurnOnReceiver),
         METHODS())

Routine VisibleInFrustum::WaitToBeSeen() {
    Ref<StageReferences> screen = World::FindFirst<StageReferences>();
    do co_await NextFrame{};
    while (!screen || !IsOnScreen(*screen));
    co_await WaitSeconds{waitTimeBeforeDispatch};
    // Tested after the waits, as the receiver may have gone meanwhile.
    if (!eventReceiver) co_return;
    TurnOnReceiver ? eventReceiver->SetActive(true) : void(eventReceiver->Send("Interact"));
}

bool VisibleInFrustum::IsOnScreen(const StageReferences& screen) const {
    constexpr float MARGIN = 50;  // from the left edge
    const float x = Position().x;
    // With a picture from 0 to 400, x must be above 50 and below 400.
    return x < screen.maximumPosition.x && x > screen.minimumPosition.x + MARGIN;
}
