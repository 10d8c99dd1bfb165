// A box or bin that breaks under blows, and the boxes by which items and containers are touched.
#pragma once

#include "core/AttackInfo.h"
#include "engine/contact/TriggerBox.h"
#include "items/Item.h"

class Sprite;

class ItemContainer : public Component {
public:
    bool CheckObjectInLane(Vector2 objectPosition, float min, float max) const;
    void ReceiveHit(Vector2 origin, TriggerBox* hitCollider, Sprite* spr, const AttackInfo* attack,
                    bool forceBreak, bool blockRpc);
    DESCRIBED
};

class ItemColliderInfo : public Component {
public:
    enum class COLLIDER_TYPE { BODY, HIT, CONTAINER };

    COLLIDER_TYPE enum_type = COLLIDER_TYPE::BODY;
    Ref<Item> item_myItem;
    Ref<ItemContainer> itemC_container;
    Ref<TriggerBox> collider_boxCollider;

    DESCRIBED
};
NAMED_VALUES(ItemColliderInfo::COLLIDER_TYPE, BODY, HIT, CONTAINER)
