#include "engine/widget/TouchStick.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/widget/Button.h"

DESCRIBE(TouchStick, Component, FIELDS(mode, rest, range, deadZone, followFrom, base, handle), METHODS())

void TouchStick::Hide(bool hide) {
    hidden_ = hide;
    if (base) base->SetActive(!hide);
}

void TouchStick::LetGo() {
    held_ = false;
    deflection_ = {};
    magnitude_ = touchTime_ = 0;
    middle_ = rest;
    Show({});
}

void TouchStick::Show(Vector2 lean) {
    if (base) base->SetLocalPosition({middle_, base->LocalPosition().z});
    if (handle) handle->SetLocalPosition({lean, handle->LocalPosition().z});
}

void TouchStick::Frame() {
    const Button* button = Get<Button>();
    if (!button || !button->IsPressed()) return LetGo();
    Vector2 finger = button->TouchPoint();
    if (!held_) {
        held_ = true;
        middle_ = mode == Mode::Dynamic ? finger : rest;
        meant_ = Distance(finger, middle_) <= followFrom;
    }
    if (!meant_) return;
    touchTime_ += Clock::RealDelta();

    Vector2 lean = finger - middle_;
    if (float beyond = lean.Length() - followFrom; mode == Mode::Dynamic && beyond > 0) {
        middle_ += lean / lean.Length() * beyond;
        lean = finger - middle_;
    }
    magnitude_ = std::min(lean.Length() / range, 1.f);
    if (magnitude_ == 1) lean = lean / lean.Length() * range;
    auto along = [&](float length) { return std::abs(length / range) < deadZone ? 0 : length / range; };
    deflection_ = {along(lean.x), along(lean.y)};
    Show(lean);
}
