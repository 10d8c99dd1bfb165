// A list with a cursor: up and down move it, action clicks its line, back leaves the list. A finger that taps
// a line clicks it; one that drags scrolls, and the line at the cursor's height becomes the selected one.
//
// The clicked line and all below it hear "OnScrollClick".
#pragma once

#include "engine/sprite/Sprite.h"
#include "gui/menu/ScrollController.h"

class SelectableScrollController : public ScrollController {
public:
    // Content.
    Ref<Sprite> selectionSprite;   // the cursor
    Vector3 selectionSpriteBonus;  // where it stands on the uppermost row
    bool m_snap = false;           // the list moves by whole lines

    int m_index = 0;        // of the selected line
    int m_screenIndex = 0;  // of its row on the screen
    int m_screenLineMax = 0;

    bool Active() const { return _active; }  // is the cursor in use?
    void SetActive(bool active);
    bool SelectorActive() const { return selectionSprite->Host().IsActiveSelf(); }
    void SetSelectorActive(bool active) { selectionSprite->Host().SetActive(active); }
    SceneObject* SelectedItem() const;     // null in an empty list
    float ScrollLinePercentage01() const;  // what one line is of the scroll area's value; 0 when all fit

    void setIndexAsFirst();
    void setIndexAsLast();
    void setIndexOnScreenAsFirst();
    void setIndexOnScreenAsLast();
    bool PreviousIndex();  // false when the selection stays
    bool NextIndex();

    void OnBtnDown();
    void OnBtnUp();
    void OnScroll(ScrollArea& aScroll);
    void OnScrollValidClick(int aIndexClicked);  // the row

    void AddItem(SceneObject& item) override;
    Lines DetachAllItems() override;
    void OnUpPressed() override;
    void OnDownPressed() override;
    void OnActionPressed() override;
    void OnBackPressed() override;
    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    int LastIndex() const { return std::max(LineCount() - 1, 0); }
    int LastRow() const { return std::max(m_screenLineMax - 1, 0); }
    void SetIndex(int index, int row);
    void RefreshScreenLineMax();
    void RefreshIndex();
    bool ShowHiddenCursor();
    void Click();

    bool _active = false;
    float m_scrollValueBeforeClick = 0;
    bool m_scrolled = false;  // since the finger went down
};
