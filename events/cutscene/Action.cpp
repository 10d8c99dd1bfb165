/*
 * Gives steps their default behaviour and builds them from content. Kinds of step are registered
 * under a title; the reader looks that title up, creates the step and fills its fields. Once a
 * step has run, End turns its settings into the answer its list acts on: a step's number, go on or
 * stop. The routine helpers run work on another component, so that it can outlast the list.
 */
#include "events/cutscene/Action.h"

#include "events/cutscene/ActionList.h"
#include "events/cutscene/ActionListManager.h"

DESCRIBE(Action, Object,
         FIELDS(name, isEnabled, endAction, skipActionActual, skipAction, linkedCutscene, m_onlineSync,
                defaultPauseTime),
         METHODS())
DESCRIBE(CustomEvent, Action, FIELDS(m_canBeSkipped), METHODS())

Routine Action::Run() {
    Act();
    co_return;
}

int Action::End(const Actions& actions) {
    if (endAction == ResultAction::Stop) return STOP;
    if (endAction == ResultAction::Skip) return SkipTarget(actions);
    // RunCutscene stops this list only if there is a linked cutscene; without one the next step
    // follows.
    return endAction == ResultAction::RunCutscene && linkedCutscene ? STOP : GO_ON;
}

// Nothing can skip to the first step: its number says "go on".
int Action::SkipTarget(const Actions& actions) const {
    // The first step of that name wins. An empty or unknown name falls back to the number in
    // skipAction.
    for (size_t i = 1; i < actions.size() && !skipActionActual.empty(); ++i)
        if (actions[i] && actions[i]->name == skipActionActual) return int(i);
    return skipAction;
}

// ---- Routines that outlast the list

static Routine KeepAliveDuring([[maybe_unused]] std::shared_ptr<Action> action, Routine routine) {
    // The parameter lives in the coroutine's frame, so the step can't be destroyed while its
    // routine still uses it.
    co_await std::move(routine);
}

long Action::StartOn(Component& host, Routine routine) {
    return host.StartRoutine(KeepAliveDuring(shared_from_this(), std::move(routine)));
}

Routine Action::RunOn(Component& host, Routine routine) {
    return Routines::WaitFor(StartOn(host, std::move(routine)));
}

Routine Action::RunOnScene(Routine routine) {
    return RunOn(ActionListManager::Instance(), std::move(routine));
}

// ---- From content

void StepCheck::NeedAboveZero(float field, const char* name) {
    if (field <= 0) Mistake(std::string("would never end: ") + name + " must be above 0");
}

static std::vector<ActionType>& Kinds() {
    static std::vector<ActionType> kinds;
    return kinds;
}

static const ActionType* FindKind(const std::string& title) {
    for (const ActionType& kind : Kinds())
        if (kind.title == title) return &kind;
    return nullptr;
}

std::string TitleOf(const TypeInfo& type) {
    // Cuts six characters without comparing them: "ActionRing" becomes "Ring".
    return std::string(type.name.substr(std::string_view("Action").size()));
}

void RegisterAction(const TypeInfo& type, std::shared_ptr<Action> (*create)()) {
    // The first registration of a title stays; later ones are ignored.
    if (!FindKind(TitleOf(type))) Kinds().push_back({TitleOf(type), create});
}

void Reader<std::shared_ptr<Action>>::Read(std::shared_ptr<Action>& action, const Node& node) {
    std::string title;
    // "do" may stand after other fields, so the title needs a pass of its own before a step exists
    // to fill.
    node.EachEntry([&](const std::string& name, const Node& value) {
        if (name == "do") title = value.Text();
    });
    const ActionType* kind = FindKind(title);
    if (!kind) return node.Mistake(title.empty() ? "needs \"do\"" : "there is no action \"" + title + "\"");
    action = kind->create();
    node.EachEntry([&](const std::string& name, const Node& value) {
        if (const Field* field = action->GetType().FindField(name))
            field->read(static_cast<Object*>(action.get()), value);
        else if (name != "do")
            value.Mistake(title + " has no such field");
    });
}
