/*
 * Describes the movement and jump settings and defines the movement steps. The steps that would
 * move the fighter have empty bodies, and the queries return fixed values that do not depend on
 * the position passed in. Forced movement has three starters, one for each way of ending it.
 */
#include "core/FighterMovement.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE_RECORD(FighterMovement, info_movimentation, info_jump)

void FighterMovement::MovimentationProcessor() {}
void FighterMovement::CameraProcessor() {}
void FighterMovement::SetForcedMovimentationWithGroundTouchTrigger(float, float, float, float, bool) {}
void FighterMovement::SetForcedMovimentationWithAnimationEndTrigger(float, float, float, float, bool) {}
// Takes one float more than the ground and animation starters.
void FighterMovement::SetForcedMovimentationWithTimeTrigger(float, float, float, float, bool, float) {}
void FighterMovement::StopForcedMovimentation() {}
void FighterMovement::StopForcedMovimentationValues() {}
void FighterMovement::StopForcedMovimentationAt(ForcedMovementEnd) {}
const AABBObject& FighterMovement::GenerateWalkArea() {
    // Static because the method returns a reference: a local object would be gone by the time the
    // caller read it. All fighters share this one.
    static AABBObject none;
    return none;
}
// The result is a default Vector2, not the point passed in.
Vector2 FighterMovement::CalculateValidPoint(Vector2) { return {}; }
CollisionStruct FighterMovement::CheckValidPoint(Vector2) { return {}; }
void FighterMovement::Reset() {}
void FighterMovement::NormalMovimentationX() {}
void FighterMovement::NormalMovimentationY() {}
void FighterMovement::GrabMovimentation() {}
void FighterMovement::ForcedMovimentationXY() {}
void FighterMovement::DeadMovimentation() {}
void FighterMovement::ApplyJumpRule() {}
void FighterMovement::AskForJump() {}
void FighterMovement::StartJump() {}
void FighterMovement::Place() {}
void FighterMovement::PlaceInAir() {}
void FighterMovement::PlaceOnGround() {}
void FighterMovement::Land() {}
float FighterMovement::KeepOnScreen(float) const { return 0; }
float FighterMovement::KeepInLane(float) const { return 0; }
void FighterMovement::StartForcedMovimentation(ForcedMovementEnd, float, float, float, float, bool) {}
