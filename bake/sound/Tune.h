// Tunes: instruments that play patterns, section by section, over the chords of each.
#pragma once

#include <filesystem>

void BakeTune(const std::filesystem::path& file, const std::filesystem::path& output);
