/*
 * Keeps the register of running lists and answers from it whether a list runs, a cutscene is seen
 * or the gameplay is blocked. Lists enter through AddToList and leave through EndList. The
 * RuntimeActionList on the manager's own object is not in the register and is asked or killed
 * separately. Once the game is lost, each frame kills them all.
 */
#include "events/cutscene/ActionListManager.h"

#include "engine/object/World.h"
#include "events/cutscene/ActionList.h"
#include "gui/InGameGUI.h"

DESCRIBE(ActionListManager, Component, FIELDS(), METHODS(KillAllLists))

ActionListManager& ActionListManager::Instance() {
    if (!instance_) instance_ = World::FindFirst<ActionListManager>();
    if (!instance_) {
        SceneObject& object = World::Create(Tags::gameEngine);
        object.SetTag(Tags::gameEngine);
        instance_ = &object.Add<ActionListManager>();
    }
    return *instance_;
}

void ActionListManager::AddToList(ActionList& list) {
    if (!IsListRunning(list)) activeLists.push_back(&list);
}

void ActionListManager::EndList(const ActionList& list) {
    // Sweeps out references to lists that are gone as well.
    std::erase_if(activeLists, [&](const Ref<ActionList>& active) { return !active || active == &list; });
}

bool ActionListManager::IsListRunning(const ActionList& list) const {
    return std::find(activeLists.begin(), activeLists.end(), &list) != activeLists.end();
}

void ActionListManager::EndRuntimeList() {
    if (auto* list = Get<RuntimeActionList>()) list->Kill();
}

void ActionListManager::KillAllLists() {
    EndRuntimeList();
    // Goes through a copy, because Kill calls EndList, which erases from activeLists.
    for (const Ref<ActionList>& list : std::vector(activeLists))
        if (list) list->Kill();
}

bool ActionListManager::IsGameLost() { return InGameGUI::Instance && InGameGUI::Instance->IsGameOver(); }

void ActionListManager::Frame() {
    if (IsGameLost()) KillAllLists();
}

bool ActionListManager::IsActionRunning() const {
    bool isAnyRunning = false;
    for (const Ref<ActionList>& list : activeLists) {
        if (!list) continue;
        isAnyRunning = true;
        // One running step that lets the players play outweighs every other list.
        for (const auto& action : list->actions)
            if (action && action->isRunning && action->LetsPlayersPlay()) return false;
    }
    return isAnyRunning;
}

bool ActionListManager::IsGameplayBlocked() const {
    if (const auto* own = Get<RuntimeActionList>(); own && own->IsRunning()) return true;
    // A list of type RunInBackground is registered but blocks nothing.
    return std::any_of(activeLists.begin(), activeLists.end(), [](const Ref<ActionList>& list) {
        return list && list->actionListType == ActionListType::PauseGameplay;
    });
}
