// What stands on the key or the button that does something on a device, as it is bound now.
#pragma once

#include <functional>
#include <string>

#include "core/input/InputType.h"
#include "engine/math/Vector.h"
#include "platform/PlatformTypes.h"

struct KeyLabel {
    std::string text;      // empty where nothing does it, or a finger
    bool isRound = false;  // a pad's
    Color color;

    static KeyLabel Of(const IPlatformInput& device, INPUT_TYPE input);
    static std::string NameOfKey(int key);

    bool operator==(const KeyLabel&) const = default;
};

// For a screen that listens to all devices: the pad that was used last, or else the menus' own keys (the
// first keyboard where those don't count); on a phone the touch controls. It learns of presses in the frames
// in which it is asked.
PlatformInput DeviceInUse();

// For who has no device: the one in use, if it is free; after it, rather a pad than the keyboard.
PlatformInput FreeDevice(const std::function<bool(const IPlatformInput&)>& isFree);
