/*
 * Describes a kind of EnergyBall with clip names, a destroy type and a time. Creation, frames,
 * hits and clip events leave it unchanged.
 */
#include "core/EnergyBallFixedDestroy.h"

#include "engine/object/Read.h"

DESCRIBE(EnergyBallFixedDestroy, EnergyBall,
         FIELDS(str_initialAnimation, str_finishAnimation, str_missAnimation, str_hitAnimation,
                enum_destroyType, f_timeToDestroy, b_dontPauseObject),
         METHODS())

void EnergyBallFixedDestroy::Created() {}
void EnergyBallFixedDestroy::AfterFrame() {}
// EnergyBall::ConfirmHit isn't called from here, so what is added to that one won't happen through
// this one. The same holds for enabling and disabling.
void EnergyBallFixedDestroy::ConfirmHit(bool) {}
void EnergyBallFixedDestroy::AnimationCompleted(SpriteAnimator&, const SheetClip&) {}
void EnergyBallFixedDestroy::AnimationEventTriggered(SpriteAnimator&, const SheetClip&, int) {}
void EnergyBallFixedDestroy::Setup(PlayerController*, Sprite*, bool) {}
void EnergyBallFixedDestroy::EnableEnergyBall(bool) {}
void EnergyBallFixedDestroy::DisableEnergyBall() {}
void EnergyBallFixedDestroy::MovimentationProcessor() {}
