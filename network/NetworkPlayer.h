// A player's fighter, which leaves every machine when its seat has no life left.
#pragma once

#include "network/NetworkCharacter.h"

class PlayerSlot;

class NetworkPlayer : public NetworkCharacter {
public:
    void SetSlot(PlayerSlot* slot);                   // whose lives it follows
    bool NeedsBreather() const { return isSpared_; }  // it has been kept from acting for long enough
    bool HasJustFlown() const;                        // knocked out, into whoever stood in the way
    bool HearsNothingFor(float seconds) const { return IsRunning() && silence_ > seconds; }  // of its owner

    void ReadState(ValueStream& in) override;
    void Enabled() override;
    void Frame() override;
    DESCRIBED

private:
    void OnDeath(PlayerSlot& seat, Vector2 place, bool isDead);
    void Leave();
    void CountHelplessness();
    bool Flies() const;

    Ref<PlayerSlot> slot_;
    int player_ = 0;  // of the room, who made it
    float helpless_ = 0;
    float sinceFlight_ = 1000, silence_ = 0;  // seconds
    bool isSpared_ = false;
};
