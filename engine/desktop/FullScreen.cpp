/*
 * Switches the window between its normal size and the full screen, and fits it once into the room
 * a monitor leaves. There are two ways: Enter and Leave ask SDL, while SwitchByItself resizes the
 * window by hand where X runs without a window manager. The static variables remember which way is
 * in use and how to get back.
 */
#include "engine/desktop/FullScreen.h"

#include <SDL.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <optional>
#include <string_view>

#include "engine/render/Painter.h"

static constexpr uint32_t FLAG = SDL_WINDOW_FULLSCREEN_DESKTOP;
// SDL's flags know nothing of a window enlarged by hand, so IsOn needs this besides them.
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
    // A window manager selects this event mask on the root window, which is how it shows itself.
    // Systems without X count as having one.
    return !desktop || desktop->all_event_masks & SubstructureRedirectMask;
}

static void SwitchByItself(SDL_Window* window) {
    const int monitor = std::max(SDL_GetWindowDisplayIndex(window), 0);
    // Not a pixel but SDL's special value for centring on that monitor, used when going back to
    // the normal size.
    const int centre = int(SDL_WINDOWPOS_CENTERED_DISPLAY(monitor));
    SDL_Rect area{centre, centre, SCREEN_WIDTH, SCREEN_HEIGHT};
    isLargeByItself = !isLargeByItself;
    if (isLargeByItself) SDL_GetDisplayBounds(monitor, &area);
    // The size goes first, because centring is worked out from it.
    SDL_SetWindowSize(window, area.w, area.h);
    SDL_SetWindowPosition(window, area.x, area.y);
}

// The window manager says how wide its frame is once the window is there.
static SDL_Rect RoomFor(SDL_Window* window) {
    constexpr int MILLISECONDS = 10;
    // Waits at most 20 times 10 milliseconds for the frame. Without a window manager none will
    // come, so there is no wait.
    const int tries = HasWindowManager() ? 20 : 0;
    int top = 0, left = 0, bottom = 0, right = 0;
    for (int i = 0; i < tries && top == 0; ++i) {
        SDL_Delay(MILLISECONDS);
        SDL_PumpEvents();
        if (SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) != 0) break;
    }
    SDL_Rect room{};
    SDL_GetDisplayUsableBounds(std::max(SDL_GetWindowDisplayIndex(window), 0), &room);
    // The room for the content alone: usable bounds of 1920 by 1050 with a top of 30 and 2 on the
    // other sides leave 1916 by 1018.
    return {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
}

void FullScreen::FitWindow() {
    static bool isFitted = false;
    // Works once per run, so the call in Leave has an effect only if nothing has fitted the window
    // before.
    if (isFitted) return;
    isFitted = true;
    SDL_Window* window = Painter::Window();
    const SDL_Rect room = RoomFor(window);
    if (room.h < SCREEN_HEIGHT / 2) return;  // that can't be meant
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    if (width > room.w || height > room.h) {
        // The smaller ratio keeps the proportions: a room with 0.8 of the width and 0.9 of the
        // height gives 0.8 for both.
        const float scale = std::min(float(room.w) / SCREEN_WIDTH, float(room.h) / SCREEN_HEIGHT);
        width = int(SCREEN_WIDTH * scale);
        height = int(SCREEN_HEIGHT * scale);
        SDL_SetWindowSize(window, width, height);
    }
    SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

static void Enter(SDL_Window* window) {
    // Place and maximised state must be read before the switch changes them.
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
    FullScreen::FitWindow();
    if (wasMaximised) SDL_MaximizeWindow(window);
}

uint32_t FullScreen::FlagForStart() { return HasWindowManager() ? FLAG : 0; }

bool FullScreen::IsOn() {
    // The desktop kind of full screen contains this bit too, so one test covers both kinds.
    return isLargeByItself || (SDL_GetWindowFlags(Painter::Window()) & SDL_WINDOW_FULLSCREEN);
}

void FullScreen::Switch() {
    SDL_Window* window = Painter::Window();
    if (!window) return;
    // A window enlarged by hand must be shrunk by hand, even if a window manager has started
    // since.
    if (isLargeByItself || !HasWindowManager()) return SwitchByItself(window);
    if (IsOn())
        Leave(window);
    else
        Enter(window);
}
