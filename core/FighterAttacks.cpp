/*
 * Describes a fighter's attack content and answers for his attacks. The calls leave chain, block
 * and levels as they were.
 */
#include "core/FighterAttacks.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE_RECORD(FighterAttacks, info_attacks, f_timeToClearHitCounts)

void FighterAttacks::AttackProcessor() {}
void FighterAttacks::ActionProcessor() {}
// The caller gets the same answer as when another action holds the fighter.
bool FighterAttacks::MakeAction(const ActionStruct&, bool, bool) { return false; }
void FighterAttacks::AnimationEventTriggered(SpriteAnimator&, const SheetClip&, int) {}
void FighterAttacks::StopCurrentAction() {}
void FighterAttacks::CancelAttack() {}
void FighterAttacks::MakeBlock() {}
void FighterAttacks::CancelBlock() {}
void FighterAttacks::ComboLevelUp(int, int) {}
void FighterAttacks::BlitzPunchLevelUp(int) {}
void FighterAttacks::BlitzKickLevelUp(int) {}
// A null pointer, in a combo or out of it; i_blitzPunchLevel isn't read, so a level of 3 gives the
// same as 0.
FighterAttacks::Attack FighterAttacks::GetCurrentBlitzPunchAttackInfo(bool) { return {}; }
FighterAttacks::Attack FighterAttacks::GetCurrentBlitzKickAttackInfo(bool) { return {}; }
void FighterAttacks::ForgetChain() {}
void FighterAttacks::Reset() {}
