// The shards of a bottle: fly off where it has hit, and are gone when they come down.
#pragma once

#include "items/FallingObject.h"

class SpriteAnimator;

class BottleBrokenGlass : public FallingObject {
public:
    // Content.
    Ref<SpriteAnimator> sprAnim_animation;
    std::string str_brokenAnim;

    void Scatter(Vector2 place, Vector2 groundPosition, int sortingOrder);

    void MovimentationProcessor() override;
    void CheckContent(Reading& reading) const override;
    void AfterFrame() override;
    DESCRIBED
};
