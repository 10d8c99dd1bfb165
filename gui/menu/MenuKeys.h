// What a seated player's device means in a menu that listens to it alone.
#pragma once

#include "core/input/UserInput.h"
#include "platform/PlatformTypes.h"

namespace MenuKeys {
bool Confirms(const IPlatformInput& device);
// Escape counts for who has the phone or sits at the keyboard: at its first half, if both are played on.
bool GoesBack(const IPlatformInput& device);
bool AsksForMore(const IPlatformInput& device);
bool IsAnythingPressed(const IPlatformInput& device);  // just now
bool IsAnythingHeld(const IPlatformInput& device);
bool IsAnyPadButtonPressed(const IPlatformInput& device);  // also one that does nothing

// One of the menus' own keys, where each seat has keys of its own: unless somebody fights with it.
bool IsOnFreeKey(INPUT_TYPE button, ButtonEdge edge);

// Whose start Escape is: a keyboard's or a phone's that has a seat, or else the first player's.
PlatformInput WhoHasEscape();
PlatformInput WhoPressedStart();  // null for nobody
}  // namespace MenuKeys
