/*
 * Answers what a boss's stick does from one input that is read, while a dummy is kept for writing.
 * At first both are the same object. SetInput changes only the one that is read, so what is
 * written to the dummy then has no effect until SetDummyInput joins them again.
 */
#include "bosses/framework/BossInput.h"

#include "core/fighter/PlayerState.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/object/Read.h"

DESCRIBE(BossInput, Component, FIELDS(b_forceInput), METHODS())

bool BossInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    // Other buttons are refused here, even if the input behind reports them.
    return IsOneOf(button, INPUT_TYPE::UP, INPUT_TYPE::DOWN, INPUT_TYPE::LEFT, INPUT_TYPE::RIGHT) &&
           userInput_input->Is(button, edge);
}

void BossInput::SetDummyInput(std::shared_ptr<DummyPlayerInput> input) {
    if (input) userInput_input = input_dummy = std::move(input);
}

void BossInput::SetInput(std::shared_ptr<UserInput> input) {
    if (input) userInput_input = std::move(input);
}

Vector2 BossInput::HeldDirection() const {
    auto axis = [this](INPUT_TYPE less, INPUT_TYPE more) {
        return Holds(less) ? -1.f : Holds(more) ? 1.f : 0.f;
    };
    return {axis(INPUT_TYPE::LEFT, INPUT_TYPE::RIGHT), axis(INPUT_TYPE::DOWN, INPUT_TYPE::UP)};
}

void BossInput::Frame() {
    if (!b_forceInput) return;
    // Presses and releases last one frame, so the old ones go before new ones are set.
    input_dummy->ForgetEdges();
    for (auto [key, button] : {std::pair<int, INPUT_TYPE>{Keys::Up, INPUT_TYPE::UP},
                               {Keys::Down, INPUT_TYPE::DOWN},
                               {Keys::Left, INPUT_TYPE::LEFT},
                               {Keys::Right, INPUT_TYPE::RIGHT}}) {
        if (Input::WentDown(key))
            input_dummy->Set(button, ButtonEdge::Pressed, true);
        else if (Input::WentUp(key))
            input_dummy->Set(button, ButtonEdge::Release, true);
    }
}
