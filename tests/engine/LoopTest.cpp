// The game in a window: what the desktop tells it, and what it does then.
#include "engine/loop/Loop.h"

#include <gtest/gtest.h>

#include <array>
#include <atomic>
#include <csignal>
#include <iostream>
#include <thread>

#include "engine/desktop/FullScreen.h"
#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/sound/Voices.h"
#include "tests/engine/Desktop.h"
#include "tests/support/TwoMachines.h"

// What a graphics driver keeps for itself counts as lost once the driver is unloaded.
extern "C" int dlclose(void*) noexcept { return 0; }

namespace {
// Player's callbacks write here. It outlives the component, so that it can still be read after
// Loop::Run has returned.
std::string heard;
// The read-ahead callback polls this while the routine changes it, hence the atomic.
std::atomic<bool> isDiskSlow = false;
// Counts just those frames for which Clock::IsFrameSeen() is true, so that it can be held against
// Desktop::picturesShown.
int framesSeen = 0;
RoomHall server;

struct Player : Component {
    void AppPaused(bool paused) override { heard += paused ? "away, " : "back, "; }
    void AppQuits() override { heard += "quits"; }
    void Started() override { StartRoutine(Play()); }
    void Frame() override { framesSeen += Clock::IsFrameSeen(); }
    Routine Play();
    Routine SwitchFullScreen();
    DESCRIBED
};
DESCRIBE(Player, Component, FIELDS(), METHODS())

// For so long, or until the test has seen enough.
class Minimised {
public:
    // The end event is sent in either case: after the longest time, or early, when the destructor
    // asks the thread to stop and joins it. Only the first sets isOver_.
    explicit Minimised(std::chrono::milliseconds longest, SDL_WindowEventID end = SDL_WINDOWEVENT_RESTORED)
        : longest_(longest), end_(end) {}
    bool IsOver() const { return isOver_; }

private:
    const std::chrono::milliseconds longest_;
    const SDL_WindowEventID end_;
    std::atomic<bool> isOver_ = false;
    // Stays the last member: the thread starts at once and reads the three above, which must exist
    // before it and outlive it.
    std::jthread desktop_{[this](const std::stop_token& stop) {
        Desktop::Tell(SDL_WINDOWEVENT_MINIMIZED);
        constexpr std::chrono::milliseconds MOMENT{10};
        for (auto time = longest_; time.count() > 0 && !stop.stop_requested(); time -= MOMENT)
            std::this_thread::sleep_for(MOMENT);
        // Set before the event is sent, so that a game woken by that event already finds it true.
        isOver_ = !stop.stop_requested();
        Desktop::Tell(end_);
    }};
};

constexpr WaitRealSeconds A_MOMENT{0.12f};  // by then the game has looked at its window again

Routine Player::SwitchFullScreen() {
    // Waits after the key, as the change shows only once the game has looked at its window.
    const auto press = []() -> Routine {
        Desktop::PressF11();
        co_await A_MOMENT;
    };
    EXPECT_TRUE(FullScreen::IsOn() && Desktop::hasIcon) << "so it begins";
    co_await press();
    EXPECT_FALSE(FullScreen::IsOn() || Desktop::isMaximised);
    // A copy, so that the four numbers belong together. The picture keeps its shape: 992 * 9 / 16
    // = 558.
    const SDL_Rect window = Desktop::window;
    EXPECT_EQ((std::array{window.x, window.y, window.w, window.h}), (std::array{4, 107, 992, 558}))
        << "in the middle of where there is room for it and its frame";

    Desktop::isMaximised = true;
    SDL_SetWindowPosition(Painter::Window(), 2000, 100);  // on a second monitor, which is pulled then
    co_await press();
    EXPECT_TRUE(FullScreen::IsOn());
    Desktop::isMaximised = false;
    co_await press();
    EXPECT_TRUE(Desktop::isMaximised) << "as it was before";
    EXPECT_LT(Desktop::window.x, 1024);

    // The window is not full screen here, so the first press turns it on. The height shows that
    // its size really changes: 768, then 720 again.
    Desktop::hasWindowManager = false;
    for (const bool isOn : {true, false}) {
        co_await press();
        EXPECT_EQ(FullScreen::IsOn(), isOn);
        EXPECT_EQ(Desktop::window.h, isOn ? 768 : 720) << "the game sees to it by itself";
    }
}

Routine Player::Play() {
    using namespace std::chrono_literals;
    EXPECT_GT(Voices::Card(), 0);
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_GAMECONTROLLER));
    co_await A_MOMENT;
    heard.clear();  // some systems tell a new window that it has the focus
    for (const auto change : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) {
        Desktop::Tell(change);
        co_await A_MOMENT;
    }
    // Emptied by the exchange, because after the game's end the test expects nothing but "quits".
    EXPECT_EQ(std::exchange(heard, ""), "away, back, ");
    Rooms::SetOffline(true);
    Rooms::Create("local play");
    {
        // Minimised for 400 ms, while the routine asks for 350. If the game ran on, it would
        // resume at 350 and find isOver_ still false; it passes only if the loop stood still until
        // the window came back.
        const Minimised minimised(400ms);
        co_await WaitRealSeconds{0.35f};
        EXPECT_TRUE(minimised.IsOver()) << "nobody fights on where nobody sees it";
        EXPECT_FALSE(Desktop::soundsWhileAsleep);
        EXPECT_TRUE(Desktop::SoundsWithin(5000));
    }
    {
        // With a second machine in the room the game must run on: the routine resumes after 0.12 s
        // of the 30, and leaving the inner block then ends the minimising early. Each of the three
        // events has to count as being seen again.
        const TwoMachines room;
        for (const auto end : {SDL_WINDOWEVENT_SHOWN, SDL_WINDOWEVENT_MAXIMIZED, SDL_WINDOWEVENT_RESTORED}) {
            {
                const Minimised minimised(30s, end);
                co_await A_MOMENT;
                EXPECT_FALSE(minimised.IsOver()) << "but a friend doesn't wait";
            }
            // Zeroed after the block, whose end has joined the thread, so the end event is already
            // sent.
            Desktop::picturesShown = 0;
            co_await A_MOMENT;
            EXPECT_GT(Desktop::picturesShown, 0) << "it is seen again";
        }
    }
    Rooms::Reset();

    Desktop::picturesASecond = 10;
    co_await A_MOMENT;
    // Half a second at 10 pictures a second makes about 5, where 60 a second would make about 30.
    // Frames that count as seen must match the pictures, give or take the one under way.
    Desktop::picturesShown = framesSeen = 0;
    co_await WaitRealSeconds{0.5f};
    EXPECT_LT(Desktop::picturesShown, 10) << "the monitor takes no more";
    EXPECT_NEAR(framesSeen, Desktop::picturesShown, 1);
    Desktop::picturesASecond = 60;

    for (const bool staysAwake : {true, false}) {
        Loop::StaysAwake.Set(staysAwake, *this);
        // Moves the clock on by a minute without anybody waiting for it.
        Clock::Advance(60);
        co_await A_MOMENT;
        EXPECT_EQ(SDL_IsScreenSaverEnabled() == SDL_FALSE, staysAwake);
        EXPECT_LT(Input::Pointer().x, 0) << "nobody uses the mouse";
    }
    // One press, then twice 200 seconds without another. After the first 200 the screen saver is
    // still held off, after 400 in all it no longer is. The loop above has let go of StaysAwake,
    // so only the pad counts.
    Desktop::Tell(SDL_Event{.type = SDL_JOYBUTTONDOWN});
    for (const bool staysAwake : {true, false}) {
        co_await A_MOMENT;
        Clock::Advance(200);
        co_await A_MOMENT;
        EXPECT_EQ(SDL_IsScreenSaverEnabled() == SDL_FALSE, staysAwake) << "who plays with a pad is there";
    }

    isDiskSlow = true;
    // Takes up to 20 * 10 = 200 ms, so Progress() is asked while it is still at work. Clearing the
    // flag lets it end early.
    Scenes::AddReadAhead([](const std::string&) {
        for (int i = 0; i < 20 && isDiskSlow; ++i) SDL_Delay(10);
    });
    Scenes::Prepare("Room");
    EXPECT_LT(Scenes::Progress(), 1) << "the game goes on meanwhile";
    isDiskSlow = false;

    co_await SwitchFullScreen();
    Rooms::SetService([](const Rooms::Settings&) { return server.Open(); });
    Rooms::Connect({});
    co_await A_MOMENT;
    EXPECT_EQ(server.UserCount(), 1u);
    // Comes last, since it ends the game. One user is still connected, so the count of 0 after Run
    // shows that leaving was told to the server.
    std::raise(SIGHUP);  // its terminal is closed
}
}  // namespace

TEST(LoopTest, TheGameMindsItsWindowAndEndsInOrder) {
    static bool hasPlayed = false;
    // A second round in the same process, as with --gtest_repeat, is skipped.
    if (std::exchange(hasPlayed, true)) GTEST_SKIP() << "who has left the game starts another program";
    // A process can inherit SIGHUP as ignored, and the raise in Play would then do nothing.
    std::signal(SIGHUP, SIG_DFL);
    // Both are set before Run, so that neither a monitor nor a sound card is needed.
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("ALSOFT_DRIVERS", "null", true);
    RegisterTypes<Camera, Player>();
    Content::AddScene("Room", R"({"objects": [{"name": "camera", "components": {"Camera": {}}},
                                              {"name": "player", "components": {"Player": {}}}]})");
    // Runs until Play has raised the signal; the checks in Play happen within this call.
    EXPECT_EQ(Loop::Run("Game", "Room", /*fullScreen=*/true), 0);
    EXPECT_EQ(heard, "quits");
    EXPECT_EQ(server.UserCount(), 0u) << "it has said goodbye";
}

TEST(LoopTest, AWindowBeginsNoLargerThanThereIsRoomForIt) {
    // Runs in a child process and leaves by _Exit, without any destructors. The reason is printed
    // before the size, so an error text would also break the match at "^992".
    const auto open = [] {
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        std::string why;
        Painter::Open("Game", /*headless=*/false, why, /*fullScreen=*/false);
        std::cerr << why << Desktop::window.w << " by " << Desktop::window.h;
        std::_Exit(0);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(open(), testing::ExitedWithCode(0), "^992 by 558");
}
