#include "core/PlayerColliderInfo.h"

#include "core/PlayerController.h"
#include "engine/object/Read.h"
#include "engine/sprite/SheetFile.h"

DESCRIBE(PlayerColliderInfo, Component, FIELDS(enum_colliderType), METHODS())

void PlayerColliderInfo::Created() {
    Host().SetLayer("Combat_Colliders");
    collider_boxCollider = Get<TriggerBox>();
    if (!collider_boxCollider) collider_boxCollider = &Host().Add<TriggerBox>();
}

void PlayerColliderInfo::ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor, bool orientation,
                                           bool firstOrientationIsRight) {
    SetColliderInUse();
    const float x = scaleFactor.x * definition.x;
    Host().SetLocalPosition({orientation ? x : -x, scaleFactor.y * definition.y});
    collider_boxCollider->size = {scaleFactor.x * definition.width, scaleFactor.y * definition.height};
    collider_boxCollider->angle =
        orientation == firstOrientationIsRight ? definition.angle : -definition.angle;
}

void PlayerColliderInfo::SetColliderInUse() {
    b_colliderInUse = true;
    Host().SetActive(true);
}

void PlayerColliderInfo::DisableCollider() {
    b_colliderInUse = false;
    collider_boxCollider->size = collider_boxCollider->centre = {};
}
