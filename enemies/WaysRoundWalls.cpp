// How an enemy gets round a wall that stands between it and its target.
#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"

struct Enemy::Side {
    Vector2 direction;
    Ref<Wall> wall;       // that is in the way there
    bool isOpen = false;  // one can go there
};

Enemy::Side Enemy::Probe(Vector2 direction, const std::vector<Ref<SceneObject>>& probes,
                         const AABBObject& walkArea) const {
    Side side{direction, nullptr};
    for (const Ref<SceneObject>& probe : probes) {
        if (!probe) continue;
        const Vector2 place = probe->Position();
        side.wall = playerController_controller->movement.CheckValidPoint(place).wall_lastWall;
        side.isOpen = !side.wall && walkArea.CheckPointInsideObject(place) && !IsAtEdge(direction.x);
        if (side.wall) break;
    }
    return side;
}

bool Enemy::IsAtWall(float way) const {
    const AABBObject walkArea = playerController_controller->movement.GenerateWalkArea();
    return bool(Probe({way, 0}, way > 0 ? list_rightRefs : list_leftRefs, walkArea).wall);
}

// 1 beyond the rectangle, -1 before it, 0 level with it.
static float SideOf(float value, float least, float most) {
    return value > most ? 1.f : value < least ? -1.f : 0.f;
}
static Vector2 SidesOf(const AABBObject& wall, Vector2 point) {
    return {SideOf(point.x, wall.v2_lowerLeftPoint.x, wall.v2_upperRightPoint.x),
            SideOf(point.y, wall.v2_lowerLeftPoint.y, wall.v2_upperRightPoint.y)};
}

Vector2 Enemy::GetDirections(const AABBObject& wall, Vector2 target) const {
    const Vector2 own = SidesOf(wall, playerController_controller->v2_groundReference);
    const Vector2 its = SidesOf(wall, target);
    if (own.x != 0)
        return its.x == -own.x ? Vector2{its.x, 0} : its.x == own.x ? Vector2{} : Vector2{0, its.y};
    if (own.y != 0)
        return its.y == -own.y ? Vector2{0, its.y} : its.y == own.y ? Vector2{} : Vector2{its.x, 0};
    return {};
}

// Along the wall: on as before if that is open, otherwise the other way.
static float Slide(float before, bool plusIsOpen, bool minusIsOpen) {
    if (before < 0) return minusIsOpen ? -1 : 1;
    if (plusIsOpen) return 1;
    return before > 0 || minusIsOpen ? -1 : 0;
}

Vector2 Enemy::CheckObjects(const AABBObject& walkArea, Vector2 direction, Vector2 target) {
    const Side up = Probe({0, 1}, list_upRefs, walkArea), down = Probe({0, -1}, list_downRefs, walkArea);
    const Side right = Probe({1, 0}, list_rightRefs, walkArea),
               left = Probe({-1, 0}, list_leftRefs, walkArea);
    b_locked = false;
    for (const Side* blocked : {&right, &left, &up, &down}) {
        if (!blocked->wall) continue;
        const Vector2 way = GetDirections(blocked->wall->aabb_myObject, target);
        if (way == Vector2{}) continue;

        const bool acrossStreet = way.y != 0;
        const float before = acrossStreet ? direction.x : direction.y;
        const float blockedAlong = acrossStreet ? blocked->direction.x : blocked->direction.y;
        const float slide = blockedAlong != 0           ? blockedAlong
                            : blocked->direction != way ? before
                                                        : Slide(before, (acrossStreet ? right : up).isOpen,
                                                                (acrossStreet ? left : down).isOpen);
        b_locked = true;
        v2_lastForcedDirection = acrossStreet ? Vector2{slide, way.y} : Vector2{way.x, slide};
        return v2_lastForcedDirection;
    }
    return direction;
}
