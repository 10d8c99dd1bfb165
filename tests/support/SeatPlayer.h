// What all rule-made players share: they play a seat by its keys, which they choose anew for each frame.
#pragma once

#include <array>
#include <string>

#include "core/input/InputType.h"

int KeyOfSeat(int seat, const std::string& button);  // "PUNCH", "START"...

class SeatPlayer {
protected:
    explicit SeatPlayer(int seat);
    ~SeatPlayer();

    void BeginFrame();  // with nothing held
    void Hold(INPUT_TYPE button) { held_[size_t(button)] = true; }
    void LetGo(INPUT_TYPE button) { held_[size_t(button)] = false; }
    bool Holds(INPUT_TYPE button) const { return held_[size_t(button)]; }
    void Tap(INPUT_TYPE button, float every = 0.17f);
    void Struggle();  // out of a hold
    void UseKeys();   // at the frame's end

    const int seat;
    float time = 0;

private:
    static constexpr size_t BUTTONS = size_t(INPUT_TYPE::START);

    std::array<int, BUTTONS> keys_{};
    std::array<bool, BUTTONS> held_{}, heldBefore_{};
    float nextTap_ = 0;
};
