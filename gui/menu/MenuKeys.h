// What a seated player's device means in a menu that listens to it alone.
#pragma once

#include "core/input/UserInput.h"
#include "platform/PlatformTypes.h"

namespace MenuKeys {
bool Confirms(const IPlatformInput& device);
// Escape counts for who has the phone or sits at the keyboard: at its first half, if both are played on.
bool GoesBack(const IPlatformInput& device);
bool AsksForMore(const IPlatformInput& device);

// One of the menus' own keys, where each seat has keys of its own: unless somebody fights with it.
bool IsOnFreeKey(INPUT_TYPE button, ButtonEdge edge);

// Null for nobody. Escape counts for a keyboard or a phone that has a seat.
PlatformInput WhoPressedStart();
}  // namespace MenuKeys
