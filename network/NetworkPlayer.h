// A player's fighter, which leaves every machine when its seat has no life left.
#pragma once

#include "network/NetworkCharacter.h"

class PlayerSlot;

class NetworkPlayer : public NetworkCharacter {
public:
    void SetSlot(PlayerSlot* slot);  // whose lives it follows
    DESCRIBED

private:
    void OnDeath(PlayerSlot& seat, Vector2 place, bool isDead);

    Ref<PlayerSlot> slot_;
};
