// What the machine tells of itself and its user.
#pragma once

#include <string>
#include <vector>

namespace Machine {
std::string Name();
std::vector<std::string> Languages();             // "pt", "en": as its user likes them, the best first
std::string UserFolder(const std::string& game);  // for files of this user; ends with a slash

bool HasInternet();
void SetInternet(bool has);  // whatever the machine says
}  // namespace Machine
