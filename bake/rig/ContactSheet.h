// Pictures to check a fighter by: all drawings of its clips in rows, with their boxes.
#pragma once

#include <filesystem>
#include <string>

namespace rig {

// clips: beginnings of clip names, separated by commas; empty for all.
void DrawContactSheet(const std::string& character, const std::string& clips,
                      const std::filesystem::path& png);

}  // namespace rig
