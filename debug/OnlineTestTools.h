// For scenes that try a room out by hand.
#pragma once

#include "engine/object/Component.h"

// Return claims a character for a seat.
class ChooseCharacterTest : public Component {
public:
    int slot = 0, characterID = 0;

    void Frame() override;
    DESCRIBED
};

class NetworkPlay : public Component {
public:
    void StartNetworkTraffic();
    bool CanChooseCharacter(int /*index*/) const { return true; }
    void SetSelectedCharacter(int slot, int playerIndex);
    DESCRIBED
};

// Marks the object that stands for such a scene's screen.
class NetworkGUII : public Component {
    DESCRIBED
};
