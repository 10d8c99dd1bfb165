#include "engine/desktop/MonitorSleep.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/extensions/scrnsaver.h>

#include "engine/render/Painter.h"

// Where the desktop has no service for it, SDL stops the saver of X, but never lets it go on.
static void ReleaseSaverOfX() {
    SDL_SysWMinfo window;
    SDL_VERSION(&window.version);
    if (!SDL_GetWindowWMInfo(Painter::Window(), &window) || window.subsystem != SDL_SYSWM_X11) return;
    XScreenSaverSuspend(window.info.x11.display, False);
}

void AllowMonitorSleep(bool allow) {
    if (allow == bool(SDL_IsScreenSaverEnabled())) return;
    if (!allow) return SDL_DisableScreenSaver();
    SDL_EnableScreenSaver();
    ReleaseSaverOfX();
}
