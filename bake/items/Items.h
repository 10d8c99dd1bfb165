#pragma once

#include <filesystem>

void BakeItems(const std::filesystem::path& output);
