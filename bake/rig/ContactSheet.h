// Pictures to check a fighter by: all drawings of its clips in rows, with their boxes.
#pragma once

#include <filesystem>
#include <string>

namespace rig {

// clips: part of the clip names to show; empty for all.
void DrawContactSheet(const std::string& character, const std::string& clips,
                      const std::filesystem::path& png);

}  // namespace rig
