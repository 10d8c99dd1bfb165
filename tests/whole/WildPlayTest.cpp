// Two players without a plan at the keys, on one machine and on two. Nothing may break, stand still for ever
// or grow without end.
//
// Longer runs: WILD_PLAY_MINUTES=60 WILD_PLAY_SEED=7 ./test --sanitize WildPlay
#include <cstdlib>

#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Scenes.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/WildPlayer.h"
#include "tests/whole/Watchman.h"

static double Setting(const char* name, double usual) {
    const char* text = std::getenv(name);
    return text ? std::atof(text) : usual;
}

class WildPlayTest : public testing::TestWithParam<std::string> {
protected:
    static constexpr float FRAME = 1 / 60.f;

    WildPlayTest() {
        listener = Log::AddListener([](Log::Type type, const std::string& text) {
            if (type != Log::Type::Log && type != Log::Type::Warning) ADD_FAILURE() << text;
        });
    }
    ~WildPlayTest() override {
        Log::RemoveListener(listener);
        std::printf("%s: %.0f s, seeds up to %d\n", scene.c_str(), played, int(seed) - 1);
    }

    // One run after the other, each with the next seed, until the time is played. A run returns its seconds.
    void PlayRuns(double usualMinutes, const std::function<double(double most)>& run) {
        const double seconds = 60 * Setting("WILD_PLAY_MINUTES", usualMinutes);
        for (; played < seconds && !HasFailure(); ++seed) {
            SCOPED_TRACE("seed " + std::to_string(seed));
            played += run(std::clamp(seconds - played, 10.0, 1200.0));
        }
    }

    void Prepare() {
        luck.seed(seed);
        GameState::currentDifficulty = Game_Difficulty(seed % 4);
    }
    // In two runs of three, or such players would seldom see a boss.
    void LendLives() const {
        for (const auto& seat : GameSession::Instance->m_players)
            if (seed % 3 != 0 && seat->IsInGame() && !seat->IsRemote()) seat->SetRemainingLives(5);
    }
    bool GoesOn() const {
        return Scenes::Current() == scene && !HasFailure() &&
               !(StageGUI::Current && StageGUI::Current->IsGameOver());
    }

    // What happens around the players: pads come and go, the window loses the focus, somebody signs out.
    void Disturb() {
        constexpr float SELDOM = 1 / 1000.f;
        if (std::uniform_real_distribution<float>()(luck) >= SELDOM) return;
        switch (std::uniform_int_distribution(0, 7)(luck)) {
            case 0:
                return Input::PlugJoystick(1, "Pad");
            case 1:
                return Input::PullJoystick(1);
            case 2:
            case 3:
                return Input::Press(Keys::OfJoystick(1, Pad::Start));
            case 4:
            case 5:
                return Input::Release(Keys::OfJoystick(1, Pad::Start));
            case 6:
                World::AppPaused(true);
                return World::AppPaused(false);
            case 7:
                const PlatformInput second = PlatformEnvironment::GetPlayerInput(1);
                if (second) PlatformEnvironment::PAIRED_USER_SIGNED_OUT(second.get(), 1, false);
        }
    }

    static void Leave() {
        World::Clear(true);
        GUIState::ResetState();
        GUIState::SetAllInputBlocked(false);
        StageController::IsGamePaused = StageController::SpecialInAction = false;
        Input::Reset();
    }

    const std::string scene = GetParam();
    const Game_Mode mode = scene.starts_with("Level") ? Game_Mode::CAMPAIGN : Game_Mode::MODETROVALIS;
    uint64_t seed = uint64_t(Setting("WILD_PLAY_SEED", 1));
    std::mt19937_64 luck;
    double played = 0;
    int listener;
};

TEST_P(WildPlayTest, OnOneMachine) {
    Game::Start();
    size_t leftBehind = 0;
    PlayRuns(2, [&](double most) {
        Prepare();
        Random::Seed(seed);
        GameState::currentPlayMode = mode;
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
        double time = 0;
        {
            WildPlayer first(0, seed), second(1, seed);
            for (Watchman watchman; time < most && GoesOn(); time += double(FRAME)) {
                first.Play();
                second.Play();
                Disturb();
                const bool wasBusy = std::uniform_real_distribution<float>()(luck) < 0.02f;
                Loop::Frame(wasBusy ? 0.1f : FRAME);
                watchman.Look(FRAME);
                if (GoesOn() && GameSession::Instance) LendLives();
            }
        }
        Leave();
        if (leftBehind == 0) leftBehind = World::Components().size();
        EXPECT_EQ(World::Components().size(), leftBehind);
        return time;
    });
    Rooms::Reset();
}

TEST_P(WildPlayTest, OnTwoMachines) {
    PlayRuns(1, [&](double most) {
        OnlinePair pair;
        pair.seed = seed;
        pair.Play([&](Side& side) {
            side.StartRun(mode);
            Prepare();
            side.EnterStage(scene, mode);
            WildPlayer player(side.seat, seed);
            Watchman watchman;
            for (double time = 0; time < most && GoesOn(); time += double(FRAME)) {
                LendLives();
                player.Play();
                side.Step();
                watchman.Look(FRAME);
            }
        });
        return pair.seconds;
    });
}

INSTANTIATE_TEST_SUITE_P(Scenes, WildPlayTest,
                         testing::Values("Level01", "Level02", "Level03", "Level04", "Level05", "Level06",
                                         "Level07", "Level08", "ModeTrovalis_Level06"),
                         [](const auto& info) { return info.param; });
