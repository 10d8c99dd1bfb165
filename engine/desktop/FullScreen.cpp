#include "engine/desktop/FullScreen.h"

#include <SDL.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <string_view>

#include "engine/render/Painter.h"

static constexpr uint32_t FLAG = SDL_WINDOW_FULLSCREEN_DESKTOP;
static bool isLargeByItself = false;

// SDL leaves it to the window manager to make a window full screen, and X can do without one.
static bool HasWindowManager() {
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return true;
    Display* server = XOpenDisplay(nullptr);
    if (!server) return true;
    XWindowAttributes desktop{};
    XGetWindowAttributes(server, DefaultRootWindow(server), &desktop);
    XCloseDisplay(server);
    return desktop.all_event_masks & SubstructureRedirectMask;
}

static void SwitchByItself() {
    SDL_Window* window = Painter::Window();
    const int monitor = std::max(SDL_GetWindowDisplayIndex(window), 0);
    const int centre = int(SDL_WINDOWPOS_CENTERED_DISPLAY(monitor));
    SDL_Rect area{centre, centre, SCREEN_WIDTH, SCREEN_HEIGHT};
    isLargeByItself = !isLargeByItself;
    if (isLargeByItself) SDL_GetDisplayBounds(monitor, &area);
    SDL_SetWindowSize(window, area.w, area.h);
    SDL_SetWindowPosition(window, area.x, area.y);
}

uint32_t FullScreen::FlagForStart() { return HasWindowManager() ? FLAG : 0; }

bool FullScreen::IsOn() {
    return isLargeByItself || (SDL_GetWindowFlags(Painter::Window()) & SDL_WINDOW_FULLSCREEN);
}

void FullScreen::Switch() {
    if (!Painter::Window()) return;
    if (isLargeByItself || !HasWindowManager())
        SwitchByItself();
    else
        SDL_SetWindowFullscreen(Painter::Window(), IsOn() ? 0 : FLAG);
}
