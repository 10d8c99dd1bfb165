#include "frontend/gallery/GalleryOverlayGUI.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "frontend/gallery/GalleryGrid.h"
#include "gui/menu/GUIState.h"

DESCRIBE(GalleryOverlayGUI, Component,
         FIELDS(m_overlay, m_imageContainerTransform, m_openedImage, mobileLayout), METHODS())

static constexpr float ANIMATION_MIN_SCALE = 0.01f, ANIMATION_TIME = 0.2f;

void GalleryOverlayGUI::OpenItemStart(const GalleryItem& item) {
    LoadImage(item);
    StartRoutine(Open());
}

void GalleryOverlayGUI::LoadImage(const GalleryItem& item) {
    m_openedImage->collection = SpriteCollection::Load(item.m_textureToLoadResourcesPath);
    m_openedImage->SetFrame(0);
    SpriteCollection::ReleaseUnused();
}

Routine GalleryOverlayGUI::Open() {
    GUIState::SetAllInputBlocked(true, *this);
    mobileLayout->SetActive(false);
    co_await WaitSeconds{0.2f};
    m_overlay->SetActive(true);
    co_await Zoom(ANIMATION_MIN_SCALE, 1);
    GUIState::SetAllInputBlocked(false, *this);
}

Routine GalleryOverlayGUI::Close() {
    GUIState::SetAllInputBlocked(true, *this);
    co_await Zoom(1, ANIMATION_MIN_SCALE);
    m_overlay->SetActive(false);
    mobileLayout->SetActive(true);
    GUIState::SetAllInputBlocked(false, *this);
}

Routine GalleryOverlayGUI::Zoom(float from, float to) {
    for (float scale = from; scale != to;) {
        m_imageContainerTransform->SetLocalScale({scale, scale});
        co_await NextFrame{};
        scale = MoveTowards(scale, to, std::abs(to - from) * Clock::Delta() / ANIMATION_TIME);
    }
    m_imageContainerTransform->SetLocalScale({to, to});
}
