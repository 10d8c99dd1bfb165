#pragma once

#include <filesystem>

void BakeTitleCast(const std::filesystem::path& output);
