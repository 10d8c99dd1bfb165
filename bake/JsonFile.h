#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>

// Throws what is wrong with the file, after its name. It may have comments.
nlohmann::json ReadJson(const std::filesystem::path& file);
