// A player's fighter, which leaves every machine when its seat has no life left.
#pragma once

#include "network/NetworkCharacter.h"

class PlayerSlot;

class NetworkPlayer : public NetworkCharacter {
public:
    void SetSlot(PlayerSlot* slot);                   // whose lives it follows
    bool NeedsBreather() const { return isSpared_; }  // it has been kept from acting for long enough

    void Enabled() override;
    void Frame() override;
    DESCRIBED

private:
    void OnDeath(PlayerSlot& seat, Vector2 place, bool isDead);
    void CountHelplessness();

    Ref<PlayerSlot> slot_;
    int player_ = 0;  // of the room, who made it
    float helpless_ = 0;
    bool isSpared_ = false;
};
