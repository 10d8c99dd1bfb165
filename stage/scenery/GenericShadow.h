// The shadow of anything that hovers over a ground point.
#pragma once

#include "core/animation/Shadow.h"

class GenericShadow : public ShrinkingShadow {
public:
    Ref<SceneObject> go_shadowTarget, go_shadowBase;  // what casts it, and the point on the ground

    void Started() override;
    void Frame() override;
    DESCRIBED
};
