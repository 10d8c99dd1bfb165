#include "lobby/views/TextInputController.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/input/Input.h"
#include "engine/input/TextEntry.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"

namespace OnlineScreen {

DESCRIBE(TextInputController, Component,
         FIELDS(textInput, target, onEnterEscapeMethod, onClickMethod, onExitMethod), METHODS())

// A moment later, so that the key that opened it isn't typed.
void TextInputController::SetFocus(bool aFocus) {
    CancelCalls();
    isAboutToFocus_ = aFocus;
    if (aFocus)
        CallLater(0.1f, [this] { ActivateFocus(); });
    else if (textInput)
        textInput->SetFocus(false);
}

void TextInputController::ActivateFocus() {
    isAboutToFocus_ = false;
    textInput->SetFocus(true);
}

bool TextInputController::UsedPasteKey() {
    return (Input::IsHeld(Keys::LeftControl) || Input::IsHeld(Keys::RightControl)) && Input::WentDown('v');
}

bool TextInputController::IsArrowPressed() {
    return !Input::HasTouchScreen() && (Input::WentDown(Keys::Up) || Input::WentDown(Keys::Down));
}

// By the keys themselves: whatever a player has bound on the keyboard is a letter now.
static bool IsKeyPressed(std::initializer_list<int> keys) {
    return !Input::HasTouchScreen() && std::ranges::any_of(keys, &Input::WentDown);
}

static bool IsPadPressed(std::initializer_list<INPUT_TYPE> buttons) {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    return std::ranges::any_of(devices, [&](const PlatformInput& device) {
        return dynamic_cast<const GenericJoystickInput*>(device.get()) &&
               std::ranges::any_of(
                   buttons, [&](INPUT_TYPE button) { return device->Is(button, ButtonEdge::Pressed); });
    });
}

bool TextInputController::IsReturnPressed() { return IsKeyPressed({Keys::Return, Keys::KeypadEnter}); }

bool TextInputController::IsEnterPressed() {
    return IsReturnPressed() || IsPadPressed({INPUT_TYPE::START, INPUT_TYPE::GUIACTION});
}

void TextInputController::Tell(const std::string& method) {
    if (target && !method.empty()) target->Send(method);
}

void TextInputController::Frame() {
    if (textInput->HasFocus() != isFocusedInternal) {
        isFocusedInternal = textInput->HasFocus();
        if (isFocusedInternal) MenuSound::Move();
        Tell(isFocusedInternal ? onClickMethod : onExitMethod);
    }
    if (IsArrowPressed()) SetFocus(false);
    if (!textInput->HasFocus()) return;
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (dynamic_cast<const GenericJoystickInput*>(device.get())) Spell(*device);
    if (!IsEnterPressed() && !IsKeyPressed({Keys::Escape}) && !IsPadPressed({INPUT_TYPE::GUIBACK})) return;
    SetFocus(false);
    Tell(onEnterEscapeMethod);
}

// Held, the wheel turns on, and faster after a while.
int TextInputController::TurnOfWheel(const IPlatformInput& pad) {
    constexpr double FIRST_PAUSE = 0.35, PAUSE = 0.12, SHORT_PAUSE = 0.05, LONG = 1.5;
    const auto direction = [&](ButtonEdge edge) {
        return pad.Is(INPUT_TYPE::DOWN, edge) - pad.Is(INPUT_TYPE::UP, edge);
    };
    const double now = Clock::RealTime();
    if (const int turn = direction(ButtonEdge::Pressed)) {
        pressedAt_ = now;
        turnsAgainAt_ = now + FIRST_PAUSE;
        return turn;
    }
    const int turn = direction(ButtonEdge::Down);
    if (turn == 0 || now < turnsAgainAt_) return 0;
    turnsAgainAt_ = now + (now - pressedAt_ < LONG ? PAUSE : SHORT_PAUSE);
    return turn;
}

void TextInputController::Spell(const IPlatformInput& pad) {
    constexpr std::string_view WHEEL = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 ";
    const auto pressed = [&](INPUT_TYPE button) { return pad.Is(button, ButtonEdge::Pressed); };
    const int turn = TurnOfWheel(pad);
    const std::string& text = textInput->Text();
    const std::string allButLast = TextEntry::FirstLetters(text, int(CountLetters(text)) - 1);
    if (pressed(INPUT_TYPE::LEFT))
        textInput->Spell(allButLast);
    else if (pressed(INPUT_TYPE::RIGHT) || (turn && text.empty()))
        textInput->Spell(text + WHEEL[0]);
    else if (turn)
        textInput->Spell(
            allButLast +
            WHEEL[size_t(MathUtil::Repeat(int(WHEEL.find(text.back())) + turn, int(WHEEL.size())))]);
}

}  // namespace OnlineScreen
