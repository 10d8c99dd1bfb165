// Before and after the game: the splashes, the story so far, and the last room.
#pragma once

#include <filesystem>

void BakeSplashes(const std::filesystem::path& output);
void BakeOpeningPlaces(const std::filesystem::path& output);
void BakeOpeningCast(const std::filesystem::path& output);
void BakeLastRoom(const std::filesystem::path& output);
