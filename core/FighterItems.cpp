/*
 * Gives the item steps empty bodies; GetCurrentItemBaseName returns an empty string, whatever the
 * fighter holds.
 */
#include "core/FighterItems.h"

#include "core/NormalPlayerController.h"

void FighterItems::CatchItemProcessor() {}
void FighterItems::CatchItem(Item*, bool) {}
void FighterItems::DropItem() {}
void FighterItems::ThrowItem() {}
std::string FighterItems::GetCurrentItemBaseName() const { return {}; }
void FighterItems::ForgetLostWeapon() {}
