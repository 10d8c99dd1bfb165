/*
 * Gives neutral answers for input: Create and GetOriginalInput return null pointers, and no button
 * is ever reported as pressed or released.
 */
#include "core/AnimateUserInput.h"

std::shared_ptr<AnimateUserInput> AnimateUserInput::Create(std::shared_ptr<UserInput>, Component*) {
    return {};
}
void AnimateUserInput::GeneratePress(INPUT_TYPE) {}
void AnimateUserInput::GenerateRelease(INPUT_TYPE) {}
std::shared_ptr<UserInput> AnimateUserInput::GetOriginalInput(bool) { return {}; }
bool AnimateUserInput::Is(INPUT_TYPE, ButtonEdge) const { return false; }
// The co_return makes this a coroutine; it ends without waiting for a frame.
Routine AnimateUserInput::CopyEachFrame(std::shared_ptr<AnimateUserInput>) { co_return; }
