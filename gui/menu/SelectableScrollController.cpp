/*
 * Moves a cursor over the lines by keys, taps and drags, and keeps the scroll area in step with
 * it. Two numbers carry the state: m_index is the selected line and m_screenIndex its row on the
 * screen, and their difference is how many lines are scrolled out above. Keys and taps set both
 * through SetIndex, which derives the scroll value; a drag goes the other way, from the value to
 * m_index. While the list is not active, up and down work as in a plain menu item, and action
 * enters the list.
 */
#include "gui/menu/SelectableScrollController.h"

#include <cfloat>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"

DESCRIBE(SelectableScrollController, ScrollController, FIELDS(selectionSprite, selectionSpriteBonus, m_snap),
         METHODS())

void SelectableScrollController::CheckContent(Reading& reading) const {
    ScrollController::CheckContent(reading);
    if (!selectionSprite) reading.Mistake("needs a selectionSprite");
}

void SelectableScrollController::Started() {
    // Handlers are tied to this object, and the cursor starts hidden unless the list was made
    // active before.
    SetSelectorActive(_active);
    Area().Background().DOWN.Add(*this, [this](Button&) { OnBtnDown(); });
    Area().Background().UP.Add(*this, [this](Button&) { OnBtnUp(); });
    Area().SCROLLED.Add<&SelectableScrollController::OnScroll>(*this);
}

void SelectableScrollController::SetActive(bool active) {
    _active = active;
    SetSelectorActive(active);
}

SceneObject* SelectableScrollController::SelectedItem() const {
    return m_index < LineCount() ? m_itemList[size_t(m_index)].Get() : nullptr;
}

// ---- Where the cursor is

float SelectableScrollController::ScrollLinePercentage01() const {
    const float hidden = Area().contentLength - Area().VisibleLength();
    // With 300 of content, 100 visible and lines of 30, one line is 30 / 200 = 0.15 of the scroll
    // value.
    return hidden > 0 ? std::abs(m_lineDistance / hidden) : 0;
}

void SelectableScrollController::RefreshScreenLineMax() {
    // Whole rows only: 100 visible and lines of 30 give 3, or fewer if the list is shorter. It has
    // to be renewed when the number of lines changes, because LastRow and NextIndex rely on it.
    m_screenLineMax = std::min(int(std::abs(Area().VisibleLength() / m_lineDistance)), LineCount());
}

void SelectableScrollController::RefreshIndex() {
    selectionSprite->Host().SetLocalPosition(selectionSpriteBonus +
                                             Vector3{0, m_lineDistance * float(m_screenIndex)});
    Area().SetValue(ScrollLinePercentage01() * float(m_index - m_screenIndex));
}

void SelectableScrollController::SetIndex(int index, int row) {
    m_index = index;
    m_screenIndex = row;
    RefreshIndex();
}
void SelectableScrollController::setIndexAsFirst() { SetIndex(0, 0); }
void SelectableScrollController::setIndexAsLast() { SetIndex(LastIndex(), LastRow()); }
void SelectableScrollController::setIndexOnScreenAsFirst() { SetIndex(m_index, 0); }
void SelectableScrollController::setIndexOnScreenAsLast() { SetIndex(m_index, LastRow()); }

void SelectableScrollController::AddItem(SceneObject& item) {
    ScrollController::AddItem(item);
    RefreshScreenLineMax();
    RefreshIndex();
}

ScrollController::Lines SelectableScrollController::DetachAllItems() {
    Lines lines = ScrollController::DetachAllItems();
    RefreshSize();
    RefreshScreenLineMax();
    // The list is empty by now, so both numbers fall to 0 and the cursor returns to the top.
    SetIndex(std::min(m_index, LastIndex()), std::min(m_screenIndex, LastRow()));
    return lines;
}

// Dragging hides the cursor; the first key only brings it back.
bool SelectableScrollController::ShowHiddenCursor() {
    if (SelectorActive()) return false;
    SetSelectorActive(true);
    // The selected line stays the same but moves to the top row, since after a drag its old row
    // may no longer suit the cursor.
    setIndexOnScreenAsFirst();
    return true;
}

bool SelectableScrollController::PreviousIndex() {
    if (ShowHiddenCursor() || m_index == 0) return false;
    SetIndex(m_index - 1, std::max(m_screenIndex - 1, 0));
    return true;
}

bool SelectableScrollController::NextIndex() {
    if (ShowHiddenCursor() || m_index >= LastIndex()) return false;
    // On the lowest row the cursor stays and the list scrolls under it instead.
    SetIndex(m_index + 1, m_screenIndex + 1 == m_screenLineMax ? m_screenIndex : m_screenIndex + 1);
    return true;
}

// ---- A finger

void SelectableScrollController::OnBtnDown() {
    // OnScroll compares with this value to tell a drag from a tap.
    m_scrollValueBeforeClick = Area().Value();
    m_scrolled = false;
}

static bool AreAlmostEqual(float a, float b) {
    // The tolerance grows with the values; the tiny second term keeps it above 0 when both are 0.
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * FLT_TRUE_MIN);
}

void SelectableScrollController::OnScroll(ScrollArea& aScroll) {
    if (!_active) return RefreshIndex();  // it snaps back
    const float line = ScrollLinePercentage01();
    // Rounds to the nearest whole line: 0.5 at 0.15 a line is 3.33, so 3 lines are hidden. When
    // everything fits, line is 0 and the division is skipped.
    const int lines = line > 0 ? int(std::nearbyint(aScroll.Value() / line)) : 0;
    if (!AreAlmostEqual(aScroll.Value(), m_scrollValueBeforeClick)) m_scrolled = true;
    if (m_snap) RefreshIndex();
    const int index = std::clamp(m_screenIndex + lines, 0, LastIndex());
    if (index != m_index) SetSelectorActive(false);
    m_index = index;
}

void SelectableScrollController::OnBtnUp() {
    if (m_scrolled) return;
    const Button& background = Area().Background();
    const float depth = background.area.top - background.TouchPoint().y;
    // Counted from the top edge of the visible area: a touch 70 below it, with lines of 30, is row
    // 2.
    const int row = int(std::abs(depth / m_lineDistance));
    if (row < LineCount()) OnScrollValidClick(row);
}

void SelectableScrollController::OnScrollValidClick(int aIndexClicked) {
    if (GUIState::IsAllInputBlocked()) return;
    SetIndex(std::min(m_index + aIndexClicked - m_screenIndex, LastIndex()), aIndexClicked);
    Click();
    MenuSound::Move();
}

void SelectableScrollController::Click() {
    if (SceneObject* line = SelectedItem()) line->Broadcast("OnScrollClick");
}

// ---- Keys

void SelectableScrollController::OnUpPressed() {
    if (!_active) return ScrollController::OnUpPressed();
    MenuSound::Move();
    PreviousIndex();
}

void SelectableScrollController::OnDownPressed() {
    if (!_active) return ScrollController::OnDownPressed();
    MenuSound::Move();
    NextIndex();
}

void SelectableScrollController::OnActionPressed() {
    if (_active) return Click();
    // An empty list can't be entered, so the selection stays with the menu around it.
    if (IsEmpty()) return;
    SetActive(true);
    selectorElement->SetActive(false);
    MenuSound::Select();
}

void SelectableScrollController::OnBackPressed() {
    // The message for back is sent in either case; only a list in use also gives up its cursor and
    // shows the menu's selector again.
    ScrollController::OnBackPressed();
    if (!_active) return;
    SetActive(false);
    selectorElement->SetActive(true);
    MenuSound::Select();
}
