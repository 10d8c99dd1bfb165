#include "gui/widgets/MenuMotion.h"

#include <numbers>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"

DESCRIBE(SlideIn, Component, FIELDS(from, fromScale, delay, seconds), METHODS())
DESCRIBE(Sway, Component, FIELDS(reach, tilt, stretch, seconds, phase), METHODS())

static void Shift(SceneObject& object, Vector2& offset, Vector2 wanted) {
    object.SetLocalPosition(object.LocalPosition() + Vector3(wanted - offset));
    offset = wanted;
}

// From 0 to 1, a little beyond, and back.
static float Overshoot(float share) {
    constexpr float SWING = 1.2f;
    const float rest = share - 1;
    return 1 + rest * rest * ((SWING + 1) * rest + SWING);
}

void SlideIn::Enabled() {
    time_ = 0;
    Show(0);
}

void SlideIn::Frame() {
    if (time_ >= delay + seconds) return;
    time_ += Clock::RealDelta();
    Show(Overshoot(std::clamp((time_ - delay) / seconds, 0.f, 1.f)));
}

void SlideIn::Show(float share) {
    Shift(Host(), offset_, from * (1 - share));
    const float scale = fromScale + (1 - fromScale) * share;
    if (fromScale != 1) Host().SetLocalScale({scale, scale});
}

void Sway::Frame() {
    time_ += Clock::RealDelta();
    const float swing = std::sin((time_ / seconds + phase) * 2 * std::numbers::pi_v<float>);
    Shift(Host(), offset_, reach * swing);
    if (tilt != 0) Host().SetRotation(tilt * swing);
    if (stretch != 0) Host().SetLocalScale({1 - stretch * swing / 2, 1 + stretch * swing});
}
