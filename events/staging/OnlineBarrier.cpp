#include "events/staging/OnlineBarrier.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Clock.h"
#include "events/staging/Players.h"
#include "gui/StageGUI.h"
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

Routine WaitForOtherMachines(bool showsWaiting) {
    const Ref<NetworkEventManager> machines = NetworkEventManager::IfOnline();
    if (!machines) co_return;
    const PlayersWait players(showsWaiting);
    co_await Routines::WaitFor(machines->StartRoutine(machines->Sync(/*hasOwnSign=*/showsWaiting)));
}

float TriggerReach::Step() {
    constexpr float SPEED = 60, FARTHEST = 100;
    const NetworkEventManager* machines = NetworkEventManager::instance.Get();
    const bool isLate =
        machines && machines->IsAwaited() && StageGUI::IsStagePlayed() && !GameState::IsInEvent;
    return units_ = isLate ? std::min(units_ + SPEED * Clock::Delta(), FARTHEST) : 0;
}
