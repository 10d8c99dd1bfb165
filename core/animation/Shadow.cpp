#include "core/animation/Shadow.h"

#include "engine/object/Read.h"

DESCRIBE(ShrinkingShadow, Component, FIELDS(spr_shadow, i_steps, f_maxDistance, f_minSize, f_maxSize),
         METHODS())
DESCRIBE(Shadow, ShrinkingShadow, FIELDS(dy_object, b_changeOrderOnStart, v2_displacement, b_shouldUpdate),
         METHODS())

void ShrinkingShadow::Shrink(float height) {
    float size = f_maxSize;
    if (i_steps > 0 && f_maxDistance > 0) {
        float steps = float(i_steps);
        float passed = std::ceil(std::min(f_maxDistance, height) / (f_maxDistance / steps));
        size = f_minSize + std::abs(f_maxSize - f_minSize) / steps * (steps - passed);
    }
    size = std::clamp(size, std::min(f_minSize, f_maxSize), f_maxSize);
    spr_shadow->Host().SetLocalScale({size, size});
}

void Shadow::Enabled() {
    if (b_changeOrderOnStart && spr_shadow) spr_shadow->order = BENEATH_EVERYTHING;
}

void Shadow::UpdateShadow() {
    if (!dy_object || !spr_shadow) return;
    Vector2 ground = dy_object->v2_groundReference;
    if (b_shouldUpdate) Shrink(Distance(ground, dy_object->GetTransformPosition()));
    float ahead = dy_object->b_right ? v2_displacement.x : -v2_displacement.x;
    SetPosition({ground.x + ahead, ground.y + v2_displacement.y, 0});
}

void Shadow::Hide() {
    if (spr_shadow) spr_shadow->visible = false;
}

void Shadow::ShowAgain() {
    if (spr_shadow) spr_shadow->visible = true;
}
