/*
 * Runs the steps of a list one after the other and checks them when a scene is read. Interact
 * starts a list, at once or after its delay; InteractAt registers it with the manager, and a
 * coroutine then takes each enabled step, awaits it and asks it where to go next. Since a step may
 * kill or restart its own list, each run carries a number, and a coroutine whose number is out of
 * date leaves the list's state alone.
 */
#include "events/cutscene/ActionList.h"

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "events/cutscene/ActionListManager.h"
#include "events/staging/OnlineBarrier.h"
#include "stage/session/GameState.h"

DESCRIBE(ActionList, Component, FIELDS(triggerTime, actionListType, actions),
         METHODS(Interact, Kill, TurnOn, TurnOff))
DESCRIBE(Cutscene, ActionList, FIELDS(), METHODS())
DESCRIBE(RuntimeActionList, ActionList, FIELDS(), METHODS())
DESCRIBE(UniqueId, Component, FIELDS(uniqueId), METHODS())

// ---- Start and end

void ActionList::Interact() {
    // IsRunning is false during the delay, so a pending start has to be asked for separately.
    if (actions.empty() || IsRunning() || IsAboutToRun()) return;
    if (triggerTime > 0)
        delay_ = StartRoutine(PauseUntilStart());
    else
        InteractAt(0);
    // Listeners hear of the start even while the delay still runs.
    OnBeginCutsceneEvent(*this);
}

Routine ActionList::PauseUntilStart() {
    co_await WaitSeconds{triggerTime};
    InteractAt(0);
}

void ActionList::InteractAt(int step) {
    if (step < 0 || step >= int(actions.size()) || IsRunning()) return;
    // Registered before the first step, so that IsRunning is already true when that step looks.
    ActionListManager::Instance().AddToList(*this);
    BeginActionList(step);
}

void ActionList::BeginActionList(int step) {
    StopRoutines();
    nextActionNumber = step;
    ++timesBegun_;
    StartRoutine(RunActions(++run_));
}

void ActionList::EndCutscene() {
    LeaveActiveLists();
    OnEndCutsceneEvent(CutsceneId());
}

void ActionList::Kill() {
    // A coroutine that is in the middle of a step finds its number out of date and changes nothing
    // more. The -1 below also tells a RuntimeActionList that it no longer runs.
    ++run_;
    nextActionNumber = -1;
    StopRoutines();
    LeaveActiveLists();
    for (const auto& action : actions)
        if (action) action->isRunning = false;
}

void ActionList::LeaveActiveLists() {
    // Existing, not Instance: a list that is being destroyed must not create a manager.
    if (ActionListManager* manager = ActionListManager::Existing()) manager->EndList(*this);
}

void ActionList::Disabled() {
    // Switching off only the component lets the list run on; it is killed when its object is
    // inactive.
    if (!Host().IsActive()) Kill();
}

bool ActionList::IsRunning() const {
    const ActionListManager* manager = ActionListManager::Existing();
    return manager && manager->IsListRunning(*this);
}

bool ActionList::IsShared() const {
    return std::ranges::any_of(actions, [](const std::shared_ptr<Action>& action) {
        return action && action->isEnabled && action->m_onlineSync != Action::OnlineSyncOptions::None;
    });
}

std::string ActionList::Path() const {
    std::string path;
    // Walks from the object up to the root and puts each parent in front: "Door", then
    // "Hall/Door", then "Stage/Hall/Door".
    for (const SceneObject* object = &Host(); object; object = object->Parent())
        path = object->Name() + (path.empty() ? "" : "/" + path);
    return path;
}

std::string ActionList::CutsceneId() const {
    const UniqueId* id = Get<UniqueId>();
    return id ? id->uniqueId : "";
}

void RuntimeActionList::Interact() {
    // Starts without delay, registration or begin event.
    if (!actions.empty() && !IsRunning()) BeginActionList(0);
}

// ---- Step by step

Routine ActionList::RunActions(int run) {
    // The copied pointer keeps the step alive while it is awaited. A null step ends the list just
    // as its end does.
    while (const std::shared_ptr<Action> action = TakeNextAction()) {
        const bool isLeftOut = !GameState::currentCutsceneDialogsEnabled && action->CheckShouldSkip();
        if (!isLeftOut) co_await RunAction(*action, run);

        // A step left out is asked through the base class, so its settings for what follows still
        // count but its own End doesn't.
        const int next = isLeftOut ? action->Action::End(actions) : action->End(actions);
        // TakeNextAction has already moved the number on. While step 2 runs it is 3: GO_ON keeps
        // 3, an answer of 5 jumps there, and a negative one ends the list.
        if (run == run_ && next != Action::GO_ON) nextActionNumber = next;
        const bool ends = nextActionNumber < 0 || nextActionNumber >= int(actions.size());
        if (run == run_ && ends) EndCutscene();  // first, so that the link may lead back here
        // The link starts whatever endAction says; RunCutscene only adds that this list stops.
        if (action->linkedCutscene) action->linkedCutscene->Interact();
        if (run != run_ || ends) co_return;
    }
    EndCutscene();
}

std::shared_ptr<Action> ActionList::TakeNextAction() {
    if (ActionListManager::IsGameLost() || IsInEndlessRing()) return nullptr;
    while (nextActionNumber < int(actions.size())) {
        const std::shared_ptr<Action>& action = actions[size_t(nextActionNumber++)];
        if (!action || action->isEnabled) return action;
    }
    return nullptr;
}

// Steps that take no time and lead back to each other would freeze the game.
bool ActionList::IsInEndlessRing() {
    constexpr size_t MOST_ROUNDS = 50;
    if (frame_ != Clock::FrameCount()) stepsInFrame_ = 0;
    frame_ = Clock::FrameCount();
    // A list of 4 steps may take 200 in one frame; the 201st call stops it. The count isn't reset
    // by a restart, so a list that keeps starting itself is caught too.
    if (++stepsInFrame_ <= MOST_ROUNDS * actions.size()) return false;
    Log::Error("The cutscene \"" + Host().Name() + "\" goes round in a ring without waiting. It is stopped.");
    return true;
}

Routine ActionList::RunAction(Action& action, int run) {
    using enum Action::OnlineSyncOptions;
    action.list = this;
    action.isRunning = true;
    co_await action.Run();
    // The list was killed or begun anew meanwhile, and isRunning may already belong to the new
    // run.
    if (run != run_) co_return;
    action.isRunning = false;
    if (action.m_onlineSync != None)
        co_await WaitForOtherMachines(/*showsWaiting=*/action.m_onlineSync == WaitingInfo, this);
}

// ---- Mistakes

static void CheckSkip(const Action& action, StepCheck& check) {
    if (action.endAction != Action::ResultAction::Skip) return;
    // Target 0 without a name is no mistake: it means "go on".
    const int target = action.SkipTarget(check.list.actions);
    if (target >= int(check.list.actions.size()))
        check.Mistake("skips out of the list, to step " + std::to_string(target));
    else if (target == 0 && !action.skipActionActual.empty())
        check.Mistake("skips to \"" + action.skipActionActual + "\", which is no step after the first");
}

void ActionList::CheckContent(Reading& reading) const {
    using enum Action::PauseEffect;
    bool isPaused = false;
    for (size_t i = 0; i < actions.size(); ++i) {
        const Action* action = actions[i].get();
        if (!action || !action->isEnabled) continue;
        const std::string step = ": actions[" + std::to_string(i) + "] " + TitleOf(action->GetType());
        // Each step gets a reading of its own, so that its mistakes carry its number and title;
        // they are gathered into the scene's below.
        StepCheck check{{reading.file, reading.object + step, nullptr, nullptr, {}}, *this};
        action->Check(check);
        CheckSkip(*action, check);
        if (action->CheckShouldSkip() && action->m_onlineSync != Action::OnlineSyncOptions::None)
            check.Mistake("can't have both m_canBeSkipped and m_onlineSync: who leaves it out never comes");
        const Action::PauseEffect effect = action->EffectOfPause();
        // Follows the order of the list, not its skips. Begins then Stalls is a mistake; Begins,
        // Ends, Stalls is not.
        if (effect == Begins || effect == Ends) isPaused = effect == Begins;
        if (effect == Stalls && isPaused) check.Mistake("would never end: the list has paused the game");
        for (const std::string& mistake : check.reading.mistakes) reading.mistakes.push_back(mistake);
    }
}
