/*
 * Describes the component without fields; GetValidPoint answers a default CollisionStruct for any
 * point.
 */
#include "core/CollisionMap.h"

DESCRIBE(CollisionMap, Component, FIELDS(), METHODS())

void CollisionMap::RemoveArea(Wall&) {}
CollisionStruct CollisionMap::GetValidPoint(Vector2, const AABBObject&) { return {}; }
