// Keeps a part of a cutscene at its place on the stage's screen, wherever in the stage the cutscene stands.
#pragma once

#include "engine/object/Component.h"

class OnScreen : public Component {
public:
    Vector2 place;  // from the middle

    void Enabled() override { SetPosition(place); }
    DESCRIBED
};
