// The pictures of a page in reading order, and how a cursor finds its way among them.
#pragma once

#include "gui/menu/GUIButtonDispatcher.h"

// A thumbnail.
class GalleryItem : public Component {
public:
    int m_rowIdx = -1, m_columnIdx = -1;
    std::string m_name;
    std::string m_textureToLoadResourcesPath = "LoadingImages/";  // the sheet of its full picture

    bool IsEmpty() const { return m_name.empty() || m_textureToLoadResourcesPath.empty(); }
    void ShowSelector(bool show) { Get<GUIButtonDispatcher>()->ShowSelector(show); }
    void OnItemChosen();
    DESCRIBED
};

class GalleryGrid {
public:
    enum class WrapType {
        NONE,
        WRAP,              // back on the other side of the same row or column
        SWITCH_CONTAINER,  // sideways only: out of the page
        BREAK,             // sideways only: in reading order
    };
    struct Cell {
        int x = 0, y = 0;
        bool operator==(const Cell&) const = default;
    };

    GalleryGrid() = default;
    // Items are numbered by where they stand, or else sorted by the numbers that they have.
    GalleryGrid(std::vector<GalleryItem*> items, int columns, bool numbersThem);

    int UsedRows() const { return (int(m_itemList.size()) + m_columnSizeLimit - 1) / m_columnSizeLimit; }
    GalleryItem* At(Cell cell) const;  // null for none
    Cell Nearest(Cell cell) const;     // that has an item

    // Empty cells are passed over. Only SWITCH_CONTAINER leads to a cell beside the page.
    Cell Step(Cell from, Cell by, WrapType wrapX, WrapType wrapY) const;
    bool IsBeside(Cell cell) const { return cell.x < 0 || cell.x >= m_columnSizeLimit; }

private:
    void NumberByPlace();
    void SortByNumbers();
    Cell Wrapped(Cell cell, WrapType wrapX, WrapType wrapY) const;

    int m_columnSizeLimit = 1;
    std::vector<GalleryItem*> m_itemList;
};
NAMED_VALUES(GalleryGrid::WrapType, NONE, WRAP, SWITCH_CONTAINER, BREAK)

// A page.
class GalleryGridContainer : public Component {
public:
    using WrapType = GalleryGrid::WrapType;

    // Content.
    int m_containerIdx = 0;
    Ref<SceneObject> m_titleLabel;
    bool m_concatenateWithLocalizateText = false;  // its items are named after who made them
    int m_columnSizeLimit = 1;
    bool m_pickDynamicIndexes = true;
    WrapType m_wrapX = WrapType::NONE, m_wrapY = WrapType::NONE;

    GalleryGrid m_galleryGrid;

    void Initialize();
    void Show(bool show);
    std::string Caption(const GalleryItem& item) const;
    DESCRIBED
};
