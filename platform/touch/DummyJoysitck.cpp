#include "platform/touch/DummyJoysitck.h"

#include "engine/render/Camera.h"
#include "engine/widget/Button.h"

DESCRIBE(DummyJoysitck, Component, FIELDS(), METHODS())

static constexpr float CANVAS_SCALE = SCREEN_HEIGHT / 1080.f;  // screen pixels

Vector2 DummyJoysitck::ToUnits(Vector2 onCanvas) { return onCanvas * CANVAS_SCALE / PIXELS_PER_UNIT; }

void DummyJoysitck::SetAnchoredPosition(Vector2 position) {
    anchoredPosition_ = position;
    Camera* camera = Camera::For(Host());
    if (!camera) return;
    Vector2 screen = position * CANVAS_SCALE;
    SetPosition({camera->ToWorld({screen.x, SCREEN_HEIGHT - screen.y}), Position().z});
}

void DummyJoysitck::Frame() {
    const Button& button = *Get<Button>();
    const Camera* camera = Camera::For(Host());
    if (!camera || !button.IsPressed()) return;
    const Vector2 finger = camera->ToScreen(Host().Place() * button.TouchPoint());
    SetAnchoredPosition(Vector2{finger.x, SCREEN_HEIGHT - finger.y} / CANVAS_SCALE);
}
