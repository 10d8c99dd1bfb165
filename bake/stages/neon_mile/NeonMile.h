#pragma once

#include <filesystem>

void BakeNeonMile(const std::filesystem::path& output);
