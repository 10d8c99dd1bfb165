// A common enemy is driven by the machine of the player whom it is after, so that this player sees no delay.
#pragma once

#include "network/NetworkCharacter.h"

class Enemy;

class NetworkEnemy : public NetworkCharacter {
public:
    bool b_dontChangeOwner = false;

    bool GetDontChangeOwner() const { return b_dontChangeOwner; }
    void SetOwnership(int newOwner) { Get<NetView>()->HandTo(newOwner); }
    void RequestOwnership() { Get<NetView>()->RequestOwnership(); }

    void WriteState(ValueStream& out) override;
    void ReadState(ValueStream& in) override;

    void Created() override;
    void Enabled() override;
    void Frame() override;
    DESCRIBED

private:
    void HandToTarget();
    void BringIntoReach();

    Ref<Enemy> enemy;
    int targetViewID = -1;  // whom the others know it to be after
    bool b_lastIsOwner = true;
    int owner_ = 0;
};
