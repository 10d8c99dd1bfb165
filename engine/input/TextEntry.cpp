#include "engine/input/TextEntry.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/sprite/TextMesh.h"

namespace {
std::string text;
int limit = 0;
bool open = false, cancelled = false;
}  // namespace

std::string TextEntry::FirstLetters(const std::string& letters, int most) {
    size_t end = 0;
    for (int count = 0; count < most && end < letters.size(); ++count) NextLetter(letters, end);
    return letters.substr(0, end);
}

void TextEntry::Begin(const std::string& start, int mostLetters) {
    text = start;
    limit = mostLetters;
    open = true;
    cancelled = false;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
}

void TextEntry::End() {
    if (!open) return;
    open = false;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

const std::string& TextEntry::Text() { return text; }
bool TextEntry::IsOpen() { return open; }
bool TextEntry::WasCancelled() { return cancelled; }

void TextEntry::Sample() {
    if (!open) return;
    for (char byte : Input::TypedText()) {
        if (byte == '\b') {
            text = FirstLetters(text, int(CountLetters(text)) - 1);
        } else if ((byte & 0xe0) != 0 && byte != 127) {  // no other control characters
            text += byte;
        }
    }
    if (limit > 0) text = FirstLetters(text, limit);
    if (!Input::HasTouchScreen()) return;
    cancelled = Input::WentDown(Keys::Escape);
    if (cancelled || Input::WentDown(Keys::Return) || Input::WentDown(Keys::KeypadEnter)) End();
}
