// While it is switched on, a camera's picture is that of an old handheld console.
#pragma once

#include "engine/render/Camera.h"

class HandheldScreen : public Component {
public:
    Ref<Camera> camera;
    Color tint;  // of what is white

    void Enabled() override;
    void Disabled() override;
    DESCRIBED

private:
    float colorfulness_ = 1;  // before
    Color grading_;
};
