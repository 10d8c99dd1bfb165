/*
 * Describes a projectile to the engine with its attack, animator, colliders and shadow. The calls
 * on it leave its state as it was, whether they tell of a hit, a turn or its end.
 */
#include "core/EnergyBall.h"

#include "core/EnergyBallColliderInfo.h"
#include "engine/object/Read.h"
#include "engine/sprite/SpriteAnimator.h"

DESCRIBE(EnergyBall, DynamicObject,
         FIELDS(attackInfo_myAttackInfo, sprAnim_animator, list_colliders, shadow_shadow), METHODS())

void EnergyBall::ConfirmHit(bool) {}
void EnergyBall::AdjustCollider() {}
void EnergyBall::ConfigureCollider(EnergyBallColliderInfo&, const SheetBox&) {}
void EnergyBall::EnableEnergyBall(bool) {}
void EnergyBall::DisableEnergyBall() {}
void EnergyBall::ForceSortingOrder(int) {}
void EnergyBall::ForceOrientation(bool) {}
void EnergyBall::DestroyPower() {}
