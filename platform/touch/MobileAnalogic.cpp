/*
 * Draws a floating stick from the pointer and times the touch. Frame puts base_ where the pointer
 * goes down, then calls Follow while it is held in the lower left quarter and LetGo otherwise. The
 * two circles show the lean from base_, while analogicStick follows the pointer itself, but only
 * over boxes of analogicLayer. GetStickMagnitude reads how far that object is from its local
 * origin.
 */
#include "platform/touch/MobileAnalogic.h"

#include <algorithm>

#include "engine/contact/TriggerBox.h"
#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"

DESCRIBE(MobileAnalogic, Component, FIELDS(analogicLayer, analogicStick, innerCircle, outerCircle), METHODS())

static constexpr float REACH = 7, TRAILS_FROM = 6, TRAIL_SPEED = 5;

Vector3 CanvasPositioningExtensions::ScreenToCanvasPosition(const Camera& canvas, Vector2 screenPoint) {
    Rect view = canvas.ScreenRect();
    // The middle of the screen gives (0, 0) and the upper left corner gives minus half the width
    // and plus half the height.
    return {(screenPoint.x / SCREEN_WIDTH - 0.5f) * view.Width(),
            (0.5f - screenPoint.y / SCREEN_HEIGHT) * view.Height(), 0};
}

static void Place(SceneObject& object, Vector2 place) {
    object.SetLocalPosition({place, object.LocalPosition().z});
}

float MobileAnalogic::GetStickMagnitude() const { return Vector2(analogicStick->LocalPosition()).Length(); }

void MobileAnalogic::Started() {
    // LetGo puts the circles back here, so the places must be taken before Follow moves them.
    innerRest_ = innerCircle->LocalPosition();
    outerRest_ = outerCircle->LocalPosition();
}

void MobileAnalogic::Frame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    // isDragging_ is still that of the last frame here, so a stick that was let go or cancelled
    // returns to its origin before Follow may move it again.
    if (!isDragging_) Place(*analogicStick, {});
    Vector2 pointer = Input::Pointer();
    bool isInQuarter = pointer.x < SCREEN_WIDTH / 2.f && pointer.y > SCREEN_HEIGHT / 2.f;
    if (Input::PointerWentDown() && isInQuarter)
        base_ = CanvasPositioningExtensions::ScreenToCanvasPosition(*camera, pointer);
    if (Input::PointerIsHeld() && isInQuarter)
        Follow(*camera);
    else
        LetGo();
}

void MobileAnalogic::Follow(const Camera& camera) {
    Vector2 lean = CanvasPositioningExtensions::ScreenToCanvasPosition(camera, Input::Pointer());
    lean -= base_;
    float length = lean.Length();
    if (length > REACH) lean = lean * (REACH / length);
    // The test uses the length before the cut, but the step uses the cut lean. A finger 10 away
    // has its lean cut to 7, and with a delta of 0.02 the base moves by 7 * 5 * 0.02 = 0.7.
    if (length > TRAILS_FROM) base_ += lean * (TRAIL_SPEED * Clock::Delta());
    Place(*outerCircle, base_);
    Place(*innerCircle, base_ + lean);
    touchTime_ += Clock::Delta();

    Vector2 point = camera.ToWorld(Input::Pointer());
    // Off the layer the stick keeps its last place, and isDragging_ stays as it is, so a drag
    // already begun isn't reset.
    if (!IsOverLayer(point)) return;
    analogicStick->SetPosition({point, analogicStick->Position().z});
    isDragging_ = true;
}

void MobileAnalogic::LetGo() {
    Place(*outerCircle, outerRest_);
    Place(*innerCircle, innerRest_);
    isDragging_ = false;
    touchTime_ = 0;
}

bool MobileAnalogic::IsOverLayer(Vector2 point) const {
    auto boxes = World::FindAll<TriggerBox>();
    return std::any_of(boxes.begin(), boxes.end(), [&](const TriggerBox* box) {
        return box->Host().Layer() == analogicLayer && box->InWorld().bounds.Contains(point);
    });
}
