// Keeps a player's fighter in step with its copies on other machines.
#pragma once

#include "engine/object/Component.h"

class PlayerSlot;

class NetworkPlayer : public Component {
public:
    void SetSlot(PlayerSlot* slot);  // whose lives it follows: without any left, the fighter leaves
    void CheckInputs();              // its owner decides what it does, the others repeat it

    DESCRIBED

private:
    void OnDeath(PlayerSlot& seat, Vector2 place, bool isDead);

    Ref<PlayerSlot> slot_;
};
