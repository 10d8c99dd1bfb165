#include <gtest/gtest.h>

#include <thread>

#include "debug/AnalyticsEventHelper.h"
#include "debug/EnableCheats.h"
#include "debug/InGameDebugConsole.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/service/Analytics.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"

class ConsoleTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Game::Start(); }
    ~ConsoleTest() override { World::Clear(true); }
    static InGameDebugConsole& MakeConsole() {
        auto& console = *World::Spawn("Debug/Console").Get<InGameDebugConsole>();
        Loop::Frame(1 / 60.f);
        return console;
    }
};

TEST_F(ConsoleTest, OnlyRepeatsInARowAreCounted) {
    InGameDebugConsole& console = MakeConsole();
    for (const char* text : {"one", "one", "one", "two", "one"}) Log::Info(text);
    Loop::Frame(1 / 60.f);
    ASSERT_EQ(console.Entries().size(), 3u);
    EXPECT_EQ(console.Entries()[0].Count, 3);
    EXPECT_EQ(console.Rows().size(), 3u);
    console._log = false;
    EXPECT_TRUE(console.Rows().empty());
}

TEST_F(ConsoleTest, LinesOfOtherThreadsArriveInTheirOrder) {
    InGameDebugConsole& console = MakeConsole();
    std::thread worker([] {
        for (int i = 0; i < 70; ++i) Log::Info(std::to_string(i));
    });
    worker.join();
    Loop::Frame(1 / 60.f);
    ASSERT_EQ(console.Entries().size(), 50u);  // the oldest have gone
    EXPECT_EQ(console.Entries().front().Message, "20");
    EXPECT_EQ(console.Entries().back().Message, "69");
}

TEST_F(ConsoleTest, LongMessagesAreCutBetweenLetters) {
    InGameDebugConsole& console = MakeConsole();
    std::string text(16381, 'x');
    Log::Info(text + "\xf0\x9f\x98\x80");  // takes two of the last places, one is left
    Loop::Frame(1 / 60.f);
    EXPECT_EQ(console.Rows().back().text, text);
}

TEST_F(ConsoleTest, TheWindowSitsInItsCorner) {
    InGameDebugConsole& console = MakeConsole();
    console._startCorner = InGameDebugConsole::Corner::CenterMiddle;
    EXPECT_EQ(console.WindowArea(), (Rect{320, 450, 960, 270}));
    console.Show();
    Loop::Frame(1 / 60.f);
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
