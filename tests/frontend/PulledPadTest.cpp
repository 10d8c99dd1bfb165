// Pads whose batteries die: one that comes back is as good as a new one, but a run keeps its place.
#include "frontend/select/CharSelectGUI.h"
#include "frontend/shop/ComboShopGUI.h"
#include "tests/frontend/title/AtTheTitle.h"

class PulledPadTest : public AtTheTitle {
protected:
    PulledPadTest() { PlugPad(); }
    static void Pull() {
        Input::PullJoystick(PAD);
        Step();
    }
    static void PressPad(std::initializer_list<Pad::Button> buttons) {
        for (Pad::Button button : buttons) PressKey(OnPad(button));
    }
    static PlatformInput DeviceOf(int player) { return PlatformEnvironment::GetPlayerInput(player); }
};

TEST_F(PulledPadTest, ItsRunWaitsForIt) {
    StartRun({1, 2}, FIRST_PAD - 1);
    const PlatformInput pad = Seat(1).m_playerInput;
    Pull();
    EXPECT_EQ(DeviceOf(1), nullptr);
    PlugPad();
    EXPECT_EQ(DeviceOf(1), pad);
}

TEST_F(PulledPadTest, AnotherOneWorksTheMapAndTheShop) {
    StartRun({1}, FIRST_PAD);
    Pull();
    Input::PlugJoystick(PAD + 1, "Other Pad");
    Open("LevelSelectScreen");
    const auto press = [](Pad::Button button) { PressKey(Keys::OfJoystick(PAD + 1, button)); };
    press(Pad::Y);
    WaitFor("ComboShopScene");
    WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
    for (Pad::Button button : {Pad::X, Pad::A}) press(button);
    WaitFor("LevelSelectScreen");
    WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
    Input::PullJoystick(PAD + 1);
    PressKey('i');
    WaitFor("ComboShopScene");
}

TEST_F(PulledPadTest, TheOtherPlayersWorksItsSideOfTheShopAfterTheirOwn) {
    Input::PlugJoystick(PAD + 1, "Thunder Pad");
    Step();
    StartRun({1, 2}, FIRST_PAD);
    Input::PullJoystick(PAD + 1);
    Open("ComboShopScene");
    PressPad({Pad::X, Pad::A});
    const auto& sides = World::FindFirst<ComboShopGUI>()->shopSlot;
    EXPECT_TRUE(sides[0]->IsDone());
    EXPECT_EQ(sides[1]->CurrentViewState(), ShopView::UpgradeMenu) << "the last press was for the first side";
    PressPad({Pad::X, Pad::A});
    WaitFor("LevelSelectScreen");
}

TEST_F(PulledPadTest, AfterItsMatchItJoinsAnew) {
    GameState::currentPlayMode = Game_Mode::VERSUS;
    StartRun({1, 2}, FIRST_PAD - 1);
    Pull();
    World::Destroy(GameSession::Instance->Host());
    Open("CharacterSelect");
    PlugPad();
    PressKey(OnPad(Pad::Start));
    const auto& columns = World::FindFirst<CharSelectGUI>()->charSlotArr;
    ASSERT_TRUE(columns[1]->AssignedInput());
    EXPECT_EQ(columns[1]->AssignedInput()->DisplayName(), "Thunder Pad");
}

TEST_F(PulledPadTest, TheMenusBelongToWhoeverIsThere) {
    StartRun({1}, FIRST_PAD);
    SaveData::ContinueData& run = *Save().GetContinueData();
    run.UpdateFromPlayer(Seat(0));
    run.SetCurStage(Level::Level3);
    run.EnableData();
    Pull();
    Open("TitleScreen");
    PlugPad();
    PressKey(Keys::Return);
    WaitUntil([] { return Title().State() == View::MainMenuView; });
    Pull();
    PlugPad();
    Type({Keys::Return, Keys::Return, Keys::Return});
    WaitFor("SaveGameScene");
    EXPECT_EQ(Seat(0).m_playerInput->DisplayName(), "KEYBOARD #1");
}
