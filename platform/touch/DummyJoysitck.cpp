/*
 * Moves the stick's picture on the layout page and keeps its place in canvas units. Frame turns
 * the finger's place into canvas units, and SetAnchoredPosition limits it, stores it and moves the
 * object to match.
 */
#include "platform/touch/DummyJoysitck.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/widget/Button.h"

DESCRIBE(DummyJoysitck, Component, FIELDS(), METHODS())

static constexpr float CANVAS_SCALE = SCREEN_HEIGHT / 1080.f;  // screen pixels

Vector2 DummyJoysitck::ToUnits(Vector2 onCanvas) { return onCanvas * CANVAS_SCALE / PIXELS_PER_UNIT; }

// All of it lies on the picture, and below the settings.
Vector2 DummyJoysitck::OnPicture(Vector2 onCanvas) {
    // The stick's middle stays 165 from the left, right and lower edges: (0, 900) becomes (165,
    // 575).
    constexpr float FROM_EDGE = 165, HIGHEST = 575, WIDTH = SCREEN_WIDTH / CANVAS_SCALE;
    return {std::clamp(onCanvas.x, FROM_EDGE, WIDTH - FROM_EDGE), std::clamp(onCanvas.y, FROM_EDGE, HIGHEST)};
}

void DummyJoysitck::SetAnchoredPosition(Vector2 position) {
    position = OnPicture(position);
    anchoredPosition_ = position;
    Camera* camera = Camera::For(Host());
    // The place is stored already, so without a camera only the picture stays behind.
    if (!camera) return;
    Vector2 screen = position * CANVAS_SCALE;
    // Canvas heights count upwards and screen heights downwards, hence the flip here and its
    // reverse in Frame.
    SetPosition({camera->ToWorld({screen.x, SCREEN_HEIGHT - screen.y}), Position().z});
}

void DummyJoysitck::Frame() {
    const Button& button = *Get<Button>();
    const Camera* camera = Camera::For(Host());
    if (!camera || !button.IsPressed()) return;
    const Vector2 finger = camera->ToScreen(Host().Place() * button.TouchPoint());
    SetAnchoredPosition(Vector2{finger.x, SCREEN_HEIGHT - finger.y} / CANVAS_SCALE);
}
