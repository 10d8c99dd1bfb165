#include "core/animation/FrameBox.h"

#include "engine/sprite/SheetFile.h"

DESCRIBE(FrameBox, Component, FIELDS(), METHODS())

void FrameBox::Created() {
    Host().SetLayer("Combat_Colliders");
    collider_boxCollider = Get<TriggerBox>();
    if (!collider_boxCollider) collider_boxCollider = &Host().Add<TriggerBox>();
}

void FrameBox::ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor, bool orientation,
                                 bool firstOrientationIsRight) {
    SetColliderInUse();
    const float x = scaleFactor.x * definition.x;
    Host().SetLocalPosition({orientation ? x : -x, scaleFactor.y * definition.y});
    collider_boxCollider->size = {scaleFactor.x * definition.width, scaleFactor.y * definition.height};
    collider_boxCollider->angle =
        orientation == firstOrientationIsRight ? definition.angle : -definition.angle;
}

void FrameBox::SetColliderInUse() {
    b_colliderInUse = true;
    Host().SetActive(true);
}

void FrameBox::DisableCollider() {
    b_colliderInUse = false;
    if (collider_boxCollider) collider_boxCollider->size = collider_boxCollider->centre = {};
}
