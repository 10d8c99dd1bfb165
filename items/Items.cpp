/*
 * Hands the item components to the engine's type registry in one call; a new item class has to
 * join this list.
 */
#include "items/Items.h"

#include "items/BottleBrokenGlass.h"
#include "items/ItemContainer.h"
#include "items/ItemContainer_Versus.h"
#include "items/ItemNewStage.h"
#include "items/ItemResources.h"
#include "items/ItemWeapon.h"

void RegisterItems() {
    RegisterTypes<BottleBrokenGlass, ItemColliderInfo, ItemContainer, ItemContainer_Versus, ItemNewStage,
                  ItemResources, ItemWeapon>();
}
