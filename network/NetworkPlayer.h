// A player's fighter, which leaves every machine when its seat has no life left.
#pragma once

#include "network/NetworkCharacter.h"

class PlayerSlot;

class NetworkPlayer : public NetworkCharacter {
public:
    void SetSlot(PlayerSlot* slot);  // whose lives it follows

    void Enabled() override;
    void Frame() override;
    DESCRIBED

private:
    void OnDeath(PlayerSlot& seat, Vector2 place, bool isDead);

    Ref<PlayerSlot> slot_;
    int player_ = 0;  // of the room, who made it
};
