// A picture of the gallery in full size. It zooms in and out, and nothing can be pressed meanwhile.
#pragma once

#include "engine/sprite/Sprite.h"

class GalleryItem;

class GalleryOverlayGUI : public Component {
public:
    // Content.
    Ref<SceneObject> m_overlay, m_imageContainerTransform;
    Ref<Sprite> m_openedImage;
    Ref<SceneObject> mobileLayout;  // the screen's buttons for fingers, hidden meanwhile

    bool IsOpen() const { return m_overlay->IsActiveSelf(); }
    void OpenItemStart(const GalleryItem& item);
    void CloseItemStart() { StartRoutine(Close()); }
    void LoadImage(const GalleryItem& item);
    DESCRIBED

private:
    Routine Open();
    Routine Close();
    Routine Zoom(float from, float to);
};
