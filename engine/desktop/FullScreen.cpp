#include "engine/desktop/FullScreen.h"

#include <SDL.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <optional>
#include <string_view>

#include "engine/render/Painter.h"

static constexpr uint32_t FLAG = SDL_WINDOW_FULLSCREEN_DESKTOP;
static bool isLargeByItself = false, wasMaximised = false;
static SDL_Point placeBefore;  // of the window, which will come back there

// None on other systems than X.
static std::optional<XWindowAttributes> Desktop() {
    if (SDL_GetCurrentVideoDriver() != std::string_view("x11")) return {};
    Display* server = XOpenDisplay(nullptr);
    if (!server) return {};
    XWindowAttributes desktop{};
    XGetWindowAttributes(server, DefaultRootWindow(server), &desktop);
    XCloseDisplay(server);
    return desktop;
}

// SDL leaves it to the window manager to make a window full screen, and X can do without one.
static bool HasWindowManager() {
    const auto desktop = Desktop();
    return !desktop || desktop->all_event_masks & SubstructureRedirectMask;
}

static void SwitchByItself(SDL_Window* window) {
    const int monitor = std::max(SDL_GetWindowDisplayIndex(window), 0);
    const int centre = int(SDL_WINDOWPOS_CENTERED_DISPLAY(monitor));
    SDL_Rect area{centre, centre, SCREEN_WIDTH, SCREEN_HEIGHT};
    isLargeByItself = !isLargeByItself;
    if (isLargeByItself) SDL_GetDisplayBounds(monitor, &area);
    SDL_SetWindowSize(window, area.w, area.h);
    SDL_SetWindowPosition(window, area.x, area.y);
}

static void Enter(SDL_Window* window) {
    SDL_GetWindowPosition(window, &placeBefore.x, &placeBefore.y);
    wasMaximised = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    SDL_SetWindowFullscreen(window, FLAG);
}

static void Leave(SDL_Window* window) {
    SDL_SetWindowFullscreen(window, 0);
    // SDL doesn't always notice that a monitor was unplugged meanwhile; the desktop is smaller then.
    const auto desktop = Desktop();
    if (desktop && (placeBefore.x >= desktop->width || placeBefore.y >= desktop->height))
        SDL_SetWindowPosition(window, (desktop->width - SCREEN_WIDTH) / 2,
                              (desktop->height - SCREEN_HEIGHT) / 2);
    if (wasMaximised) SDL_MaximizeWindow(window);
}

uint32_t FullScreen::FlagForStart() { return HasWindowManager() ? FLAG : 0; }

bool FullScreen::IsOn() {
    return isLargeByItself || (SDL_GetWindowFlags(Painter::Window()) & SDL_WINDOW_FULLSCREEN);
}

void FullScreen::Switch() {
    SDL_Window* window = Painter::Window();
    if (!window) return;
    if (isLargeByItself || !HasWindowManager()) return SwitchByItself(window);
    if (IsOn())
        Leave(window);
    else
        Enter(window);
}
