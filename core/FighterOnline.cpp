/*
 * Defines the online side of a fighter with empty steps and default answers.
 * GetNetworkEventManager returns null, so callers must test the pointer before using it.
 */
#include "core/FighterOnline.h"

#include "core/NormalPlayerController.h"

// Returned by value, so the caller owns its copy.
NormalPlayerVO FighterOnline::GeneratePlayerVO() const { return {}; }
void FighterOnline::FillFromPlayerVO(const NormalPlayerVO&) {}
void FighterOnline::SetMoveTarget(float, float, float) {}
void FighterOnline::DisableMoveTarget() {}
void FighterOnline::OnlineFakeInput() {}
void FighterOnline::ForceOnlinePositions() {}
void FighterOnline::ResetOwnerPositions() {}
void FighterOnline::ChangeOwnerReset() {}
NetworkEventManager* FighterOnline::GetNetworkEventManager() { return nullptr; }
void FighterOnline::Reset() {}
