/*
 * Arranges the items of a page in one gapless list in reading order and finds the way from cell to
 * cell. A cell is turned into a place in that list by the number of columns, so only the last row
 * can be short. Step moves by asking Wrapped where an edge leads and At whether an item is there.
 * The page owns its grid and rebuilds it in Initialize.
 */
#include "frontend/gallery/GalleryGrid.h"

#include <algorithm>

#include "core/Utils.h"
#include "engine/object/Read.h"
#include "frontend/gallery/GalleryGUI.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

DESCRIBE(GalleryItem, Component, FIELDS(m_rowIdx, m_columnIdx, m_name, m_textureToLoadResourcesPath),
         METHODS(OnItemChosen))
DESCRIBE(GalleryGridContainer, Component,
         FIELDS(m_containerIdx, m_titleLabel, m_concatenateWithLocalizateText, m_columnSizeLimit,
                m_pickDynamicIndexes, m_wrapX, m_wrapY),
         METHODS())

void GalleryItem::OnItemChosen() {
    if (!IsEmpty()) GalleryGUI::Instance->OnItemChosen(*this);
}

// ---- The grid

GalleryGrid::GalleryGrid(std::vector<GalleryItem*> items, int columns, bool numbersThem)
    : m_columnSizeLimit(std::max(columns, 1)), m_itemList(std::move(items)) {
    // Done before numbering, so that empty items leave no gaps.
    std::erase_if(m_itemList, [](const GalleryItem* item) { return item->IsEmpty(); });
    if (numbersThem)
        NumberByPlace();
    else
        SortByNumbers();
}

void GalleryGrid::NumberByPlace() {
    // A row is measured from its highest item: with that at 10, one at 9.2 still belongs to it and
    // one at 9 begins the next. As the first item is 0 away from itself, each row has at least one
    // and the loop moves on.
    constexpr float SAME_ROW = 1;
    std::ranges::stable_sort(m_itemList, std::greater{},
                             [](GalleryItem* item) { return item->Position().y; });
    for (auto first = m_itemList.begin(); first != m_itemList.end();) {
        const float top = (*first)->Position().y;
        const auto end = std::find_if(
            first, m_itemList.end(), [&](GalleryItem* item) { return top - item->Position().y >= SAME_ROW; });
        std::ranges::stable_sort(first, end, {}, [](GalleryItem* item) { return item->Position().x; });
        first = end;
    }
    // The heights only set the order; the numbers come from counting. With 3 columns, the fifth
    // item has i = 4 and gets row 4 / 3 = 1 and column 4 % 3 = 1.
    for (int i = 0; GalleryItem * item : m_itemList) {
        item->m_rowIdx = i / m_columnSizeLimit;
        item->m_columnIdx = i % m_columnSizeLimit;
        ++i;
    }
}

void GalleryGrid::SortByNumbers() {
    // A column that is too high is only reported; the item stays in the list.
    for (const GalleryItem* item : m_itemList)
        if (item->m_columnIdx >= m_columnSizeLimit)
            Log::Error("Error! GalleryItem named " + item->m_name + " has m_columnIdx " +
                       std::to_string(item->m_columnIdx) + " when the m_columnSizeLimit is " +
                       std::to_string(m_columnSizeLimit));
    std::ranges::stable_sort(m_itemList, {},
                             [](GalleryItem* item) { return std::pair(item->m_rowIdx, item->m_columnIdx); });
}

// With 3 columns and 5 items, {1, 1} is index 4 and has an item, while {2, 1} is index 5 and has
// none. Without the check of the sides, {3, 0} would pass for the first item of the next row.
GalleryItem* GalleryGrid::At(Cell cell) const {
    const size_t index = size_t(cell.x + cell.y * m_columnSizeLimit);
    return !IsBeside(cell) && cell.y >= 0 && index < m_itemList.size() ? m_itemList[index] : nullptr;
}

GalleryGrid::Cell GalleryGrid::Nearest(Cell cell) const {
    // Clamped into the used rows first. As the list has no gaps, column 0 of such a row has an
    // item, so going left is enough: {2, 1} of those 5 items becomes {1, 1}.
    cell = Wrapped(cell, WrapType::NONE, WrapType::NONE);
    while (cell.x > 0 && !At(cell)) --cell.x;
    return cell;
}

GalleryGrid::Cell GalleryGrid::Wrapped(Cell cell, WrapType wrapX, WrapType wrapY) const {
    const auto within = [](int index, int count, WrapType wrap) {
        return wrap == WrapType::WRAP ? MathUtil::Repeat(index, count) : std::clamp(index, 0, count - 1);
    };
    // The row is settled first, as all the ways to treat a column build on it.
    cell.y = within(cell.y, UsedRows(), wrapY);
    if (wrapX == WrapType::SWITCH_CONTAINER || !IsBeside(cell)) return cell;
    if (wrapX != WrapType::BREAK) return {within(cell.x, m_columnSizeLimit, wrapX), cell.y};
    // Past the right edge goes to the start of the next row, past the left edge to the end of the
    // one before. With 3 columns and 2 rows, {3, 0} becomes {0, 1}, and {-1, 0} becomes {2, 1}.
    return {MathUtil::Repeat(cell.x, m_columnSizeLimit),
            MathUtil::Repeat(cell.y + (cell.x < 0 ? -1 : 1), UsedRows())};
}

// Goes on in the same direction until it meets an item or leaves the page. With 3 columns and 5
// items, down from {2, 0} meets the empty {2, 1}: under NONE the next try is clamped to that same
// cell, so the cursor stays at from; under WRAP it comes round to {2, 0} again. Since from has an
// item, a way that goes round ends there at the latest.
GalleryGrid::Cell GalleryGrid::Step(Cell from, Cell by, WrapType wrapX, WrapType wrapY) const {
    for (Cell cell = from;;) {
        const Cell next = Wrapped({cell.x + by.x, cell.y + by.y}, wrapX, wrapY);
        if (next == cell) return from;
        if (At(next) || IsBeside(next)) return next;
        cell = next;
    }
}

// ---- The page

void GalleryGridContainer::Initialize() {
    // All pages start hidden; GalleryGUI then shows the one it needs.
    Show(false);
    m_galleryGrid = GalleryGrid(Host().GetAllBelow<GalleryItem>(), m_columnSizeLimit, m_pickDynamicIndexes);
}

void GalleryGridContainer::Show(bool show) {
    Host().SetActive(show);
    // The title is optional and is switched along with its page.
    if (m_titleLabel) m_titleLabel->SetActive(show);
}

std::string GalleryGridContainer::Caption(const GalleryItem& item) const {
    return m_concatenateWithLocalizateText ? LocalizationTool::Format(IDS_GALLEY_ART_BY, {item.m_name})
                                           : item.m_name;
}
