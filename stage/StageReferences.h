// What a stage's camera shows, for all who must know the edges of the screen.
#pragma once

#include "engine/object/Component.h"

class StageReferences : public Component {
public:
    // Stay in the corners and the middle of the picture.
    Ref<SceneObject> anchor_lowerLeft, anchor_upperRight, anchor_middleCenter;

    // The picture, as it was when the last frame ended.
    Vector2 minimumPosition, maximumPosition;

    void Created() override { Frame(); }
    void Frame() override;
    DESCRIBED
};
