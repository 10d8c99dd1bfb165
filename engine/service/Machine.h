// What the machine tells of itself and its user.
#pragma once

#include <string>

namespace Machine {
std::string Name();
std::string Language();                           // "pt": the one its user likes best
std::string UserFolder(const std::string& game);  // for files of this user; ends with a slash

bool HasInternet();
void SetInternet(bool has);  // whatever the machine says
}  // namespace Machine
