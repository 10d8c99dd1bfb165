/*
 * Draws what a camera sees as a quad in the scenery. Created gives that camera a render target,
 * and Draw shows it within Bounds while the camera runs. The visibility control switches an object
 * on or off, depending on whether the screen overlaps the picture.
 */
#include "events/props/Television.h"

#include "engine/object/Read.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(CameraPicture, Renderer, FIELDS(camera, size), METHODS())
DESCRIBE(ControlTVRenderTextureVisibility, Component, FIELDS(m_renderTextureObject, m_tvObject), METHODS())

void CameraPicture::Created() {
    constexpr float FINER = 2 * PIXELS_PER_UNIT;  // drawn large and shown small, it doesn't flicker
    if (camera) camera->target = std::make_shared<RenderTarget>(int(size.x * FINER), int(size.y * FINER));
}

Rect CameraPicture::Bounds() const {
    const Vector2 centre = Position(), half = size / 2;
    return {centre.x - half.x, centre.y - half.y, centre.x + half.x, centre.y + half.y};
}

void CameraPicture::Draw(QuadList& quads) const {
    if (!camera || !camera->IsRunning()) return;
    const Texture& picture = camera->target->Picture();
    quads.Add({&picture, nullptr, Blend::Opaque, /*smooth=*/true}, {}, Bounds(),
              {0, 0, float(picture.Width()), float(picture.Height())}, {});
}

void ControlTVRenderTextureVisibility::Frame() {
    const StageReferences* picture = StageReferences::Main();
    if (!picture || !m_tvObject || !m_renderTextureObject) return;
    const Rect tv = m_tvObject->Bounds();
    // Only x counts, and touching is enough: with a picture from 100 to 500, a screen from 500 to
    // 560 is still on.
    m_renderTextureObject->SetActive(tv.left <= picture->maximumPosition.x &&
                                     tv.right >= picture->minimumPosition.x);
}
