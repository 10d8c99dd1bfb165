/*
 * Puts the shadow at the target's x and the base's height each frame, and hands the full distance
 * between the two to Shrink.
 */
#include "stage/scenery/GenericShadow.h"

#include "engine/object/Read.h"

DESCRIBE(GenericShadow, ShrinkingShadow, FIELDS(go_shadowTarget, go_shadowBase), METHODS())

void GenericShadow::Started() {
    if (spr_shadow) spr_shadow->order = BENEATH_EVERYTHING;
}

void GenericShadow::Frame() {
    if (!go_shadowTarget || !go_shadowBase || !spr_shadow) return;
    Vector3 target = go_shadowTarget->Position(), base = go_shadowBase->Position();
    Vector3 apart = target - base;
    Shrink(std::hypot(apart.x, apart.y, apart.z));
    spr_shadow->Host().SetPosition({target.x, base.y, 0});
}
