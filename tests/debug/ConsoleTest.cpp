#include <gmock/gmock.h>

#include <thread>

#include "core/fighter/PlayableCharacter.h"
#include "debug/DebugUtils.h"
#include "debug/EnableCheats.h"
#include "debug/InGameDebugConsole.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/service/Analytics.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "platform/AnalyticsEventHelper.h"
#include "platform/PlatformEnvironment.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"

using testing::EndsWith;

class ConsoleTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Game::Start(); }
    ~ConsoleTest() override { World::Clear(true); }
    static InGameDebugConsole& MakeConsole() {
        auto& console = *World::Spawn("Debug/Console").Get<InGameDebugConsole>();
        Loop::Frame(1 / 60.f);
        return console;
    }
    // The first text in its window with this part.
    static const TextMesh* Find(const InGameDebugConsole& console, const std::string& part) {
        Loop::Frame(1 / 60.f);
        for (const TextMesh* text : console.Host().GetAllBelow<TextMesh>())
            if (text->Host().IsActive() && text->text.find(part) != std::string::npos) return text;
        return nullptr;
    }
};

TEST_F(ConsoleTest, OnlyRepeatsInARowAreCounted) {
    InGameDebugConsole& console = MakeConsole();
    for (const char* text : {"one", "one", "one", "two", "one"}) Log::Info(text);
    Loop::Frame(1 / 60.f);
    volatile int times = 2;  // a loop that is unrolled would give each call a stack trace of its own
    for (int i = 0; i < times; ++i) Log::Write(Log::Type::Exception, "lost");
    Loop::Frame(1 / 60.f);
    ASSERT_EQ(console.Entries().size(), 4u);
    EXPECT_EQ(console.Entries()[0].Count, 3);
    EXPECT_EQ(console.Entries()[3].Count, 2);
    EXPECT_NE(console.Entries()[3].StackTrace, "");
    EXPECT_EQ(console.Rows().size(), 4u);
    console._log = console._exception = false;
    EXPECT_TRUE(console.Rows().empty());
}

TEST_F(ConsoleTest, LinesOfOtherThreadsArriveInTheirOrder) {
    InGameDebugConsole& console = MakeConsole();
    console._maxLogCount = 50;
    std::thread worker([] {
        for (int i = 0; i < 70; ++i) Log::Info(std::to_string(i));
    });
    worker.join();
    Loop::Frame(1 / 60.f);
    ASSERT_EQ(console.Entries().size(), 50u);  // the oldest have gone
    EXPECT_THAT(console.Entries().front().Message, EndsWith("20"));
    EXPECT_THAT(console.Entries().back().Message, EndsWith("69"));
}

TEST_F(ConsoleTest, LongMessagesAreCutBetweenLetters) {
    InGameDebugConsole& console = MakeConsole();
    std::string text(16381, 'x');
    Log::Info(text + "\xf0\x9f\x98\x80");  // takes two of the last places, one is left
    Loop::Frame(1 / 60.f);
    const std::string shown = console.Rows().back().text;
    EXPECT_GE(shown.size(), text.size());
    EXPECT_EQ(shown.back(), 'x') << "half a letter";
}

TEST_F(ConsoleTest, FollowsNewLinesUnlessItWasScrolledUp) {
    InGameDebugConsole& console = MakeConsole();
    auto isShown = [&](const std::string& text) { return Find(console, text) != nullptr; };
    console.Show();
    console._autoScrollToBottom = false;
    Log::Info("oldest");
    for (int i = 0; i < 30; ++i) Log::Info(std::to_string(i));
    Log::Info("latest");
    EXPECT_TRUE(isShown("latest"));
    Input::MoveMouse({console.WindowArea().left + 5, console.WindowArea().top + 5});
    Input::TurnWheel(100);
    EXPECT_TRUE(isShown("oldest"));
    Log::Info("new");
    EXPECT_TRUE(isShown("oldest"));
    for (const auto& [key, newest] : {std::pair{Keys::PageDown, true}, {Keys::PageUp, false}}) {
        for (int page = 0; page < 5; ++page) {
            Input::Press(key);
            Loop::Frame(1 / 60.f);
            Input::Release(key);
            Loop::Frame(1 / 60.f);
        }
        EXPECT_EQ(isShown("new"), newest);
    }
    console._autoScrollToBottom = true;
    EXPECT_TRUE(isShown("new"));
}

TEST_F(ConsoleTest, TheWindowSitsInItsCorner) {
    InGameDebugConsole console;
    console._startCorner = InGameDebugConsole::Corner::CenterMiddle;
    EXPECT_EQ(console.WindowArea(), (Rect{320, 450, 960, 270}));
}

TEST_F(ConsoleTest, KeysAndClicksFilterAndCloseIt) {
    InGameDebugConsole& console = MakeConsole();
    auto isShown = [&](const std::string& text) { return Find(console, text) != nullptr; };
    auto find = [&](const std::string& part) -> const TextMesh& {
        if (const TextMesh* text = Find(console, part)) return *text;
        throw std::runtime_error("the console doesn't show " + part);
    };
    auto press = [&](int key) {
        Input::Press(key);
        Loop::Frame(1 / 60.f);
        Input::Release(key);
    };
    auto click = [&](const std::string& label) {
        const TextMesh& text = find(label);
        Input::MoveMouse(Camera::For(text.Host())->ToScreen(text.Bounds().Centre()));
        for (bool down : {true, false}) {
            Input::PressMouse(down);
            Loop::Frame(1 / 60.f);
        }
    };
    const int F6 = Keys::F1 + 5, F12 = Keys::F1 + 11;
    const std::pair<const char*, int> lines[] = {
        {"usual", Keys::F1 + 4}, {"careful", F6}, {"wrong", Keys::F1 + 6}};
    Log::Info("usual"), Log::Warning("careful"), Log::Error("wrong");
    for (const auto& [hidden, key] : lines) {
        press(key);
        for (const auto& [text, itsKey] : lines) EXPECT_EQ(isShown(text), key != itsKey) << text;
        press(key);
    }
    EXPECT_TRUE(isShown("careful"));
    EXPECT_EQ(find("wrong").color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(find("usual").color, Color{});
    click("F6");
    EXPECT_FALSE(isShown("careful"));
    EXPECT_LT(find("F6").color.a, find("F5").color.a);
    press(F6);
    EXPECT_TRUE(isShown("careful"));

    click("F12");
    EXPECT_FALSE(isShown("careful"));
    EXPECT_FALSE(isShown("F6"));
    press(F6);  // is the game's again
    press(F12);
    EXPECT_TRUE(isShown("careful"));
}

TEST_F(ConsoleTest, ALineTooLongForTheWindowGoesOnBelow) {
    InGameDebugConsole& console = MakeConsole();
    std::string text;
    for (int i = 100; i < 130; ++i) text += std::to_string(i) + " ";
    Log::Info(text + "end");
    Log::Info(std::string(200, '#'));
    Loop::Frame(1 / 60.f);
    Loop::Frame(1 / 60.f);
    std::string shown;
    for (const TextMesh* line : console.Host().GetAllBelow<TextMesh>()) {
        EXPECT_LT(line->Size().x, console.WindowArea().Width() / PIXELS_PER_UNIT);
        shown += line->text + " ";
    }
    EXPECT_NE(shown.find(text + "end"), std::string::npos);
    EXPECT_EQ(std::ranges::count(shown, '#'), 200);
}

TEST_F(ConsoleTest, AGameIsReportedAsStartedOnce) {
    Analytics::Forget();
    World::Create("first").Add<AnalyticsEventHelper>();
    World::Create("second").Add<AnalyticsEventHelper>();
    ASSERT_EQ(Analytics::Latest().size(), 1u);
    EXPECT_EQ(Analytics::Latest()[0].name, "Jogo_Iniciado");
}

TEST_F(ConsoleTest, ADevelopersStartEndsWithItsStage) {
    SceneObject& object = World::Create("cheats");
    auto cheats = std::make_unique<EnableCheats>();
    cheats->m_overrideFirstEvent = true;
    cheats->_IgnoreWavesUntilThisID = 3;
    object.Add(std::move(cheats));
    Loop::Frame(1 / 60.f);
    EXPECT_EQ(Wave::IgnoreWavesWithIDLessThan, 3);
    World::Clear(true);
    EXPECT_FALSE(EnableCheats::OverrideFirstEvent);
    EXPECT_EQ(Wave::IgnoreWavesWithIDLessThan, -1);
}

TEST_F(ConsoleTest, ADevelopersStartPutsThePlayerThereAndSkipsTheOpening) {
    GameSession::Seats seats = GameSession::FreeSeats();
    for (int seat : {0, 1})
        seats[size_t(seat)]->JoinGame(PlayableCharacterList::GetCharacter(seat + 1),
                                      PlatformEnvironment::GetConnectedControllerList()[size_t(seat)]);
    GameSession::Create(std::move(seats));
    Scenes::Load("ModeTrovalis_Level06");
    Scenes::ChangeIfAsked();
    const Ref<SceneObject> opening = StageGUI::Current->firstLevelEvent;
    auto cheats = std::make_unique<EnableCheats>();
    cheats->m_overrideFirstEvent = true;
    cheats->CameraPosition = {900, 0};
    cheats->OverrideCameraLeftLimits = 800, cheats->OverrideCameraRightLimits = 2500;
    cheats->PlayerOneSpawnPosition = &World::Create("place");
    cheats->PlayerOneSpawnPosition->SetPosition({1100, 60});
    cheats->PlayerTwoSpawnPosition = &World::Create("place");
    cheats->PlayerTwoSpawnPosition->SetPosition({1150, 30});
    SceneObject &shown = World::Create("shown"), &hidden = World::Create("hidden");
    shown.SetActive(false);
    cheats->ActivateOnStart = {&shown};
    cheats->DeactivateOnStart = {&hidden};
    SceneObject& event = World::Create("event");
    event.SetActive(false);
    cheats->EventObject = &event;
    World::Create("cheats").Add(std::move(cheats));
    for (int frame = 0; frame < 30; ++frame) Loop::Frame(1 / 60.f);
    EXPECT_EQ(StageGUI::Current->Seat(0).m_playerController->v2_groundReference, (Vector2{1100, 60}));
    EXPECT_EQ(StageGUI::Current->Seat(1).m_playerController->v2_groundReference, (Vector2{1150, 30}));
    EXPECT_FALSE(opening->IsActive());
    const CameraController& camera = *CameraController::Main();
    EXPECT_EQ(camera.Position().x, 900);
    EXPECT_EQ(std::pair(camera.f_limitLeft, camera.f_limitRight), std::pair(800.f, 2500.f));
    EXPECT_TRUE(shown.IsActive());
    EXPECT_FALSE(hidden.IsActive());
    EXPECT_FALSE(event.IsActive());
    for (int frame = 0; frame < 60; ++frame) Loop::Frame(1 / 60.f);
    EXPECT_TRUE(event.IsActive()) << "in place of the opening";
    EXPECT_FALSE(camera.b_ignoreAnyProcessing || camera.m_cameraTarget->IgnoreProcessing);
    World::Clear(true);
    Rooms::Reset();
}

TEST_F(ConsoleTest, ADevelopersLinesPassOnlyForChosenClasses) {
    InGameDebugConsole& console = MakeConsole();
    DebugUtils::LogPink("switched off");
    DebugUtils::isEnabled = true;
    DebugUtils::LogBold(console, "not chosen");
    DebugUtils::Add(console);
    DebugUtils::LogBold(console, "chosen");
    DebugUtils::Remove(console);
    DebugUtils::LogError(console, "no longer");
    DebugUtils::isEnabled = false;
    Loop::Frame(1 / 60.f);
    ASSERT_EQ(console.Entries().size(), 1u);
    EXPECT_THAT(console.Entries()[0].Message, EndsWith("[InGameDebugConsole]: <b>chosen</b>"));
}

TEST_F(ConsoleTest, ADevelopersLinesLookAsTheyAreAskedTo) {
    InGameDebugConsole& console = MakeConsole();
    DebugUtils::isEnabled = true;
    DebugUtils::LogWarning("careful");
    DebugUtils::LogError("wrong");
    DebugUtils::LogItalic("slanted");
    DebugUtils::LogGreen("green");
    DebugUtils::LogColorBold("both", "red");
    DebugUtils::LogFormat("{1} of {0}", {"3", "2"});
    DebugUtils::LogException(std::runtime_error("lost"));
    DebugUtils::fontSize = 20;
    DebugUtils::Log("large");
    DebugUtils::fontSize = DebugUtils::_defaultSize;
    DebugUtils::isEnabled = false;
    Loop::Frame(1 / 60.f);
    using enum Log::Type;
    size_t line = 0;
    for (const auto& [type, text] : {std::pair{Warning, "careful"},
                                     {Error, "wrong"},
                                     {Log, "<i>slanted</i>"},
                                     {Log, "<color=green>green</color>"},
                                     {Log, "<b><color=red>both</color></b>"},
                                     {Log, "2 of 3"},
                                     {Exception, "lost"},
                                     {Log, "<size=20>large</size>"}}) {
        const LogEntry& entry = console.Entries().at(line++);
        EXPECT_THAT(entry.Message, EndsWith(text));
        EXPECT_TRUE(entry.Type == type) << text;
    }
    EXPECT_EQ(line, console.Entries().size());
}
