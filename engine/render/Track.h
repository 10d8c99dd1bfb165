// Where something stood when the last frames of the game ended.
#pragma once

#include "engine/math/Vector.h"

class Track {
public:
    void Begin() { isNew_ = true; }
    void FrameEnds(Vector2 place) {
        constexpr float LEAP = 16;  // units; nothing runs or flies that fast
        const Vector2 back = place_ - place;
        wayBack_ = isNew_ || back.Length() > LEAP ? Vector2{} : back;
        movedAlong_ = back.x != 0;
        isNew_ = false;
        place_ = place;
    }
    Vector2 WayBack() const { return wayBack_; }        // to the frame before; none after a leap
    bool HasMovedAlong() const { return movedAlong_; }  // the street

private:
    Vector2 place_, wayBack_;
    bool isNew_ = true, movedAlong_ = false;
};
