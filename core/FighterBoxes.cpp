/*
 * Gives the box-placing steps empty bodies; FindPoint answers false and leaves place as the caller
 * passed it.
 */
#include "core/FighterBoxes.h"

#include "core/NormalPlayerController.h"

void FighterBoxes::AdjustCollidersAndPivos() {}
void FighterBoxes::ForceAdjustPivos() {}
void FighterBoxes::ForceAdjustCaptured() {}
bool FighterBoxes::FindPoint(const char*, Vector2&) const { return false; }
