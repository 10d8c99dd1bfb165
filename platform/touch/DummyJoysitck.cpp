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
    if (!Get<Button>()->IsPressed()) return;
    Vector2 pointer = Input::Pointer();
    SetAnchoredPosition(Vector2{pointer.x, SCREEN_HEIGHT - pointer.y} / CANVAS_SCALE);
}
