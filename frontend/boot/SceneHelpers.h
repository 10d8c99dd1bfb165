// Small components that the screens place in their scenes.
#pragma once

#include "engine/sprite/Sprite.h"
#include "localization/LocalizedTextMesh.h"

// After a change of language.
class RefreshLocalizedStrings : public Component {
public:
    std::vector<Ref<LocalizedTextMesh>> list;  // none: all labels of the scene, the hidden ones too

    void ForceRefresh();
    DESCRIBED
};

// Gives two sprites one colour. A StateAnimator moves it by way of a sprite on the same object.
class TiledSpriteColorAnimator : public Component {
public:
    Color AnimatedColor;
    Ref<Sprite> ColorToSync, ColorToSyncA;

    void AfterFrame() override;
    DESCRIBED
};

// Makes the particles beside it faster or slower.
class _trovalis_SceneParticleScale : public Component {
public:
    float scaleParticle = 1;

    void Started() override;
    DESCRIBED
};
