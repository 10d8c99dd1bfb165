#include "core/PlayerColliderInfo.h"

#include "core/PlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(PlayerColliderInfo, Component, FIELDS(enum_colliderType), METHODS())

void PlayerColliderInfo::Created() {}
void PlayerColliderInfo::ConfigureCollider(const SheetBox&, Vector2, bool, bool) {}
void PlayerColliderInfo::SetColliderInUse() {}
void PlayerColliderInfo::DisableCollider() {}
