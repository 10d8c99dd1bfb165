// Where something stood when the last frames of the game ended.
#pragma once

#include "engine/math/Vector.h"

class Track {
public:
    void Begin() { isNew_ = true; }
    void FrameEnds(Vector2 place) {
        // Units; nobody who jumps or is struck gains so much speed in one frame. A spark or somebody in a
        // hold is put in his place, and mustn't be seen on the way there.
        constexpr float LEAP = 6.5f;
        const Vector2 back = place_ - place;
        leaps_ = isNew_ || (back.Length() > LEAP && Distance(back, back_) > LEAP);
        isNew_ = false;
        back_ = back;
        place_ = place;
    }
    Vector2 WayBack() const { return leaps_ ? Vector2{} : back_; }  // to the frame before
    bool HasMovedAlong() const { return back_.x != 0; }             // the street

private:
    Vector2 place_, back_;
    bool isNew_ = true, leaps_ = false;
};
