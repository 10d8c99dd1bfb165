/*
 * Describes what fighters of every kind share, such as limits, boxes, sparks and energy balls, and
 * defines the common operations. Those that return nothing have empty bodies, and the queries give
 * fixed answers: null, false, 0 or an empty value. NormalPlayerController builds on this class and
 * adds its own description.
 */
#include "core/PlayerController.h"

#include "core/EnergyBall.h"
#include "core/PlayerAnimation.h"
#include "core/PlayerColliderInfo.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"

// Names DynamicObject as the base and lists the fields common to all fighters; sounds is a record
// described in its own file.
DESCRIBE(PlayerController, DynamicObject,
         FIELDS(f_maxLife, f_maxStun, f_maxSpecial, b_isEnemy, i_deahtPoints, b_initialOrientationIsRight,
                list_colliders, list_hitSparks, list_energyBalls, go_grabPivo, go_capturedPivo,
                collectionData_playerSprites, str_grabPositionSpriteNameInCollection,
                str_capturedPositionSpriteNameInCollection, sounds, i_maxActionsCache),
         METHODS())

PlayerController::PlayerController() {}
PlayerController::~PlayerController() {}
void PlayerController::Created() {}
void PlayerController::SetStageController(StageController*) {}
StageController* PlayerController::GetStageController() { return nullptr; }
std::optional<bool> PlayerController::ReceiveHitOnBox(PlayerColliderInfo&, PlayerColliderInfo&,
                                                      PlayerController&, const Attack&, Vector3, bool) {
    // An empty optional is not the same as false: it holds no answer, so the caller must check for
    // a value before reading the bool.
    return {};
}
Sprite* PlayerController::GetStrikingSprite() const { return nullptr; }
// False for every fighter, so a caller that acts only for the owner does nothing.
bool PlayerController::GetPlayerIsOwner() const { return false; }
void PlayerController::SetCapturedState(CAPTURED_STATE, bool) {}
bool PlayerController::CheckObjectInLane(Vector2, float, float, bool) const { return false; }
void PlayerController::RegisterShakeCam() {}
void PlayerController::AddPoints(int) {}
void PlayerController::AddGeneratedAction(const ActionStruct&) {}
void PlayerController::AddActionForExecution(const ActionStruct&) {}
Vector2 PlayerController::GetPointOfContact(const TriggerBox*, const TriggerBox*) { return {}; }
// This overload returns a point, here a default Vector2; the one below is given the point and
// returns nothing.
Vector2 PlayerController::ShowHitSpark(TriggerBox*, TriggerBox*, Sprite*) { return {}; }
void PlayerController::ShowHitSpark(Vector2, Sprite*) {}
void PlayerController::ShowHitSparkFake(Vector2, PlayerController*) {}
void PlayerController::HideHitSpark(SpriteAnimator&) {}
EnergyBall* PlayerController::GetEnergyBall(int) const { return nullptr; }
int PlayerController::GetIdFromEnergyBall(const EnergyBall*) const { return 0; }
void PlayerController::TakeEnergyBall(EnergyBall*) {}
int PlayerController::SparkOrder(Sprite*) const { return 0; }
