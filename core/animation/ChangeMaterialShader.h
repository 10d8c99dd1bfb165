// Draws a sprite in another way, and from another sheet that is laid out like its own.
#pragma once

#include "engine/sprite/Sprite.h"

class ChangeMaterialShader : public Component {
public:
    std::shared_ptr<SpriteCollection> newTexture;
    Blend newShader = Blend::Normal;

    void ApplyPallete(std::shared_ptr<SpriteCollection> texture) { newTexture = std::move(texture); }

    void Started() override;
    void AfterFrame() override;
    DESCRIBED

private:
    Ref<Sprite> sprite;
};
