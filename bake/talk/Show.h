#pragma once

#include <filesystem>

// What frames a boss's entrance and the end of a stage.
void BakeShow(const std::filesystem::path& output);
