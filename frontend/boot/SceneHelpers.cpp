/*
 * Refreshes labels after a change of language, copies an animated colour to two sprites and scales
 * the speed of particles.
 */
#include "frontend/boot/SceneHelpers.h"

#include "engine/animation/ParticleSystem.h"
#include "engine/object/World.h"

DESCRIBE(RefreshLocalizedStrings, Component, FIELDS(list), METHODS(ForceRefresh))
DESCRIBE(TiledSpriteColorAnimator, Component, FIELDS(AnimatedColor, ColorToSync, ColorToSyncA), METHODS())
DESCRIBE(_trovalis_SceneParticleScale, Component, FIELDS(scaleParticle), METHODS())

void RefreshLocalizedStrings::ForceRefresh() {
    for (const Ref<LocalizedTextMesh>& label : list)
        if (label) label->RefreshString();
    // A list with entries limits the refresh to them, even if all are null.
    if (!list.empty()) return;
    for (LocalizedTextMesh* label : World::FindAll<LocalizedTextMesh>(/*alsoInactive=*/true))
        label->RefreshString();
}

void TiledSpriteColorAnimator::AfterFrame() {
    // Read after the frame's updates; without a sprite here the field's own colour is passed on.
    if (const Sprite* animated = Get<Sprite>()) AnimatedColor = animated->color;
    if (ColorToSync) ColorToSync->color = AnimatedColor;
    if (ColorToSyncA) ColorToSyncA->color = AnimatedColor;
}

void _trovalis_SceneParticleScale::Started() {
    // Multiplies once at the start: speed 2 with scale 1.5 gives 3.
    if (ParticleSystem* particles = Get<ParticleSystem>())
        particles->speed = particles->speed * scaleParticle;
}
