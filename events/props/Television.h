// A screen in the scenery that shows what another camera sees.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

// Its object belongs on a layer that its own camera doesn't see.
class CameraPicture : public Renderer {
public:
    Ref<Camera> camera;
    Vector2 size;  // units, around its place

    void Draw(QuadList& quads) const override;
    Rect Bounds() const override;
    void Created() override;
    DESCRIBED
};

// That camera only works while the screen is in the picture.
class ControlTVRenderTextureVisibility : public Component {
public:
    Ref<SceneObject> m_renderTextureObject;
    Ref<Renderer> m_tvObject;

    void Frame() override;
    DESCRIBED
};
