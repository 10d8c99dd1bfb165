/*
 * Declares the call that bakes the menu backdrop into one file.
 */
#pragma once

#include <filesystem>

void BakeMenuBackdrop(const std::filesystem::path& output);
