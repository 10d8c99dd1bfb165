/*
 * Finds the fighter a scene acts on, by a seat's number in the running session or by a fixed
 * reference; the seat is looked up anew at each call.
 */
#include "events/cutscene/PlayerControllerContainer.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "stage/session/GameSession.h"

DESCRIBE(PlayerControllerContainer, Component, FIELDS(isPlayer, playerIdx, playerController), METHODS())

PlayerSlot* PlayerControllerContainer::Seat() const {
    const bool isSeat = isPlayer && playerIdx >= 0 && playerIdx < GameState::kMaxPlayerSlots;
    return isSeat && GameSession::Instance ? GameSession::Instance->GetPlayer(playerIdx) : nullptr;
}

NormalPlayerController* PlayerControllerContainer::AquirePlayerController() const {
    return Seat() ? Seat()->m_playerController.Get() : playerController.Get();
}

bool PlayerControllerContainer::CanAquire() const {
    return isPlayer ? Seat() && Seat()->IsInGame() : bool(playerController);
}

// CanAquire is asked again each frame, so a seat that leaves the game ends the wait.
Routine PlayerControllerContainer::WaitForFighter() const {
    while (CanAquire() && !IsAvailable()) co_await NextFrame{};
}
