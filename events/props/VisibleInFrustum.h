// Once it has come on the screen it waits a little, and then wakes another object.
#pragma once

#include "engine/object/Component.h"

class StageReferences;

class VisibleInFrustum : public Component {
public:
    // Content.
    Ref<SceneObject> eventReceiver;
    float waitTimeBeforeDispatch = 0;
    bool TurnOnReceiver = false;  // otherwise it is told to "Interact"

    void Started() override { StartRoutine(WaitToBeSeen()); }
    DESCRIBED

private:
    Routine WaitToBeSeen();
    bool IsOnScreen(const StageReferences& screen) const;
};
