// Which server the game goes to: content/online.json and the command line say it.
#pragma once

#include <string>

#include "engine/service/Rooms.h"

namespace OnlineSettings {
inline std::string askedServer;  // --server; wins over the file

std::string Application();
Rooms::Settings For(const std::string& server);
std::string Server();         // of the region that the player prefers; empty: whoever keeps rooms at home
std::string StatusAddress();  // empty: there is nobody to ask

bool CanChooseRegion();     // not where all of them meet on one server
void StepRegion(int step);  // to the next one with another server
std::string RegionText();   // its name on the screen
}  // namespace OnlineSettings
