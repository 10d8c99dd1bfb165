// Keeps its object at a corner, an edge or the middle of what a camera shows.
#pragma once

#include "engine/object/Component.h"
#include "engine/render/Camera.h"

class CameraAnchor : public Component {
public:
    static constexpr int ORDER = 1000;  // when the cameras have moved

    enum class Point {
        LowerLeft,
        LowerCentre,
        LowerRight,
        MiddleLeft,
        MiddleCentre,
        MiddleRight,
        UpperLeft,
        UpperCentre,
        UpperRight,
    };
    Point point = Point::MiddleCentre;
    Vector2 offset;
    Ref<Camera> camera;  // none: the one that sees the object

    bool IsUpper() const { return point >= Point::UpperLeft; }
    Camera* CurrentCamera() const { return camera ? camera.Get() : Camera::For(Host()); }

    void Enabled() override { AfterFrame(); }
    void AfterFrame() override;
    DESCRIBED
};
NAMED_VALUES(CameraAnchor::Point, LowerLeft, LowerCentre, LowerRight, MiddleLeft, MiddleCentre, MiddleRight,
             UpperLeft, UpperCentre, UpperRight)
