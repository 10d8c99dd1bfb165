/*
 * Declares the call that bakes the game over pictures into one file.
 */
#pragma once

#include <filesystem>

void BakeGameOver(const std::filesystem::path& output);
