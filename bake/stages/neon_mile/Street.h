#pragma once

#include <filesystem>

// Bakes the sheet of the street that a file in content/scenery describes.
void BakeStreet(const std::filesystem::path& description, const std::filesystem::path& output);
