// Two games find each other and play together, by their keys alone.
#include <gmock/gmock.h>
#include <unistd.h>

#include <bit>
#include <filesystem>

#include "engine/input/Input.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/service/GameServices.h"
#include "engine/service/hall/RoomServer.h"
#include "engine/widget/TextInput.h"
#include "frontend/select/CharSelectGUI.h"
#include "frontend/title/TitleSceneGUI.h"
#include "gui/StageGUI.h"
#include "gui/loading/SaveScreen.h"
#include "gui/menu/GUIState.h"
#include "lobby/LobbyGUI.h"
#include "lobby/views/RoomListGUI.h"
#include "localization/LocalizedTextMesh.h"
#include "localization/TextNames.h"
#include "network/HomeServer.h"
#include "network/NetworkEventManager.h"
#include "network/OnlineSettings.h"
#include "network/OnlineVersion.h"
#include "stage/StageController.h"
#include "stage/StageController_Trovalis.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/CampaignPlayer.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StagePlayer.h"

using namespace OnlineScreen;
using Error = PopupGUI::ErrorType;

static PlayerSlot& Seat(int seat) { return *GameSession::Instance->GetPlayer(seat); }
static Error ShownError() { return LobbyGUI::Instance->m_popupManager->CurrentError(); }

static void WaitForInput(Side& side) {
    side.WaitUntil([] { return !GUIState::IsAllInputBlocked(); }, 15);
}

static void PressWhenFree(Side& side, const std::vector<std::string>& buttons) {
    for (const std::string& button : buttons) {
        WaitForInput(side);
        side.Press(button);
    }
}

static void TypeIn(Side& side, const std::string& text) {
    PressWhenFree(side, {"JUMP"});
    side.Wait(0.2f);
    Input::Type(text);
    side.Step();
    Input::Press(Keys::Escape);
    side.Step();
    Input::Release(Keys::Escape);
    side.Step();
}

static void ReachScene(Side& side, const std::string& scene) {
    SCOPED_TRACE("on the way to " + scene);
    side.WaitUntil([&] { return Scenes::Current() == scene; }, 40);
    side.Step(2);
}

// ---- The way, screen by screen

static void EnterLobby(Side& side) {
    if (LobbyGUI::Instance) return;
    if (!World::FindFirst<TitleSceneGUI>()) Scenes::Load("TitleScreen");
    side.Wait(3);
    PressWhenFree(side, {"START"});
    side.Wait(1);
    PressWhenFree(side, {"DOWN", "JUMP"});
    ReachScene(side, "OnlineLobby");
}

static void WaitForARoom(Side& side) {
    side.WaitUntil([] { return !LobbyGUI::Instance->m_roomListManager->m_scrollController->IsEmpty(); }, 30);
}

static void OpenRoom(Side& side, const std::vector<std::string>& throughTheForm = {"UP"}) {
    PressWhenFree(side, {"JUMP"});
    TypeIn(side, "Ours");
    PressWhenFree(side, throughTheForm);
    PressWhenFree(side, {"JUMP"});
}

static void MeetInRoom(Side& side, Game_Mode mode = Game_Mode::CAMPAIGN,
                       const std::vector<std::string>& throughTheForm = {"UP"}) {
    EnterLobby(side);
    if (mode != Game_Mode::CAMPAIGN)
        PressWhenFree(side, {"UP", mode == Game_Mode::VERSUS ? "RIGHT" : "LEFT", "DOWN", "RIGHT"});
    WaitForInput(side);
    side.Meet();
    if (side.isHost) {
        OpenRoom(side, throughTheForm);
    } else {
        WaitForARoom(side);
        PressWhenFree(side, {"LEFT", "JUMP", "JUMP", "JUMP"});
    }
    ReachScene(side, "CharacterSelect");
    side.Meet();
}

static void ChooseFighter(Side& side) {
    constexpr float STILL = 1.2f;  // or the first presses count as left over from the lobby
    PressWhenFree(side, {"START"});
    side.Wait(STILL);
    if (!side.isHost) side.Press("DOWN");
    for (int presses = 0; presses < 2; ++presses) {
        side.Press("JUMP");
        side.Wait(STILL);
    }
}

static void StartRun(Side& side) {
    ChooseFighter(side);
    side.WaitUntil([] { return bool(GameSession::Instance); }, 30);
}

static void ReachStage(Side& side, const std::string& stage) {
    ReachScene(side, stage);
    side.WaitUntil(&StageGUI::IsStagePlayed, 30);
}

static void PickFirstStage(Side& side, const std::string& stage = "Level01") {
    ReachScene(side, "LevelSelectScreen");
    if (side.isHost) PressWhenFree(side, {"JUMP"});
    ReachStage(side, stage);
}

// Where only the way there counts.
static void EmptyTheFirstStage() {
    Content::AddScene("Level01", R"({"like": "data/stages/campaign", "objects": []})");
}

static void LeaveShop(Side& side) { PressWhenFree(side, {"PUNCH", "JUMP"}); }

static void FightUntil(Side& side, const std::function<bool()>& condition, float seconds) {
    StagePlayer player(side.seat);
    side.WaitUntil(
        [&] {
            if (condition()) return true;
            if (StageGUI::IsStagePlayed()) player.Play();
            return false;
        },
        seconds);
}

static void WinFirstWave(Side& side) {
    FightUntil(
        side, [] { return StageController::Instance->i_lastBeatenWave > 0; }, 120);
    EXPECT_EQ(StageController::Instance->players.size(), 2u);
}

// ---- Meeting

static void MeetInLockedRoom(Side& side) {
    EnterLobby(side);
    if (side.isHost) {
        PressWhenFree(side, {"JUMP"});
        TypeIn(side, "first");
        PressWhenFree(side, {"DOWN"});
        TypeIn(side, "Soup");
        PressWhenFree(side, {"DOWN", "RIGHT", "DOWN", "RIGHT", "DOWN", "RIGHT", "DOWN", "JUMP"});
    } else {
        WaitForARoom(side);
        PressWhenFree(side, {"LEFT", "JUMP", "JUMP", "JUMP"});
        TypeIn(side, "stew");
        PressWhenFree(side, {"DOWN", "JUMP"});
        side.WaitUntil([] { return ShownError() == Error::PasswordIncorrect; });
        PressWhenFree(side, {"JUMP"});
        TypeIn(side, " soup ");
        PressWhenFree(side, {"DOWN", "JUMP"});
    }
    ReachScene(side, "CharacterSelect");
    side.Meet();
}

// The next room is played as the first one, but has no password.
TEST(Meeting, FromTheTitleWithAWrongAndThenTheRightPasswordIntoAGameAndAnother) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        for (const bool isLocked : {true, false}) {
            Scenes::Load("TitleScreen");
            isLocked ? MeetInLockedRoom(side) : MeetInRoom(side);
            StartRun(side);
            side.report["rooms"].push_back(Rooms::Name());
            side.report["difficulty"] = int(Game_Difficulty(GameState::currentDifficulty));
            EXPECT_FALSE(GameState::currentCutsceneDialogsEnabled);
            EXPECT_TRUE(NetworkEventManager::instance->IsFriendlyFireOn());
            EXPECT_EQ(GameSession::Instance->NumPlayersInGame(), 2);
            EXPECT_FALSE(GameSession::Instance->GetPlayer(side.seat)->IsRemote());
            side.Wait(5);
            side.Meet();
        }
    });
    EXPECT_EQ(guest, host);
    EXPECT_EQ(guest["rooms"], nlohmann::json({"FIRST", "OURS"}));
    EXPECT_EQ(guest["difficulty"], int(Game_Difficulty::HARD));
}

// One after the other, each when it has come to rest.
static void Tap(Side& side, const std::vector<std::string>& paths) {
    for (const std::string& path : paths) {
        WaitForInput(side);
        side.Wait(0.6f);
        const SceneObject* object = World::Find(path);
        ASSERT_TRUE(object && object->IsActive()) << path;
        Input::TouchAt(1, Camera::Main()->ToScreen(object->Position()));
        side.Step();
        Input::LiftTouch(1);
        side.Step();
    }
}

static void ComeIntoFirstStageByFinger(Side& side) {
    PlatformEnvironment::Choose(PlatformEnvironment::Kind::Phone, "");
    Scenes::Load("TitleScreen");
    side.Wait(3);
    Tap(side, {"Screen/Touch"});
    side.Wait(2);
    Tap(side, {"Screen/Menu/Main/Online"});
    ReachScene(side, "OnlineLobby");
    side.Meet();
    if (side.isHost) {
        Tap(side, {"Screen/List/Create", "Screen/Create/Name/Field"});
        Input::Type("Ours");
        Tap(side, {"Screen/Create/Confirm", "Screen/Create/Confirm"});
    } else {
        WaitForARoom(side);
        World::FindFirst<RoomScrollLine>()->Host().SetName("Theirs");
        while (LobbyGUI::Instance->CurrentView() == LobbyGUI::ViewState::RoomListView &&
               !testing::Test::HasFailure())
            Tap(side, {"Screen/List/Rooms/Lines/Theirs"});
        Tap(side, {"Screen/Info/Join", "Screen/Info/Join"});
    }
    ReachScene(side, "CharacterSelect");
    side.Meet();
    const std::string column = side.isHost ? "First/" : "Second/";
    Tap(side, {column + "Touch area"});
    if (!side.isHost) Tap(side, {column + "Arrows/Down"});
    Tap(side, {column + "Touch/Select", column + "Touch/Select"});
    ReachScene(side, "LevelSelectScreen");
    if (side.isHost) Tap(side, {"Map/1/Stop"});
    ReachStage(side, "Level01");
}

TEST(Meeting, OfADesktopAndAPhoneWhicheverOpensTheRoom) {
    for (int phone : {0, 1})
        OnlinePair().Play([phone](Side& side) {
            EmptyTheFirstStage();
            if (side.seat == phone) {
                ComeIntoFirstStageByFinger(side);
            } else {
                MeetInRoom(side);
                StartRun(side);
                PickFirstStage(side);
            }
            EXPECT_EQ(StageController::Instance->players.size(), 2u);
            EXPECT_EQ(std::popcount(unsigned(NetworkEventManager::instance->ActivePlatforms)), 2);
            EXPECT_EQ(side.complaints, "");
        });
}

TEST(Meeting, WhoGivesUpOnARoomAndChoosesAnotherComesIntoThat) {
    OnlinePair().Play([](Side& side) {
        EnterLobby(side);
        WaitForInput(side);
        if (side.isHost) {
            OpenRoom(side);
            return ReachScene(side, "CharacterSelect");
        }
        const Rooms::SecondMachine stranger;
        const Rooms::Settings settings = Rooms::CurrentSettings();
        stranger.Do([&] { Rooms::Connect(settings); });
        const auto isListed = [](const char* name) {
            return LobbyController::GetRoomInfoByName(name).has_value();
        };
        const auto join = [](const char* name) {
            LobbyGUI::Instance->EnterInGame(Data(*LobbyController::GetRoomInfoByName(name)));
        };
        side.WaitUntil([&] {
            bool isConnected = false;
            stranger.Do([&] { isConnected = Rooms::GetState() == Rooms::State::Connected; });
            return isConnected && isListed("OURS");
        });
        stranger.Do([] { Rooms::Create("STRANGE"); });
        side.WaitUntil([&] { return isListed("STRANGE"); });
        join("STRANGE");
        side.CutLine();
        side.WaitUntil([] { return ShownError() == Error::EnteringRoom; }, 11);
        PressWhenFree(side, {"JUMP"});
        join("OURS");
        side.CutLine(false);
        ReachScene(side, "CharacterSelect");
        EXPECT_EQ(Rooms::Name(), "OURS");
    });
}

TEST(Meeting, AServerThatSaysNothingIsGivenUp) {
    OnlinePair().Play([](Side& side) {
        // The host's is silent from the start, the guest's falls silent while a room is made.
        if (side.isHost) side.CutLine();
        EnterLobby(side);
        if (!side.isHost) {
            WaitForInput(side);
            side.CutLine();
            OpenRoom(side);
        }
        side.WaitUntil([] { return ShownError() != Error::None; }, 11);
        if (!side.isHost) {
            PressWhenFree(side, {"JUMP"});
            side.WaitUntil([] { return ShownError() != Error::None; }, 40);
        }
        EXPECT_EQ(ShownError(), Error::Internet);
        PressWhenFree(side, {"JUMP"});
        ReachScene(side, "TitleScreen");
        side.CutLine(false);
        MeetInRoom(side);
    });
}

// Who is alone keeps rooms of his own, until others' can be found.
TEST(Meeting, AtHomeFriendsFindEachOtherWhoeverComesFirst) {
    for (const bool isFirst : {true, false})
        OnlinePair().Play([=](Side& side) {
            if (!side.isHost) return;
            OnlineSettings::askedServer.clear();
            HomeServer::port = 0;
            std::unique_ptr<RoomServer> others;
            std::string address;
            const auto openOthers = [&] {
                others = RoomServer::Open({.port = 0,
                                           .reach = RoomServer::Reach::ThisMachine,
                                           .application = OnlineSettings::Application(),
                                           .gameVersion = ONLINE_VERSION});
                HomeServer::port = others->Port();
                address = "127.0.0.1:" + std::to_string(others->Port());
            };
            side.eachFrame = [&] {
                usleep(5000);  // the own server's thread doesn't step with the others
                if (others) others->Serve();
            };
            if (!isFirst) openOthers();
            Scenes::Load("OnlineLobby");
            side.WaitUntil([] { return LobbyGUI::Instance && LobbyController::Connected(); });
            EXPECT_EQ(Rooms::CurrentSettings().server == address, !isFirst);
            side.Wait(3);
            EXPECT_TRUE(HomeServer::IsAlone());
            OnlineSettings::askedServer = "elsewhere";
            EXPECT_FALSE(HomeServer::IsAlone()) << "that is no home";
            OnlineSettings::askedServer.clear();

            if (isFirst) openOthers();
            const Rooms::SecondMachine newcomer;
            newcomer.Do([&] { Rooms::Connect(OnlineSettings::For(address)); });
            side.WaitUntil([] { return Rooms::UserCount() == 2; });
            EXPECT_FALSE(HomeServer::IsAlone()) << "he stays with his friend";
            EXPECT_FALSE(LobbyGUI::Instance->IsOnPopup());
            newcomer.Do([] {
                RoomInfo room;
                room.properties = {{"NumPlayers", 1}, {"OnlineService", 2}, {"Mode", 0}, {"Level", -3}};
                Rooms::Create("THEIRS", room, {"NumPlayers", "OnlineService", "Mode", "Level"});
            });
            WaitForARoom(side);
        });
}

// ---- Playing

TEST(PlayingTogether, ThroughAStageWithItsBossTheShopAndTheMapIntoTheNextStage) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        MeetInRoom(side);
        StartRun(side);
        PickFirstStage(side);
        Seat(side.seat).SetRemainingLives(30);
        WinFirstWave(side);
        Wave::IgnoreWavesWithIDLessThan = 7;
        FightUntil(
            side, [] { return Scenes::Current() != "Level01"; }, 600);
        Wave::IgnoreWavesWithIDLessThan = -1;

        ReachScene(side, "ComboShopScene");
        SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
        save = SaveData();  // as if the game had ended here
        PlatformEnvironment::LoadSaveData(PlatformEnvironment::GetAppOwnerInput());
        side.Wait(0.1f);
        EXPECT_EQ(save.GetStageProgressForDifficulty(Game_Difficulty::NORMAL), Level::Level2);
        const int points = Seat(side.seat).m_totalScore += 20000;
        PressWhenFree(side, {"JUMP", "JUMP"});
        EXPECT_LT(Seat(side.seat).m_totalScore, points);
        LeaveShop(side);
        ReachScene(side, "LevelTransitionScreen");
        ReachStage(side, "Level02");
        side.Wait(1);
        for (int seat : {0, 1}) side.report["lives"].push_back(Seat(seat).RemainingLives());
        WinFirstWave(side);
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_EQ(host, guest);
}

TEST(PlayingTogether, FromNoSaveToTheLastRoomAndWhatIsThereAfterARestart) {
    const auto folder = std::filesystem::temp_directory_path() / ("together-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    OnlinePair().Play([&](Side& side) {
        PlatformEnvironment::Choose(PlatformEnvironment::Kind::Desktop, "",
                                    folder / std::to_string(side.seat));
        Scenes::Load("Launch");
        side.WaitUntil([] { return Scenes::Current() == "TitleScreen"; }, 180);
        MeetInRoom(side, Game_Mode::CAMPAIGN, {"DOWN", "DOWN", "DOWN", "LEFT", "DOWN", "DOWN"});
        EXPECT_EQ(Rooms::RoomProperties().Get<Game_Difficulty>(NetworkSessionManager::KEY_DIFFICULT),
                  Game_Difficulty::OKKO);
        CampaignPlayer player(side.seat);
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil(
            [] { return Scenes::Current() == "Quarto_Final_Jogo" || Scenes::Current() == "TitleScreen"; },
            90 * 60);
        side.Step();
        side.eachFrame = nullptr;
        const std::string shop = "ComboShopScene", map = "LevelTransitionScreen";
        EXPECT_THAT(player.scenes,
                    testing::ElementsAre("CharacterSelect", "LevelSelectScreen", "Level01", shop, map,
                                         "Level02", "Level08", shop, map, "Level03", shop, map, "Level04",
                                         "Level07", shop, map, "Level05", shop, map, "Level06", "Ending",
                                         "Credits", "EndGameOver", "Quarto_Final_Jogo"));

        World::Clear(true);
        Game::ReadSave();
        SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
        EXPECT_TRUE(save.DidCharacterCompletedCampaign(player.fighter));
        EXPECT_TRUE(save.IsCharacterUnlocked(8) && save.IsTrovalisModeUnlocked());
        EXPECT_TRUE(save.IsLevelEX1Unlocked() && save.IsLevelEX2Unlocked());
        using enum GameAchievement;
        for (GameAchievement each :
             {First, BeatSrWilmaro, BeatDonaFizzia, BeatHardko, BeatEspirro, BeatTatalmiro, BeatCyberVelmo,
              BeatFinalBoss, BeatBigFinalBoss, EnteredBonusStage1, EnteredBonusStage2, FinishedWithCoOp})
            EXPECT_FALSE(save.MarkAchievementUnlocked(each)) << NameOf(each) << " was not earned";
    });
    std::filesystem::remove_all(folder);
}

TEST(PlayingTogether, AMatchAndAfterItTheCampaign) {
    OnlinePair().Play([](Side& side) {
        EmptyTheFirstStage();
        MeetInRoom(side, Game_Mode::VERSUS);
        StartRun(side);
        PickFirstStage(side, "Versus_Level01");
        FightUntil(
            side, [] { return StageGUI::Current->IsGameOver(); }, 250);
        for (int presses = 0; presses < 30 && Scenes::Current() == "Versus_Level01"; ++presses) {
            side.Press("JUMP");
            side.Wait(1);
        }
        ReachScene(side, "TitleScreen");
        EnterLobby(side);
        if (GameState::currentPlayMode == Game_Mode::VERSUS)
            PressWhenFree(side, {"UP", "LEFT", "DOWN", "RIGHT"});
        MeetInRoom(side);
        StartRun(side);
        PickFirstStage(side);
        EXPECT_EQ(Seat(side.seat).RemainingLives(), LifeManager::LIVES_OF_A_RUN);
        EXPECT_EQ(side.complaints, "");
    });
}

TEST(PlayingTogether, TheLivesMode) {
    OnlinePair().Play([](Side& side) {
        PlatformEnvironment::GetAppOwnerSaveData()->UnlockTrovalisMode();
        MeetInRoom(side, Game_Mode::MODETROVALIS);
        StartRun(side);
        ReachStage(side, "ModeTrovalis_Level06");
        FightUntil(
            side, [] { return StageController_Trovalis::GetWaveLevel() > 1; }, 120);
        EXPECT_EQ(StageController::Instance->players.size(), 2u);
        EXPECT_EQ(side.complaints, "");

        side.Meet();
        const int points = Seat(side.seat).m_totalScore;
        StageGUI::Current->OnConfirmExitOnline();
        ReachScene(side, "TitleScreen");
        const auto scores = GameServices::ShowScores(NameOf(GameLeaderboard::BestOfTrovalisMode));
        ASSERT_EQ(scores.size(), 1u) << "a friend has his own leaderboard";
        EXPECT_EQ(scores[0].points, points);
    });
}

// ---- Parting

class Parting : public testing::TestWithParam<std::tuple<std::string, int>> {
protected:
    const std::string screen = std::get<0>(GetParam());
    const int leaver = std::get<1>(GetParam());

    void ComeToScreen(Side& side) const {
        MeetInRoom(side);
        if (screen == "CharacterSelect") {
            if (side.seat != leaver) ChooseFighter(side);
            return;
        }
        StartRun(side);
        if (screen == "Level01") return PickFirstStage(side);
        ReachScene(side, "LevelSelectScreen");
        if (screen == "LevelSelectScreen") return WaitForInput(side);
        if (side.isHost) PressWhenFree(side, {"KICK"});
        ReachScene(side, "ComboShopScene");
        WaitForInput(side);
        SaveScreenController::NextLevel = "Level01";  // as after a stage
        if (screen == "ComboShopScene") return;
        LeaveShop(side);
        ReachScene(side, screen);
    }

    // By the screen's own way out; where there is none, the line breaks.
    static void Leave(Side& side) {
        const std::string now = Scenes::Current();
        if (now == "CharacterSelect" && !World::FindFirst<CharSelectGUI>()->IsWithOthers())
            PressWhenFree(side, {"PUNCH"});
        else if (now == "CharacterSelect" || now == "LevelSelectScreen")
            PressWhenFree(side, {"PUNCH", "LEFT", "JUMP"});
        else if (now == "ComboShopScene")
            PressWhenFree(side, {"PUNCH", "JUMP", "START", "LEFT", "JUMP"});
        else if (now == "Level01")
            StageGUI::Current->OnConfirmExitOnline();
        else
            Rooms::Disconnect();
    }
};

TEST_P(Parting, BothFindTheWayBackAndPlayANewGame) {
    OnlinePair().Play([&](Side& side) {
        EmptyTheFirstStage();
        ComeToScreen(side);
        side.Meet();
        const bool isTheHostsScreen = screen == "CharacterSelect" || screen == "LevelSelectScreen";
        if (side.seat == leaver) {
            Leave(side);
        } else if (side.isHost || !isTheHostsScreen) {
            side.WaitUntil([] { return Rooms::Players().size() == 1; });
            if (screen == "ComboShopScene") LeaveShop(side);
            if (!isTheHostsScreen) ReachStage(side, "Level01");
            Leave(side);
        } else if (screen == "LevelSelectScreen") {
            side.WaitUntil([] { return NetworkEventManager::instance->m_messagePopup->IsActive(); });
            EXPECT_EQ(NetworkEventManager::instance->m_messagePopupText->referenceID,
                      IDS_ONLINE_HOST_LEFT_MESSAGE);
        }
        ReachScene(side, screen == "CharacterSelect" ? "OnlineLobby" : "TitleScreen");
        side.Meet();
        side.Wait(2);
        if (screen == "CharacterSelect" && leaver == 0 && !side.isHost) {
            EXPECT_EQ(ShownError(), Error::JoinFailedInvalidRoom);
            PressWhenFree(side, {"JUMP"});
        }

        MeetInRoom(side);
        StartRun(side);
        PickFirstStage(side);
        EXPECT_EQ(StageController::Instance->players.size(), 2u);
    });
}

INSTANTIATE_TEST_SUITE_P(On, Parting,
                         testing::Combine(testing::Values("CharacterSelect", "LevelSelectScreen", "Level01",
                                                          "ComboShopScene", "LevelTransitionScreen"),
                                          testing::Values(0, 1)),
                         [](const auto& each) {
                             return std::get<0>(each.param) + (std::get<1>(each.param) ? "_Guest" : "_Host");
                         });

TEST(WhoLeavesAGame, IsOfferedAFreeNameForTheNextRoomWhileHisFriendPlaysOn) {
    OnlinePair().Play([](Side& side) {
        EmptyTheFirstStage();
        MeetInRoom(side);
        StartRun(side);
        PickFirstStage(side);
        if (side.isHost) {
            StageGUI::Current->OnConfirmExitOnline();
            ReachScene(side, "TitleScreen");
            EnterLobby(side);
            PressWhenFree(side, {"JUMP"});
            side.Wait(0.2f);
            const std::string offered = World::Find("Screen/Create/Name/Field")->Get<TextInput>()->Text();
            PressWhenFree(side, {"UP", "JUMP"});
            ReachScene(side, "CharacterSelect");
            EXPECT_EQ(Rooms::Name(), offered);
        }
        side.Meet();
        EXPECT_EQ(Rooms::Name() == "OURS", !side.isHost);
    });
}

TEST(WhoIsReady, NeedNotWaitForEverForTheOther) {
    OnlinePair().Play([](Side& side) {
        MeetInRoom(side);
        if (side.isHost) return;
        ChooseFighter(side);
        PressWhenFree(side, {"PUNCH", "LEFT", "JUMP"});
        ReachScene(side, "OnlineLobby");
    });
}
