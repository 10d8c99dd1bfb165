// The sprite and clips of a level object.
#pragma once

#include "core/object/DynamicLevelObject.h"
#include "engine/sprite/SpriteAnimator.h"

class AnimatedSpriteObject : public Component {
public:
    Ref<DynamicLevelObject> Owner;
    bool SetOwner = true;         // becomes its owner's sprite
    bool CheckGamePaused = true;  // pauses with its owner

    Ref<Sprite> sprite;
    Ref<SpriteAnimator> animation;

    void PauseAnimation();
    void ResumeAnimation();
    bool TryPlayAnimation(const std::string& animationName);

    void Created() override;
    DESCRIBED
};
