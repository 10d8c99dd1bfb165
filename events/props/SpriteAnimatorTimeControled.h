// A sprite animator whose clips run at the rate that a script wants: wheels, passing floors.
#pragma once

#include "engine/sprite/SpriteAnimator.h"

class SpriteAnimatorTimeControled : public SpriteAnimator {
public:
    float FPS = 0;  // of the clip that plays from the start

    // A clip that plays already only changes its rate. 0: the clip's own.
    void Play(const std::string& name, float newFps);

    void Created() override;
    DESCRIBED
};
