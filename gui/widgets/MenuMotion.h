// How things on a screen come in and idle. Both add to where the object stands, so others may move it too.
#pragma once

#include "engine/object/Component.h"

// Each time its object is shown, it swings into place.
class SlideIn : public Component {
public:
    Vector2 from;         // units away
    float fromScale = 1;  // other than 1: the object's scale is this one's
    float delay = 0, seconds = 0.25f;

    void Enabled() override;
    void Frame() override;
    void Disabled() override { Show(1); }
    DESCRIBED

private:
    void Show(float share);

    Vector2 offset_;
    float time_ = 0;
};

class Sway : public Component {
public:
    Vector2 reach;      // units to either side
    float tilt = 0;     // degrees; other than 0: the object's rotation is this one's
    float stretch = 0;  // share of its height; other than 0: the object's scale is this one's
    float seconds = 3;  // there and back
    float phase = 0;    // share of that which has passed at the start

    void Frame() override;
    DESCRIBED

private:
    Vector2 offset_;
    float time_ = 0;
};
