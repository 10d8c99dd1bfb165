#pragma once

#include <filesystem>

// The dialog box, and for each speaker the clips "ID_Talk" and "ID_Still".
void BakeTalk(const std::filesystem::path& output);
