#include "core/Wall.h"

#include "engine/object/Read.h"

DESCRIBE(AABBObjectBehaviour, Component, FIELDS(collider_area), METHODS())
DESCRIBE(GenericAABB, AABBObjectBehaviour, FIELDS(), METHODS())
DESCRIBE(Wall, AABBObjectBehaviour, FIELDS(staticWall), METHODS())

void GenericAABB::Frame() {}
void Wall::Started() {}
void Wall::Frame() {}
