// The scene "Gallery": pages of pictures with one cursor for all of them.
#pragma once

#include "engine/sprite/TextMesh.h"
#include "frontend/gallery/GalleryGrid.h"
#include "frontend/gallery/GalleryOverlayGUI.h"
#include "gui/menu/Question.h"

class MasterInput;

class GalleryController : public Component {
    DESCRIBED
};

// Keeps one page shown and one item highlighted at a time. The cursor is a cell of the current
// page and means nothing without m_containerIdx.
class GalleryGUI : public Component {
public:
    // Set in Created, so items can report to it once it exists.
    static inline Ref<GalleryGUI> Instance;

    // Content.
    Ref<GalleryController> m_controller;
    Ref<GalleryOverlayGUI> galleryOverlayGUI;
    Ref<SceneObject> exitPopupPanel;
    Ref<GUIButtonDispatcher> exitPopupConfirmBtn, exitPopupCancelBtn;
    Ref<SceneObject> m_mainContainer;  // above all pages
    Ref<TextMesh> m_itemNameLabel;
    Ref<SceneObject> leftButton, rightButton;
    // Content sets the page to begin with; afterwards it is the place of the current page in the
    // sorted list.
    int m_containerIdx = 0;

    // The cursor must stand on an item, since At gives null for an empty cell. Nearest and Step
    // see to that.
    GalleryItem& CurrentItem() const { return *Page().m_galleryGrid.At(cursor_); }

    void OnItemChosen(GalleryItem& item);
    void OnViewBtn() { OnItemChosen(CurrentItem()); }
    void OnLeftBtn() { TurnPage(-1); }
    void OnRightBtn() { TurnPage(1); }
    void OnBackBtn();
    void OnConfirmExitBtn();
    void OnCancelExitBtn();

    void Created() override { Instance = this; }
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    using Cell = GalleryGrid::Cell;

    // Only valid after Started has filled the list, and with at least one page in it.
    GalleryGridContainer& Page() const { return *m_containerList[size_t(m_containerIdx)]; }
    bool IsBrowsing() const;
    void Browse(MasterInput& input);
    void ChangeCurIdx(Cell by);
    void TurnPage(int by);
    // Goes by so many pages, held at the ends, and puts the cursor as near to the given cell as
    // the new page allows.
    void ChangeContainerIdx(int by, Cell cursor);
    void MoveCursor(Cell to);
    void ClosePopup();
    Routine Leave();

    // In order of their own m_containerIdx.
    std::vector<GalleryGridContainer*> m_containerList;
    Cell cursor_;
    // The item whose selector is on, kept so that it can be switched off even after the page has
    // changed.
    Ref<GalleryItem> highlighted_;
    Question question_;
};

void RegisterGallery();
