// Who drums on the fight buttons gives no answer that takes a run, a friend or the game away. Each question
// of the game comes up, alone, for two and on two machines, and is drummed upon. Then everybody still plays.
//
// More runs: DRUMMERS_RUNS=100 ./test Drummers
#include <cstdlib>
#include <random>

#include "frontend/select/CharSelectGUI.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "frontend/shop/ComboShopGUI.h"
#include "gui/InGameGUI.h"
#include "gui/StageDialogs.h"
#include "tests/frontend/title/AtTheTitle.h"
#include "tests/support/OnlinePair.h"

using StageView = StageGUI::ViewState;
using Playing = PlayerSlot::PlayableState;

class Drummers : public AtTheTitle {
protected:
    Drummers() {
        // Both are there from the start; tests for one player simply leave the second alone.
        for (int pad : {PAD, PAD + 1}) Input::PlugJoystick(pad, "Thunder Pad");
        Step();
    }

    // Plays seeds 1 to DRUMMERS_RUNS, or three of them, and stops after the first that fails, so
    // its trace is the last one.
    static void ForManySeeds(const std::function<void(unsigned seed)>& run) {
        const char* asked = std::getenv("DRUMMERS_RUNS");
        for (unsigned seed = 1; seed <= unsigned(asked ? std::atoi(asked) : 3) && !HasFailure(); ++seed) {
            SCOPED_TRACE("seed " + std::to_string(seed));
            run(seed);
        }
    }

    // Never still for long enough to have read anything.
    static void Drum(unsigned seed, const std::vector<PlatformInput>& devices,
                     const std::function<void(int frames)>& pass) {
        using enum INPUT_TYPE;
        // Jump is in there twice, so it makes up a third of all presses.
        static constexpr INPUT_TYPE BUTTONS[] = {PUNCH, KICK, JUMP, JUMP, SPECIAL, SUPER};
        constexpr int LONGEST_PAUSE = 70, LONG = 15 * 60;
        std::mt19937 dice(seed);
        // A remainder, so the count must not be 0: whoever drums needs at least one device.
        const auto below = [&](size_t count) { return dice() % unsigned(count); };
        // Counts the frames asked for, 900 in all. The last press still gets its full pause, so it
        // may run over by up to 74.
        for (int frames = 0; frames < LONG;) {
            const PlatformInput& device = devices[below(devices.size())];
            const int key = device->GetKeyBinding(BUTTONS[below(std::size(BUTTONS))]);
            // Two pauses in three are short, 3 to 17 frames; the third kind lasts 3 to 72. The mix
            // covers quick drumming as well as moments of rest.
            const int pause = 3 + int(below(below(3) ? 15 : LONGEST_PAUSE));
            Input::Press(key);
            pass(3);
            Input::Release(key);
            pass(pause);
            frames += 3 + pause;
        }
    }
    // On one machine a pause is simply that many steps. Online each side brings its own way to
    // pass them.
    static void Drum(unsigned seed, const std::vector<PlatformInput>& devices) {
        Drum(seed, devices, [](int frames) {
            while (frames-- > 0) Step();
        });
    }

    // Brings a run with these fighters into the first stage, up to the moment when it can be
    // played. The session is kept before the load, which would otherwise take it away with the old
    // scene. The change is made at once, because the next line needs the GUI of the new stage.
    static void EnterStage(const std::vector<int>& fighters) {
        StartRun(fighters, FIRST_PAD);
        World::KeepAcrossScenes(GameSession::Instance->Host());
        Scenes::Load("Level01");
        Scenes::ChangeIfAsked();
        StageGUI::Current->firstLevelEvent = nullptr;
        WaitUntil([] { return StageGUI::Current->m_curViewState == StageView::Main; });
    }
    static const PlatformInput& Device(int seat) { return Seat(seat).m_playerInput; }
    // Inside this class the name hides the type Side of the online pair, which is why the tests
    // below write ::Side.
    static ShopSlot& Side(int seat) { return *World::FindFirst<ComboShopGUI>()->shopSlot[size_t(seat)]; }
};

TEST_F(Drummers, StayInTheStage) {
    ForManySeeds([](unsigned seed) {
        EnterStage({1});
        for (Pad::Button button : {Pad::Start, Pad::Down, Pad::Down, Pad::A}) PressKey(OnPad(button));
        // Makes sure that the question is really up; otherwise the drumming would prove nothing.
        ASSERT_EQ(StageGUI::Current->m_curViewState, StageView::ExitConfirmPopup);
        Drum(seed, {Device(0)});
        EXPECT_FALSE(StageGUI::Current->dialogs->IsLeaving());
        EXPECT_EQ(Scenes::Current(), "Level01");
    });
}

TEST_F(Drummers, KeepTheirFriendWhosePadIsGone) {
    ForManySeeds([](unsigned seed) {
        EnterStage({1, 2});
        Input::PullJoystick(PAD + 1);
        Wait(0.1f);
        ASSERT_EQ(StageGUI::Current->m_curViewState, StageView::InputLostPopup);
        // Just the remaining friend drums, as the question is about the other one.
        Drum(seed, {Device(0)});
        // Drums a second time after two quiet seconds, in case the question takes answers only
        // after it has been left alone for a while.
        Wait(2);
        Drum(seed, {Device(0)});
        EXPECT_TRUE(Seat(1).IsInGame());
        Input::PlugJoystick(PAD + 1, "Thunder Pad");
        Wait(0.1f);
        // The pad's return alone has to close the question, as nobody presses anything in between.
        EXPECT_EQ(StageGUI::Current->m_curViewState, StageView::Main);
    });
}

TEST_F(Drummers, KeepTheFriendWhoChoosesAFighter) {
    ForManySeeds([](unsigned seed) {
        // Takes the pads off their seats, so that each one joins by its own Start below.
        for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
            device->AssociateWithPlayer(-1);
        Open("CharacterSelect");
        for (int button : {Pad::Start, Pad::A, Pad::A}) PressKey(OnPad(button));
        PressKey(Keys::OfJoystick(PAD + 1, Pad::Start));
        const CharSelectSlot& friends = *World::FindFirst<CharSelectGUI>()->charSlotArr[1];
        // Remembered before the pad is pulled, to compare with afterwards; without one the
        // comparison would hold for two empty slots.
        const PlatformInput pad = friends.AssignedInput();
        ASSERT_TRUE(pad);
        Input::PullJoystick(PAD + 1);
        Drum(seed, {PlatformEnvironment::GetPlayerInput(0)});
        EXPECT_EQ(friends.AssignedInput(), pad);
        EXPECT_EQ(Scenes::Current(), "CharacterSelect");
        Input::PlugJoystick(PAD + 1, "Thunder Pad");
    });
}

TEST_F(Drummers, LeaveTheShopTogether) {
    ForManySeeds([](unsigned seed) {
        Save().SetAmountXP(60000);
        StartRun({1, 2}, FIRST_PAD);
        // The second player has dropped out, so the shop asks him whether to continue. In the end
        // both have to be in the game.
        Seat(1).SetSlotState(Playing::Watching);
        Open("ComboShopScene");
        ASSERT_EQ(Side(1).CurrentViewState(), ShopView::Continue);
        // Steps no further once the shop is left, so the rest of the drumming can't touch the
        // scene that follows.
        Drum(seed, {Device(0), Device(1)}, [](int frames) {
            while (frames-- > 0 && Scenes::Current() == "ComboShopScene") Step();
        });
        for (int seat : {0, 1}) EXPECT_TRUE(Seat(seat).IsInGame());
    });
}

TEST_F(Drummers, DoNotQuitTheGame) {
    ForManySeeds([](unsigned seed) {
        const PlatformInput pad = PlatformEnvironment::GetConnectedControllerList()[FIRST_PAD];
        OpenMainMenu();
        PressKey(OnPad(Pad::X));
        ASSERT_EQ(MenuState(), Menu::QuitDialog);
        const Object listener;
        // Listens to the click on the dialog's first item, so a press that chooses it fails the
        // test even where quitting would have no effect.
        Title().mainMenuManager->quitDialogItems.front()->Get<Button>()->CLICK.Add(
            listener, [](Button&) { ADD_FAILURE() << "they quit"; });
        Drum(seed, {pad});
        EXPECT_EQ(Scenes::Current(), "TitleScreen");
    });
}

// ---- On two machines

class DrummersOnline : public Drummers {
protected:
    // Both drum, each on their own.
    static void Play(const std::function<void(::Side& side)>& comeTo, const std::function<void()>& check) {
        // Each side first comes to the question by itself, then drums on its own pad, and check
        // runs on both. That the two are still together in the room is asked here for all tests,
        // so some pass an empty check.
        ForManySeeds([&](unsigned seed) {
            OnlinePair pair;
            pair.seed = seed;
            pair.Play([&](::Side& side) {
                comeTo(side);
                const PlatformInput own =
                    PlatformEnvironment::GetConnectedControllerList()[size_t(side.seat)];
                // Seed 1 drums with 2 on one side and 3 on the other, so the two don't press in
                // step.
                Drum(seed * 2 + unsigned(side.seat), {own}, [&](int frames) { side.Step(frames); });
                // The sides drum for different numbers of frames, so they meet before anything is
                // compared.
                side.Meet();
                EXPECT_TRUE(Rooms::InRoom() && Rooms::Players().size() == 2) << "in " << Scenes::Current();
                check();
            });
        });
    }
    static void WaitForInput(::Side& side) {
        // A scene just asked for may not block input yet; without these frames the wait could end
        // too early.
        side.Step(2);
        side.WaitUntil([] { return !GUIState::IsAllInputBlocked(); }, 40);
    }
    static void ComeToChoice(::Side& side) {
        side.EnterRoom({{"Difficult", 1}, {"LastLevelUnlock", 1}});
        NetworkCharSelectOnRoom::SlotReserved = side.seat;
        NetworkCharSelectOnRoom::RoomName = Rooms::Name();
        Scenes::Load("CharacterSelect");
        WaitForInput(side);
        side.Meet();
    }
    // Presses the buttons one after the other, in the order given.
    static void Press(::Side& side, const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) side.Press(button);
    }
};

TEST_F(DrummersOnline, StayInTheRoom) {
    Play(
        [](::Side& side) {
            ComeToChoice(side);
            side.Press("START");
        },
        [] {});
}

TEST_F(DrummersOnline, BeginTheirRunOnceBothAreReady) {
    Play(
        [](::Side& side) {
            ComeToChoice(side);
            Press(side, {"START", "DOWN"});
            if (!side.isHost) side.Press("DOWN");
            // Waits after the second press too, so the choice has time to reach the other machine
            // before the drumming.
            for (int presses = 0; presses < 2; ++presses, side.Wait(0.5f)) side.Press("JUMP");
        },
        [] { EXPECT_TRUE(GameSession::Instance); });
}

TEST_F(DrummersOnline, StayOnTheMap) {
    Play(
        [](::Side& side) {
            side.Load("LevelSelectScreen");
            WaitForInput(side);
            side.Press("PUNCH");
        },
        [] { EXPECT_EQ(GameSession::Instance->NumPlayersInGame(), 2); });
}

TEST_F(DrummersOnline, LeaveTheShopTogetherAlsoWhoIsDone) {
    Play(
        [](::Side& side) {
            // Set before the shop loads, as no stage came before it that could have said what
            // follows.
            SaveScreenController::NextLevel = "Level01";
            side.Load("ComboShopScene");
            WaitForInput(side);
            // Only the host gets done beforehand, so one side drums as somebody who waits and the
            // other as somebody who still shops.
            if (side.isHost) Press(side, {"PUNCH", "JUMP"});
        },
        [] {});
}

TEST_F(DrummersOnline, StayInTheStage) {
    Play(
        [](::Side& side) {
            side.EnterStage("Level01");
            side.Press("START");
        },
        [] { EXPECT_EQ(Scenes::Current(), "Level01"); });
}
