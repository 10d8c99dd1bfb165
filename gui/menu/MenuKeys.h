// What a seated player's device means in a menu that listens to it alone.
#pragma once

#include "platform/PlatformTypes.h"

namespace MenuKeys {
bool Confirms(const IPlatformInput& device);
bool GoesBack(const IPlatformInput& device);  // Escape counts for the keyboard's first player
bool AsksForMore(const IPlatformInput& device);

// Null for nobody. Escape counts for a keyboard that has a seat, unless somebody fights with that key.
PlatformInput WhoPressedStart();
}  // namespace MenuKeys
