/*
 * Describes a player or common enemy and defines its life cycle, frame steps and stage lookups.
 * The steps have empty bodies, so a frame passes without a change of state, and the three stage
 * lookups return null. Movement, attacks, hits and grabs are separate records held as fields of
 * the controller.
 */
#include "core/NormalPlayerController.h"

#include "core/PlayerAnimation.h"
#include "core/PlayerInput.h"
#include "core/SpecialContent.h"
#include "engine/object/Read.h"
#include "items/ItemWeapon.h"
#include "stage/GameSession.h"
#include "stage/StageController.h"
#include "stage/StageReferences.h"

// The last four fields are whole records: movement, hits and grabs list their own fields in their
// own files, so a new setting of theirs is added there and not here. METHODS is empty because the
// remote calls are described by FighterCalls.
DESCRIBE(NormalPlayerController, PlayerController,
         FIELDS(i_characterID, info_anchors, info_animations, go_waiting, sprAnim_anim, f_fidgetTime,
                movement, attacks, hits, grabs),
         METHODS())

void NormalPlayerController::ResetPlayer(Vector2, float, bool, float, bool) {}
void NormalPlayerController::ResetToIdle() {}
void NormalPlayerController::FullReset() {}
void NormalPlayerController::UpdateState() {}
void NormalPlayerController::ShowHeadIcon(PLAYER_HEAD_ICON, bool) {}
void NormalPlayerController::ShowMyPlayerIcon() {}
void NormalPlayerController::ShowWaitingBox2(bool) {}
void NormalPlayerController::AddPlayerInGlobalList() {}
void NormalPlayerController::RemovePlayerInGlobalList() {}
// Null here and in the two lookups below; a caller that follows the pointer must check it first.
StageController* NormalPlayerController::GetStageController() { return nullptr; }
StageReferences* NormalPlayerController::GetStageReferences() { return nullptr; }
GameSession* NormalPlayerController::GetGameSession() { return nullptr; }
void NormalPlayerController::Created() {}
void NormalPlayerController::Enabled() {}
void NormalPlayerController::AfterFrame() {}
void NormalPlayerController::Disabled() {}
void NormalPlayerController::LifeProcessor() {}
void NormalPlayerController::AnimationProcessor() {}
void NormalPlayerController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {}
void NormalPlayerController::TakeStage() {}
void NormalPlayerController::ForceOnlineDeath() {}
void NormalPlayerController::ChooseHeadIcon() {}
void NormalPlayerController::FollowEventFlag() {}
void NormalPlayerController::CountActionDown() {}
void NormalPlayerController::EndFrame() {}
void NormalPlayerController::AttackCompleted() {}
void NormalPlayerController::StateClipCompleted() {}
