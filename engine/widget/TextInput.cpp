#include "engine/widget/TextInput.h"

#include "engine/input/TextEntry.h"
#include "engine/loop/Clock.h"
#include "engine/widget/Button.h"

DESCRIBE(TextInput, Component, FIELDS(mostLetters, label, prompt, caret, target, onTextChange),
         METHODS(SetFocus))

static constexpr double BLINK = 0.5;  // seconds
static Ref<TextInput> focused;

void TextInput::Started() {
    if (Button* button = Get<Button>()) button->CLICK.Add(*this, [this](Button&) { SetFocus(true); });
    Show();
}

bool TextInput::HasFocus() const { return focused == this; }

void TextInput::SetText(const std::string& text) { Put(text, /*isProposed=*/true); }

void TextInput::Put(const std::string& text, bool isProposed) {
    text_ = mostLetters > 0 ? TextEntry::FirstLetters(text, mostLetters) : text;
    isProposed_ = isProposed;
    if (HasFocus()) TextEntry::Begin(text_, mostLetters, isProposed_);
    Show();
}

void TextInput::Type(const std::string& text) {
    TakeOver(mostLetters > 0 ? TextEntry::FirstLetters(text, mostLetters) : text);
    Put(text_, /*isProposed=*/false);
}

void TextInput::Spell(const std::string& text) {
    Type(text);
    isSpelled_ = true;
    Show();
}

void TextInput::SetFocus(bool focus) {
    if (focus == HasFocus()) return;
    isSpelled_ = false;
    if (focus) {
        if (focused) focused->SetFocus(false);
        focused = this;
        before_ = text_;
        TextEntry::Begin(text_, mostLetters, isProposed_);
    } else {
        focused = nullptr;
        TextEntry::End();
    }
    Show();
}

void TextInput::TakeTyped() {
    if (HasFocus() || Input::HasTouchScreen() || Input::TypedText().empty()) return;
    SetFocus(true);
    TextEntry::Sample();
}

void TextInput::TakeOver(const std::string& text) {
    if (text == text_) return;
    text_ = text;
    isSpelled_ = isProposed_ = false;
    CHANGED(*this);
    if (!onTextChange.empty()) (target ? *target : Host()).Send(onTextChange);
}

void TextInput::Frame() {
    if (!HasFocus()) return;
    TakeOver(TextEntry::WasCancelled() ? before_ : TextEntry::Text());
    const Button* button = Get<Button>();
    if (!TextEntry::IsOpen() || (Input::PointerWentDown() && button && !button->IsPressed())) SetFocus(false);
    Show();
}

std::string TextInput::ShownText() const {
    const size_t letters = CountLetters(text_);
    if (!isSpelled_ || letters == 0) return masks ? std::string(letters, '*') : text_;
    const std::string allButLast = TextEntry::FirstLetters(text_, int(letters) - 1),
                      last = text_.substr(allButLast.size());
    return (masks ? std::string(letters - 1, '*') : allButLast) + (last == " " ? "_" : last);
}

void TextInput::Show() {
    if (label) label->text = ShownText();
    if (prompt) prompt->visible = text_.empty() && !HasFocus();
    if (!caret) return;
    caret->SetActive(HasFocus() && std::fmod(Clock::RealTime(), 2 * BLINK) < BLINK);
    if (label) caret->SetPosition({label->Bounds().right, label->Position().y, caret->Position().z});
}
