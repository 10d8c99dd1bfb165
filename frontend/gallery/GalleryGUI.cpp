/*
 * Runs the gallery: moves one cursor over pages of pictures, opens the chosen one in an overlay
 * and asks before leaving. Started sorts the pages and builds their grids, which must be done
 * before the cursor is first placed. After that, input goes to the question if it is shown and
 * otherwise to Browse, also while a picture is open. Every change of place ends in MoveCursor,
 * which keeps the highlight, the caption and the open picture in step.
 */
#include "frontend/gallery/GalleryGUI.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/MenuScreen.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/SceneNames.h"

DESCRIBE(GalleryController, Component, FIELDS(), METHODS())
DESCRIBE(GalleryGUI, Component,
         FIELDS(m_controller, galleryOverlayGUI, exitPopupPanel, exitPopupConfirmBtn, exitPopupCancelBtn,
                m_mainContainer, m_itemNameLabel, leftButton, rightButton, m_containerIdx),
         METHODS(OnViewBtn, OnLeftBtn, OnRightBtn, OnBackBtn, OnConfirmExitBtn, OnCancelExitBtn))

void RegisterGallery() {
    RegisterTypes<GalleryController, GalleryGridContainer, GalleryGUI, GalleryItem, GalleryOverlayGUI>();
}

void GalleryGUI::Started() {
    m_containerList = m_mainContainer->GetAllBelow<GalleryGridContainer>();
    // Pages are turned by their place in this list, so their numbers may have gaps; equal numbers
    // keep the order in which they were found.
    std::ranges::stable_sort(m_containerList, {}, &GalleryGridContainer::m_containerIdx);
    for (GalleryGridContainer* page : m_containerList) page->Initialize();
    // A step of 0 shows the page that content has chosen, as Initialize has just hidden them all.
    ChangeContainerIdx(0, cursor_);
    exitPopupPanel->SetActive(false);
}

void GalleryGUI::Frame() {
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    input.UpdatePressingInputs();
    if (GUIState::IsAllInputBlocked()) return;
    if (!exitPopupPanel->IsActiveSelf()) return Browse(input);
    if (GUIButtonDispatcher* answer = question_.ReadAnybody()) answer->SimulateClick();
}

// ---- Pictures

bool GalleryGUI::IsBrowsing() const {
    // Guards clicks on thumbnails and page buttons, which must not work beneath an open picture or
    // the question. Browse does without it, since the cursor may also move while a picture is
    // open.
    return !GUIState::IsAllInputBlocked() && !exitPopupPanel->IsActiveSelf() && !galleryOverlayGUI->IsOpen();
}

void GalleryGUI::Browse(MasterInput& input) {
    PlatformInput device;
    if (input.RightPressed(device)) return ChangeCurIdx({1, 0});
    if (input.LeftPressed(device)) return ChangeCurIdx({-1, 0});
    if (input.UpPressed(device)) return ChangeCurIdx({0, -1});
    if (input.DownPressed(device)) return ChangeCurIdx({0, 1});
    if (input.GUIActionPress(device)) return galleryOverlayGUI->IsOpen() ? OnBackBtn() : OnViewBtn();
    if (input.GUIBackPress(device)) OnBackBtn();
}

void GalleryGUI::ChangeCurIdx(Cell by) {
    using Wrap = GalleryGrid::WrapType;
    MenuSound::Move();
    const GalleryGridContainer& page = Page();
    // With a picture open, a page that would lead sideways to the next one goes on in reading
    // order instead, so the viewer stays among its pictures.
    const bool staysOnPage = page.m_wrapX == Wrap::SWITCH_CONTAINER && galleryOverlayGUI->IsOpen();
    const Cell to =
        page.m_galleryGrid.Step(cursor_, by, staysOnPage ? Wrap::BREAK : page.m_wrapX, page.m_wrapY);
    // Beyond any real column: Nearest brings it back to the last one. Going left into a page of 4
    // columns therefore lands on column 3, or on the nearest item to the left of it.
    constexpr int LAST_COLUMN = 100000;
    if (page.m_galleryGrid.IsBeside(to))
        ChangeContainerIdx(by.x, {by.x < 0 ? LAST_COLUMN : 0, to.y});
    else if (to != cursor_)
        MoveCursor(to);
}

void GalleryGUI::TurnPage(int by) {
    if (!IsBrowsing()) return;
    MenuSound::Move();
    ChangeContainerIdx(by, cursor_);
}

void GalleryGUI::ChangeContainerIdx(int by, Cell cursor) {
    // Held at both ends: with three pages, a step of 1 from page 2 stays on 2, and the page isn't
    // hidden and shown again for nothing.
    const int last = int(m_containerList.size()) - 1, next = std::clamp(m_containerIdx + by, 0, last);
    if (next != m_containerIdx) Page().Show(false);
    m_containerIdx = next;
    Page().Show(true);
    // The new page may have fewer rows or columns, so the old cell is only a wish.
    MoveCursor(Page().m_galleryGrid.Nearest(cursor));
    leftButton->SetActive(m_containerIdx > 0);
    rightButton->SetActive(m_containerIdx < last);
}

void GalleryGUI::MoveCursor(Cell to) {
    // Nothing is highlighted yet when the first page opens.
    if (highlighted_) highlighted_->ShowSelector(false);
    // Must be set before CurrentItem is called, which looks up the item at the cursor.
    cursor_ = to;
    highlighted_ = &CurrentItem();
    highlighted_->ShowSelector(true);
    m_itemNameLabel->text = Page().Caption(*highlighted_);
    if (galleryOverlayGUI->IsOpen()) galleryOverlayGUI->LoadImage(*highlighted_);
}

void GalleryGUI::OnItemChosen(GalleryItem& item) {
    if (!IsBrowsing()) return;
    MenuSound::Select();
    // Brings the cursor along when an item was clicked; for OnViewBtn it is there already.
    MoveCursor(Page().m_galleryGrid.Nearest({item.m_columnIdx, item.m_rowIdx}));
    galleryOverlayGUI->OpenItemStart(item);
}

// ---- The way out

void GalleryGUI::OnBackBtn() {
    // Each press undoes one layer: first the open picture, then the question. Only when neither is
    // there does it ask about leaving.
    if (GUIState::IsAllInputBlocked()) return;
    MenuSound::Move();
    if (galleryOverlayGUI->IsOpen()) return galleryOverlayGUI->CloseItemStart();
    if (exitPopupPanel->IsActiveSelf()) return ClosePopup();
    exitPopupPanel->SetActive(true);
    question_.Ask(/*harmless=*/*exitPopupCancelBtn, *exitPopupConfirmBtn);
    question_.Choose(*exitPopupConfirmBtn);  // nothing is lost
}

void GalleryGUI::OnCancelExitBtn() {
    if (!GUIState::IsAllInputBlocked()) ClosePopup();
}

void GalleryGUI::ClosePopup() {
    MenuSound::Select();
    exitPopupPanel->SetActive(false);
}

void GalleryGUI::OnConfirmExitBtn() {
    if (!GUIState::IsAllInputBlocked()) StartRoutine(Leave());
}

// Waits for the fade to finish before the title is loaded, so the change of scene isn't seen.
Routine GalleryGUI::Leave() {
    MenuSound::Select();
    co_await MenuScreen::Instance->FadeOut();
    Scenes::Load(SceneName::TitleScreen);
}
