/*
 * Keeps three flags for each button, which other code sets and queries read back unchanged.
 * Pressed and Release stay set until they are cleared, so ForgetEdges has to run between frames.
 */
#include "core/input/DummyPlayerInput.h"

// The index isn't checked here: only UP to SPECIAL may be passed.
void DummyPlayerInput::Set(INPUT_TYPE button, ButtonEdge edge, bool on) {
    auto& flags = buttons_[size_t(button)];
    flags[size_t(edge)] = on;
    if (on && edge == ButtonEdge::Pressed) flags[size_t(ButtonEdge::Down)] = true;
    if (on && edge == ButtonEdge::Release) flags[size_t(ButtonEdge::Down)] = false;
}

void DummyPlayerInput::ForgetEdges() {
    for (auto& flags : buttons_)
        flags[size_t(ButtonEdge::Pressed)] = flags[size_t(ButtonEdge::Release)] = false;
}

// With way (5, -1) and margin (2, 2), RIGHT is held and the other three are let go.
void DummyPlayerInput::HoldTowards(Vector2 way, Vector2 margin) {
    RightDown(way.x > margin.x);
    LeftDown(way.x < -margin.x);
    UpDown(way.y > margin.y);
    DownDown(way.y < -margin.y);
}

bool DummyPlayerInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    return size_t(button) < buttons_.size() && buttons_[size_t(button)][size_t(edge)];
}
