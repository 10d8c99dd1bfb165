// Which server the game goes to: content/online.json and the command line say it.
#pragma once

#include <string>

namespace OnlineSettings {
inline std::string askedServer;  // --server; wins over the file

std::string Application();
std::string Region();      // the one that the player prefers: "eu"
std::string RegionText();  // its name on the screen
void StepRegion(int step);
std::string Server();         // of that region; empty: the one on this machine
std::string StatusAddress();  // empty: there is nobody to ask
}  // namespace OnlineSettings
