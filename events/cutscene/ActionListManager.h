// Knows which of the scene's lists run.
#pragma once

#include "engine/object/Component.h"

class ActionList;

struct Tags {
    static constexpr const char* gameEngine = "CutsceneEvents";  // of the manager's object
};

class ActionListManager : public Component {
public:
    static ActionListManager& Instance();  // a scene that has none gets one
    static ActionListManager* Existing() { return instance_.Get(); }

    void AddToList(ActionList& list);
    void EndList(const ActionList& list);
    bool IsListRunning(const ActionList& list) const;
    void EndRuntimeList();
    void KillAllLists();

    bool IsActionRunning() const;  // a cutscene is seen: not while a list waits for the end of a wave
    bool IsGameplayBlocked() const;
    // No list runs then: it would change the tune that the last screen waits for, or leave the stage.
    static bool IsGameLost();

    void Created() override { instance_ = this; }
    void Frame() override;
    DESCRIBED

private:
    static inline Ref<ActionListManager> instance_;

    std::vector<Ref<ActionList>> activeLists;
};
