// Lets something else drive a seat's fighter for a while.
#pragma once

#include "engine/object/Component.h"

class PlayerSlot;
class UserInput;

class PlayerInputSwitch : public Component {
public:
    std::shared_ptr<UserInput> originalInput, currentInput;

    void StoreOriginalInput(const PlayerSlot& seat);  // the first one stays
    void RestoreOriginalInput(const PlayerSlot& seat);
    void SwitchInput(const PlayerSlot& seat, std::shared_ptr<UserInput> input);
    DESCRIBED
};
