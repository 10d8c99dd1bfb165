// What happens by itself in a stage, one step after the other. "Interact" starts it. README.md tells how one
// is written.
#pragma once

#include "engine/object/Event.h"
#include "events/cutscene/Action.h"

enum class ActionListType { PauseGameplay, RunInBackground };
NAMED_VALUES(ActionListType, PauseGameplay, RunInBackground)

class ActionList : public Component {
public:
    static inline Event<ActionList&> OnBeginCutsceneEvent;
    static inline Event<const std::string&> OnEndCutsceneEvent;  // with its CutsceneId

    // Content.
    float triggerTime = 0;  // from "Interact" to the first step
    ActionListType actionListType = ActionListType::PauseGameplay;
    Action::Actions actions;

    // A list that runs, or is about to, isn't started again.
    virtual void Interact();
    void InteractAt(int step);  // without the delay
    void Kill();
    void TurnOn() { Host().SetActive(true); }
    void TurnOff() { Host().SetActive(false); }
    void LeaveActiveLists();  // so that its last step may start it again

    virtual bool IsRunning() const;  // not during the delay
    bool IsAboutToRun() const { return Routines::IsRunning(delay_); }
    int NextActionNumber() const { return nextActionNumber; }
    int TimesBegun() const { return timesBegun_; }
    bool IsShared() const;     // online, the machines wait for each other in it
    std::string Path() const;  // by which they both know it
    std::string CutsceneId() const;

    void Disabled() override;
    void Destroyed() override { LeaveActiveLists(); }
    void CheckContent(Reading& reading) const override;
    DESCRIBED

protected:
    void BeginActionList(int step);
    virtual void EndCutscene();

private:
    Routine PauseUntilStart();
    Routine RunActions(int run);
    Routine RunAction(Action& action, int run);
    std::shared_ptr<Action> TakeNextAction();
    bool IsInEndlessRing();

    int nextActionNumber = -1;
    int run_ = 0;  // counts starts and kills: a step may do either to its own list
    int timesBegun_ = 0;
    long delay_ = 0;
    long frame_ = -1;
    size_t stepsInFrame_ = 0;
};

// The kind of list that stands in scenes.
class Cutscene : public ActionList {
    DESCRIBED
};

// A list on the manager's own object, which runs without being registered.
class RuntimeActionList : public ActionList {
public:
    void Interact() override;
    bool IsRunning() const override { return NextActionNumber() >= 0; }
    DESCRIBED

private:
    void EndCutscene() override { Kill(); }
};

// Names the list on its object.
class UniqueId : public Component {
public:
    std::string uniqueId;
    DESCRIBED
};
