// The parts of all menus.
#include <gtest/gtest.h>

#include "audio/AudioPlayerMenus.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "gui/menu/ContinueButton.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/ButtonHints.h"
#include "gui/widgets/KeyCap.h"
#include "gui/widgets/MenuMotion.h"
#include "gui/widgets/MenuParts.h"
#include "gui/widgets/MenuScreen.h"
#include "gui/widgets/TypeOut.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"
#include "start/Game.h"
#include "tests/frontend/Reading.h"

class WidgetsTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Game::Start(); }
    WidgetsTest() {
        PlatformEnvironment::Choose(PlatformEnvironment::Kind::Desktop, "");
        LocalizationTool::InitWithLanguage(Language::English);
    }
    ~WidgetsTest() override {
        GUIState::ResetState();
        Input::Reset();
        World::Clear(true);
    }
    static void Pass(float seconds) {
        for (int frames = int(std::lround(seconds * 60)); frames > 0; --frames) Loop::Frame(1 / 60.f);
    }
};

TEST_F(WidgetsTest, AScreenComesOutOfTheDarkWithItsTuneAndGoesBackIntoIt) {
    SceneObject& object = World::Create("Screen");
    object.SetActive(false);
    MenuScreen& screen = object.Add<MenuScreen>();
    screen.screenFade = &World::Create("Fade", &object).Add<Sprite>();
    screen.screenFade->color.a = 0;
    screen.bgm = SoundClip::Load("lullaby");
    object.SetActive(true);
    const float& dark = screen.screenFade->color.a;
    EXPECT_EQ(dark, 1);
    Pass(0.1f);
    EXPECT_TRUE(dark > 0 && dark < 1) << dark;
    EXPECT_TRUE(GUIState::IsAllInputBlocked());
    Pass(2);
    EXPECT_EQ(dark, 0);
    EXPECT_FALSE(GUIState::IsAllInputBlocked());
    EXPECT_TRUE(AudioPlayerMenus::Instance->IsBGMPlaying() && AudioPlayerMenus::Instance->sourceBGM->loop);
    screen.StartRoutine(screen.FadeOut());
    Pass(0.1f);
    EXPECT_TRUE(GUIState::IsAllInputBlocked());
    Pass(2);
    EXPECT_EQ(dark, 1);
    EXPECT_TRUE(AudioPlayerMenus::Instance) << "the tune leads over to the next one";
    screen.StartRoutine(screen.FadeOut(/*endsTune=*/true));
    Pass(0.1f);
    EXPECT_FALSE(AudioPlayerMenus::Instance);
}

TEST_F(WidgetsTest, AButtonGrowsWhileItIsChosenAndKeepsItsPlate) {
    SceneObject& button = World::Spawn("Gui/Button");
    for (const bool isChosen : {true, false}) {
        button.Get<GUIButtonDispatcher>()->ShowSelector(isChosen);
        Pass(0.2f);
        EXPECT_EQ(button.LocalScale().x > 1, isChosen);
        EXPECT_EQ(button.LocalScale().x, button.LocalScale().y);
    }
}

TEST_F(WidgetsTest, WhatSwaysStaysAboutItsPlace) {
    SceneObject& lamp = World::Create("Lamp");
    lamp.SetLocalPosition({10, 20});
    Sway& motion = lamp.Add<Sway>();
    motion.reach = {6, 0};
    motion.seconds = 2;
    for (const float x : {16.f, 10.f, 4.f, 10.f, 16.f}) {
        Pass(0.5f);
        EXPECT_NEAR(lamp.LocalPosition().x, x, 0.5f);
        EXPECT_EQ(lamp.LocalPosition().y, 20);
    }
}

TEST_F(WidgetsTest, KeysAreNamedInARowThatStandsWhereItIsAligned) {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    Input::PlugJoystick(1, "Thunder Pad");
    Pass(0.1f);
    ButtonHints& row = World::Create("Row").Add<ButtonHints>();
    row.hints = {{INPUT_TYPE::LEFT}, {INPUT_TYPE::RIGHT, IDS_HINT_MOVE}, {INPUT_TYPE::GUIACTION, IDS_SELECT}};
    for (const auto& [device, text, cap] :
         {std::tuple{devices.front(), "A D IDS_HINT_MOVE O IDS_SELECT", "key"},
          {devices.back(), "← → IDS_HINT_MOVE A IDS_SELECT", "pad_button"}})
        for (const auto& [align, left, right] : {std::tuple{TextMesh::Align::Left, 0.f, 1.f},
                                                 {TextMesh::Align::Centre, -0.5f, 0.5f},
                                                 {TextMesh::Align::Right, -1.f, 0.f}}) {
            row.align = align;
            row.hints.back().onClick = NameOf(align);  // it is laid out anew
            row.Listen(device);
            Pass(0.05f);
            EXPECT_EQ(row.Text(), InWords(text));
            Rect all = row.Host().GetAllBelow<TextMesh>().front()->Bounds();
            for (const TextMesh* words : row.Host().GetAllBelow<TextMesh>()) {
                all.Include({words->Bounds().left, 0});
                all.Include({words->Bounds().right, 0});
            }
            EXPECT_NEAR(all.left, left * row.Length(), 5) << NameOf(align);
            EXPECT_NEAR(all.right, right * row.Length(), 5) << NameOf(align);
            EXPECT_EQ(row.Host().GetBelow<KeyCap>()->cap->CurrentFrame()->name, cap);
            for (const KeyCap* key : row.Host().GetAllBelow<KeyCap>())
                EXPECT_GT(key->cap->size.x, key->label->Size().x) << key->label->text;
        }
    row.width = row.Length() / 2;
    row.hints.pop_back();
    row.hints.push_back({INPUT_TYPE::GUIBACK, IDS_SELECT});
    Pass(0.05f);
    EXPECT_FLOAT_EQ(row.Length(), row.width) << "shrunk to its place";
}

TEST_F(WidgetsTest, AHeadingStandsBetweenItsTubesHoweverLongItIs) {
    const MenuHeading& heading = *World::Spawn("Gui/Heading").Get<MenuHeading>();
    for (const char* text : {"OK", "A HEADING"}) {
        heading.label->text = text;
        Pass(0.05f);
        EXPECT_GT(heading.label->Bounds().left, heading.leftTubes->Position().x);
        EXPECT_LT(heading.label->Bounds().right, heading.rightTubes->Position().x);
    }
}

TEST_F(WidgetsTest, ATextIsTypedLetterByLetter) {
    TextMesh& label = World::Create("Label").Add<TextMesh>();
    label.StartRoutine(TypeOut(label, "ÉTÉ", 0.1f));
    std::vector<size_t> shown;
    for (int step = 0; step < 3; ++step) {
        Pass(step == 0 ? 0.05f : 0.1f);
        shown.push_back(label.shownLetters);
    }
    EXPECT_EQ(shown, (std::vector<size_t>{1, 2, 3}));
    EXPECT_EQ(label.text, "ÉTÉ");
}

TEST_F(WidgetsTest, WhatSwingsInComesToRestInItsPlaceEachTime) {
    SceneObject& title = World::Create("Title");
    title.SetActive(false);
    title.SetLocalPosition({10, 20});
    SlideIn& motion = title.Add<SlideIn>();
    motion.from = {300, 0};
    motion.delay = 0.2f;
    for (int times = 0; times < 2; ++times) {
        title.SetActive(true);
        Pass(0.1f);
        EXPECT_FLOAT_EQ(title.LocalPosition().x, 310);
        Pass(1);
        EXPECT_NEAR(title.LocalPosition().x, 10, 0.01f);
        EXPECT_FLOAT_EQ(title.LocalPosition().y, 20);
        title.SetActive(false);
    }
}

TEST_F(WidgetsTest, OnlyWhoHasFinishedTheGameAndNotPlayedOnIsOfferedANewOne) {
    SaveData::ContinueData run;
    run.SetSelectedDifficulty(Game_Difficulty::HARD);
    for (const auto& [stage, hasFinished, name] :
         {std::tuple{Level::Level1, false, "IDS_MENU_CONTINUE_GAME"},
          {Level::Level2, true, "IDS_MENU_CONTINUE_GAME"},
          {Level::Level1, true, "IDS_MENU_NEW_GAME + (IDS_MENU_DIFF_HARD)"}}) {
        run.SetCurStage(stage);
        run.SetNewGamePlus(hasFinished);
        EXPECT_EQ(ContinueButton::NameFor(run), InWords(name));
    }
}
