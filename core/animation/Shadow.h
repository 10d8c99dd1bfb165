// The shadow of whatever moves, on the floor below it; smaller the higher it is.
#pragma once

#include "core/object/DynamicObject.h"
#include "engine/sprite/Sprite.h"

class ShrinkingShadow : public Component {
public:
    Ref<Sprite> spr_shadow;
    int i_steps = 12;
    float f_maxDistance = 90;  // the height from which on it is smallest
    float f_minSize = 0.2f, f_maxSize = 1;

    DESCRIBED

protected:
    void Shrink(float height);
    static constexpr int BENEATH_EVERYTHING = -1000;
};

class Shadow : public ShrinkingShadow {
public:
    Ref<DynamicObject> dy_object;
    bool b_changeOrderOnStart = true;  // beneath everything
    Vector2 v2_displacement;           // ahead and up
    bool b_shouldUpdate = false;       // its size changes at all

    void UpdateShadow();
    void Hide();
    void ShowAgain();

    void Enabled() override;
    DESCRIBED
};
