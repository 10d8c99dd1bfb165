#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/SelectableScrollController.h"
#include "gui/widgets/ScrollBar.h"
#include "start/Game.h"

namespace {
class Line : public Component {
public:
    int clicks = 0;
    void OnScrollClick() { ++clicks; }
    DESCRIBED
};
DESCRIBE(Line, Component, FIELDS(), METHODS(OnScrollClick))

// Ten lines of ten units, of which four and a half are seen.
class ScrollListTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Game::Start(); }
    ScrollListTest() {
        Content::AddTemplate("Test/List", R"({"children": [{"name": "Selector"}, {"name": "Lines"},
            {"name": "Cursor", "components": {"Sprite": {}}}], "components": {
            "Button": {"area": [0, -45, 50, 0]}, "ScrollArea": {"content": "Lines"},
            "SelectableScrollController": {"selectorElement": "Selector", "selectionSprite": "Cursor",
                                           "m_lineDistance": -10}}})");
        World::Create("Camera").Add<Camera>();
        GUIState::SetAllInputBlocked(false);
        list = World::Spawn("Test/List").Get<SelectableScrollController>();
        for (int i = 0; i < 10; ++i) list->AddItem(MakeLine().Host());
        Pass();
        list->SetActive(true);
    }
    ~ScrollListTest() override {
        Input::Reset();
        World::Clear(true);
    }
    static Line& MakeLine() { return World::Create("Line").Add<Line>(); }
    static void Pass() { Loop::Frame(1 / 60.f); }
    Line& Selected() { return *list->SelectedItem()->Get<Line>(); }
    int ClicksOn(int line) { return list->m_itemList[size_t(line)]->Get<Line>()->clicks; }

    static void Touch(float y) {
        Input::TouchAt(1, Camera::Main()->ToScreen({20, y}));
        Pass();
    }
    static void Lift() {
        Input::LiftTouch(1);
        Pass();
    }

    Ref<SelectableScrollController> list;
};
}  // namespace

TEST_F(ScrollListTest, TheCursorWalksToTheEdgeAndThenScrolls) {
    std::vector<int> rows;
    const SceneObject& cursor = list->selectionSprite->Host();
    while (list->NextIndex()) {
        rows.push_back(list->m_screenIndex);
        EXPECT_EQ(cursor.LocalPosition().y, -10 * rows.back());
    }
    EXPECT_EQ(rows, (std::vector{1, 2, 3, 3, 3, 3, 3, 3, 3}));
    EXPECT_EQ(list->m_index, 9);
    for (int line = 0; line < 10; ++line)
        EXPECT_EQ(list->m_itemList[size_t(line)]->LocalPosition().y, -10 * line);
    rows.clear();
    while (list->PreviousIndex()) rows.push_back(list->m_screenIndex);
    EXPECT_EQ(rows, (std::vector{2, 1, 0, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(list->Area().Value(), 0);
}

TEST_F(ScrollListTest, TheBarShowsHowMuchIsSeenAndWhere) {
    ScrollBar& bar = World::Create("Bar").Add<ScrollBar>();
    bar.area = &list->Area();
    bar.track = &World::Create("Track", &bar.Host()).Add<ColorBox>();
    bar.thumb = &World::Create("Thumb", &bar.track->Host()).Add<ColorBox>();
    bar.track->size = {4, 100};
    for (const bool isAtEnd : {false, true}) {
        isAtEnd ? list->setIndexAsLast() : list->setIndexAsFirst();
        Pass();
        EXPECT_FLOAT_EQ(bar.thumb->size.y, 45);
        EXPECT_FLOAT_EQ(bar.thumb->Host().LocalPosition().y, isAtEnd ? -27.5f : 27.5f);
    }
    list->Clear();
    Pass();
    EXPECT_FALSE(bar.track->Host().IsActive());
}

TEST_F(ScrollListTest, DraggingSelectsWhatComesToTheCursorsRow) {
    Touch(-40), Touch(-30), Touch(-20), Lift();
    EXPECT_EQ(list->m_index, 2);
    EXPECT_FALSE(list->SelectorActive());
    EXPECT_FALSE(list->NextIndex()) << "the cursor only comes back";
    EXPECT_TRUE(list->SelectorActive());
    EXPECT_EQ(list->m_index, 2);
    EXPECT_EQ(Selected().clicks, 0);
    Touch(-5), Lift();
    EXPECT_EQ(Selected().clicks, 1) << "a tap is none again";
    list->SetActive(false);
    const float before = list->Area().Value();
    Touch(-40), Touch(-20);
    EXPECT_EQ(list->Area().Value(), before) << "it is not in use";
}

TEST_F(ScrollListTest, ATapClicksItsLine) {
    Touch(-25), Lift();
    EXPECT_EQ(list->m_index, 2);
    EXPECT_EQ(ClicksOn(2), 1);
    list->setIndexAsLast();
    EXPECT_EQ(list->m_screenIndex, 3);
    Touch(-18), Lift();
    EXPECT_EQ(list->m_index, 7) << "of the rows that are seen now";
    EXPECT_EQ(ClicksOn(7), 1);
    list->setIndexAsLast();
    Touch(-43), Lift();  // on the half of a row that is seen below the last one
    EXPECT_EQ(list->m_index, 9);
    EXPECT_EQ(ClicksOn(9), 1);
    GUIState::SetAllInputBlocked(true);
    Touch(-5), Lift();
    EXPECT_EQ(list->m_index, 9);
    GUIState::SetAllInputBlocked(false);
}

TEST_F(ScrollListTest, ActionEntersAndClicksBackLeaves) {
    list->SetActive(false);
    list->OnActionPressed();
    EXPECT_TRUE(list->Active() && list->SelectorActive());
    EXPECT_FALSE(list->selectorElement->IsActive());
    list->OnDownPressed();
    list->OnActionPressed();
    EXPECT_EQ(ClicksOn(1), 1);
    list->OnBackPressed();
    EXPECT_FALSE(list->Active() || list->SelectorActive());
    EXPECT_TRUE(list->selectorElement->IsActive());
}

TEST_F(ScrollListTest, AnEmptyListHasNothingToSelect) {
    list->setIndexAsLast();
    const SelectableScrollController::Lines lines = list->DetachAllItems();
    ASSERT_EQ(lines.size(), 10u);
    EXPECT_TRUE(list->m_index == 0 && list->m_screenIndex == 0);
    EXPECT_FALSE(lines[0]->Parent() == list->Area().content.Get());
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(list->NextIndex());
    list->setIndexAsLast();
    list->OnActionPressed();
    EXPECT_EQ(list->SelectedItem(), nullptr);
    list->AddItem(*lines[4]);
    EXPECT_EQ(list->SelectedItem(), lines[4].Get());
    Touch(-40), Touch(-20), Lift();  // all lines fit
    EXPECT_EQ(list->SelectedItem(), lines[4].Get());
    list->Clear();
    Pass();
    EXPECT_FALSE(lines[4]);
}
