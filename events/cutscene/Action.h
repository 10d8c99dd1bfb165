// One step of a cutscene. A kind of step says what it does at once (Act) or over time (Run), and what content
// must have given it (Check):
//
//   class ActionRing : public CustomEvent {
//       Ref<Bell> m_bell;
//       void Act() override { m_bell->Ring(); }
//       void Check(StepCheck& check) const override { check.Need(m_bell, "m_bell"); }
//       DESCRIBED
//   };
//   DESCRIBE(ActionRing, CustomEvent, FIELDS(m_bell), METHODS())
//
// In content: {"do": "Ring", "m_bell": "/Bell"}
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/object/Read.h"

class ActionList;
class Cutscene;

// Tells of mistakes in a step while its scene is read.
struct StepCheck {
    Reading reading;  // its object names the step
    const ActionList& list;

    void Mistake(const std::string& what) { reading.Mistake(what); }
    template<class T>
    void Need(const T& field, const char* name) {
        if (!field) Mistake(std::string("needs ") + name);
    }
    void NeedAboveZero(float field, const char* name);
};

class Action : public Object, public std::enable_shared_from_this<Action> {
public:
    enum class ResultAction { Continue, Stop, Skip, RunCutscene };
    enum class OnlineSyncOptions { None, WaitingInfo, NoWaitingInfo, ForceSync };
    enum class PauseEffect { None, Begins, Ends, Stalls };  // Stalls: it can't end while the game is paused
    using Actions = std::vector<std::shared_ptr<Action>>;
    static constexpr int GO_ON = 0, STOP = -1, HAND_OVER = -2;  // what End answers besides a step's number

    // Content.
    std::string name;  // by which other steps skip to it, and a scene changes it in a template
    bool isEnabled = true;
    ResultAction endAction = ResultAction::Continue;
    std::string skipActionActual;                              // the name of the step to skip to ...
    int skipAction = 0;                                        // ... or its number
    Ref<Cutscene> linkedCutscene;                              // starts when this step ends
    OnlineSyncOptions m_onlineSync = OnlineSyncOptions::None;  // afterwards the machines wait for each other
    float defaultPauseTime = 0.1f;

    bool isRunning = false;
    Ref<ActionList> list;  // whose step it is

    virtual Routine Run();
    virtual bool CheckShouldSkip() const { return false; }  // when dialogs are switched off
    virtual int End(const Actions& actions);
    virtual bool LetsPlayersPlay() const { return false; }  // no cutscene is seen while it runs

    virtual void Check(StepCheck& /*check*/) const {}
    virtual PauseEffect EffectOfPause() const { return PauseEffect::None; }
    int SkipTarget(const Actions& actions) const;
    DESCRIBED

protected:
    virtual void Act() {}

    // The routine goes on when the list is killed, and ends with its host. RunOn waits for either end.
    long StartOn(Component& host, Routine routine);
    Routine RunOn(Component& host, Routine routine);
    Routine RunOnScene(Routine routine);
};
NAMED_VALUES(Action::ResultAction, Continue, Stop, Skip, RunCutscene)
NAMED_VALUES(Action::OnlineSyncOptions, None, WaitingInfo, NoWaitingInfo, ForceSync)

class CustomEvent : public Action {
public:
    bool m_canBeSkipped = false;

    bool CheckShouldSkip() const override { return m_canBeSkipped; }
    DESCRIBED
};

// A kind of step that content may name: "WaitForSeconds" is an ActionWaitForSeconds.
struct ActionType {
    std::string title;
    std::shared_ptr<Action> (*create)();
};
void RegisterAction(const TypeInfo& type, std::shared_ptr<Action> (*create)());
template<class... T>
void RegisterActions() {
    (RegisterAction(T::Type(), [] { return std::shared_ptr<Action>(static_cast<Action*>(new T)); }), ...);
}
std::string TitleOf(const TypeInfo& type);

template<>
struct Reader<std::shared_ptr<Action>> {
    static void Read(std::shared_ptr<Action>& action, const Node& node);
};
