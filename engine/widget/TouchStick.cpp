/*
 * Each frame turns the touches into a list of fingers, raises each finger's hold from None to
 * Rests to Leans, and lets one finger with the strongest hold set the deflection. With no such
 * finger the stick goes back to rest. The list keeps the order of landing, on which the choice of
 * the newest finger depends.
 */
#include "engine/widget/TouchStick.h"

#include <algorithm>
#include <ranges>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/render/Camera.h"
#include "engine/widget/Button.h"

DESCRIBE(TouchStick, Component, FIELDS(mode, area, rest, range, deadZone, followFrom, reach, base, handle),
         METHODS())

void TouchStick::Hide(bool hide) {
    hidden_ = hide;
    if (base) base->SetActive(!hide);
}

void TouchStick::Disabled() {
    fingers_.clear();
    LetGo();
}

void TouchStick::LetGo() {
    deflection_ = {};
    magnitude_ = touchTime_ = 0;
    Show(rest, {});
}

void TouchStick::Show(Vector2 middle, Vector2 lean) {
    if (base) base->SetLocalPosition({middle, base->LocalPosition().z});
    if (handle) handle->SetLocalPosition({lean, handle->LocalPosition().z});
}

void TouchStick::Frame() {
    HearTouches();
    for (Finger& finger : fingers_) {
        if (finger.hold == Hold::None && IsOnStick(finger)) {
            finger.hold = Hold::Rests;
            // From here on a fixed stick measures the lean from its own rest, not from where the
            // finger landed.
            if (mode == Mode::Fixed) finger.middle = rest;
        }
        if (finger.hold == Hold::Rests && DeflectionOf(finger.place - finger.middle) != Vector2{})
            finger.hold = Hold::Leans;
    }
    auto newestFirst = fingers_ | std::views::reverse;
    // Of equals max_element returns the first, and the view runs newest first: of two leaning
    // fingers the later one wins, while one that merely rests loses to one that leans.
    const auto finger = std::ranges::max_element(newestFirst, {}, &Finger::hold);
    if (finger == newestFirst.end() || finger->hold == Hold::None) return LetGo();
    touchTime_ += Clock::RealDelta();
    Lean(*finger);
}

void TouchStick::HearTouches() {
    const Camera* camera = Camera::For(Host());
    if (!camera) return fingers_.clear();
    for (const Input::Touch& touch : Input::Touches()) {
        const Vector2 place = Host().Place().Undo(camera->ToWorld(touch.position));
        if (touch.phase == Input::Touch::Phase::Began && area.Contains(place) && !Button::At(touch))
            fingers_.push_back({touch.id, touch.isBeside, place, place});
        const auto finger = std::ranges::find(fingers_, touch.id, &Finger::id);
        if (finger == fingers_.end()) continue;
        finger->place = place;
        if (touch.phase == Input::Touch::Phase::Ended) fingers_.erase(finger);
    }
}

// Beside the picture, where palms rest, a finger has to move before it counts.
bool TouchStick::IsOnStick(const Finger& finger) const {
    const float restingPalm = range / 2;
    if (finger.isBeside && Distance(finger.place, finger.middle) < restingPalm) return false;
    return mode == Mode::Dynamic || Distance(finger.place, rest) <= reach;
}

Vector2 TouchStick::DeflectionOf(Vector2 lean) const {
    // With range 20 and deadZone 0.25, a lean of 4 gives 0.2 and so 0, while a lean of 5 gives
    // 0.25 and counts. Nothing is rescaled, so the value jumps at the edge.
    auto along = [&](float length) { return std::abs(length / range) < deadZone ? 0 : length / range; };
    return {along(lean.x), along(lean.y)};
}

void TouchStick::Lean(Finger& finger) {
    Vector2 lean = finger.place - finger.middle;
    // With followFrom 30, a lean of 40 to the right is 10 beyond: the middle moves 10 to the right
    // and the lean is 30 again. It is then cut to the range, so that the handle stays within it.
    if (float beyond = lean.Length() - followFrom; mode == Mode::Dynamic && beyond > 0) {
        finger.middle += lean / lean.Length() * beyond;
        lean = finger.place - finger.middle;
    }
    magnitude_ = std::min(lean.Length() / range, 1.f);
    if (magnitude_ == 1) lean = lean / lean.Length() * range;
    deflection_ = DeflectionOf(lean);
    Show(finger.middle, lean);
}
