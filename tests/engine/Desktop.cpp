/*
 * Defines functions under the names of SDL and Xlib, so that calls the game makes to them end here
 * and are answered from the variables of Desktop. Events told by a test wait in one queue behind a
 * mutex, and SDL_PollEvent hands them out before any of SDL's own. What the game does to its
 * window is noted in the same variables for the test to read. Nothing here sets them back, so they
 * last from one test to the next.
 */
#include "tests/engine/Desktop.h"

#include <alc.h>
#include <alext.h>
#include <dlfcn.h>

#include <deque>
#include <mutex>
#include <type_traits>

#include <X11/Xlib.h>  // last: its macros have everyday names

static std::mutex guard;
static std::deque<SDL_Event> told;
static Uint32 fullScreen = 0;

void Desktop::Tell(const SDL_Event& event) {
    const std::lock_guard lock(guard);
    told.push_back(event);
}
void Desktop::Tell(SDL_WindowEventID change) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = Uint8(change);
    Tell(event);
}
void Desktop::PressF11() {
    SDL_Event key{.type = SDL_KEYDOWN};
    key.key.keysym.sym = SDLK_F11;
    Tell(key);
    // A switch that also heeded repeats would go to full screen and straight back.
    key.key.repeat = 1;  // while it is held
    Tell(key);
}

// Judges by the clock of the sound device, not by what is audible: silence that is being mixed
// counts too. It returns at the first tick and takes the full time only when there is none. A
// context must be current.
bool Desktop::SoundsWithin(int milliseconds) {
    ALCdevice* card = alcGetContextsDevice(alcGetCurrentContext());
    const auto ask =
        reinterpret_cast<LPALCGETINTEGER64VSOFT>(alcGetProcAddress(card, "alcGetInteger64vSOFT"));
    ALCint64SOFT before = 0, now = 0;
    ask(card, ALC_DEVICE_CLOCK_SOFT, 1, &before);
    for (int i = 0; i < milliseconds && now <= before; ++i) {
        SDL_Delay(1);
        ask(card, ALC_DEVICE_CLOCK_SOFT, 1, &now);
    }
    return now > before;
}

// ---- In place of SDL's and X's own

int SDL_PollEvent(SDL_Event* event) {
    // RTLD_NEXT finds SDL's own function behind this one; calling it by name would end up here
    // again.
    static const auto poll = reinterpret_cast<int (*)(SDL_Event*)>(dlsym(RTLD_NEXT, "SDL_PollEvent"));
    const std::lock_guard lock(guard);
    if (told.empty()) return poll(event);
    *event = told.front();
    told.pop_front();
    return 1;
}
int SDL_WaitEvent(SDL_Event*) {
    // Measured before the queue is looked at, so even a wait that ends at once is preceded by this
    // check of up to 100 ms.
    Desktop::soundsWhileAsleep = Desktop::SoundsWithin(100);
    for (;; SDL_Delay(1)) {
        // The lock ends with each round, before the delay, so that Tell gets its turn. The event
        // stays in the queue for SDL_PollEvent to take.
        const std::lock_guard lock(guard);
        if (!told.empty()) return 1;
    }
}

const char* SDL_GetCurrentVideoDriver() { return "x11"; }
int SDL_GetCurrentDisplayMode(int, SDL_DisplayMode* monitor) {
    monitor->refresh_rate = Desktop::picturesASecond;
    return 0;
}
int SDL_GetDisplayUsableBounds(int, SDL_Rect* room) {
    *room = {0, 28, 1000, 700};
    return 0;
}
int SDL_GetWindowBordersSize(SDL_Window*, int* top, int* left, int* bottom, int* right) {
    *top = 20;
    *left = *bottom = *right = 4;
    return 0;
}
// Drivers without a screen leave a window where it is.
Uint32 SDL_GetWindowFlags(SDL_Window*) {
    return fullScreen | (Desktop::isMaximised ? Uint32(SDL_WINDOW_MAXIMIZED) : 0);
}
int SDL_SetWindowFullscreen(SDL_Window*, Uint32 flags) {
    fullScreen = flags;
    return 0;
}
void SDL_SetWindowPosition(SDL_Window*, int x, int y) {
    Desktop::window.x = x;
    Desktop::window.y = y;
}
void SDL_GetWindowPosition(SDL_Window*, int* x, int* y) {
    *x = Desktop::window.x;
    *y = Desktop::window.y;
}
void SDL_SetWindowSize(SDL_Window* window, int width, int height) {
    static const auto set =
        reinterpret_cast<void (*)(SDL_Window*, int, int)>(dlsym(RTLD_NEXT, "SDL_SetWindowSize"));
    Desktop::window.w = width;
    Desktop::window.h = height;
    set(window, width, height);
}
int SDL_GetDisplayBounds(int, SDL_Rect* monitor) {
    *monitor = {0, 0, 1024, 768};
    return 0;
}
void SDL_MaximizeWindow(SDL_Window*) { Desktop::isMaximised = true; }
void SDL_SetWindowIcon(SDL_Window*, SDL_Surface* icon) { Desktop::hasIcon = icon && icon->w > 16; }
void SDL_GL_SwapWindow(SDL_Window*) { ++Desktop::picturesShown; }

Display* XOpenDisplay(const char*) {
    static Screen screen{};
    static std::remove_pointer_t<_XPrivDisplay> server{};
    // Xlib's macros read the screens straight out of this structure, so it has to be a real one.
    // Its zeroed default screen picks the only entry.
    server.screens = &screen;
    return reinterpret_cast<Display*>(&server);
}
int XCloseDisplay(Display*) { return 0; }
int XGetWindowAttributes(Display*, Window, XWindowAttributes* desktop) {
    desktop->width = 1024;
    desktop->height = 768;
    // X lets only one client at a time select this mask on the root window, and that is the window
    // manager.
    desktop->all_event_masks = Desktop::hasWindowManager ? SubstructureRedirectMask : 0;
    return 1;
}
