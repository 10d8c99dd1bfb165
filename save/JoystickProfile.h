// How a player has set up one device: a text for each button, in the device's own words.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "core/input/InputType.h"
#include "save/Stored.h"

class JoystickProfile {
public:
    static constexpr size_t BUTTONS = 10;  // of INPUT_TYPE, UP to START

    const std::string& ProfileName() const { return inputName; }
    void SetProfileName(const std::string& aName) { inputName = aName; }
    // The button is one of the ten.
    const std::string& GetKeyBinding(INPUT_TYPE aKey) const { return keyBindings[size_t(aKey)]; }
    void SetKeyBinding(INPUT_TYPE aKey, const std::string& aValue) { keyBindings[size_t(aKey)] = aValue; }
    void CompleteLists() { keyBindings.resize(std::max(keyBindings.size(), BUTTONS)); }

private:
    std::string inputName;
    std::vector<std::string> keyBindings = std::vector<std::string>(BUTTONS);
    STORED(inputName, keyBindings)
};
