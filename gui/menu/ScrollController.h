// A list of lines in the scroll area beside it. Menus treat it as one entry.
#pragma once

#include "engine/widget/ScrollArea.h"
#include "gui/menu/GUIMenuItem.h"

class ScrollController : public GUIMenuItem {
public:
    using Lines = std::vector<Ref<SceneObject>>;

    // Content.
    Vector3 m_contextBonus;    // where line 0 stands
    float m_lineDistance = 0;  // to the next one; below 0 they go down

    Lines m_itemList;

    virtual void AddItem(SceneObject& item);
    virtual Lines DetachAllItems();  // they go on without the list
    virtual void Clear();
    int LineCount() const { return int(m_itemList.size()); }
    bool IsEmpty() const { return m_itemList.empty(); }
    void RefreshSize();
    ScrollArea& Area() const { return *Get<ScrollArea>(); }

    void CheckContent(Reading& reading) const override;
    DESCRIBED
};
