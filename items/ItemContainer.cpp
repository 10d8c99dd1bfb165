#include "items/ItemContainer.h"

#include "engine/object/Read.h"

DESCRIBE(ItemContainer, Component, FIELDS(), METHODS())
DESCRIBE(ItemColliderInfo, Component, FIELDS(enum_type, item_myItem, itemC_container, collider_boxCollider),
         METHODS())

bool ItemContainer::CheckObjectInLane(Vector2 objectPosition, float min, float max) const {
    float difference = objectPosition.y - Position().y;
    return min < difference && difference < max;
}

void ItemContainer::ReceiveHit(Vector2, TriggerBox*, Sprite*, const AttackInfo*, bool, bool) {}
