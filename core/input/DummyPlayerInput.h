// An input whose buttons other code sets: RightPressed(true), RightDown(false) ...
#pragma once

#include <array>

#include "core/input/UserInput.h"
#include "engine/math/Vector.h"

class DummyPlayerInput : public UserInput {
public:
    // Pressing also holds the button, releasing lets go of it; clearing either only clears that flag.
    void Set(INPUT_TYPE button, ButtonEdge edge, bool on);
    void ForgetEdges();  // the next frame begins; what is held stays so

    void HoldTowards(Vector2 way, Vector2 margin);  // lets go on an axis where the way is no longer than that
    void HoldSideways(bool right) {
        Set(right ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT, ButtonEdge::Down, true);
    }
    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    void ResetAll() override { buttons_ = {}; }

#define BUTTON_SETTERS(name, type)                                                   \
    using UserInput::name##Pressed, UserInput::name##Down, UserInput::name##Release; \
    void name##Pressed(bool on) { Set(INPUT_TYPE::type, ButtonEdge::Pressed, on); }  \
    void name##Down(bool on) { Set(INPUT_TYPE::type, ButtonEdge::Down, on); }        \
    void name##Release(bool on) { Set(INPUT_TYPE::type, ButtonEdge::Release, on); }
    EACH_FIGHTER_BUTTON(BUTTON_SETTERS)
#undef BUTTON_SETTERS

private:
    std::array<std::array<bool, 3>, 9> buttons_{};  // by button, then by edge
};
