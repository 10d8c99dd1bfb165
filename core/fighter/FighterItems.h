// What lies at a fighter's feet and what it has in its hand.
#pragma once

#include <string>

#include "engine/math/Vector.h"
#include "engine/object/Ref.h"

class Item;
class ItemResources;
class ItemWeapon;
class NormalPlayerController;

class FighterItems {
public:
    Ref<Item> item_inBase;
    Ref<ItemWeapon> weapon_curretWeapon;
    bool b_authorizeCatchItem = false;  // it has taken something in this pick-up

    explicit FighterItems(NormalPlayerController& fighter) : fighter(fighter) {}

    void CatchItemProcessor();
    bool CanTake(const Item& item) const;
    bool ReachesFor(const Item& item) const;  // or for nothing of which this machine knows
    void CatchItem(Item* item, bool blockRpc);
    void DropItem();
    void ThrowItem();
    std::string GetCurrentItemBaseName()
        const;  // what the clips with this weapon begin with; "null" for none

    void Forget();
    void ForgetLostWeapon();

private:
    void Take(ItemWeapon& weapon);
    void Eat(const ItemResources& food);

    void Reach();

    NormalPlayerController& fighter;
    Ref<Item> reachedFor_;  // in this pick-up
};
