#include "stage/StageController.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "engine/service/NetView.h"
#include "items/Item.h"
#include "stage/StageReferences.h"

Ref<StageController> StageController::Instance;
Event<> StageController::OnGamePause, StageController::OnGameResume, StageController::SHAKE_CAM;

DESCRIBE(StageController, Component, FIELDS(stageRef_stageReferences, map_collision, bosses), METHODS())

void StageController::Created() { Instance = this; }

void StageController::Destroyed() {
    IsGamePaused = false;
    if (Instance == this) Instance = nullptr;
}

template<class T>
static void AddOrRemove(std::vector<Ref<T>>& list, T& entry, bool remove) {
    if (!remove)
        list.push_back(&entry);
    else if (auto found = std::find(list.begin(), list.end(), &entry); found != list.end())
        list.erase(found);
    std::erase_if(list, [](const Ref<T>& each) { return !each; });
}

void StageController::AddRemoveCharacters(PlayerController& player, bool remove) {
    AddOrRemove(player.b_isEnemy ? enemies : players, player, remove);
}

void StageController::AddRemoveItem(Item& item, bool remove) { AddOrRemove(itens, item, remove); }

void StageController::RegisterInShakeCam(PlayerController& controller) {
    controller.SHAKE_CAM.Add(*this, [] { SHAKE_CAM(); });
}

void StageController::TogglePause(bool state) {
    IsGamePaused = state;
    (state ? OnGamePause : OnGameResume)();
}

template<class T>
static T* FindByView(const std::vector<Ref<T>>& list, int viewID) {
    for (const Ref<T>& each : list)
        if (each && each->pv_netView && each->pv_netView->Id() == viewID) return each.Get();
    return nullptr;
}

PlayerController* StageController::GetControllerByViewID(int viewID) const {
    for (const auto* list : {&players, &enemies, &bosses})
        if (PlayerController* found = FindByView(*list, viewID)) return found;
    return nullptr;
}
Item* StageController::GetItemByViewID(int viewID) const { return FindByView(itens, viewID); }
void StageController::Playerkiller(NormalPlayerController&, NormalPlayerController*) {}
void StageController::ShowSpark(Vector2, int) {}
