// What a stage's camera shows, for all who must know the edges of the screen.
#pragma once

#include "engine/render/Camera.h"

class StageReferences : public Component {
public:
    static StageReferences* Main();  // of the stage's camera, also while a zoom has switched that off

    // Content.
    Ref<Camera> camera_stageCamera;  // whose `colorfulness` is the stage's: 1 its own look, 0 black and white
    Ref<SceneObject> go_gbEffect;    // makes the picture that of an old handheld console; mostly hidden
    // In the corners and the middle of the picture; they move with the camera.
    Ref<SceneObject> anchor_lowerLeft, anchor_upperRight, anchor_middleCenter;

    // The picture, as it was when the last frame ended.
    Vector2 minimumPosition, maximumPosition;

    bool HasAnchors() const { return anchor_lowerLeft && anchor_upperRight && anchor_middleCenter; }

    bool Shows(float x, float halfWidth) const {  // any of it, now
        return anchor_lowerLeft->Position().x < x + halfWidth &&
               x - halfWidth < anchor_upperRight->Position().x;
    }

    void Created() override { Frame(); }
    void Frame() override;
    DESCRIBED
};
