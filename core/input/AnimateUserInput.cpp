/*
 * Plays a scripted set of buttons while keeping the fighter's real input for later return. Scripts
 * write the present state; a routine copies it into the previous state once a frame, and queries
 * compare the two to find the edges. Taking the original input back ends that routine.
 */
#include "core/input/AnimateUserInput.h"

std::shared_ptr<AnimateUserInput> AnimateUserInput::Create(std::shared_ptr<UserInput> aOriginalInput,
                                                           Component* aUpdateStarter) {
    auto input = std::make_shared<AnimateUserInput>();
    input->m_originalInput = std::move(aOriginalInput);
    if (aUpdateStarter) aUpdateStarter->StartRoutine(CopyEachFrame(input));
    return input;
}

// It holds a shared pointer, so the input lives at least as long as the loop. A press reads as
// Pressed until the next copy, then as Down; a release reads as Release until the copy after it.
Routine AnimateUserInput::CopyEachFrame(std::shared_ptr<AnimateUserInput> input) {
    co_await NextFrame{};
    while (input->m_originalInput) {
        input->m_prevPressingState = input->m_pressingState;
        co_await NextFrame{};
    }
}

void AnimateUserInput::GeneratePress(INPUT_TYPE aBtn) { Hold(aBtn, true); }
void AnimateUserInput::GenerateRelease(INPUT_TYPE aBtn) { Hold(aBtn, false); }

void AnimateUserInput::Hold(INPUT_TYPE button, bool held) {
    // There are nine places, UP to SPECIAL; START (9) and above are ignored.
    if (size_t(button) < m_pressingState.size()) m_pressingState[size_t(button)] = held;
}

std::shared_ptr<UserInput> AnimateUserInput::GetOriginalInput(bool aShouldStopUpdateRoutine) {
    // The exchange leaves null behind, which stops the copying at its next check; a second call
    // then returns null.
    return aShouldStopUpdateRoutine ? std::exchange(m_originalInput, nullptr) : m_originalInput;
}

bool AnimateUserInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    if (size_t(button) >= m_pressingState.size()) return false;
    bool now = m_pressingState[size_t(button)], before = m_prevPressingState[size_t(button)];
    switch (edge) {
        case ButtonEdge::Pressed:
            return now && !before;
        case ButtonEdge::Down:
            return now && before;
        case ButtonEdge::Release:
            return before && !now;
    }
    return false;
}
