/*
 * Puts a versus session on a new world object and starts it with the given seats. The default
 * match first goes offline, then seats two fighters and takes the same path.
 */
#include "stage/session/GameVersusSession.h"

#include "engine/object/World.h"
#include "network/NetworkSessionManager.h"

DESCRIBE(GameVersusSession, GameSession, FIELDS(), METHODS())

GameVersusSession& GameVersusSession::CreateVersus(Seats aSlots) {
    auto& session = World::Create("GameVersusSession").Add<GameVersusSession>();
    session.Begin(std::move(aSlots));
    return session;
}

GameVersusSession& GameVersusSession::CreateDefaultVersus() {
    // Cleared before the seats are filled, because PlayerSlot::JoinGame publishes the seat while
    // this is set.
    GameState::isOnline = false;
    NetworkSessionManager::PlayInOfflineMode();
    Seats seats = FreeSeats();
    JoinWithDevice(*seats[0], 0, FIRST_CHARACTER);
    JoinWithDevice(*seats[1], 1, SECOND_CHARACTER);
    return CreateVersus(std::move(seats));
}
