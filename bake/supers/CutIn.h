/*
 * Declares the one call that bakes a fighter's cut-in sheet.
 */
#pragma once

#include <filesystem>

void BakeCutIn(const std::filesystem::path& characterFile, const std::filesystem::path& output);
