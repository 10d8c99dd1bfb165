// Pictures to check a fighter by: all drawings of its clips in rows, with their boxes.
#pragma once

#include <filesystem>
#include <string>

namespace rig {

// character: a fighter, or any other sheet of sprites/ as it was baked last.
// clips: beginnings of clip names, separated by commas; empty for all.
void DrawContactSheet(const std::string& character, const std::string& clips,
                      const std::filesystem::path& png);

}  // namespace rig
