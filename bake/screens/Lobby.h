#pragma once

#include <filesystem>

// Who waits in a room, and the small signs of the list of rooms.
void BakeLobby(const std::filesystem::path& output);
