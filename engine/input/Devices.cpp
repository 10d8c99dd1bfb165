// Real devices: SDL's events as reports to the state layer.
#include <SDL.h>

#include <array>
#include <cstring>
#include <optional>

#include "engine/desktop/FullScreen.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/render/Painter.h"

namespace {
struct Plugged {
    SDL_Joystick* joystick = nullptr;
    SDL_GameController* controller = nullptr;  // a pad whose layout SDL knows reports through this one
    // Also of the last one, while none is plugged in.
    SDL_JoystickGUID model{};
    std::string serial;  // not every pad tells it
};
std::array<Plugged, Keys::JOYSTICKS> pads;
double mouseUsedAt = 0;
std::optional<SDL_Point> mousePlace;  // in the window; none: it comes from elsewhere
}  // namespace

// As far as one can tell: without serial numbers, two of one model look the same.
static bool MayBeSame(const Plugged& a, const Plugged& b) {
    if (!a.serial.empty() && !b.serial.empty()) return a.serial == b.serial;
    return std::memcmp(&a.model, &b.model, sizeof a.model) == 0;
}

// A number that another pad has left is kept for that one, as long as there are others.
static int Fitness(const Plugged& last, const Plugged& pad) {
    return MayBeSame(last, pad) ? 2 : MayBeSame(last, {});
}

static int NumberOf(SDL_JoystickID instance) {
    for (size_t i = 0; i < pads.size(); ++i)
        if (pads[i].joystick && SDL_JoystickInstanceID(pads[i].joystick) == instance) return int(i) + 1;
    return 0;
}

static bool IsKnownPad(SDL_JoystickID instance) {
    int number = NumberOf(instance);
    return number && pads[size_t(number - 1)].controller;
}

static float ToAxis(Sint16 value) { return std::max(float(value) / 32767, -1.f); }

static Plugged Open(int device) {
    Plugged pad;
    if (SDL_IsGameController(device)) pad.controller = SDL_GameControllerOpen(device);
    pad.joystick = pad.controller ? SDL_GameControllerGetJoystick(pad.controller) : SDL_JoystickOpen(device);
    pad.model = SDL_JoystickGetDeviceGUID(device);
    const char* serial = pad.joystick ? SDL_JoystickGetSerial(pad.joystick) : nullptr;
    if (serial) pad.serial = serial;
    return pad;
}

static void Close(Plugged& pad) {
    if (pad.controller)
        SDL_GameControllerClose(pad.controller);
    else if (pad.joystick)
        SDL_JoystickClose(pad.joystick);
    pad.controller = nullptr;
    pad.joystick = nullptr;
}

static Pad::Signs SignsOn(SDL_GameController* pad) {
    switch (SDL_GameControllerGetType(pad)) {
        case SDL_CONTROLLER_TYPE_PS3:
            return Pad::Signs::OldShapes;
        case SDL_CONTROLLER_TYPE_PS4:
        case SDL_CONTROLLER_TYPE_PS5:
            return Pad::Signs::Shapes;
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_PRO:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_PAIR:  // a single one is held sideways: A is below
            return Pad::Signs::SwappedLetters;
        default:
            break;
    }
    // SDL has two layouts of each pad whose letters don't stand in the usual places.
    char* layout = SDL_GameControllerMapping(pad);
    const bool hasOther = layout && std::strstr(layout, SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS);
    SDL_free(layout);
    return hasOther ? Pad::Signs::SwappedLetters : Pad::Signs::Letters;
}

static Pad::Model ModelOf(const Plugged& pad) {
    if (!pad.controller) {
        const int axes = SDL_JoystickNumAxes(pad.joystick), buttons = SDL_JoystickNumButtons(pad.joystick);
        return {Pad::Signs::Numbers, (1u << std::min(buttons, Keys::BUTTONS)) - 1,
                SDL_JoystickNumHats(pad.joystick) > 0 ? axes : -1};
    }
    Pad::Model model{SignsOn(pad.controller), 0};
    for (int button = 0; button < Keys::BUTTONS; ++button)
        if (SDL_GameControllerHasButton(pad.controller, SDL_GameControllerButton(button)))
            model.buttons |= 1u << button;
    return model;
}

static void Plug(int device) {
    if (NumberOf(SDL_JoystickGetDeviceInstanceID(device))) return;
    Plugged plugged = Open(device);
    if (!plugged.joystick) return Log::Warning(std::string("A joystick can't be used: ") + SDL_GetError());
    Plugged* free = nullptr;
    for (Plugged& pad : pads)
        if (!pad.joystick && (!free || Fitness(pad, plugged) > Fitness(*free, plugged))) free = &pad;
    if (!free) {
        Close(plugged);
        return Log::Warning("More than 8 joysticks: the last one is not used");
    }

    *free = plugged;
    const int number = int(free - pads.data()) + 1;
    const char* name = SDL_JoystickName(free->joystick);
    Input::PlugJoystick(number, name ? name : "", ModelOf(*free));
    if (free->controller) return;
    for (int axis = 0; axis < SDL_JoystickNumAxes(free->joystick); ++axis)  // triggers may rest at -1
        Input::MoveAxis(number, axis, ToAxis(SDL_JoystickGetAxis(free->joystick, axis)));
}

static void Pull(SDL_JoystickID instance) {
    int number = NumberOf(instance);
    if (!number) return;
    Close(pads[size_t(number - 1)]);
    Input::PullJoystick(number);
}

static void Button(SDL_JoystickID instance, int button, bool pressed) {
    int number = NumberOf(instance);
    if (!number || button >= Keys::BUTTONS) return;
    int key = Keys::OfJoystick(number, button);
    if (pressed)
        Input::Press(key);
    else
        Input::Release(key);
}

// A hat is two axes after the stick's own.
static void Hat(const SDL_JoyHatEvent& hat) {
    int number = NumberOf(hat.which);
    if (!number) return;
    int axis = SDL_JoystickNumAxes(pads[size_t(number - 1)].joystick) + 2 * hat.hat;
    Input::MoveAxis(number, axis, float(!!(hat.value & SDL_HAT_RIGHT) - !!(hat.value & SDL_HAT_LEFT)));
    Input::MoveAxis(number, axis + 1, float(!!(hat.value & SDL_HAT_DOWN) - !!(hat.value & SDL_HAT_UP)));
}

void Input::OpenDevices() {
    // What a button does goes by its place, whatever stands on it.
    SDL_SetHintWithPriority(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        Log::Warning(std::string("Pads can't be used: ") + SDL_GetError());
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();  // else some systems compose letters out of punches
}

void Input::CloseDevices() {
    for (Plugged& pad : pads) Close(pad);
    pads = {};
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

static Vector2 OnScreen(int x, int y) { return Painter::WindowToScreen({float(x), float(y)}); }

// Fingers are told in parts of the window.
static Vector2 OnScreen(const SDL_TouchFingerEvent& finger) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Painter::Window(), &width, &height);
    return Painter::WindowToScreen({finger.x * float(width), finger.y * float(height)});
}

static Vector2 WhereMouseIs() {
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    return OnScreen(x, y);
}

void Input::HideRestingMouse() {
    constexpr double REST = 2;
    constexpr Vector2 NOWHERE{-1, -1};
    const bool isHeld = SDL_GetMouseState(nullptr, nullptr) != 0;
    if (isHeld) mouseUsedAt = Clock::RealTime();
    const bool rests = Clock::RealTime() - mouseUsedAt >= REST,
               isForAnotherWindow = !isHeld && !SDL_GetKeyboardFocus();
    SDL_ShowCursor(rests ? SDL_DISABLE : SDL_ENABLE);
    if (rests || isForAnotherWindow) MoveMouse(NOWHERE);  // or it would still point at what lies below it
}

// SDL also tells where the mouse is when the window has come to it: back from another one, or as large as the
// monitor.
static bool HasMoved(const SDL_MouseMotionEvent& mouse) {
    const SDL_Point place{mouse.x, mouse.y};
    const bool hasMoved = mousePlace && (mousePlace->x != place.x || mousePlace->y != place.y);
    mousePlace = place;
    return hasMoved;
}

static bool IsOfMouse(const SDL_Event& event) {
    return event.type >= SDL_MOUSEMOTION && event.type <= SDL_MOUSEWHEEL;
}

static bool IsForWindow(const SDL_Keysym& key) {
    const bool isEnter = key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER;
    return key.sym == SDLK_F11 || (isEnter && (key.mod & KMOD_ALT));
}

// While a key is held, the layout may change. It is let go as what it went down as.
static int CodeOf(const SDL_KeyboardEvent& key) {
    static std::array<int, SDL_NUM_SCANCODES> codes{};
    int& code = codes[key.keysym.scancode];
    const bool hasPlace = key.keysym.scancode != SDL_SCANCODE_UNKNOWN;
    if (key.type == SDL_KEYDOWN || !hasPlace) code = Keys::FromKeyboard(key.keysym);
    return code;
}

// It was pressed for the desktop: for Alt+Enter, or for Alt+Tab.
static void ForgetAlt() {
    for (int alt : {Keys::LeftAlt, Keys::RightAlt}) Input::Forget(alt);
}

void Input::HandleEvent(const SDL_Event& event) {
    if (IsOfMouse(event)) mouseUsedAt = Clock::RealTime();
    switch (event.type) {
        case SDL_KEYDOWN:
            if (IsForWindow(event.key.keysym)) {
                ForgetAlt();
                if (!event.key.repeat) FullScreen::Switch();
                break;
            }
            if (event.key.keysym.sym == SDLK_BACKSPACE) Type("\b");  // also while it repeats
            if (!event.key.repeat) Press(CodeOf(event.key));
            break;
        case SDL_KEYUP:
            Release(CodeOf(event.key));
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) ForgetAlt();
            if (event.window.event == SDL_WINDOWEVENT_ENTER) mousePlace.reset();
            break;
        case SDL_TEXTINPUT:
            Type(event.text.text);
            break;

        case SDL_JOYDEVICEADDED:
            Plug(event.jdevice.which);
            break;
        case SDL_JOYDEVICEREMOVED:
            Pull(event.jdevice.which);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            Button(event.cbutton.which, event.cbutton.button, event.cbutton.state == SDL_PRESSED);
            break;
        case SDL_CONTROLLERAXISMOTION:
            MoveAxis(NumberOf(event.caxis.which), event.caxis.axis, ToAxis(event.caxis.value));
            break;
        case SDL_JOYBUTTONDOWN:
        case SDL_JOYBUTTONUP:
            if (!IsKnownPad(event.jbutton.which))
                Button(event.jbutton.which, event.jbutton.button, event.jbutton.state == SDL_PRESSED);
            break;
        case SDL_JOYAXISMOTION:
            if (!IsKnownPad(event.jaxis.which))
                MoveAxis(NumberOf(event.jaxis.which), event.jaxis.axis, ToAxis(event.jaxis.value));
            break;
        case SDL_JOYHATMOTION:
            if (!IsKnownPad(event.jhat.which)) Hat(event.jhat);
            break;

        // SDL also tells each finger as a mouse and, on phones, the mouse as a finger.
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID && HasMoved(event.motion))
                MoveMouse(OnScreen(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
                MoveMouse(WhereMouseIs());
                PressMouse(event.button.state == SDL_PRESSED);
            }
            break;
        case SDL_MOUSEWHEEL:
            MoveMouse(WhereMouseIs());
            TurnWheel(event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
            if (event.tfinger.touchId != SDL_MOUSE_TOUCHID)
                TouchAt(event.tfinger.fingerId, OnScreen(event.tfinger));
            break;
        case SDL_FINGERUP:
            LiftTouch(event.tfinger.fingerId);
            break;
    }
}
