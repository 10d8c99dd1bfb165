// The codes by which keys and pad buttons are known, in saved controls too. A printable key has the code of
// its lower-case character, so 'w' is W.
#pragma once

#include <cstdint>
#include <string>

struct SDL_Keysym;

namespace Keys {
enum : int {
    None = 0,  // never down
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,
    Keypad0 = 256,  // up to Keypad9 = 265
    KeypadPlus = 270,
    KeypadEnter = 271,
    Up = 273,
    Down = 274,
    Right = 275,
    Left = 276,
    PageUp = 280,
    PageDown = 281,
    F1 = 282,  // up to F15 = 296
    RightControl = 305,
    LeftControl = 306,
    RightAlt = 307,
    LeftAlt = 308,
    RightCommand = 309,
    LeftCommand = 310,
    LastOfKeyboard = 322,
};

// Pads are joysticks 1 to 8, their buttons 0 to 19.
constexpr int JOYSTICKS = 8, BUTTONS = 20;
constexpr int ANY_JOYSTICK = 330;  // + button: of whichever joystick
constexpr int OfJoystick(int joystick, int button) { return 350 + BUTTONS * (joystick - 1) + button; }
constexpr int COUNT = OfJoystick(JOYSTICKS + 1, 0);

std::string Name(int key);                // "W", "Keypad 7"; empty for a code that no key has
int FromKeyboard(const SDL_Keysym& key);  // None for one without a code
int InPlaceOf(int letter);                // what lies where it does on an American keyboard
}  // namespace Keys

// The buttons and axes of a pad that SDL knows; of others, the order is the maker's.
namespace Pad {
enum Button {
    A,
    B,
    X,
    Y,
    Back,
    Guide,
    Start,
    LeftStick,
    RightStick,
    LeftShoulder,
    RightShoulder,
    Up,
    Down,
    Left,
    Right
};
enum Axis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger };  // +1 is right, down, pulled

// What stands on the buttons: A B X Y, or B A Y X in the same places, or shapes. Numbers are for a pad that
// SDL doesn't know.
enum class Signs { Letters, SwappedLetters, Shapes, OldShapes, Numbers };

struct Model {
    Signs signs = Signs::Letters;
    uint32_t buttons = ~0u;  // a bit for each that it has
    int hat = -1;            // the first of its two axes; only where SDL doesn't know it as the cross

    bool IsKnown() const { return signs != Signs::Numbers; }
    bool Has(int button) const { return buttons >> button & 1; }
};
}  // namespace Pad
