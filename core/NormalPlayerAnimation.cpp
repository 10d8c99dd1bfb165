/*
 * Describes f_blinkTime and overrides UpdateAnimation with an empty body.
 */
#include "core/NormalPlayerAnimation.h"

#include "core/NormalPlayerController.h"

DESCRIBE(NormalPlayerAnimation, PlayerAnimation, FIELDS(f_blinkTime), METHODS())

void NormalPlayerAnimation::UpdateAnimation() {}
