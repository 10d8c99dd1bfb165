// Fits a menu or a stage's bars to a picture of another shape than the one they were laid out for.
#pragma once

#include "engine/object/Component.h"

class AspectRatioHUDScaler : public Component {
public:
    // Content.
    Vector2 m_referenceRatio{16, 9};
    bool gameplayScene = false;  // moves its object's CameraAnchor inwards; otherwise it scales the object
    float m_limitRatioGameplay = 1.5f, m_ratioThreshold = 0.01f;

    void FitTo(Vector2 picture);

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    float m_lastRatio = 0;
};
