// A desktop, which is none: what it tells the game comes from the test.
#pragma once

#include <SDL.h>

namespace Desktop {
// The monitor has 1024 by 768 pixels, with a panel above.
inline int picturesASecond = 60, picturesShown = 0;
inline bool isMaximised = false, hasWindowManager = true, hasIcon = false;
inline SDL_Rect window{};
inline bool soundsWhileAsleep = false;  // while the game waits for something to happen

void Tell(const SDL_Event& event);  // from any thread
void Tell(SDL_WindowEventID change);
void PressF11();
bool SoundsWithin(int milliseconds);
}  // namespace Desktop
