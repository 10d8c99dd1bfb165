/*
 * Decides which input source a fighter obeys and answers questions about its buttons. Frame picks
 * the source, with animated input before online input and the original user's last, and Is then
 * asks that source, after applying the lock and the inverted controls. The two dummy inputs are
 * made on first use.
 */
#include "core/PlayerInput.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(PlayerInput, Component, FIELDS(i_directionalCacheLenght, f_timeToClearAllCache), METHODS())

bool PlayerInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    // With no source yet, or while locked, the answer is false for any edge, releases included.
    if (!userInput_input || b_inputLocked) return false;
    // The four directions come first, each beside its opposite.
    if (b_invertControls && button <= INPUT_TYPE::RIGHT) button = INPUT_TYPE(int(button) ^ 1);
    // The source sees the button after inversion: 2 arrives as 3 and 3 as 2.
    return userInput_input->Is(button, edge);
}
void PlayerInput::SetOriginalUserInput(std::shared_ptr<UserInput>) {}
static DummyPlayerInput& Made(std::shared_ptr<DummyPlayerInput>& input) {
    // Made once and then kept, so later calls return the same object.
    if (!input) input = std::make_shared<DummyPlayerInput>();
    return *input;
}
DummyPlayerInput& PlayerInput::GetOnlineInputs() { return Made(onlineInputs_input); }
DummyPlayerInput& PlayerInput::GetAnimateUserInput() { return Made(animInput_animInput); }
void PlayerInput::UpdatePlayerInputs() {}
void PlayerInput::ClearInputOnlineFrameStates() {}
bool PlayerInput::CheckValidSequence(const std::vector<INPUT_TYPE>&) const { return false; }
void PlayerInput::SetInputList(std::vector<INPUT_TYPE>) {}
void PlayerInput::Created() {}
void PlayerInput::Frame() {
    // The getter runs first, for its side effect: it makes sure the dummy exists before the
    // pointer is copied. Frame overwrites userInput_input on each call, so a source set elsewhere
    // lasts only until then.
    if (b_animInputs)
        GetAnimateUserInput(), userInput_input = animInput_animInput;
    else if (b_onlineInputs)
        GetOnlineInputs(), userInput_input = onlineInputs_input;
    else
        userInput_input = userInput_originalUserInput;
}
void PlayerInput::Remember(INPUT_TYPE) {}
bool PlayerInput::IsRunAsked() const { return false; }
void PlayerInput::ReportIdlePlayer() {}
