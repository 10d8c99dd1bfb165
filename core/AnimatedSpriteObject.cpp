/*
 * Describes three fields to the engine. The playback calls leave the animation alone, and
 * TryPlayAnimation answers false for any name.
 */
#include "core/AnimatedSpriteObject.h"

#include "engine/object/Read.h"

DESCRIBE(AnimatedSpriteObject, Component, FIELDS(Owner, SetOwner, CheckGamePaused), METHODS())

void AnimatedSpriteObject::PauseAnimation() {}
void AnimatedSpriteObject::ResumeAnimation() {}
bool AnimatedSpriteObject::TryPlayAnimation(const std::string&) { return false; }
void AnimatedSpriteObject::Created() {}
