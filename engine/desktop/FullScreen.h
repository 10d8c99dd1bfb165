// Whether the game fills its monitor or stands in a window. No monitor changes its mode for it.
#pragma once

#include <cstdint>

namespace FullScreen {
uint32_t FlagForStart();  // for the game's window when it is made; 0 where only Switch leads there
bool IsOn();
void Switch();
void FitWindow();  // the first time that it stands on the desktop: between its panels
}  // namespace FullScreen
