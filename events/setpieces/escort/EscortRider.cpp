/*
 * Picks the head sprite once at the start, by the character chosen in seat i_place.
 */
#include "events/setpieces/escort/EscortRider.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/sprite/Sprite.h"
#include "stage/session/GameSession.h"

DESCRIBE(EscortRider, Component, FIELDS(i_place), METHODS())

void EscortRider::Started() {
    const std::vector<PlayerSlot*> players = SeatsInGame();
    Sprite& head = *Get<Sprite>();
    // The range is tested before the seat is read; an empty place hides the head.
    head.visible = i_place < int(players.size()) && players[size_t(i_place)]->m_selectedCharacter;
    if (head.visible) head.SetFrame("rider_" + players[size_t(i_place)]->m_selectedCharacter->Host().Name());
}
