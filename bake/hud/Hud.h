/*
 * Declares the call that bakes the overlay pictures to output.
 */
#pragma once

#include <filesystem>

void BakeHud(const std::filesystem::path& output);
