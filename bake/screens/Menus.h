#pragma once

#include <filesystem>

void BakeMenus(const std::filesystem::path& output);
