/*
 * Describes the projectile's box as a PlayerColliderInfo; a contact changes neither box.
 */
#include "core/EnergyBallColliderInfo.h"

#include "core/EnergyBall.h"

DESCRIBE(EnergyBallColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

void EnergyBallColliderInfo::ContactBegan(TriggerBox&, TriggerBox&) {}
