// A layer of the scenery that goes along with the camera for a share of its way, and so passes by more slowly
// or faster than the street.
#pragma once

#include "engine/render/Camera.h"

class StageReferences;

class ParallaxLayer : public Component {
public:
    static constexpr int ORDER = 920;  // when the camera stands where it will be drawn

    // Content.
    float speedX = 0, speedY = 0;  // 1: stays with the camera, 0: with the street
    bool moveInOppositeDirection = false;
    bool AlwaysActive = false;  // otherwise it rests until it comes into the picture
    bool m_floorToIntPositions = false;
    bool m_applySmoothing = false;
    float m_smoothFactor = 100;  // a second
    float m_waitBeforeStart = 0;

    void Started() override;
    void AfterFrame() override;
    DESCRIBED

private:
    Vector2 CameraPosition() const;
    Rect MeasureBounds() const;
    bool HasComeIntoView() const;
    void Move(Vector2 way);

    Ref<Camera> camera_;
    Ref<StageReferences> m_stageRefs;
    Vector2 previousCameraPosition;
    Vector2 hidden_;  // how far its exact place is from the whole units where it is shown
    Rect bounds;
    bool isActive = false;
};
