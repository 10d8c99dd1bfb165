/*
 * Describes a level object and its view to the engine. The object's own calls change nothing, and
 * TryPlayAnimation refuses any name.
 */
#include "core/DynamicLevelObject.h"

#include "core/AnimatedSpriteObject.h"
#include "engine/object/Read.h"
#include "stage/GameSession.h"

DESCRIBE(DynamicLevelObject, DynamicObject, FIELDS(), METHODS(Interact))
DESCRIBE(DynamicLevelObjectView, Component, FIELDS(ObjetoDinamico), METHODS())

void DynamicLevelObject::SetAnimatedSprite(AnimatedSpriteObject*) {}
bool DynamicLevelObject::TryPlayAnimation(const std::string&) { return false; }
// The answer is false whatever the session is doing, since nothing is asked here.
bool DynamicLevelObject::CheckPause() { return false; }
void DynamicLevelObject::GetGameSession() {}
void DynamicLevelObject::ChangeVisibility(bool) {}
void DynamicLevelObject::AfterFrame() {}
void DynamicLevelObjectView::Created() {}
