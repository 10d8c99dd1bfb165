#include "stage/session/GameVersusSession.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/object/World.h"
#include "network/NetworkSessionManager.h"

DESCRIBE(GameVersusSession, GameSession, FIELDS(), METHODS())

GameVersusSession& GameVersusSession::CreateVersus(Seats aSlots) {
    for (const auto& seat : aSlots)
        if (const PlayableCharacter* fighter = seat->m_selectedCharacter.Get())
            lastFighters[size_t(seat->m_slotIdx)] = fighter->characterID;
    auto& session = World::Create("GameVersusSession").Add<GameVersusSession>();
    session.Begin(std::move(aSlots));
    return session;
}

GameVersusSession& GameVersusSession::CreateDefaultVersus() {
    GameState::isOnline = false;
    NetworkSessionManager::PlayInOfflineMode();
    Seats seats = FreeSeats();
    JoinWithDevice(*seats[0], 0, FIRST_CHARACTER);
    JoinWithDevice(*seats[1], 1, SECOND_CHARACTER);
    return CreateVersus(std::move(seats));
}
