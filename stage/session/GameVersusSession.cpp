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
    GameState::isOnline = false;
    NetworkSessionManager::PlayInOfflineMode();
    Seats seats = FreeSeats();
    JoinWithDevice(*seats[0], 0, FirstCharacter);
    JoinWithDevice(*seats[1], 1, FirstCharacter == 2 ? 1 : 2);
    return CreateVersus(std::move(seats));
}
