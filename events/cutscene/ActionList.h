// What happens by itself when a stage opens or a match ends, one after another. "Interact" starts it.
#pragma once

#include "events/cutscene/ComplexEvent.h"

// Waits, then runs a script to its end, then sends a message: whatever of these it has.
struct StageAction {
    float m_amountTime = 0;
    Ref<ComplexEvent> m_complexEventScript;
    Ref<SceneObject> linkedObject;
    std::string customMessage = "Interact";
};
DESCRIBED_RECORD(StageAction)

class ActionList : public Component {
public:
    std::vector<StageAction> actions;

    void Interact();
    bool IsRunning() const { return Routines::IsRunning(run_); }
    DESCRIBED

private:
    Routine Run();

    long run_ = 0;
};
