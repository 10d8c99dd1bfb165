/*
 * Gives the steps of a special empty bodies, with fixed answers for its content and ids.
 */
#include "core/FighterSpecials.h"

#include "core/NormalPlayerController.h"
#include "core/SpecialContent.h"

void FighterSpecials::SpecialScreen() {}
void FighterSpecials::RequestSpecial(bool, int) {}
void FighterSpecials::ForceSpecial(bool, int) {}
void FighterSpecials::SpecialStart() {}
void FighterSpecials::SpecialEnd() {}
void FighterSpecials::FinishFakeSpecial() {}
void FighterSpecials::AddSpecial(float) {}
// Null for every fighter, so test it before use.
SpecialContent* FighterSpecials::GetSpecialContent() { return nullptr; }
// An id is a list position, so 0 means the first entry, not "none".
int FighterSpecials::GetSpecial1ID() { return 0; }
int FighterSpecials::GetSpecial2ID() { return 0; }
void FighterSpecials::CacheAnimations() {}
