// The game as a whole: which types it has, where it begins, what a headless run can ask.
#pragma once

#include "engine/loop/Headless.h"

namespace Game {
constexpr const char* TITLE = "Neon Knuckles";

void Start();    // registers all types and opens the content
void ShowLog();  // all of it, in the terminal and in a window over each scene
// For a start in the middle of the game: what the launch scene would have read and put into force.
void ReadSave();
HeadlessGame ForHeadlessRuns();
}  // namespace Game
