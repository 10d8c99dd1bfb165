/*
 * Keeps a rectangle and moves points into or out of it. The test for being inside rests on
 * GetPointInsideObject, which clamps a point to the rectangle. EjectPoint picks the nearest open
 * side; EjectPointWithValidArea first works out which sides leave room in the valid area, then has
 * EjectPoint do the rest.
 */
#include "core/walk/AABBObject.h"

#include <limits>

#include "engine/contact/TriggerBox.h"

void AABBObject::SetArea(Vector2 lowerLeft, Vector2 upperRight) {
    v2_lastLowerLeftPoint = v2_lowerLeftPoint;
    v2_lastUpperRightPoint = v2_upperRightPoint;
    v2_lowerLeftPoint = lowerLeft;
    v2_upperRightPoint = upperRight;
}

void AABBObject::SetArea(const TriggerBox& area) {
    Vector2 centre = Vector2(area.Position()) + area.centre;
    SetArea(centre - area.size / 2, centre + area.size / 2);
}

void AABBObject::LimitArea(Vector2 lowerLeftLimit, Vector2 upperRightLimit) {
    v2_lowerLeftPoint = {std::max(v2_lowerLeftPoint.x, lowerLeftLimit.x),
                         std::max(v2_lowerLeftPoint.y, lowerLeftLimit.y)};
    v2_upperRightPoint = {std::min(v2_upperRightPoint.x, upperRightLimit.x),
                          std::min(v2_upperRightPoint.y, upperRightLimit.y)};
}

// Clamping gives back the same point only if it was inside already.
bool AABBObject::CheckPointInsideObject(Vector2 point) const { return GetPointInsideObject(point) == point; }

Vector2 AABBObject::GetPointInsideObject(Vector2 point) const {
    return {std::max(v2_lowerLeftPoint.x, std::min(point.x, v2_upperRightPoint.x)),
            std::max(v2_lowerLeftPoint.y, std::min(point.y, v2_upperRightPoint.y))};
}

Vector2 AABBObject::EjectPoint(Vector2 point, Sides open) const {
    if (!CheckPointInsideObject(point)) return point;
    struct Way {
        bool open;
        float distance;
        Vector2 end;
    };
    // From (0, 0) to (10, 4), the point (9, 2) is 1 from the right side and lands on (10.1, 2);
    // (5, 2) is 2 from both the upper and the lower side and lands on (5, 4.1), since up stands
    // first.
    const Way ways[] = {
        {open.up, v2_upperRightPoint.y - point.y, {point.x, v2_upperRightPoint.y + C_f_collisionMargin}},
        {open.down, point.y - v2_lowerLeftPoint.y, {point.x, v2_lowerLeftPoint.y - C_f_collisionMargin}},
        {open.right, v2_upperRightPoint.x - point.x, {v2_upperRightPoint.x + C_f_collisionMargin, point.y}},
        {open.left, point.x - v2_lowerLeftPoint.x, {v2_lowerLeftPoint.x - C_f_collisionMargin, point.y}},
    };
    // Up is also the answer when no side is open; EjectPointWithValidArea rules that case out
    // beforehand.
    const Way* nearest = &ways[0];
    float least = std::numeric_limits<float>::infinity();
    for (const Way& way : ways) {
        if (!way.open || way.distance >= least) continue;
        nearest = &way;
        least = way.distance;
    }
    return nearest->end;
}

Vector2 AABBObject::EjectPointWithValidArea(Vector2 point, const AABBObject& validArea) const {
    if (!CheckPointInsideObject(point)) return point;
    const Vector2 low = validArea.v2_lowerLeftPoint, high = validArea.v2_upperRightPoint;
    // Open means that the landing point, margin included, is still within the limits: a wall up to
    // 5 in an area up to 5 is closed above, for 5.1 would be outside.
    const Sides open{v2_upperRightPoint.y + C_f_collisionMargin <= high.y,
                     v2_lowerLeftPoint.y - C_f_collisionMargin >= low.y,
                     v2_upperRightPoint.x + C_f_collisionMargin <= high.x,
                     v2_lowerLeftPoint.x - C_f_collisionMargin >= low.x};
    if (!open.up && !open.down && !open.right && !open.left) return point;
    AABBObject reachable = *this;
    // Cutting doesn't move an open side; it lets the point be brought into the valid area first.
    reachable.LimitArea(low, high);
    return reachable.EjectPoint(reachable.GetPointInsideObject(point), open);
}
