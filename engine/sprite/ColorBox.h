// A plain rectangle around its object: curtains, flashes, panels.
#pragma once

#include "engine/render/Renderer.h"

class ColorBox : public Renderer {
public:
    Vector2 size{SCREEN_SIZE};
    Color color;
    Blend blend = Blend::Normal;

    void Draw(QuadList& quads) const override;
    Rect Bounds() const override;
    DESCRIBED

private:
    static constexpr Vector2 SCREEN_SIZE{SCREEN_WIDTH / PIXELS_PER_UNIT, SCREEN_HEIGHT / PIXELS_PER_UNIT};
};
