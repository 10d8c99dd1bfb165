#include "engine/input/TextEntry.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/input/Input.h"

namespace {
std::string text;
int limit = 0;
bool open = false, cancelled = false;
}  // namespace

static bool BeginsLetter(char byte) { return (byte & 0xc0) != 0x80; }

size_t TextEntry::CountLetters(std::string_view letters) {
    return size_t(std::count_if(letters.begin(), letters.end(), BeginsLetter));
}

std::string TextEntry::FirstLetters(const std::string& letters, int most) {
    size_t end = 0;
    for (int count = 0; end < letters.size(); ++end)
        if (BeginsLetter(letters[end]) && ++count > most) break;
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
    if (!std::exchange(open, false)) return;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

const std::string& TextEntry::Text() { return text; }
bool TextEntry::IsOpen() { return open; }
bool TextEntry::WasCancelled() { return cancelled; }

void TextEntry::Sample() {
    if (!open) return;
    for (char byte : Input::TypedText()) {
        if (byte == '\b') {
            while (!text.empty() && !BeginsLetter(text.back())) text.pop_back();
            if (!text.empty()) text.pop_back();
        } else if ((byte & 0xe0) != 0 && byte != 127) {  // no other control characters
            text += byte;
        }
    }
    if (limit > 0) text = FirstLetters(text, limit);
    if (!Input::HasTouchScreen()) return;
    cancelled = Input::WentDown(Keys::Escape);
    if (cancelled || Input::WentDown(Keys::Return) || Input::WentDown(Keys::KeypadEnter)) End();
}
