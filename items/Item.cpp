#include "items/Item.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"

DESCRIBE(Item, DynamicObject, FIELDS(enum_type), METHODS())
DESCRIBE(ItemResources, Item, FIELDS(f_life, f_special, i_points), METHODS())
DESCRIBE(ItemNewStage, Item, FIELDS(), METHODS())

void Item::SetPlayerOwner(NormalPlayerController* owner) { controller_myOwner = owner; }
bool Item::GetItemIsOwner() const { return true; }
void Item::RPCSendDestroy() { World::Destroy(Host()); }
