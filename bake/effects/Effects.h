#pragma once

#include <filesystem>

// Sparks, dust, shadows, projectiles, and what the elements make of a fighter whom they hit.
void BakeEffects(const std::filesystem::path& output);
