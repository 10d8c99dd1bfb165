/*
 * Copies the box of a wall or area into its rectangle, and makes walls known to the stage's map.
 */
#include "core/walk/Wall.h"

#include "core/walk/CollisionMap.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"

DESCRIBE(AABBObjectBehaviour, Component, FIELDS(collider_area), METHODS())
DESCRIBE(GenericAABB, AABBObjectBehaviour, FIELDS(color_area), METHODS())
DESCRIBE(Wall, AABBObjectBehaviour, FIELDS(staticWall), METHODS(Disable))

void AABBObjectBehaviour::Created() {
    if (!collider_area) collider_area = Get<TriggerBox>();
}

void AABBObjectBehaviour::FollowBox() {
    if (collider_area) aabb_myObject.SetArea(*collider_area);
}

void Wall::Started() {
    FollowBox();
    FollowBox();  // it hasn't moved there
}

void Wall::Frame() {
    if (!staticWall) FollowBox();
    // Catches walls that come after the map has started: they look for a map frame by frame until
    // one has taken them.
    if (b_register) return;
    if (CollisionMap* map = World::FindFirst<CollisionMap>()) map->RegisterArea(*this);
}
