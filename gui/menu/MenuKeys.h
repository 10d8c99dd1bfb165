// What a seated player's device means in a menu that listens to it alone.
#pragma once

class IPlatformInput;

namespace MenuKeys {
bool Confirms(const IPlatformInput& device);
bool GoesBack(const IPlatformInput& device);  // Escape counts for the keyboard's first player
bool AsksForMore(const IPlatformInput& device);
}  // namespace MenuKeys
