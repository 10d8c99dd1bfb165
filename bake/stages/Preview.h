#pragma once

#include <filesystem>
#include <string>

// A picture of a baked street as the game shows it with the camera's left edge at x (world units).
void PreviewScene(const std::string& name, const std::filesystem::path& picture, double x);
