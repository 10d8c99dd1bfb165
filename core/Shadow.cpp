/*
 * Describes the shadow's sprite, distance and size settings, and gives updating, hiding and
 * showing it again empty bodies.
 */
#include "core/Shadow.h"

#include "engine/object/Read.h"

DESCRIBE(Shadow, Component,
         FIELDS(dy_object, spr_shadow, b_changeOrderOnStart, i_steps, f_maxDistance, f_minSize, f_maxSize,
                v2_displacement, b_shouldUpdate),
         METHODS())

void Shadow::UpdateShadow() {}
void Shadow::Hide() {}
void Shadow::ShowAgain() {}
void Shadow::Enabled() {}
