#pragma once

#include <filesystem>

// Sparks, dust, shadows and projectiles.
void BakeEffects(const std::filesystem::path& output);
