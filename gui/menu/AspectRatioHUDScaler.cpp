#include "gui/menu/AspectRatioHUDScaler.h"

#include <cmath>

#include "engine/object/Read.h"
#include "engine/widget/CameraAnchor.h"

DESCRIBE(AspectRatioHUDScaler, Component,
         FIELDS(m_referenceRatio, gameplayScene, m_limitRatioGameplay, m_ratioThreshold), METHODS())

void AspectRatioHUDScaler::Created() {
    m_lastRatio = m_referenceRatio.x / m_referenceRatio.y;
    AfterFrame();
}

void AspectRatioHUDScaler::AfterFrame() {
    const Camera* camera = Camera::For(Host());
    if (!camera) return;
    const Rect picture = camera->ScreenRect();
    FitTo({picture.right - picture.left, picture.top - picture.bottom});
}

void AspectRatioHUDScaler::FitTo(Vector2 picture) {
    constexpr float SAME_SHAPE = 0.001f;
    constexpr float INSET = 25;  // units, at the limit; it grows quickly below that
    const float ratio = picture.x / picture.y;
    if (ratio <= 1 || std::abs(ratio - m_lastRatio) < SAME_SHAPE) return;
    m_lastRatio = ratio;
    if (!gameplayScene) {
        const float scale = ratio * m_referenceRatio.y / m_referenceRatio.x;
        return Host().SetLocalScale({scale, scale});
    }
    auto* anchor = Get<CameraAnchor>();
    if (!anchor) return;
    const float inset = INSET * std::pow(m_limitRatioGameplay / ratio, 5.f);
    const bool isNarrow = ratio <= m_limitRatioGameplay + m_ratioThreshold;
    anchor->offset = isNarrow ? Vector2{anchor->offset.x, anchor->IsUpper() ? -inset : inset} : Vector2{};
}
