// What each kind of play needs set before its first scene. Each answers the name of that scene.
#pragma once

#include <string>

#include "platform/PlatformTypes.h"
#include "stage/session/GameState.h"

namespace NewRun {
void ChooseStart(const std::string& scene);  // of a campaign: its first stage, or the map
std::string Campaign(Game_Difficulty difficulty);
std::string Continue(const PlatformInput& lastUsedInput);
std::string Versus();
std::string LivesMode();
}  // namespace NewRun
