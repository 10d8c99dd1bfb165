#pragma once

#include <filesystem>

void BakeTigerFair(const std::filesystem::path& output);
