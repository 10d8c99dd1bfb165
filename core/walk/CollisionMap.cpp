/*
 * Keeps the registered walls and pushes a point out of those in its way, starting from the nearest
 * point in the valid area.
 */
#include "core/walk/CollisionMap.h"

#include "engine/object/World.h"

DESCRIBE(CollisionMap, Component, FIELDS(), METHODS())

void CollisionMap::Started() {
    for (Wall* wall : World::FindAll<Wall>(true)) RegisterArea(*wall);
}

void CollisionMap::RegisterArea(Wall& wall) {
    // The flag keeps a wall from being listed twice when both Started here and Wall::Frame come to
    // register it.
    if (!wall.b_register) list_walls.push_back(&wall);
    wall.Register();
}

void CollisionMap::RemoveArea(Wall& wall) { std::erase(list_walls, &wall); }

CollisionStruct CollisionMap::GetValidPoint(Vector2 point, const AABBObject& validArea) const {
    CollisionStruct collision{validArea.GetPointInsideObject(point), nullptr};
    for (const Ref<Wall>& wall : list_walls) {
        // Tested against the point as earlier walls have left it, not the one asked for.
        if (!wall || !wall->IsRunning() || !wall->aabb_myObject.CheckPointInsideObject(collision.v2_point))
            continue;
        collision.wall_lastWall = wall;
        collision.v2_point = wall->aabb_myObject.EjectPointWithValidArea(collision.v2_point, validArea);
    }
    return collision;
}
