#pragma once

#include <filesystem>

// A badge for each achievement.
void BakeAchievements(const std::filesystem::path& output);
