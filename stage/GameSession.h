// A run of the game and its two seats.
#pragma once

#include <array>

#include "engine/object/Component.h"
#include "stage/GameState.h"

class NormalPlayerController;
class PlayerController;

class PlayerSlot {
public:
    int m_totalScore = 0;
    Ref<NormalPlayerController> m_playerController;

    void KillPlayer(PlayerController* aPlayerController);
};

class GameSession : public Component {
public:
    static Ref<GameSession> Instance;

    std::array<std::unique_ptr<PlayerSlot>, GameState::kMaxPlayerSlots> m_players;

    PlayerSlot* GetPlayer(int aIdx) const;

    DESCRIBED
};
