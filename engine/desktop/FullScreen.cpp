#include "engine/desktop/FullScreen.h"

#include <SDL.h>
#include <X11/Xlib.h>
#include <X11/extensions/Xrandr.h>

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/render/Painter.h"

static constexpr uint32_t FLAG = SDL_WINDOW_FULLSCREEN_DESKTOP;
static bool isLargeByItself = false, wasMaximised = false;
static SDL_Rect areaBefore;  // of the window, which will come back there

// ---- What X knows

using Server = std::unique_ptr<Display, decltype([](Display* server) { XCloseDisplay(server); })>;

// Null on other systems.
static Server AskServer() {
    const bool isX = SDL_GetCurrentVideoDriver() == std::string_view("x11");
    return Server(isX ? XOpenDisplay(nullptr) : nullptr);
}

// SDL leaves it to the window manager to make a window full screen, and X can do without one.
static bool HasWindowManager() {
    const Server server = AskServer();
    if (!server) return true;
    XWindowAttributes desktop{};
    XGetWindowAttributes(server.get(), DefaultRootWindow(server.get()), &desktop);
    return desktop.all_event_masks & SubstructureRedirectMask;
}

// SDL doesn't always notice when one is unplugged.
static std::vector<SDL_Rect> Monitors() {
    std::vector<SDL_Rect> areas;
    const Server server = AskServer();
    if (!server) return areas;
    int count = 0;
    XRRMonitorInfo* all =
        XRRGetMonitors(server.get(), DefaultRootWindow(server.get()), /*active=*/True, &count);
    for (int i = 0; i < count; ++i) areas.push_back({all[i].x, all[i].y, all[i].width, all[i].height});
    if (all) XRRFreeMonitors(all);
    return areas;
}

// ---- The window

static SDL_Rect CentreOf(const SDL_Rect& monitor, int width, int height) {
    return {monitor.x + (monitor.w - width) / 2, monitor.y + (monitor.h - height) / 2, width, height};
}

static SDL_Rect AreaOf(SDL_Window* window) {
    SDL_Rect area{};
    SDL_GetWindowPosition(window, &area.x, &area.y);
    SDL_GetWindowSize(window, &area.w, &area.h);
    return area;
}

static void SwitchByItself(SDL_Window* window) {
    const std::vector<SDL_Rect> monitors = Monitors();
    if (monitors.empty()) return;
    const SDL_Rect now = AreaOf(window);
    const SDL_Point middle{now.x + now.w / 2, now.y + now.h / 2};
    const auto found =
        std::ranges::find_if(monitors, [&](const SDL_Rect& each) { return SDL_PointInRect(&middle, &each); });
    const SDL_Rect& monitor = found == monitors.end() ? monitors.front() : *found;
    isLargeByItself = !isLargeByItself;
    const SDL_Rect area = isLargeByItself ? monitor : CentreOf(monitor, SCREEN_WIDTH, SCREEN_HEIGHT);
    SDL_SetWindowSize(window, area.w, area.h);
    SDL_SetWindowPosition(window, area.x, area.y);
}

static void Enter(SDL_Window* window) {
    areaBefore = AreaOf(window);
    wasMaximised = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    SDL_SetWindowFullscreen(window, FLAG);
}

static void Leave(SDL_Window* window) {
    SDL_SetWindowFullscreen(window, 0);
    const std::vector<SDL_Rect> monitors = Monitors();
    const auto shows = [](const SDL_Rect& monitor) { return SDL_HasIntersection(&areaBefore, &monitor); };
    if (!monitors.empty() && std::ranges::none_of(monitors, shows)) {  // it was unplugged meanwhile
        const SDL_Rect area = CentreOf(monitors.front(), areaBefore.w, areaBefore.h);
        SDL_SetWindowPosition(window, area.x, area.y);
    }
    if (wasMaximised) SDL_MaximizeWindow(window);
}

uint32_t FullScreen::FlagForStart() {
    SDL_Rect monitor{};
    SDL_GetDisplayBounds(0, &monitor);
    areaBefore = CentreOf(monitor, SCREEN_WIDTH, SCREEN_HEIGHT);
    return HasWindowManager() ? FLAG : 0;
}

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
