/*
 * Runs the platform layer as a desktop and as a phone, and checks its saves, devices, services and
 * touch controls. The fixtures start the game, choose a kind of platform and collect the log,
 * which several tests read as their result. Input is fed in from outside and takes effect when
 * Step runs a frame. The platform is made when it is first asked for and stays until the world is
 * cleared, so a test that needs another one clears, chooses and then asks. Much of the state is
 * static, and the destructors put it back.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "core/fighter/PlayableCharacter.h"
#include "engine/input/Input.h"
#include "engine/input/TextEntry.h"
#include "engine/log/Log.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/service/GameServices.h"
#include "engine/service/Machine.h"
#include "platform/Installation.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/devices/KeyboardInput.h"
#include "platform/devices/NetworkDummyInput.h"
#include "platform/touch/DummyJoysitck.h"
#include "platform/touch/MobileAnalogic.h"
#include "platform/touch/TouchControls.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/support/Playground.h"
#include "tests/support/TwoMachines.h"

using namespace PlatformEnvironment;
using enum OnlineMultiplayerResult;

class PlatformTest : public testing::Test {
protected:
    // Starts the game before it chooses the platform, and listens to the log from then on. What
    // starting the game logs isn't in lines.
    explicit PlatformTest(Kind kind = Kind::Desktop) {
        Game::Start();
        Choose(kind, "");
        listener = Log::AddListener([this](Log::Type, const std::string& line) { lines.push_back(line); });
    }
    ~PlatformTest() override {
        World::Clear(true);
        // The listener writes into a member, so it must go before the members do. It stays while
        // the world is cleared, whose objects may still log.
        Log::RemoveListener(listener);
        Choose(Kind::Desktop, "");
        Input::Reset();
        Input::SetTouchScreen(false);
        GameServices::Use({});
    }
    // Runs frames of a sixtieth of a second: Step(6) is a tenth of one.
    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) Loop::Frame(1 / 60.f);
    }
    long TimesLogged(const std::string& part) const {
        return std::ranges::count_if(
            lines, [&](const std::string& line) { return line.find(part) != std::string::npos; });
    }
    bool WasLogged(const std::string& part) const { return TimesLogged(part) > 0; }
    // Gives the results in the order of the players. The answer comes through a callback during
    // the frames below, and without one the list is empty. It has to come within those frames,
    // because it is written into a local variable.
    std::vector<OnlineMultiplayerResult> Authorize(const std::vector<PlatformInput>& players) {
        std::vector<OnlineMultiplayerResult> found;
        CheckOnlineAuthorization(players, asker, [&](const auto& same, const auto& results) {
            EXPECT_EQ(same, players);
            found = results;
        });
        Step(6);
        return found;
    }

    // Owns the subscriptions and questions of the tests. Whoever asks must live until the answer
    // comes, or it isn't delivered.
    Object asker;
    std::vector<std::string> lines;
    int listener;
};

TEST_F(PlatformTest, TheSaveLiesBesideTheOwnersCloneElseAtHome) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can become another user";
    namespace fs = std::filesystem;
    char name[] = "/tmp/placeXXXXXX";
    const fs::path folder = mkdtemp(name), home = folder / "home";
    fs::create_directory(home);
    // Everybody may write in both folders, so the user with number 12345 is sent home by ownership
    // and not for want of permission.
    for (const fs::path& each : {folder, home}) fs::permissions(each, fs::perms::all);
    const SaveData reader;  // of the content, which isn't in that folder
    struct Case {
        uid_t user;
        const char* installation;
        bool isAtHome;
    };
    for (const Case& each :
         {Case{0, "", false}, {12345, "", true}, {0, "/usr", true}, {12345, "/usr", true}}) {
        // Changing the folder and the user applies to a whole process, and an ordinary user can't
        // turn back into root. A child does it and leaves the tests' own process as it was.
        const pid_t game = fork();
        if (game == 0)
            [&]() noexcept {
                // The folder comes first, while the child is still root. An exit here leaves no
                // lock file, and the checks below then fail.
                if (chdir(folder.c_str()) != 0 || setuid(each.user) != 0) _exit(1);
                Installation::folder = each.installation;
                Choose(Kind::Desktop, home / "");
                GetAppOwnerSaveData();
                // Skips destructors and exit handlers, which belong to the parent's tests.
                _exit(0);
            }();
        // The files may be looked at only when the child has finished.
        waitpid(game, nullptr, 0);
        // Removing tells whether the file was there and clears the place for the next case.
        // Exactly one of the two locks must exist.
        EXPECT_EQ(fs::remove(home / "SaveGame.dat.lock"), each.isAtHome) << each.user << each.installation;
        EXPECT_EQ(fs::remove(folder / "SaveGame.dat.lock"), !each.isAtHome) << each.user << each.installation;
    }
    fs::remove_all(folder);
}

TEST_F(PlatformTest, RecordsLieInItsUsersFolder) {
    namespace fs = std::filesystem;
    char name[] = "/tmp/recordsXXXXXX";
    const fs::path folder = mkdtemp(name);
    for (const Kind kind : {Kind::Desktop, Kind::Phone}) {
        // Without clearing, the platform of the round before would remain and the new choice
        // wouldn't show.
        World::Clear(true);
        GameServices::Use({});
        Choose(kind, folder / "", folder / "save");
        GetMasterInput();  // now there is a platform
        Step(2);
        SendLeaderboardScoreInt(GameLeaderboard::BestOfTrovalisMode, 100, nullptr, "Rook");
        // The score must have been written by now, into the folder given to Choose. Removing the
        // file keeps the desktop's from passing for the phone's.
        EXPECT_TRUE(fs::remove(folder / "GameServices.json")) << int(kind);
    }
    World::Clear(true);
    Choose(Kind::Phone, folder / "");
    GetAppOwnerSaveData();
    EXPECT_TRUE(fs::exists(folder / "SaveGame.dat.lock")) << "and so does a phone's save";
    World::Clear(true);
    fs::remove_all(folder);
}

TEST_F(PlatformTest, BeginsInTheLanguageOfItsUser) {
    struct Case {
        const char *language, *all, *messages, *lang;
        Language begins;
    };
    for (const Case& user : {Case{"", "", "", "pt_BR.UTF-8", Language::Portuguese},
                             {"", "", "pt_PT", "en_US.UTF-8", Language::Portuguese},
                             {"", "en_GB", "pt_PT", "pt_PT", Language::English},
                             {"pt", "en_GB", "", "", Language::Portuguese},
                             {"nl:pt_BR:en", "", "", "C.UTF-8", Language::Portuguese},
                             {"pt_BR:en", "", "", "", Language::Portuguese},
                             {"en:pt", "", "", "pt_BR", Language::English},
                             {"pt", "C", "", "pt_BR", Language::English}}) {
        setenv("LANGUAGE", user.language, 1);
        setenv("LC_ALL", user.all, 1);
        setenv("LC_MESSAGES", user.messages, 1);
        setenv("LANG", user.lang, 1);
        EXPECT_EQ(BestLocalizationLanguage(), user.begins)
            << user.language << "|" << user.all << "|" << user.messages << "|" << user.lang;
    }
}

TEST_F(PlatformTest, PadsJoinAndLeaveWhileTheGameRuns) {
    std::vector<std::string> events;
    CONTROLLER_CONNECTED.Add(asker,
                             [&](const PlatformInput& pad) { events.push_back("+" + pad->DisplayName()); });
    CONTROLLER_DISCONNECTED.Add(asker, [&](const PlatformInput&) { events.push_back("-"); });
    // A reference, so that it shows pads as they come and go.
    const auto& devices = GetConnectedControllerList();
    Step();
    // The two halves of the keyboard are there from the start, so a pad becomes the third device.
    EXPECT_EQ(devices.size(), 2u);
    Input::PlugJoystick(2, "Thunder Pad");
    Step();
    ASSERT_EQ(devices.size(), 3u);
    PlatformInput pad = devices[2];
    pad->AssociateWithPlayer(1);

    Input::Press(Keys::OfJoystick(2, Pad::A));
    Input::MoveAxis(2, Pad::LeftX, 1);
    Step();
    EXPECT_TRUE(pad->JumpPressed()) << "it has controls from the start";
    EXPECT_TRUE(pad->RightPressed());
    pad->SetKeyBinding(INPUT_TYPE::PUNCH, Keys::OfJoystick(2, Pad::LeftShoulder));
    pad->SetKeyBinding(INPUT_TYPE::KICK, Keys::None);
    // The save is where the pad finds its controls when it returns, including that kick has none.
    GetAppOwnerSaveData()->SetToJoystickProfile(*pad);
    Input::PullJoystick(2);
    Step(2);
    EXPECT_EQ(devices.size(), 2u);
    EXPECT_EQ(GetPlayerInput(1), nullptr);
    // Jump was still down when the pad was pulled, and it must not stay held.
    EXPECT_FALSE(pad->JumpDown());
    Input::PlugJoystick(2, "Thunder Pad");
    Step();
    // The same object returns for the same pad, but its player has to be bound again.
    EXPECT_EQ(devices.back(), pad);
    EXPECT_EQ(GetPlayerInput(1), nullptr) << "it comes back as good as new";
    // Y is the usual kick. It must do nothing, since the stored profile has taken the key away
    // from that action.
    for (int button : {Pad::LeftShoulder, Pad::Y}) Input::Press(Keys::OfJoystick(2, button));
    Step();
    EXPECT_TRUE(pad->PunchPressed()) << "with the keys that its player has bound";
    EXPECT_FALSE(pad->KickPressed()) << "and no others";
    EXPECT_EQ(events, (std::vector<std::string>{"+Thunder Pad", "-", "+Thunder Pad"}));
}

TEST_F(PlatformTest, APadsCrossWalksUnlessItHasOtherWork) {
    const auto& devices = GetConnectedControllerList();
    Input::PlugJoystick(1, "Thunder Pad");
    Step(2);
    IPlatformInput& pad = *devices.back();
    // Up on the cross now has other work, so it no longer walks. The three other directions aren't
    // affected.
    pad.SetKeyBinding(INPUT_TYPE::SUPER, Keys::OfJoystick(1, Pad::Up));
    for (int button : {Pad::Left, Pad::Up}) Input::Press(Keys::OfJoystick(1, button));
    Step();
    EXPECT_TRUE(pad.LeftPressed());
    EXPECT_TRUE(pad.SuperSpecialPressed());
    EXPECT_FALSE(pad.UpPressed() || pad.DownPressed() || pad.RightPressed());
}

TEST_F(PlatformTest, AnOnlineRoomWaitsForNobodyWhoLooksAway) {
    std::vector<bool> told;
    APP_CONSTRAINED.Add(asker, [&](bool constrained) { told.push_back(constrained); });
    GetMasterInput();  // now there is a platform
    World::AppPaused(true);
    {
        const TwoMachines room;
        World::AppPaused(true);
    }
    // Alone, a pause constrains the app. Both reports that come with the room say false, although
    // the app is paused there again.
    EXPECT_EQ(told, (std::vector{true, false, false}));
    Rooms::Reset();
}

TEST_F(PlatformTest, TheDesktopAnswersForServicesThatItHasNot) {
    // A copy of the list, so that the order used below stays fixed.
    auto devices = GetConnectedControllerList();
    PlatformInput remote = std::make_shared<NetworkDummyInput>();
    // As long as no device belongs to a player, the master stands for the owner. Later it is the
    // device of player 0.
    EXPECT_EQ(GetAppOwnerInput(), GetMasterInput());
    // Bound crosswise first, device 1 to player 0, to show that the player's number counts and not
    // the place in the list.
    for (int player : {0, 1}) devices[size_t(1 - player)]->AssociateWithPlayer(player);
    for (int player : {0, 1}) EXPECT_EQ(GetPlayerInput(player), devices[size_t(1 - player)]);
    for (int player : {0, 1}) devices[size_t(player)]->AssociateWithPlayer(player);
    EXPECT_EQ(GetAppOwnerInput(), devices[0]);
    EXPECT_EQ(GetOnlineNicknameForPlayerInput(devices[1].get()), "Player 2");
    EXPECT_EQ(GetOnlineNicknameForPlayerInput(remote.get()), "");
    EXPECT_EQ(Authorize({devices[0], remote}), std::vector({Authorized, Authorized}));

    std::vector<LeaderboardEntry> rows;
    auto keep = [&](const std::vector<LeaderboardEntry>& entries, OnlineMultiplayerResult) {
        rows = entries;
    };
    // Sent with the lower score first, so the order of the rows comes from the points.
    for (const auto& [points, fighter] : {std::pair{400, "Tansy"}, {900, "Rook"}})
        SendLeaderboardScoreInt(GameLeaderboard::BestOfTrovalisMode, points, nullptr, fighter);
    DownloadLeaderboardEntries(GameLeaderboard::BestOfTrovalisMode, 0, 10, false, asker, keep);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0].ToString(), "#1 Rook (ID 0) = 900");
    EXPECT_EQ(rows[1].ToString(), "#2 Tansy (ID 0) = 400");
    EXPECT_TRUE(rows[0].IsNew);
    // The first number is a place counted from 0 and the second a count of rows: 1 and 1 give the
    // second rank alone.
    DownloadLeaderboardEntries(GameLeaderboard::BestOfTrovalisMode, 1, 1, false, asker, keep);
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0].ToString(), "#2 Tansy (ID 0) = 400");
    EXPECT_EQ((LeaderboardEntry{3, 7, "Ada", 90}.ToString()), "#3 Ada (ID 7) = 90");

    // Ten more scores from 500 down to 50 make twelve in all. Above 150 stand 900, 500, 450, twice
    // 400, 350, 300, 250 and 200, which puts it tenth. From place 9 on there are three rows, and
    // the last one, with 50, has rank 0.
    for (int points = 500; points >= 50; points -= 50)
        SendLeaderboardScoreInt(GameLeaderboard::BestOfTrovalisMode, points, nullptr, "Mungo");
    DownloadLeaderboardEntries(GameLeaderboard::BestOfTrovalisMode, 9, 99, false, asker, keep);
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(rows[0].ToString(), "#10 Mungo (ID 0) = 150");
    EXPECT_EQ(rows[2].ToString(), "#0 Mungo (ID 0) = 50") << "he sees how he did, but has no place";
}

TEST_F(PlatformTest, OnlyWhoPlaysHereHasASaveAndAchievements) {
    PlatformInput remote = std::make_shared<NetworkDummyInput>(), here = GetConnectedControllerList()[0];
    std::string before = GetAppOwnerSaveData()->ToJsonData();
    EXPECT_EQ(GetSaveDataForPlayerInput(remote.get()), nullptr);
    EXPECT_EQ(GetSaveDataForPlayerInput(nullptr), nullptr);
    // The log names the achievement even for a remote player, but the save must stay the same to
    // the letter.
    UnlockAchievement(GameAchievement::GotFood, remote.get());
    EXPECT_TRUE(WasLogged("<color=green>PlatformEnvironment::UnlockAchievement GotFood</color>"));
    EXPECT_EQ(GetAppOwnerSaveData()->ToJsonData(), before);
    std::vector<GameAchievement> told;
    ACHIEVEMENT_EARNED.Add(asker, [&](GameAchievement achievement) { told.push_back(achievement); });
    // The second time brings no event, because the achievement is already in the save.
    for (int times = 0; times < 2; ++times) UnlockAchievement(GameAchievement::GotFood, here.get());
    EXPECT_EQ(told, std::vector{GameAchievement::GotFood});
    // The number is 2 to the power of 25, a single bit: one achievement is stored and no other.
    EXPECT_NE(GetAppOwnerSaveData()->ToJsonData().find("\"achieves1\": 33554432"), before.npos);
}

TEST_F(PlatformTest, AQuickSaveTellsTheLogHowItWent) {
    PlatformInput here = GetConnectedControllerList()[0];
    // A few frames go by before each look at the log, so that a save can finish and be reported.
    Step(3);
    CommitSaveData(here, false);
    Step(3);
    EXPECT_FALSE(WasLogged("QuickSave for KEYBOARD #1 : Success"));
    CommitSaveData(here, true);
    Step(3);
    EXPECT_TRUE(WasLogged("QuickSave for KEYBOARD #1 : Success"));
}

// ---- The phone

class PhoneTest : public PlatformTest {
protected:
    // The base has already chosen the phone when touch is fetched, and the connection is set after
    // that.
    PhoneTest() : PlatformTest(Kind::Phone) { Machine::SetInternet(true); }
    PlatformInput touch = TouchJoystickInput::instance();
};

TEST_F(PhoneTest, PlaysAloneAndWritesOnItsScreen) {
    EXPECT_EQ(MaxLocalPlayers(), 1u);
    EXPECT_TRUE(ShouldUseVirtualKeyboard());
    EXPECT_TRUE(SupportsExitFromMenu());
    // The choice of a desktop takes effect after the phone's platform is gone. The same questions
    // then get the desktop's answers.
    World::Clear(true);
    Choose(Kind::Desktop, "");
    EXPECT_TRUE(SupportsExitFromMenu());
    EXPECT_EQ(MaxLocalPlayers(), 2u);
    EXPECT_FALSE(ShouldUseVirtualKeyboard() || SupportsTouchGUI());
}

TEST_F(PhoneTest, BelongsToWhoTouchesItUnlessAPadTakesThePlace) {
    EXPECT_TRUE(SupportsTouchGUI());
    EXPECT_EQ(CurrentPlatformFlag(), Android);
    EXPECT_EQ(GetAppOwnerInput(), touch);
    EXPECT_EQ(GetConnectedControllerList(), std::vector{touch});
    // Player 0 falls back to the touch screen without being bound to it. For player 1 there is no
    // such fallback, and the log says so.
    EXPECT_EQ(GetPlayerInput(0), touch) << "whom nobody else is bound to";
    EXPECT_EQ(GetPlayerInput(1), nullptr);
    EXPECT_TRUE(WasLogged("MobilePlatform::GetPlayerInput(1) is returning null!"));
}

TEST_F(PhoneTest, OfTwoDevicesWithOnePlayerTheLastCounts) {
    World::Clear(true);
    // Plugged while there is no platform, so the new one finds the pad as it is made, and no frame
    // is needed.
    Input::PlugJoystick(1, "Thunder Pad");
    PlatformInput pad = GetConnectedControllerList()[1];
    touch->AssociateWithPlayer(0);
    pad->AssociateWithPlayer(0);
    EXPECT_EQ(GetPlayerInput(0), pad);
    pad->SetKeyBinding(INPUT_TYPE::KICK, Keys::OfJoystick(1, Pad::Y));
    Input::Press(Keys::OfJoystick(1, Pad::Y));
    Step();
    EXPECT_TRUE(pad->KickPressed());
    // The number -1 means no player. It frees both devices from the place they shared.
    touch->AssociateWithPlayer(-1);
    pad->AssociateWithPlayer(-1);
}

TEST_F(PhoneTest, SignsInAndAuthorizes) {
    EXPECT_EQ(GetOnlineNicknameForPlayerInput(touch.get()), "Android");
    // Signing in takes a frame. Until then the nickname is a stand-by, "Android", and afterwards
    // the account's.
    Step();
    EXPECT_EQ(GetOnlineNicknameForPlayerInput(touch.get()), "Player");
    PlatformInput remote = std::make_shared<NetworkDummyInput>();
    EXPECT_EQ(Authorize({touch, remote}), std::vector({Authorized, Authorized}));
    // A refusal by the service concerns just the player at this phone. A missing connection fails
    // everyone, the remote player too.
    GameServices::Use({.admits = false});
    EXPECT_EQ(Authorize({touch, remote}), std::vector({NotSignedIn, Authorized}));
    Machine::SetInternet(false);
    EXPECT_EQ(Authorize({touch, remote}), std::vector({ConnectionError, ConnectionError}));
}

TEST_F(PhoneTest, AnswersNobodyWhoIsGone) {
    bool answered = false;
    {
        // Goes out of scope before a frame has run, so the answer finds nobody. Forty frames leave
        // far more time than the six in which Authorize gets its own.
        Object impatient;
        CheckOnlineAuthorization({GetAppOwnerInput()}, impatient,
                                 [&](const auto&, auto) { answered = true; });
    }
    Step(40);
    EXPECT_FALSE(answered);
}

TEST_F(PhoneTest, TheLastAchievementComesWithAllOthers) {
    // Before the first frame nobody is signed in, so this one is refused and has to be unlocked
    // again in the loop.
    UnlockAchievement(GameAchievement::First, touch.get());
    EXPECT_TRUE(WasLogged("AndroidPlatform::UnlockAchievement: User is not authenticated!"));
    Step();
    const std::string platinum = "<color=green>PlatformEnvironment::UnlockAchievement Platinum</color>";
    for (int achievement = 0; achievement < int(GameAchievement::Platinum); ++achievement) {
        // Checked before each unlocking: the platinum must not come while even one of the others
        // is wanting.
        EXPECT_FALSE(WasLogged(platinum)) << achievement;
        UnlockAchievement(GameAchievement(achievement), touch.get());
        Step(3);
    }
    EXPECT_TRUE(WasLogged(platinum));
    // Any further unlocking looks at the platinum again, finds it there and must not award it
    // twice.
    UnlockAchievement(GameAchievement::First, touch.get());
    Step(3);
    EXPECT_TRUE(
        WasLogged("AndroidPlatform::CheckPlatinumAchievement Achievement platinum is already unlocked!"));
    EXPECT_EQ(TimesLogged(platinum), 1);
}

TEST_F(PhoneTest, ItsKeyboardCutsBetweenLettersAndCanBeCancelled) {
    // The limit counts letters and not bytes: é and è take two bytes each in UTF-8, yet three
    // letters of "élève" remain. Escape brings back the old text, and with a limit of -1 nothing
    // can be entered.
    for (auto [limit, typed, key, entered] : {std::tuple{3, "élève", int(Keys::Return), "élè"},
                                              {20, "new", int(Keys::Escape), "old"},
                                              {-1, "x", int(Keys::Return), ""}}) {
        IPlatformVirtualKeyboard* keyboard = LaunchVirtualKeyboard("old", limit);
        ASSERT_NE(keyboard, nullptr);
        // The three backspaces remove "old", with which the keyboard opens.
        Input::Type("\b\b\b" + std::string(typed));
        Step();
        EXPECT_TRUE(keyboard->IsOpen());
        Input::Press(key);
        Step(2);
        Input::Release(key);
        Step();
        EXPECT_FALSE(keyboard->IsOpen());
        EXPECT_EQ(keyboard->EnteredText(), entered);
    }
}

TEST_F(PhoneTest, ItsKeyboardGoesOnWithWhatStandsThere) {
    IPlatformVirtualKeyboard* keyboard = LaunchVirtualKeyboard("old", 20);
    Input::Type("er");
    Step();
    Input::Press(Keys::Return);
    Step(2);
    EXPECT_EQ(keyboard->EnteredText(), "older");
}

TEST_F(PhoneTest, TellsWhenItIsLaidAside) {
    std::vector<bool> told;
    APP_CONSTRAINED.Add(asker, [&](bool constrained) { told.push_back(constrained); });
    World::AppPaused(true);
    World::AppPaused(false);
    EXPECT_EQ(told, (std::vector{true, false}));
}

// ---- The controls on its screen

class TouchTest : public PhoneTest {
protected:
    TouchTest() { device.HideItens(false); }
    // The layout would otherwise carry over into the next test.
    ~TouchTest() override { device.Layout() = {}; }
    // Turns units of three pixels, counted from the bottom, into places on a screen of 1280 by
    // 720. A negative x counts from the right edge: {-65, 18} gives 1085 and 666.
    static Vector2 InPixels(Vector2 units) {
        return {units.x * 3 + (units.x < 0 ? 1280.f : 0), 720 - units.y * 3};
    }

    TouchJoystickInput& device = *TouchJoystickInput::instance();
};

TEST_F(TouchTest, AFingerHoldsAButtonWhereverItLifts) {
    Input::TouchAt(1, InPixels({-65, 18}));
    Step();
    EXPECT_TRUE(device.PunchPressed());
    // The finger slides away without lifting. The button it landed on keeps it, no other one takes
    // it over, and the release counts wherever it happens.
    Input::TouchAt(1, InPixels({-22, 54}));
    Step();
    EXPECT_TRUE(device.PunchDown());
    EXPECT_FALSE(device.JumpPressed() || device.JumpDown());
    Input::LiftTouch(1);
    Step();
    EXPECT_TRUE(device.PunchRelease());
}

TEST_F(TouchTest, EachButtonIsWhereItsPlayerHasPutIt) {
    constexpr float SCALE = 0.72f;  // of the buttons on the screen
    const TouchLayout usual;
    // The three buttons change places in a circle, so a button that still listened at its old
    // place would answer for another one.
    device.v2_punchPosi = usual.v2_kickPosi;
    device.v2_kickPosi = usual.v2_jumpPosi;
    device.v2_jumpPosi = usual.v2_punchPosi;
    // Changed fields of the layout reach the controls on the screen through this call.
    device.UpdateJoystick();
    for (auto [button, place] : {std::pair{INPUT_TYPE::PUNCH, device.v2_punchPosi},
                                 {INPUT_TYPE::KICK, device.v2_kickPosi},
                                 {INPUT_TYPE::JUMP, device.v2_jumpPosi}}) {
        Input::TouchAt(1, InPixels(place * SCALE));
        Step();
        EXPECT_TRUE(device.Is(button, ButtonEdge::Pressed)) << NameOf(button);
        for (const TouchControls::Key& key : TouchControls::Current()->keys)
            if (const SheetFrame* shown = key.button->Host().GetBelow<Sprite>()->CurrentFrame()) {
                // Of all the buttons with a picture, just the touched one may show its pressed
                // frame.
                EXPECT_EQ(shown->name.ends_with("_down"), key.type == button) << shown->name;
            }
        Input::LiftTouch(1);
        Step();
    }
}

TEST_F(TouchTest, LooksAsItsPlayerLikesIt) {
    const TouchControls& controls = *TouchControls::Current();
    device.i_opacity = 40;
    std::set<std::pair<bool, bool>> looks;
    for (device.i_style = 1; device.i_style <= 4; ++device.i_style) {
        device.UpdateJoystick();
        looks.insert({controls.btnAnalogicImage->visible, controls.btnAnalogicArrowsImage->visible});
        EXPECT_FLOAT_EQ(controls.btnAnalogicImage->color.a, 0.4f);
        EXPECT_FLOAT_EQ(controls.go_kick->GetBelow<Sprite>()->color.a, 0.4f);
    }
    // Two pictures can be shown or hidden in four ways, and each of the four styles must be a
    // different one.
    EXPECT_EQ(looks.size(), 4u);
    for (const JoystickType type : {JoystickType::Fixed, JoystickType::Dynamic}) {
        device.joystickType = type;
        device.UpdateJoystick();
        EXPECT_EQ(controls.Stick().mode, type);
    }
}

TEST_F(TouchTest, TheStickHoldsDirections) {
    struct {
        Vector2 stick;
        std::string pressed, held, released;
    } const moves[] = {{{-1, 0}, "L", "", ""},
                       {{1, 0}, "R", "", "L"},
                       {{0.1f, 0.1f}, "U", "R", ""},
                       {{0, -0.5f}, "D", "", "UR"},
                       {{}, "", "", "D"}};
    for (const auto& move : moves) {
        device.GenerateInputEvents(move.stick);
        device.UpdateKeyStates();
        auto all = [&](ButtonEdge edge) {
            std::string found;
            for (size_t i = 0; i < 4; ++i)
                if (device.Is(INPUT_TYPE(i), edge)) found += "UDLR"[i];
            return found;
        };
        EXPECT_EQ(all(ButtonEdge::Pressed), move.pressed);
        EXPECT_EQ(all(ButtonEdge::Down), move.held);
        EXPECT_EQ(all(ButtonEdge::Release), move.released);
    }
}

TEST_F(TouchTest, WhatThePlayerCannotMoveLiesAcrossFromTheStick) {
    // The last case goes back to the left, to show that the buttons return after having been
    // mirrored.
    for (auto [stick, side] : {std::pair{299.f, 1}, {1621.f, -1}, {299.f, 1}}) {
        device.v2_stickPosi.x = stick;
        device.UpdateJoystick();
        for (auto [button, place] : {std::pair{INPUT_TYPE::SPECIAL, Vector2{-65, 54}},
                                     {INPUT_TYPE::SUPER, {-22, 90}},
                                     {INPUT_TYPE::START, {137, 226}}}) {
            // Mirrors the place: -65 lies at pixel 1085, and 65 at 195, equally far from the other
            // edge.
            Input::TouchAt(1, InPixels({place.x * float(side), place.y}));
            Step();
            EXPECT_TRUE(device.Is(button, ButtonEdge::Pressed)) << stick << " " << NameOf(button);
            Input::LiftTouch(1);
            Step();
        }
    }
}

TEST_F(TouchTest, AThumbLeansTheStickAllOverItsSideOfTheScreenAndNotOnTheOther) {
    for (const bool isStickRight : {false, true}) {
        device.v2_stickPosi.x = isStickRight ? 1621 : 299;
        device.UpdateJoystick();
        for (const bool isThumbRight : {false, true})
            for (const float x : {100.f, 500.f}) {
                const float landing = isThumbRight ? 1280 - x : x;
                // The thumb lands first and moves 60 pixels to the right in the next frame. On the
                // stick's half of the screen that is a lean to the right, and on the other half it
                // must be nothing.
                for (const float lean : {0.f, 60.f}) {
                    Input::TouchAt(1, {landing + lean, 300});
                    Step();
                }
                EXPECT_EQ(device.RightPressed(), isStickRight == isThumbRight) << isStickRight << landing;
                Input::LiftTouch(1);
                Step(2);
            }
    }
}

TEST_F(TouchTest, EachPlayerSeesTheSuperButtonOfTheOwnSeat) {
    const TouchControls& controls = *TouchControls::Current();
    for (const int otherSeat : {0, 1}) {
        device.HideSuperButton(otherSeat);
        // The seat given is the other player's, whose button goes, while the own one stays.
        EXPECT_EQ(controls.go_superP1->IsActive(), otherSeat == 1);
        EXPECT_EQ(controls.go_superP2->IsActive(), otherSeat == 0);
    }
}

TEST_F(TouchTest, ThePauseButtonPauses) {
    int pauses = 0;
    TouchJoystickInput::OnBtnPause.Add(asker, [&] { ++pauses; });
    const Button& pause = *TouchControls::Current()->pause;
    for (const bool isStickRight : {false, true}) {
        device.v2_stickPosi.x = isStickRight ? 1621 : 299;
        device.UpdateJoystick();
        // The button moves with the layout, so its place is asked of the camera anew each time.
        const Vector2 place = Camera::For(pause.Host())->ToScreen(pause.Position());
        EXPECT_EQ(place.x < 640, isStickRight) << "the thumb would lie on it";
        Input::TouchAt(1, place);
        Step();
        Input::LiftTouch(1);
        Step();
    }
    EXPECT_EQ(pauses, 2);
}

TEST_F(TouchTest, HiddenControlsLetGo) {
    Input::TouchAt(1, InPixels({-65, 54}));
    Step(2);
    EXPECT_TRUE(device.SpecialDown());
    // The finger is still down here. Hiding has to release the button by itself, or the special
    // would stay held.
    device.HideItens(true);
    Step();
    EXPECT_TRUE(device.SpecialRelease());
    Input::LiftTouch(1);
    Step();
    Input::TouchAt(1, InPixels({-65, 54}));
    Step();
    EXPECT_FALSE(device.SpecialPressed());
    // The stick must obey in the same way: a move from 66 to 90 units leans it to the right only
    // while the controls are shown.
    for (const bool hidden : {true, false}) {
        device.HideItens(hidden);
        Input::LiftTouch(1);
        Step();
        Input::TouchAt(1, InPixels({66, 52}));
        Step();
        Input::TouchAt(1, InPixels({90, 52}));
        Step();
        EXPECT_EQ(device.RightPressed(), !hidden);
    }
}

TEST_F(TouchTest, MenusHearOnlyOfDirectionsAndStart) {
    // These act as the buttons' own handlers, without a finger on the screen.
    device.OnBtnUpPressed();
    device.OnBtnStartPressed();
    device.OnBtnJumpPressed();
    Input::Press(Keys::Escape);
    Input::Sample();
    device.UpdateKeyStates();
    for (auto [button, heard] : {std::pair{INPUT_TYPE::UP, true},
                                 {INPUT_TYPE::START, true},
                                 {INPUT_TYPE::JUMP, false},
                                 {INPUT_TYPE::GUIACTION, false},
                                 {INPUT_TYPE::GUIBACK, false}})
        EXPECT_EQ(device.GetButtonPressed(int(button)), heard) << NameOf(button);
    EXPECT_TRUE(device.GUIBackPress()) << "the phone's own button";
    device.HideItens(true);
}

TEST_F(TouchTest, KeepsItsLayoutInAProfile) {
    device.v2_punchPosi = {-50.5f, 10}, device.v2_kickPosi = {-20, 30}, device.v2_jumpPosi = {-35, 80};
    device.v2_stickPosi = {400, 250};
    device.i_opacity = 40;
    device.i_style = 3;
    device.joystickType = JoystickType::Fixed;
    auto stored = [this] {
        JoystickProfile profile;
        device.GenerateProfile(profile);
        return profile;
    };
    auto textsOf = [](const JoystickProfile& profile) {
        std::vector<std::string> texts;
        for (int i = 0; i < 10; ++i) texts.push_back(profile.GetKeyBinding(INPUT_TYPE(i)));
        return texts;
    };
    JoystickProfile profile = stored();
    // The ten texts hold no keys here but the layout: places as two numbers, the stick's with a
    // third, then the style and the opacity in texts of their own.
    const std::vector<std::string> texts{"400|250|0", "3",      "", "123", "-50.5|10",
                                         "-20|30",    "-35|80", "", "",    "40"};
    EXPECT_EQ(textsOf(profile), texts);

    const TouchLayout usual;
    // Goes back to the usual layout first, so that what is compared below must come from the
    // profile.
    device.RestoreSetup();
    EXPECT_EQ(device.i_opacity, usual.i_opacity);
    device.RestoreFromProfile(profile);
    EXPECT_EQ(textsOf(stored()), texts);
    EXPECT_EQ(TouchControls::Current()->go_kick->LocalPosition(), Vector3(-20, 30)) << "and shows it";
    profile.SetKeyBinding(INPUT_TYPE::KICK, "1|2|3");
    device.RestoreFromProfile(profile);
    EXPECT_EQ(textsOf(stored()), texts) << "three parts are no place";
    // Without the text of RIGHT, opacity and style fall back to the usual ones, while the places
    // are still taken from the profile.
    profile.SetKeyBinding(INPUT_TYPE::RIGHT, "");
    device.RestoreFromProfile(profile);
    EXPECT_EQ(device.i_opacity, usual.i_opacity);
    EXPECT_EQ(device.i_style, usual.i_style);
    EXPECT_EQ(device.v2_punchPosi, (Vector2{-50.5f, 10}));
}

TEST_F(TouchTest, LosesItsPictureButNotItsPlayer) {
    device.AssociateWithPlayer(0);
    // Destroys just the picture. The device and its player live on, and the next frame logs the
    // loss.
    World::Destroy(TouchControls::Current()->Host());
    EXPECT_TRUE(WasLogged("Input associated to 0"));
    Step();
    EXPECT_TRUE(WasLogged("TouchJoystickInput is been destroyed!"));
    EXPECT_EQ(GetPlayerInput(0), touch);
    EXPECT_NE(TouchControls::Current(), nullptr) << "made anew";
    // From here on a lost picture isn't replaced, and asking for the instance gives null.
    World::AppQuits();
    World::Destroy(TouchControls::Current()->Host());
    EXPECT_EQ(TouchJoystickInput::instance(), nullptr) << "nothing begins while the game ends";
}

TEST_F(TouchTest, TheEndOfTheGameIsNoLoss) {
    Step();
    // Clearing the world takes the picture away too, but that must not be reported as a loss.
    World::Clear(/*alsoKept=*/true);
    EXPECT_FALSE(WasLogged("TouchJoystickInput is been destroyed!"));
}

TEST_F(PlatformTest, AFloatingStickComesToTheFingerAndTrailsBehind) {
    Content::AddTemplate("Stick", R"({
        "components": {"MobileAnalogic": {"analogicLayer": "Ground", "analogicStick": "Stick", "innerCircle": "Inner",
                                          "outerCircle": "Outer"}},
        "children": [{"name": "Stick"}, {"name": "Inner", "position": [-150, -80]},
                     {"name": "Outer", "position": [-150, -80]},
                     {"name": "Ground", "layer": "Ground", "components": {"TriggerBox": {"size": [400, 240]}}}]})");
    World::Create("camera").Add<Camera>();
    SceneObject& object = World::Spawn("Stick");
    auto& stick = *object.Get<MobileAnalogic>();
    auto place = [&](const char* name) { return Vector2(object.Find(name)->LocalPosition()); };
    Step();
    // The middle of the screen is at 640 and 360 and a unit is three pixels, so this is (340 -
    // 640) / 3 = -100 and (360 - 510) / 3 = -50.
    Input::TouchAt(1, {340, 510});  // 100 units to the left of the middle, 50 below it
    Step();
    EXPECT_LT(Distance(place("Outer"), {-100, -50}), 0.01f);
    Input::TouchAt(1, {400, 510});
    Step();
    EXPECT_GT(place("Outer").x, -100) << "trails behind";
    // The finger has moved 20 units to the right, to -80. The outer circle follows until it is 7
    // units behind.
    EXPECT_NEAR(Distance(place("Inner"), place("Outer")), 7, 0.01f);
    // The magnitude is the length of the stick's own place, about 94.3, and not its distance from
    // the outer circle.
    EXPECT_NEAR(stick.GetStickMagnitude(), Vector2(-80, -50).Length(), 0.01f);
    EXPECT_NEAR(stick.GetTimeTouchingOnScreen(), 2 / 60.f, 0.001f);
    Input::LiftTouch(1);
    Step(2);
    EXPECT_EQ(place("Outer"), (Vector2{-150, -80}));
    EXPECT_EQ(stick.GetStickMagnitude(), 0);
}

TEST_F(PlatformTest, WhoLaysOutTheStickDragsItButNotOffThePicture) {
    const Camera& camera = World::Create("camera").Add<Camera>();
    SceneObject& object = World::Create("stick");
    object.Add<Button>().area = {-20, -20, 20, 20};
    DummyJoysitck& stick = object.Add<DummyJoysitck>();
    // Stored places count one and a half to a pixel, from the bottom: 450 and 300 lie at pixel 300
    // and 520, where the first finger takes hold of the stick.
    stick.SetAnchoredPosition({450, 300});
    const auto placeAfter = [&](Vector2 finger) {
        Input::TouchAt(1, finger);
        Step();
        return camera.ToScreen(stick.Position());
    };
    EXPECT_LT(Distance(placeAfter({300, 520}), {300, 520}), 1);
    EXPECT_LT(Distance(placeAfter({400, 420}), {400, 420}), 1);
    // The same reckoning for the finger at 400 and 420: 400 * 1.5 = 600 and (720 - 420) * 1.5 =
    // 450.
    EXPECT_LT(Distance(stick.AnchoredPosition(), {600, 450}), 1) << "as it is stored";
    // The finger goes right into the corner, but the stick stops more than 80 pixels from both
    // edges.
    const Vector2 corner = placeAfter({0, 720});
    EXPECT_TRUE(corner.x > 80 && corner.y < 640);
}

TEST_F(TouchTest, AFullLeanMakesItsOwnFighterRun) {
    Playground street;
    GameSession& session = GameSession::Create(GameSession::FreeSeats());
    NormalPlayerController* fighters[] = {&street.AddFighter({100, 40}), &street.AddFighter({200, 40})};
    for (int own : {0, 1}) {  // as host, and as guest
        session.GetPlayer(own)->JoinGame(nullptr, touch);
        session.GetPlayer(1 - own)->JoinGame(nullptr, std::make_shared<KeyboardInput>(0));
        for (int seat : {0, 1}) session.GetPlayer(seat)->CreateVisibleSprite(*fighters[seat]);
        // The finger lands and leans 14 and then 24 units. Before each of the three steps the
        // fighter must still be walking at most, and after the last it runs.
        for (Vector2 finger : {Vector2{66, 52}, {80, 52}, {90, 52}}) {
            EXPECT_FALSE(fighters[own]->movement.b_inRun);
            Input::TouchAt(1, InPixels(finger));
            street.Step();
        }
        EXPECT_TRUE(fighters[own]->movement.b_inRun);
        EXPECT_FALSE(fighters[1 - own]->movement.b_inRun);
        // Lets go for two frames, so that the next round begins with a stick at rest.
        Input::LiftTouch(1);
        street.Step(2);
    }
}

TEST_F(TouchTest, TheSuperButtonGlowsWhenItsFighterHasEnoughForOne) {
    GameSession::Seats seats = GameSession::FreeSeats();
    seats[0]->JoinGame(PlayableCharacterList::GetCharacter(1), touch);
    // The seat is taken before the session is made, so the stage finds a player to make a fighter
    // for.
    GameSession::Create(std::move(seats));
    Scenes::Load("Level01");
    // Loading just asks for the scene, and this call makes the change at once.
    Scenes::ChangeIfAsked();
    Step(2);
    NormalPlayerController& fighter = *GameSession::Instance->GetPlayer(0)->m_playerController;
    for (const bool isFull : {false, true}) {
        fighter.f_currentSpecial = isFull ? fighter.f_maxSpecial : 0;
        Step();
        EXPECT_EQ(TouchControls::Current()->superGlow->IsActive(), isFull);
    }
    // The stage goes before the rooms are reset, and both before the base class cleans up.
    World::Clear(true);
    Rooms::Reset();
}
