// Where something stood when the last frames of the game ended.
#pragma once

#include "engine/math/Vector.h"

class Track {
public:
    void Begin() { isNew_ = leaps_ = true; }
    void DrawsNothing() { isHidden_ = true; }
    void FrameEnds(const Affine& place) {
        // Units; nobody who jumps or is struck gains so much speed in one frame. A spark or somebody in a
        // hold is put in his place, and mustn't be seen on the way there.
        constexpr float LEAP = 6.5f;
        const Vector2 back = place_.origin - place.origin;
        // A spark waits unseen where it was last; who only blinks walks on.
        const bool hasWaited = isHidden_ && back_ == Vector2{};
        leaps_ = isNew_ || hasWaited || (back.Length() > LEAP && Distance(back, back_) > LEAP);
        isNew_ = isHidden_ = false;
        back_ = back;
        before_ = place_;
        place_ = place;
    }
    bool Leaps() const { return leaps_; }
    bool HasMovedAlong() const { return back_.x != 0; }  // the street

    // Moves what stands where this frame has brought it to where it is seen after this share of the way.
    Affine Between(float share) const {
        if (share == 1 || leaps_) return {};
        const Vector2 back = back_ * (1 - share), before = before_.alongX, now = place_.alongX;
        const bool keepsShape = before == now && before_.alongY == place_.alongY;
        const bool turnsAbout = before.x * now.x + before.y * now.y <= 0;  // half-way it would be a line
        if (keepsShape || turnsAbout || place_.Determinant() == 0) return {{1, 0}, {0, 1}, back};
        const Affine seen{Lerp(before, now, share), Lerp(before_.alongY, place_.alongY, share),
                          place_.origin + back};
        return seen * place_.Inverse();
    }

private:
    Affine before_, place_;
    Vector2 back_;  // to the frame before
    bool isNew_ = true, isHidden_ = false, leaps_ = false;
};
