/*
 * Describes the two grab fields and gives the grab steps empty bodies, so starting, breaking or
 * resetting a hold changes no state here.
 */
#include "core/FighterGrabs.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE_RECORD(FighterGrabs, info_grabInfo, i_capturedPlayerLayerBonus)

void FighterGrabs::GrabPlayer(PlayerController*, bool) {}
void FighterGrabs::CapturedByPlayer(PlayerController*) {}
void FighterGrabs::BreakGrab(bool, bool) {}
void FighterGrabs::CapturedMovimentationXY() {}
void FighterGrabs::GrabProcessor() {}
void FighterGrabs::Reset() {}
