// One frame of the game, in an order that never changes:
//   devices, room messages, physics steps with their contacts, Started and Frame, routines, animators,
//   AfterFrame, end-of-frame waits, sounds, state streams, the destroyed leave, the scene changes, drawing.
#pragma once

#include <string>

#include "engine/object/Holds.h"

namespace Loop {
void Frame(float realDelta, bool isSeen = true);  // all but the drawing

// So much time has passed since the last picture: runs the frames that are due, and draws the next one.
void Advance(float passed);

// Shows the game, loads the scene and runs until the player or the game ends it. Returns the exit code.
int Run(const std::string& title, const std::string& firstScene, bool fullScreen);
void Quit();

// While somebody wants it, the monitor doesn't go to sleep.
inline Holds StaysAwake;

void ReleaseUnused();  // pictures and sounds that nothing names any more; a change of scene does it
}  // namespace Loop
