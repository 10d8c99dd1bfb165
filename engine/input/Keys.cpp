/*
 * Translates between SDL's key codes and the game's. Codes below Keypad0 are the same in both, and
 * ROWS pairs up the others, read one way by FromKeyboard and the other way by Name. Where a layout
 * gives a key no code, its place on the keyboard decides.
 */
#include "engine/input/Keys.h"

#include <SDL_keyboard.h>

// Keys in a row whose codes and SDL codes both count up.
struct Row {
    int first, count;
    SDL_Keycode sdl;
};
// SDL counts the keypad's 0 after its 9, and F13 doesn't follow F12, hence their separate rows.
static constexpr Row ROWS[] = {
    {Keys::Keypad0, 1, SDLK_KP_0},
    {Keys::Keypad0 + 1, 9, SDLK_KP_1},
    {266, 1, SDLK_KP_PERIOD},
    {267, 1, SDLK_KP_DIVIDE},
    {268, 1, SDLK_KP_MULTIPLY},
    {269, 1, SDLK_KP_MINUS},
    {Keys::KeypadPlus, 1, SDLK_KP_PLUS},
    {Keys::KeypadEnter, 1, SDLK_KP_ENTER},
    {272, 1, SDLK_KP_EQUALS},
    {Keys::Up, 1, SDLK_UP},
    {Keys::Down, 1, SDLK_DOWN},
    {Keys::Right, 1, SDLK_RIGHT},
    {Keys::Left, 1, SDLK_LEFT},
    {277, 1, SDLK_INSERT},
    {278, 1, SDLK_HOME},
    {279, 1, SDLK_END},
    {280, 1, SDLK_PAGEUP},
    {281, 1, SDLK_PAGEDOWN},
    {Keys::F1, 12, SDLK_F1},
    {Keys::F1 + 12, 3, SDLK_F13},
    {300, 1, SDLK_NUMLOCKCLEAR},
    {301, 1, SDLK_CAPSLOCK},
    {302, 1, SDLK_SCROLLLOCK},
    {303, 1, SDLK_RSHIFT},
    {304, 1, SDLK_LSHIFT},
    {305, 1, SDLK_RCTRL},
    {306, 1, SDLK_LCTRL},
    {307, 1, SDLK_RALT},
    {308, 1, SDLK_LALT},
    {309, 1, SDLK_RGUI},
    {310, 1, SDLK_LGUI},
    {316, 1, SDLK_PRINTSCREEN},
    {319, 1, SDLK_APPLICATION},
};

std::string Keys::Name(int key) {
    if (key > 0 && key < Keypad0) return SDL_GetKeyName(key);
    // 263 is in the row from 257, six after SDLK_KP_1: the keypad's 7.
    for (const Row& row : ROWS)
        if (key >= row.first && key < row.first + row.count) return SDL_GetKeyName(row.sdl + key - row.first);
    return "";
}

int Keys::InPlaceOf(int letter) {
    // Takes 'a' to 'z' only. With a French layout, 'q' gives 'a'; with a Cyrillic one,
    // FromKeyboard falls back on the place and gives 'q'.
    const auto place = SDL_Scancode(SDL_SCANCODE_A + letter - 'a');
    return FromKeyboard({.scancode = place, .sym = SDL_GetKeyFromScancode(place), .mod = 0, .unused = 0});
}

int Keys::FromKeyboard(const SDL_Keysym& key) {
    if (key.sym == SDLK_AC_BACK) return Escape;  // a phone's back key
    if (key.sym > 0 && key.sym < Keypad0) return key.sym;
    for (const Row& row : ROWS)
        if (key.sym >= row.sdl && key.sym < row.sdl + row.count) return row.first + key.sym - row.sdl;
    // Keyboards of other scripts still have the Latin letters' places.
    if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return 'a' + key.scancode - SDL_SCANCODE_A;
    // One character for each scancode from MINUS to SLASH, in SDL's order.
    if (key.scancode >= SDL_SCANCODE_MINUS && key.scancode <= SDL_SCANCODE_SLASH)
        return "-=[]\\#;'`,./"[key.scancode - SDL_SCANCODE_MINUS];
    return None;
}
