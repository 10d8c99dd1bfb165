// A rectangle on the floor plane, and how a point gets out of it. "Up" is deeper into the picture.
#pragma once

#include "engine/math/Vector.h"

class TriggerBox;

class AABBObject {
public:
    static constexpr float C_f_collisionMargin = 0.1f;  // how far outside an ejected point lands

    Vector2 v2_lowerLeftPoint, v2_upperRightPoint;
    Vector2 v2_lastLowerLeftPoint, v2_lastUpperRightPoint;  // before the last SetArea

    AABBObject() = default;
    AABBObject(Vector2 lowerLeft, Vector2 upperRight)
        : v2_lowerLeftPoint(lowerLeft), v2_upperRightPoint(upperRight) {}

    void SetArea(Vector2 lowerLeft, Vector2 upperRight);
    void SetArea(float left, float bottom, float right, float top) { SetArea({left, bottom}, {right, top}); }
    void SetArea(const TriggerBox& area);
    void LimitArea(Vector2 lowerLeftLimit, Vector2 upperRightLimit);

    Vector2 GetLowerRightPoint() const { return {v2_upperRightPoint.x, v2_lowerLeftPoint.y}; }
    Vector2 GetUpperLeftPoint() const { return {v2_lowerLeftPoint.x, v2_upperRightPoint.y}; }

    // The border belongs to the rectangle.
    bool CheckPointInsideObject(Vector2 point) const;
    Vector2 GetPointInsideObject(Vector2 point) const;

    // Out through the nearest side that is open; through the upper one where others are as near.
    struct Sides {
        bool up = true, down = true, right = true, left = true;
    };
    Vector2 EjectPoint(Vector2 point, Sides open) const;

    // Out of this wall to where one may stand. A wall that leaves no such place keeps the point.
    Vector2 EjectPointWithValidArea(Vector2 point, const AABBObject& validArea) const;
};
