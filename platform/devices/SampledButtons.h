// Buttons that are looked at once a frame.
#pragma once

#include <array>

#include "core/input/UserInput.h"

class SampledButtons {
public:
    static constexpr size_t COUNT = 10;  // of INPUT_TYPE, UP to START

    void Sample(size_t button, bool isDown) { states_[button] = {isDown, states_[button].isDown}; }

    // Held only from the frame after the press on.
    bool Is(INPUT_TYPE button, ButtonEdge edge) const {
        auto [isDown, wasDown] = states_[size_t(button)];
        return isDown == (edge != ButtonEdge::Release) && wasDown == (edge != ButtonEdge::Pressed);
    }

private:
    struct State {
        bool isDown = false, wasDown = false;
    };
    std::array<State, COUNT> states_;
};
