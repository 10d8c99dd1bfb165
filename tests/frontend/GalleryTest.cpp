#include "frontend/gallery/GalleryGUI.h"
#include "tests/frontend/BetweenStages.h"

class GalleryTest : public BetweenStages {
protected:
    static std::string Caption() { return TextOf("Screen/Name"); }
    static std::string Picture() { return The<Sprite>("Screen/Overlay/Zoom/Picture").collection->Name(); }
};

TEST_F(GalleryTest, TheCursorPassesOverEmptyCells) {
    std::vector<GalleryItem*> items;
    for (int i = 7; i >= 0; --i) {
        auto& item = World::Create("Item").Add<GalleryItem>();
        item.m_name = i < 7 ? std::to_string(i) : "";
        item.SetPosition({float(i % 3), float(i / 3 * -10) + float(i % 3) * 0.3f, 0});
        items.push_back(&item);
    }
    const GalleryGrid grid(items, 3, /*numbersThem=*/true);
    using enum GalleryGrid::WrapType;
    const struct {
        GalleryGrid::Cell from, by;
        GalleryGrid::WrapType wrapX, wrapY;
        const char* arrivesAt;
    } cases[] = {
        {{0, 2}, {1, 0}, NONE, NONE, "6"},
        {{0, 2}, {1, 0}, WRAP, NONE, "6"},
        {{0, 2}, {1, 0}, BREAK, NONE, "0"},
        {{0, 0}, {-1, 0}, BREAK, NONE, "6"},
        {{0, 1}, {-1, 0}, WRAP, NONE, "5"},
        {{2, 1}, {0, 1}, NONE, NONE, "5"},
        {{2, 1}, {0, 1}, NONE, WRAP, "2"},
        {{0, 2}, {1, 0}, SWITCH_CONTAINER, NONE, "beside"},
        {{0, 1}, {-1, 0}, SWITCH_CONTAINER, NONE, "beside"},
    };
    for (const auto& each : cases) {
        const GalleryGrid::Cell to = grid.Step(each.from, each.by, each.wrapX, each.wrapY);
        EXPECT_EQ(grid.IsBeside(to) ? "beside" : grid.At(to)->m_name, each.arrivesAt) << &each - cases;
    }
}

TEST_F(GalleryTest, KeysReachEveryPageAndPictureAndTheWayOut) {
    Open("Gallery");
    for (const GalleryItem* item : World::FindAll<GalleryItem>(/*alsoInactive=*/true))
        EXPECT_TRUE(SpriteCollection::Exists(item->m_textureToLoadResourcesPath)) << item->m_name;
    EXPECT_FALSE(IsShown("Screen/Left"));
    const std::string keys = " / ← → ENTER ESC / IDS_HINT_MOVE VIEW IDS_BACK";
    EXPECT_EQ(Read("Screen"), InWords("CONCEPT ART / ROOK" + keys));
    Press(0, {"LEFT"});
    EXPECT_EQ(SoundsJustHeard(), "move");
    EXPECT_TRUE(GalleryGUI::Instance->CurrentItem().Host().Find("Selected")->IsActive());
    for (auto [button, name] : {std::pair{"RIGHT", "NIP"}, {"DOWN", "TWINE"}, {"UP", "NIP"}}) {
        Press(0, {button});
        EXPECT_EQ(Caption(), name);
    }
    EXPECT_EQ(Read("Screen"), InWords("SKETCHES / NIP" + keys));
    Press(0, std::vector<std::string>(8, "RIGHT"));
    EXPECT_EQ(Caption(), "ART BY PIP");
    EXPECT_FALSE(IsShown("Screen/Right"));

    PressKey(Keys::Return);
    EXPECT_EQ(SoundsJustHeard(), "select");
    Wait(1);
    Press(0, {"LEFT"});  // an open picture stays on its page
    EXPECT_EQ(Picture(), "LoadingImages/by_vesper");
    EXPECT_EQ(The("Screen/Overlay/Zoom").LocalScale().x, 1);
    PressKey(Keys::Escape);
    Wait(1);
    EXPECT_EQ(Caption(), "ART BY VESPER") << "whose picture he saw last";
    for (const auto& [key, sound, isAsked] : {std::tuple{Keys::Escape, "move", true},
                                              {Keys::Escape, "select", false},
                                              {Keys::Escape, "move", true},
                                              {Keys::Return, "select", true}}) {
        SCOPED_TRACE(Keys::Name(key));
        PressKey(key);
        EXPECT_EQ(SoundsJustHeard(), sound);
        EXPECT_EQ(IsShown("Screen/Question"), isAsked);
        Wait(0.1f);
    }
    WaitFor("TitleScreen");
}

TEST_F(GalleryTest, AFingerOpensNothingBehindAPictureOrTheQuestion) {
    StartOn(Kind::Phone);
    Open("Gallery");
    for (const char* arrow : {"Right", "Right", "Left"}) {
        Tap(std::string("Screen/") + arrow);
        EXPECT_EQ(SoundsJustHeard(), "move");
    }
    Tap("Screen/Pages/Sketches/hush");
    Wait(1);
    EXPECT_EQ(Picture(), "LoadingImages/hush");
    EXPECT_FALSE(IsShown("Screen/For fingers")) << "nothing lies over it";
    Tap("Screen/Pages/Sketches/nip");
    Wait(1);
    EXPECT_FALSE(IsShown("Screen/Overlay"));
    Tap("Screen/For fingers/Back");
    Tap("Screen/Pages/Sketches/nip");
    Tap("Screen/Right");
    EXPECT_EQ(Caption(), "HUSH");
    Tap("Screen/Question/Panel/Yes");
    WaitFor("TitleScreen");
}
