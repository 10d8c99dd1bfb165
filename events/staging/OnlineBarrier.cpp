#include "events/staging/OnlineBarrier.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "events/cutscene/ActionList.h"
#include "events/staging/Players.h"
#include "network/NetworkEventManager.h"

namespace {
struct PlayersWait {
    explicit PlayersWait(bool showsWaiting) {
        for (NormalPlayerController* fighter : PlayersInGame()) {
            fighter->hits.b_disableReceiveHit = true;
            if (!fighter->GetPlayerIsOwner()) continue;
            fighter->input_playerInput->InputLocked(true);
            if (showsWaiting) fighter->ShowHeadIcon(PLAYER_HEAD_ICON::WAITING, /*forceSet=*/false);
        }
    }
    // Who is in an event stays immune until it ends.
    ~PlayersWait() {
        for (NormalPlayerController* fighter : PlayersInGame()) {
            fighter->hits.b_disableReceiveHit = GameState::IsInEvent;
            fighter->ShowHeadIcon(PLAYER_HEAD_ICON::NONE, /*forceSet=*/false);
        }
    }
};
}  // namespace

static std::optional<NetworkEventManager::SceneInWait> Describe(const ActionList* scene) {
    if (!scene) return {};
    return {{scene->Path(), scene->TimesBegun()}};
}

Routine WaitForOtherMachines(bool showsWaiting, const ActionList* scene) {
    const Ref<NetworkEventManager> machines = NetworkEventManager::IfOnline();
    if (!machines) co_return;
    const PlayersWait players(showsWaiting);
    co_await Routines::WaitFor(
        machines->StartRoutine(machines->Sync(/*hasOwnSign=*/showsWaiting, Describe(scene))));
}
