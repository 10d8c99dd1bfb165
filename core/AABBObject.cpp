/*
 * Answers for a shape that has no area. Setting or limiting the area changes nothing, and no point
 * or other shape counts as inside.
 */
#include "core/AABBObject.h"

#include "engine/contact/TriggerBox.h"

void AABBObject::SetArea(Vector2, Vector2) {}
void AABBObject::SetArea(const TriggerBox&) {}
void AABBObject::LimitArea(Vector2, Vector2) {}
bool AABBObject::CheckPointInsideObject(Vector2) const { return false; }
bool AABBObject::CheckAABBObjectInsideObject(const AABBObject&) const { return false; }
Vector2 AABBObject::GetPointInsideObject(Vector2) const { return {}; }
// The point passed in isn't handed back: for (5, 3) the caller gets a default Vector2.
Vector2 AABBObject::EjectPoint(Vector2, Sides) const { return {}; }
Vector2 AABBObject::EjectPointWithValidArea(Vector2, const AABBObject&) const { return {}; }
Vector2 AABBObject::EjectFromCommonPart(Vector2, const AABBObject&, bool) const { return {}; }
AABBObject::Sides AABBObject::SidesOutside(const AABBObject&) const { return {}; }
