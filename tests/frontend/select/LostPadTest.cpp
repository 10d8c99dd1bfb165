// Pads that fall asleep while fighters are chosen.
#include "frontend/select/CharSelectGUI.h"
#include "gui/widgets/ButtonHints.h"
#include "tests/frontend/BetweenStages.h"

class ChoosingWithPads : public BetweenStages {
protected:
    using enum CharSelectSlot::ViewState;

    ChoosingWithPads() {
        for (int pad : {1, 2}) Plug(pad);
        Open("CharacterSelect");
        Tap(1, {Pad::Down});  // no keyboard is in hand
    }
    static void Plug(int pad) {
        Input::PlugJoystick(pad, "Thunder Pad");
        Wait(0.05f);
    }
    static void Pull(int pad) {
        Input::PullJoystick(pad);
        Wait(0.05f);
    }
    static void Tap(int pad, std::initializer_list<Pad::Button> buttons) {
        for (Pad::Button button : buttons) PressKey(Keys::OfJoystick(pad, button));
    }
    static CharSelectSlot& Column(int seat) {
        return *World::FindFirst<CharSelectGUI>()->charSlotArr[size_t(seat)];
    }
    static void ExpectNothingBegins() {
        Wait(3);
        EXPECT_EQ(Scenes::Current(), "CharacterSelect");
    }
};

TEST_F(ChoosingWithPads, OnlyTheOwnOneOrAFreeOneGoesOn) {
    Tap(1, {Pad::Start, Pad::A, Pad::A});
    Tap(2, {Pad::Start, Pad::Down, Pad::Down});
    const auto pullAndMeddle = [] {
        Pull(2);
        Tap(1, {Pad::Start, Pad::Down, Pad::A, Pad::X});
        for (const char* place : {"Second/Touch area", "Roster/Cursor 1"}) Click(place);
        EXPECT_TRUE(Column(1).IsWaiting());
        ExpectNothingBegins();
    };
    const auto isAsBefore = [] {
        return !Column(1).IsWaiting() && Column(1).IsIn(SelectingCharacter) &&
               Column(1).SelectedCharacterID() == 3 && Column(1).AssignedInput()->PlayerID() == 1;
    };
    pullAndMeddle();
    Plug(2);
    EXPECT_TRUE(isAsBefore());
    pullAndMeddle();
    Plug(3);
    EXPECT_TRUE(Column(1).IsWaiting()) << "it was lying about";
    Tap(3, {Pad::Start});
    EXPECT_TRUE(isAsBefore());
    Plug(2);
    Tap(2, {Pad::A});
    EXPECT_EQ(Column(1).AssignedInput()->ControllerID(), 2) << "a press on the own one takes it back";
    EXPECT_TRUE(isAsBefore());
    pullAndMeddle();
    PressKey(Keys::Return);
    Press(0, {"JUMP", "JUMP"});
    WaitFor("SaveGameScene");
    EXPECT_EQ(Seat(0).m_playerInput->ControllerID(), 1);
    EXPECT_EQ(Seat(1).m_playerInput->DisplayName(), "KEYBOARD #1");
}

TEST_F(ChoosingWithPads, NothingBeginsUntilWhoIsReadyHasOne) {
    Tap(1, {Pad::Start, Pad::A, Pad::A});
    Tap(2, {Pad::Start});
    Pull(1);
    Tap(2, {Pad::X});
    EXPECT_TRUE(Column(1).IsIn(WaitingInputAction));
    ExpectNothingBegins();
    Tap(2, {Pad::Start, Pad::A, Pad::A});
    WaitFor("SaveGameScene");
    EXPECT_EQ(Seat(0).m_playerInput->ControllerID(), 2);
    EXPECT_FALSE(Seat(1).IsInGame());
}

TEST_F(ChoosingWithPads, EscapeFreesTheSideOfWhoIsGoneAndOfNobodyElse) {
    Tap(1, {Pad::Start, Pad::A, Pad::A});
    Tap(2, {Pad::Start});
    PressKey(Keys::Escape);
    EXPECT_TRUE(Column(1).IsIn(SelectingCharacter)) << "who has only just come";
    ExpectNothingBegins();
    Pull(2);
    PressKey(Keys::Escape);
    ExpectNothingBegins();
    Tap(1, {Pad::A, Pad::A});
    WaitFor("SaveGameScene");
    EXPECT_FALSE(Seat(1).IsInGame());
}

TEST_F(ChoosingWithPads, WhoeverIsRemovedTakesTheChoiceAlong) {
    Tap(1, {Pad::Start});
    for (const bool byMouse : {true, false}) {
        SCOPED_TRACE(byMouse ? "by the mouse" : "by Escape");
        Plug(2);
        Tap(2, {Pad::Start, Pad::Down, Pad::A, Pad::A});
        ASSERT_TRUE(Column(1).IsIn(CharacterConfirmed));
        Pull(2);
        if (byMouse)
            ClickAt(Column(1).hints->Host().GetBelow<Button>()->Position() + Vector3{2, 0});
        else
            PressKey(Keys::Escape);
        EXPECT_TRUE(Column(1).IsIn(WaitingInputAction));
    }
    Tap(1, {Pad::A, Pad::A});
    WaitFor("SaveGameScene");
    EXPECT_FALSE(Seat(1).IsInGame());
}

TEST_F(ChoosingWithPads, WhoIsReadyFreesTheSideByBackOnceStill) {
    Tap(1, {Pad::Start, Pad::A, Pad::A});
    Tap(2, {Pad::Start});
    Pull(2);
    PressKey('i');  // of a keyboard that nobody plays on
    Wait(0.1f);
    EXPECT_EQ(Column(1).hints->Text(), "X REMOVE PLAYER");
    for (int press = 0; press < 20; ++press) {
        Tap(1, {Pad::X, Pad::A});
        Wait(0.5f);
    }
    EXPECT_TRUE(Column(1).IsIn(SelectingCharacter));
    Wait(3);
    Tap(1, {Pad::X, Pad::A, Pad::A});
    WaitFor("SaveGameScene");
    EXPECT_FALSE(Seat(1).IsInGame());
}

TEST_F(ChoosingWithPads, WhoIsLeftAfterTheFirstPlayerBeginsAlone) {
    Tap(1, {Pad::Start});
    Tap(2, {Pad::Start, Pad::Down, Pad::Down});
    Pull(1);
    PressKey(Keys::Escape);
    ASSERT_TRUE(Column(0).IsIn(WaitingInputAction));
    Tap(2, {Pad::A, Pad::A});
    WaitFor("SaveGameScene");
    EXPECT_EQ(Seat(0).SlotState(), PlayerSlot::PlayableState::WaitForJoin);
    EXPECT_EQ(Seat(1).m_selectedCharacter->characterID, 3);
    EXPECT_EQ(Seat(1).m_playerInput->ControllerID(), 2);
}

TEST_F(ChoosingWithPads, EscapeIsTheBackOfWhoeverSitsAtTheKeyboard) {
    Tap(1, {Pad::Start});
    PressKey(Keys::KeypadEnter);
    ASSERT_TRUE(Column(1).IsIn(SelectingCharacter));
    PressKey(Keys::Escape);
    EXPECT_TRUE(Column(0).IsIn(SelectingCharacter) && Column(1).IsIn(WaitingInputAction));
}

TEST_F(ChoosingWithPads, BothGoOnWithWhateverThereIs) {
    GameState::currentPlayMode = Game_Mode::VERSUS;
    Tap(1, {Pad::Start, Pad::Down});
    Tap(2, {Pad::Start});
    for (int pad : {1, 2}) Pull(pad);
    EXPECT_TRUE(Column(0).IsWaiting() && Column(1).IsWaiting());
    Plug(2);
    EXPECT_FALSE(Column(1).IsWaiting());
    PressKey(Keys::KeypadEnter);
    Press(1, {"JUMP", "JUMP"});
    Tap(2, {Pad::A, Pad::A});
    WaitFor("LevelSelectScreen");
    EXPECT_EQ(Seat(0).m_selectedCharacter->characterID, 2);
    EXPECT_EQ(Seat(0).m_playerInput->DisplayName(), "KEYBOARD #2");
    EXPECT_EQ(Seat(1).m_playerInput->ControllerID(), 2);
}
