#include "stage/GameVersusSession.h"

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
    for (int i = 0; i < GameState::kMaxPlayerSlots; ++i) JoinWithDevice(*seats[size_t(i)], i, i + 1);
    return CreateVersus(std::move(seats));
}
