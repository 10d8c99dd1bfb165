#pragma once

#include <filesystem>

void BakeSteamDocks(const std::filesystem::path& output);
