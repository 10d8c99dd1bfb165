// A stick without a place: it appears under a finger in the lower left quarter of the screen, and its base
// trails behind when the finger goes further.
#pragma once

#include "engine/object/Component.h"

class Camera;

namespace CanvasPositioningExtensions {
// From the middle of what the camera shows, in its units. Screen pixels count from the upper left.
Vector3 ScreenToCanvasPosition(const Camera& canvas, Vector2 screenPoint);
}  // namespace CanvasPositioningExtensions

class MobileAnalogic : public Component {
public:
    // Content.
    std::string analogicLayer;  // of the boxes over which the stick follows
    Ref<SceneObject> analogicStick;
    Ref<SceneObject> innerCircle, outerCircle;  // below the middle of the screen

    float GetStickMagnitude() const;
    float GetTimeTouchingOnScreen() const { return touchTime_; }
    void CancelDrag() { isDragging_ = false; }

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void Follow(const Camera& camera);
    void LetGo();
    bool IsOverLayer(Vector2 point) const;

    Vector2 innerRest_, outerRest_;
    Vector2 base_;  // of the stick, on the canvas
    bool isDragging_ = false;
    float touchTime_ = 0;
};
