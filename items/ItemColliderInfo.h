// A box by which an item or a container is touched. That of a flying weapon strikes.
#pragma once

#include "core/animation/FrameBox.h"

class AttackInfo;
class Item;
class ItemContainer;
class ItemWeapon;
class PlayerController;
class PlayerColliderInfo;

class ItemColliderInfo : public FrameBox {
public:
    // ::COLLIDER_TYPE is that of a fighter's box.
    enum class COLLIDER_TYPE { BODY, HIT, CONTAINER };

    COLLIDER_TYPE enum_type = COLLIDER_TYPE::BODY;
    Ref<Item> item_myItem;
    Ref<ItemContainer> itemC_container;

    // Its container, if an attack from that foot point breaks it. Nobody has to aim well for that.
    ItemContainer* ContainerInReach(Vector2 ground, const AttackInfo* attack) const;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED

private:
    void StrikeFighter(ItemWeapon& weapon, PlayerController& thrower, PlayerColliderInfo& its);
    void StrikeContainer(ItemWeapon& weapon, ItemColliderInfo& its);
    void ConfirmHit(ItemWeapon& weapon, const TriggerBox* struck);
};
NAMED_VALUES(ItemColliderInfo::COLLIDER_TYPE, BODY, HIT, CONTAINER)
