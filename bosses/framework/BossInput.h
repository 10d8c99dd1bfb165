// The stick that a boss walks by. His mind holds it, or what his owner reports; for trying him out, the arrow
// keys.
#pragma once

#include "core/input/DummyPlayerInput.h"
#include "engine/object/Component.h"

class BossInput : public Component, public UserInput {
public:
    bool b_forceInput = false;  // the arrow keys hold it

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;  // he has no buttons but the four directions
    void ResetAll() override { input_dummy->ResetAll(); }

    DummyPlayerInput& GetDummyInput() { return *input_dummy; }
    void SetDummyInput(std::shared_ptr<DummyPlayerInput> input);
    void SetInput(std::shared_ptr<UserInput> input);

    Vector2 HeldDirection() const;  // -1, 0 or 1 on each axis; left and down win

    void Frame() override;
    DESCRIBED

private:
    std::shared_ptr<DummyPlayerInput> input_dummy = std::make_shared<DummyPlayerInput>();
    std::shared_ptr<UserInput> userInput_input = input_dummy;
};
