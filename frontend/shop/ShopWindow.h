// The window in which a side shows its move. The fighter stands far outside the screen; the camera beside
// this component follows it there, and shows of it what fits into the frame.
#pragma once

#include "engine/sprite/Sprite.h"

class ShopWindow : public Component {
public:
    // Content.
    Ref<SceneObject> stand;  // under the fighter's feet; the window is dark while that is hidden
    Ref<Sprite> frame;       // on the screen
    float border = 0;        // of the frame
    Vector2 feet;            // where the fighter rests, from the frame's middle
    Ref<Sprite> mat;         // tiled
    float matTile = 0;       // units

    void AfterFrame() override;
    DESCRIBED

private:
    void Follow();

    float x_ = 0;  // lags behind the fighter, so that a dash is seen
};
