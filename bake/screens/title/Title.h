#pragma once

#include <filesystem>

void BakeTitle(const std::filesystem::path& output);
