// Each set piece has a sheet of its own, "setpieces/NAME". Pixels, three to a unit; upward is negative.
#pragma once

#include <filesystem>
#include <numbers>

const double TURN = 2 * std::numbers::pi;

void BakeBomb(const std::filesystem::path& output);
void BakeLift(const std::filesystem::path& output);
void BakeTigers(const std::filesystem::path& output);
void BakeTrain(const std::filesystem::path& output);
void BakeVan(const std::filesystem::path& output);
