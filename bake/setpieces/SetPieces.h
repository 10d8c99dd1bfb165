// Each set piece has a sheet of its own, "setpieces/NAME". Pixels, three to a unit; upward is negative.
#pragma once

#include <filesystem>

void BakeBomb(const std::filesystem::path& output);
void BakeCashier(const std::filesystem::path& output);
void BakeLift(const std::filesystem::path& output);
void BakeTigers(const std::filesystem::path& output);
void BakeTrain(const std::filesystem::path& output);
void BakeVan(const std::filesystem::path& output);
