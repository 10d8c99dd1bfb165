// The first stage's screen on one of two machines.
#include <gtest/gtest.h>

#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "gui/InGameGUI.h"
#include "gui/StageDialogs.h"
#include "gui/menu/GUIState.h"
#include "items/Item.h"
#include "localization/LocalizationTool.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/NetworkDummyInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/frontend/Reading.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/TwoMachines.h"

using View = StageGUI::ViewState;

class OnlineStageTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Game::Start();
        LocalizationTool::InitWithLanguage(Language::English);
    }

    TwoMachines machines;

    OnlineStageTest() {
        GameState::isOnline = true;
        const PlatformInput device = PlatformEnvironment::GetConnectedControllerList()[0];
        device->AssociateWithPlayer(0);
        auto seats = GameSession::FreeSeats();
        seats[0]->JoinGame(PlayableCharacterList::GetCharacter(1), device, "Ann");
        seats[1]->JoinGame(PlayableCharacterList::GetCharacter(2), std::make_shared<NetworkDummyInput>(),
                           "Bob");
        GameSession::Create(std::move(seats));
        Scenes::Load("Level01");
        Scenes::ChangeIfAsked();
        StageGUI::Current->firstLevelEvent = nullptr;
        Pass();
    }
    ~OnlineStageTest() override {
        GameState::isOnline = false;
        GUIState::ResetState();
        Input::Reset();
        World::Clear(true);
        Rooms::Reset();
    }
    static void Pass() {
        for (int i = 0; i < 10; ++i) Loop::Frame(1 / 60.f);
    }
    void OtherTells(const Properties& properties) {
        machines.second.Do([&] { Rooms::ChangeMe(properties); });
        Pass();
    }
    void OtherArrives() {
        machines.second.Do([] {
            NetView& coordinator = World::Create("Other's coordinator").Add<NetView>();
            coordinator.UseOwnNumber(0);
            coordinator.Send(To::Others, NetworkEventManager::RPC_SYNC_REQUEST, Rooms::Me().id);
            World::Destroy(coordinator.Host());
        });
        Pass();
    }
    void BeginWithoutTheOthersFighter() {
        OtherArrives();
        for (int tries = 0; tries < 500 && Screen().m_curViewState == View::InitHUD; ++tries) Pass();
        OtherArrives();
        ASSERT_EQ(Screen().m_curViewState, View::Main);
    }
    static void Press(int key) {
        Input::Press(key);
        Pass();
        Input::Release(key);
        Pass();
    }
    static InGameGUI& Screen() { return dynamic_cast<InGameGUI&>(*StageGUI::Current); }
};

TEST_F(OnlineStageTest, BeginsWhenBothAreThereAndAPauseHoldsNobodyElse) {
    EXPECT_EQ(Screen().m_curViewState, View::InitSync);
    const SceneObject& curtain = The("Screen/Loading");
    EXPECT_TRUE(curtain.IsActive());
    EXPECT_EQ(Screen().loadingTxt->text, "WAITING FOR PLAYERS");
    for (int i = 0; i < 3; ++i) Pass();
    EXPECT_NE(Screen().animatedLoadingTxt->text, "") << "something moves meanwhile";
    OtherArrives();
    EXPECT_EQ(Screen().m_curViewState, View::InitHUD);
    const NetView& own = *GameSession::Instance->GetPlayer(0)->m_playerController->pv_netView;
    OtherTells({{"Slot_New_1", own.Id()}});  // not the other's to give
    EXPECT_EQ(Screen().m_curViewState, View::InitHUD);
    int id = 0;
    machines.second.Do([&] { id = Rooms::Spawn("Fighters/tansy", {150, 40})->Get<NetView>()->Id(); });
    OtherTells({{"Slot_New_1", id}});
    EXPECT_EQ(Screen().m_curViewState, View::WaitingRPC);
    EXPECT_EQ(Screen().m_playerHUDArr[1]->playerController->pv_netView->Id(), id);
    for (const auto& [seat, player, fighter] : {std::tuple{0, "Ann", "ROOK"}, {1, "Bob", "TANSY"}}) {
        EXPECT_EQ(Screen().m_playerHUDArr[size_t(seat)]->onlineName->text, player);
        EXPECT_TRUE(Screen().m_playerHUDArr[size_t(seat)]->onlineName->Host().IsActive());
        EXPECT_EQ(Screen().m_playerHUDArr[size_t(seat)]->characterName->text, fighter);
    }
    EXPECT_TRUE(curtain.IsActive());
    OtherArrives();
    ASSERT_EQ(Screen().m_curViewState, View::Main);
    EXPECT_FALSE(curtain.IsActive());

    NormalPlayerController& fighter = *GameSession::Instance->GetPlayer(0)->m_playerController;
    EXPECT_FALSE(fighter.b_friendlyFire);
    World::AppPaused(true);
    Pass();
    EXPECT_EQ(Screen().m_curViewState, View::Main) << "it doesn't wait for a window without the focus";
    World::AppPaused(false);
    const auto keys = Game::ForHeadlessRuns().seats[0];
    Press(keys.at("START"));
    EXPECT_EQ(Screen().m_curViewState, View::ExitConfirmPopup);
    EXPECT_FALSE(StageController::IsGamePaused);
    EXPECT_TRUE(fighter.input_playerInput->b_inputLocked && fighter.b_waitingBox);
    for (const char* back : {"START", "PUNCH"}) {
        if (Screen().m_curViewState == View::Main) Press(keys.at("START"));
        Press(keys.at("LEFT"));  // to "yes"
        Press(keys.at(back));
        EXPECT_EQ(Screen().m_curViewState, View::Main) << back;
    }
    EXPECT_FALSE(fighter.input_playerInput->b_inputLocked || fighter.b_waitingBox);

    GameSession::Instance->GetPlayer(0)->KillPlayer(nullptr);
    Pass();
    EXPECT_EQ(The<ButtonHints>("Screen/Main/Seat 1/Hints/2").Text(), InWords("ENTER IDS_PAUSE_POPUP_EXIT"));
    for (const Level next : {Level::None, Level::Level2}) {
        Rooms::ChangeRoom({{NetworkSessionManager::KEY_NEXT_LEVEL, int(next)}});
        bool isToldOfShop = false;
        for (int i = 0; i < 12; ++i) {
            Pass();
            isToldOfShop |= !The<TextMesh>("Screen/Main/Seat 1/Hints/Back").text.empty();
        }
        EXPECT_EQ(isToldOfShop, next != Level::None);
    }

    Press(keys.at("START"));
    ASSERT_EQ(Screen().m_curViewState, View::ExitConfirmPopup);
    OtherTells({{"PSlot_1_state", int(PlayerSlot::PlayableState::Watching)}});
    Pass();
    EXPECT_EQ(Screen().m_curViewState, View::GameOver) << "the question can't hold the end back";
}

TEST_F(OnlineStageTest, WhoeverStandsInForAPadThatAskedToLeaveCanMove) {
    BeginWithoutTheOthersFighter();
    PlayerSlot& seat = *GameSession::Instance->GetPlayer(0);
    Input::PlugJoystick(1, "Thunder Pad");
    Pass();
    seat.ChangeInput(PlatformEnvironment::GetConnectedControllerList().back());
    Press(Keys::OfJoystick(1, Pad::Start));
    EXPECT_EQ(Screen().m_curViewState, View::ExitConfirmPopup);
    Input::PullJoystick(1);
    Pass();
    EXPECT_EQ(Screen().m_curViewState, View::InputLostPopup);
    for (int i = 0; i < 12; ++i) Pass();
    Press(Keys::Return);
    EXPECT_EQ(Screen().m_curViewState, View::Main);
    EXPECT_EQ(seat.m_playerInput->DisplayName(), "KEYBOARD #1");
    EXPECT_FALSE(seat.m_playerController->input_playerInput->b_inputLocked);
}

TEST_F(OnlineStageTest, OneMayLeaveInTheMiddleOfATalkToo) {
    BeginWithoutTheOthersFighter();
    Screen().StopPlay();
    const auto keys = Game::ForHeadlessRuns().seats[0];
    Press(keys.at("START"));
    ASSERT_EQ(Screen().m_curViewState, View::ExitConfirmPopup);
    for (const char* button : {"LEFT", "JUMP"}) Press(keys.at(button));
    EXPECT_TRUE(Screen().dialogs->IsLeaving());
}

TEST_F(OnlineStageTest, TheRoomSaysWhetherFriendsHurtEachOtherAndWhereATicketLeads) {
    using Session = NetworkSessionManager;
    const auto room = [](const char* key) { return Rooms::RoomProperties().Get<int>(key).value_or(-1); };
    Rooms::ChangeRoom({{Session::KEY_FRIENDLY_FIRE, true}, {Session::KEY_NEXT_LEVEL, int(Level::LevelEX2)}});
    BeginWithoutTheOthersFighter();
    EXPECT_EQ(room(Session::KEY_LEVEL), int(Level::LevelEX2));
    NormalPlayerController& fighter = *GameSession::Instance->GetPlayer(0)->m_playerController;
    EXPECT_TRUE(fighter.b_friendlyFire);
    fighter.GET_ITEM(fighter, ITEM_TYPE::TRON);
    EXPECT_EQ(room(Session::KEY_NEXT_LEVEL), int(Level::LevelEX1));
    GameState::EnteredBonusStage = Level::None;
}

TEST_F(OnlineStageTest, AFighterWhoComesAfterTheStartGetsItsBar) {
    BeginWithoutTheOthersFighter();
    PlayerHUD& bar = *Screen().m_playerHUDArr[1];
    EXPECT_FALSE(bar.playerController);

    int id = 0;
    machines.second.Do([&] { id = Rooms::Spawn("Fighters/tansy", {150, 40})->Get<NetView>()->Id(); });
    OtherTells({{"Slot_New_1", id}});
    ASSERT_TRUE(bar.IsRunning() && bar.playerController);
    EXPECT_EQ(bar.playerController->pv_netView->Id(), id);

    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(bar, [](GameAchievement) { FAIL() << "it is the friend's"; });
    bar.playerController->GET_ITEM(*bar.playerController, ITEM_TYPE::FOOD);
}

TEST(OnTheWayToTheStage, APulledPadKeepsNobodyWaiting) {
    OnlinePair().Play([](Side& side) {
        side.seesOpening = true;
        side.StartRun();
        PlayerSlot& seat = *GameSession::Instance->GetPlayer(side.seat);
        if (!side.isHost) {
            Input::PlugJoystick(1, "Thunder Pad");
            side.Step();
            seat.m_playerInput->AssociateWithPlayer(-1);
            seat.m_playerInput = PlatformEnvironment::GetConnectedControllerList().back();
            seat.m_playerInput->AssociateWithPlayer(side.seat);
            Input::PullJoystick(1);
            side.Step();
        }
        side.EnterStage("Level01");
        if (!side.isHost) {
            side.Step();
            EXPECT_EQ(StageGUI::Current->m_curViewState, View::InputLostPopup);
            side.Press("JUMP");
            EXPECT_EQ(StageGUI::Current->m_curViewState, View::Main) << "the keyboard goes on for it";
        }
        side.WaitUntil([] { return GameState::IsInEvent; });
        for (int page = 0; page < 60 && GameState::IsInEvent; ++page) {
            side.Press("JUMP");
            side.Wait(0.5f);
        }
        EXPECT_FALSE(GameState::IsInEvent);
    });
}
