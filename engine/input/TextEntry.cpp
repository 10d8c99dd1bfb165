/*
 * Edits one line of text from what Input has sampled. Begin opens the entry, Input::Sample drives
 * Sample each frame, and End closes it but keeps the text for reading. Each change of open or
 * listening goes through HearText, which turns SDL's text events on or off.
 */
#include "engine/input/TextEntry.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/sprite/TextMesh.h"

namespace {
std::string text;
int limit = 0;
bool open = false, cancelled = false, listening = false, isOnlyProposed = false;
}  // namespace

static void HearText() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    // Mere listening doesn't start it on a touch screen, where SDL may bring up a keyboard over
    // the picture.
    if (open || (listening && !Input::HasTouchScreen()))
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

std::string TextEntry::FirstLetters(const std::string& letters, int most) {
    size_t end = 0;
    // Counts letters, not bytes; a count of zero or less gives an empty text.
    for (int count = 0; count < most && end < letters.size(); ++count) NextLetter(letters, end);
    return letters.substr(0, end);
}

void TextEntry::Begin(const std::string& start, int mostLetters, bool isProposed) {
    text = start;
    isOnlyProposed = isProposed;
    limit = mostLetters;
    open = true;
    cancelled = false;
    HearText();
}

void TextEntry::End() {
    if (!open) return;
    open = false;
    HearText();
}

void TextEntry::Listen(bool listens) {
    listening = listens;
    HearText();
}

const std::string& TextEntry::Text() { return text; }
bool TextEntry::IsOpen() { return open; }
bool TextEntry::WasCancelled() { return cancelled; }

void TextEntry::Sample() {
    if (!open) return;
    for (char byte : Input::TypedText()) {
        const bool isLetter = (byte & 0xe0) != 0 && byte != 127;  // no control character
        if (byte != '\b' && !isLetter) continue;
        // The first letter replaces a proposed text, while a backspace keeps it and shortens it.
        const bool wasOnlyProposed = std::exchange(isOnlyProposed, false);
        if (!isLetter)
            text = FirstLetters(text, int(CountLetters(text)) - 1);
        else if (wasOnlyProposed)
            text = byte;
        else
            text += byte;
    }
    // Cut only now, when all bytes of a letter have arrived. A limit of 0 means none.
    if (limit > 0) text = FirstLetters(text, limit);
    if (!Input::HasTouchScreen()) return;
    cancelled = Input::WentDown(Keys::Escape);
    if (cancelled || Input::WentDown(Keys::Return) || Input::WentDown(Keys::KeypadEnter)) End();
}
