// The game in a window: what the desktop tells it, and what it does then.
#include "engine/loop/Loop.h"

#include <SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/desktop/FullScreen.h"
#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/sound/Voices.h"
#include "tests/support/TwoMachines.h"

// A desktop, which is none: what it tells the game comes from the test.
static std::mutex guard;
static std::deque<SDL_Event> told;
static Uint32 windowFlags = 0;

const char* SDL_GetCurrentVideoDriver() { return "a desktop"; }
Uint32 SDL_GetWindowFlags(SDL_Window*) { return windowFlags; }
int SDL_SetWindowFullscreen(SDL_Window*, Uint32 flags) {
    windowFlags = flags;
    return 0;
}
int SDL_PollEvent(SDL_Event* event) {
    static const auto poll = reinterpret_cast<int (*)(SDL_Event*)>(dlsym(RTLD_NEXT, "SDL_PollEvent"));
    const std::lock_guard lock(guard);
    if (told.empty()) return poll(event);
    *event = told.front();
    told.pop_front();
    return 1;
}
int SDL_WaitEvent(SDL_Event*) {
    for (;; SDL_Delay(1)) {
        const std::lock_guard lock(guard);
        if (!told.empty()) return 1;
    }
}

// What a graphics driver keeps for itself counts as lost once the driver is unloaded.
extern "C" int dlclose(void*) noexcept { return 0; }

namespace {
std::string heard;
std::atomic<bool> isDiskSlow = false;

struct Player : Component {
    void AppPaused(bool paused) override { heard += paused ? "away, " : "back, "; }
    void AppQuits() override { heard += "quits"; }
    void Started() override { StartRoutine(Play()); }
    Routine Play();
    DESCRIBED
};
DESCRIBE(Player, Component, FIELDS(), METHODS())

void Tell(const SDL_Event& event) {
    const std::lock_guard lock(guard);
    told.push_back(event);
}
void Tell(SDL_WindowEventID change) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = Uint8(change);
    Tell(event);
}

// For so long, or until the test has seen enough.
class Minimised {
public:
    explicit Minimised(std::chrono::milliseconds longest) : longest_(longest) {}
    bool IsOver() const { return isOver_; }

private:
    const std::chrono::milliseconds longest_;
    std::atomic<bool> isOver_ = false;
    std::jthread desktop_{[this](const std::stop_token& stop) {
        Tell(SDL_WINDOWEVENT_MINIMIZED);
        constexpr std::chrono::milliseconds MOMENT{10};
        for (auto time = longest_; time.count() > 0 && !stop.stop_requested(); time -= MOMENT)
            std::this_thread::sleep_for(MOMENT);
        isOver_ = !stop.stop_requested();
        Tell(SDL_WINDOWEVENT_RESTORED);
    }};
};

Routine Player::Play() {
    using namespace std::chrono_literals;
    constexpr WaitRealSeconds A_MOMENT{0.12f};  // by then the game has looked at its window again
    EXPECT_GT(Voices::Card(), 0);
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_GAMECONTROLLER));
    for (const auto change : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) {
        Tell(change);
        co_await A_MOMENT;
    }
    EXPECT_EQ(std::exchange(heard, ""), "away, back, ");
    Rooms::SetOffline(true);
    Rooms::Create("local play");
    {
        const Minimised minimised(400ms);
        co_await WaitRealSeconds{0.35f};
        EXPECT_TRUE(minimised.IsOver()) << "nobody fights on where nobody sees it";
    }
    {
        const TwoMachines room;
        const Minimised minimised(30s);
        co_await A_MOMENT;
        EXPECT_FALSE(minimised.IsOver()) << "but a friend doesn't wait";
    }
    Rooms::Reset();

    for (const bool staysAwake : {true, false}) {
        Loop::StaysAwake.Set(staysAwake, *this);
        Clock::Advance(60);
        co_await A_MOMENT;
        EXPECT_EQ(SDL_IsScreenSaverEnabled() == SDL_FALSE, staysAwake);
    }
    Tell(SDL_Event{.type = SDL_JOYBUTTONDOWN});
    for (const bool staysAwake : {true, false}) {
        co_await A_MOMENT;
        Clock::Advance(200);
        co_await A_MOMENT;
        EXPECT_EQ(SDL_IsScreenSaverEnabled() == SDL_FALSE, staysAwake) << "who plays with a pad is there";
    }

    isDiskSlow = true;
    Scenes::AddReadAhead([](const std::string&) {
        for (int i = 0; i < 20 && isDiskSlow; ++i) SDL_Delay(10);
    });
    Scenes::Prepare("Room");
    EXPECT_LT(Scenes::Progress(), 1) << "the game goes on meanwhile";
    isDiskSlow = false;

    for (const bool isOn : {true, false}) {
        SDL_Event key{.type = SDL_KEYDOWN};
        key.key.keysym.sym = SDLK_F11;
        Tell(key);
        key.key.repeat = 1;  // while it is held
        Tell(key);
        co_await A_MOMENT;
        EXPECT_EQ(FullScreen::IsOn(), isOn);
    }
    Tell(SDL_Event{.type = SDL_QUIT});
}
}  // namespace

TEST(LoopTest, TheGameMindsItsWindowAndEndsInOrder) {
    static bool hasPlayed = false;
    if (std::exchange(hasPlayed, true)) GTEST_SKIP() << "who has left the game starts another program";
    windowFlags = 0;
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("ALSOFT_DRIVERS", "null", true);
    RegisterTypes<Camera, Player>();
    Content::AddScene("Room", R"({"objects": [{"name": "camera", "components": {"Camera": {}}},
                                              {"name": "player", "components": {"Player": {}}}]})");
    EXPECT_EQ(Loop::Run("Game", "Room", /*fullScreen=*/false), 0);
    EXPECT_EQ(heard, "quits");
}
