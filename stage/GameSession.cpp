#include "stage/GameSession.h"

Ref<GameSession> GameSession::Instance;

DESCRIBE(GameSession, Component, FIELDS(), METHODS())

PlayerSlot* GameSession::GetPlayer(int aIdx) const { return m_players[size_t(aIdx)].get(); }

void PlayerSlot::KillPlayer(PlayerController*) {}
