/*
 * Overrides the box's life cycle and contact handlers with empty bodies, so a contact that begins
 * or ends here sets off nothing further.
 */
#include "core/NormalPlayerColliderInfo.h"

#include "core/NormalPlayerController.h"

DESCRIBE(NormalPlayerColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

void NormalPlayerColliderInfo::Enabled() {}
void NormalPlayerColliderInfo::Disabled() {}
void NormalPlayerColliderInfo::ConfigureCollider(const SheetBox&, Vector2, bool, bool) {}
void NormalPlayerColliderInfo::DisableCollider() {}
void NormalPlayerColliderInfo::ContactBegan(TriggerBox&, TriggerBox&) {}
void NormalPlayerColliderInfo::ContactEnded(TriggerBox&, TriggerBox&) {}
