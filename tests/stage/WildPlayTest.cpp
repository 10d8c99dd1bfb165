// Two players without a plan at the keys. Nothing may break, stand still for ever or grow without end.
//
// Longer runs: WILD_PLAY_MINUTES=60 WILD_PLAY_SEED=7 test_stage --gtest_filter='*WildPlay*'
#include <gtest/gtest.h>

#include <cstdlib>
#include <nlohmann/json.hpp>

#include "core/fighter/NormalPlayerController.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/WildPlayer.h"

// A variable that is set but holds no number counts as 0, because atof has no way to report it.
static double Setting(const char* name, double usual) {
    const char* text = std::getenv(name);
    return text ? std::atof(text) : usual;
}

// How long something has looked the same.
template<class Look>
class Stillness {
public:
    // Adds up the time while each look equals the one before and falls back to 0 at the first that
    // differs. Looks 5, 5, 5, 6 at 0.1 s each give 0, 0.1, 0.2 and 0.
    float Of(const Look& look, float elapsed) {
        since_ = look == last_ ? since_ + elapsed : 0;
        last_ = look;
        return since_;
    }

private:
    Look last_{};
    float since_ = 0;
};

class WildPlayTest : public testing::TestWithParam<const char*> {
protected:
    static constexpr float FRAME = 1 / 60.f;
    using FighterLook = std::tuple<const void*, PLAYER_STATE, float, float, float>;

    static void SetUpTestSuite() { Game::Start(); }
    WildPlayTest() {
        // An entry that is neither Log nor Warning fails the test, and as the loops ask
        // HasFailure, it ends the round too.
        listener = Log::AddListener([](Log::Type type, const std::string& text) {
            if (type != Log::Type::Log && type != Log::Type::Warning) ADD_FAILURE() << text;
        });
    }
    ~WildPlayTest() override {
        // The listener goes first, so what is logged while the world is torn down here fails
        // nothing.
        Log::RemoveListener(listener);
        Leave();
        Rooms::Reset();
    }

    // The pause flags and the play mode are static and outlive the world, so the next round would
    // otherwise begin with what the last one left in them.
    static void Leave() {
        World::Clear(true);
        GUIState::ResetState();
        GUIState::SetAllInputBlocked(false);
        StageController::IsGamePaused = StageController::SpecialInAction = false;
        GameState::currentPlayMode = Game_Mode::CAMPAIGN;
        Input::Reset();
    }

    // Until everybody is out or the time is over. Returns the seconds played.
    void Play(const std::string& scene, uint64_t seed, double seconds) {
        SCOPED_TRACE(scene + ", seed " + std::to_string(seed));
        // The game's random numbers, the disturbances and both players start from this one seed,
        // so the seed in the trace is the one to hand to WILD_PLAY_SEED.
        Random::Seed(seed);
        luck.seed(seed);
        if (scene == "ModeTrovalis_Level06") GameState::currentPlayMode = Game_Mode::MODETROVALIS;
        // Seeds 1, 2, 3 and 4 give the difficulties 1, 2, 3 and 0, so four rounds in a row cover
        // all four values.
        GameState::currentDifficulty = Game_Difficulty(seed % 4);
        Scenes::Load(scene);
        Scenes::ChangeIfAsked();
        WildPlayer first(0, seed), second(1, seed);
        Stillness<std::vector<float>> street;
        Stillness<double> world;
        std::map<const void*, Stillness<FighterLook>> fighters;
        // The time counts frames at 60 to the second, even where a frame is told that 0.1 s went
        // by. The round also ends when the game moves on to another scene.
        for (time = 0; time < seconds && Scenes::Current() == scene && !HasFailure(); time += double(FRAME)) {
            first.Play();
            second.Play();
            Disturb();
            const float elapsed =
                std::uniform_real_distribution<float>()(luck) < 0.02f ? 0.1f : FRAME;  // the machine was busy
            Loop::Frame(elapsed);
            mostComponents = std::max(mostComponents, World::Components().size());
            if (!StageController::Instance) continue;
            // While the world is still the look is a constant 0 and the count grows. While it runs
            // the look is the advancing time, which differs from frame to frame and sets the count
            // back.
            EXPECT_LT(world.Of(StageController::IsWorldStill() ? 0 : time, elapsed), 120)
                << "The world stands still at " << time << Tell();
            // Fighters may rightly freeze now, so their counts are left as they are and go on
            // afterwards.
            if (StageController::IsWorldStill()) continue;
            if (IsOver()) break;
            LookAtFighters(fighters);
            EXPECT_LT(street.Of(LookAtStreet(), FRAME), 120)
                << "Nothing happens any more at " << time << Tell();
        }
        played += time;
    }

    // What happens around the players: pads come and go, the window loses the focus, somebody signs out.
    void Disturb() {
        // One frame in a thousand is about one disturbance in 17 s of play. Pressing and releasing
        // Start have two of the eight draws each, so they come twice as often as the others.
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

    // A round is over when the waves have all ended, or when no seat is in the game or still being
    // asked to continue. With no waves at all, all_of is true and the round is over too.
    static bool IsOver() {
        const std::vector<Wave*> waves = World::FindAll<Wave>();
        if (std::all_of(waves.begin(), waves.end(), [](Wave* wave) { return wave->b_waveEnded; }))
            return true;
        const auto& seats = GameSession::Instance->m_players;
        return std::none_of(seats.begin(), seats.end(), [](const auto& seat) {
            return seat->IsInGame() || seat->SlotState() == PlayerSlot::PlayableState::Continue;
        });
    }

    void LookAtFighters(std::map<const void*, Stillness<FighterLook>>& fighters) {
        const StageController& stage = *StageController::Instance;
        // Only those on the stage now are carried over, so the counts of fighters who have gone
        // are dropped and the map doesn't grow with every enemy.
        std::map<const void*, Stillness<FighterLook>> present;
        for (const auto* list : {&stage.players, &stage.enemies})
            for (const Ref<PlayerController>& each : *list) {
                const auto* fighter = dynamic_cast<const NormalPlayerController*>(each.Get());
                if (!fighter) continue;
                auto& mine = present[fighter] = fighters[fighter];
                const Vector3 place = fighter->GetTransformPosition();
                // The pointer is part of the look so that a fighter's first look differs from the
                // empty one and starts at 0.
                const FighterLook look{fighter, fighter->enum_playerState, place.x, place.y,
                                       fighter->f_currentLife};
                EXPECT_LT(mine.Of(look, FRAME), 20)
                    << fighter->Host().Name() << " is stuck at " << time << Tell();
                // A NaN doesn't equal itself, so a fighter at such a place would seem to move in
                // every frame and the count above would stay at 0.
                EXPECT_TRUE(std::isfinite(place.x) && std::isfinite(place.y)) << fighter->Host().Name();
            }
        fighters = std::move(present);
    }

    // What a fight or a walk on changes.
    static std::vector<float> LookAtStreet() {
        const StageController& stage = *StageController::Instance;
        // Places are left out: walking to and fro without a hit counts as nothing happening.
        // Somebody joining or leaving changes the length and so counts as a change.
        std::vector<float> look{float(stage.i_lastBeatenWave)};
        for (const auto* list : {&stage.players, &stage.enemies})
            for (const Ref<PlayerController>& each : *list)
                if (each) look.push_back(each->f_currentLife);
        return look;
    }

    static std::string Tell() {
        nlohmann::ordered_json report;
        Game::ForHeadlessRuns().report(report);
        return "\n" + report.dump(1);
    }

    int listener;
    // An engine apart from the game's Random, so that drawing a disturbance uses up none of the
    // game's numbers.
    std::mt19937_64 luck;
    double time = 0, played = 0;
    size_t mostComponents = 0;
};

TEST_P(WildPlayTest, NothingBreaksOrStandsStill) {
    const double seconds = 60 * Setting("WILD_PLAY_MINUTES", 2);
    uint64_t seed = uint64_t(Setting("WILD_PLAY_SEED", 1));
    size_t left = 0;
    while (played < seconds && !HasFailure()) {
        // A round lasts 20 minutes at most, so an hour of play takes at least three rounds, each
        // with the next seed.
        Play(GetParam(), seed++, std::min(seconds - played, 1200.0));
        Leave();
        // The first round sets the measure, so what stays loaded after it isn't taken for growth.
        // Later rounds have to come back to exactly this count.
        if (left == 0) left = World::Components().size();
        EXPECT_EQ(World::Components().size(), left);
    }
    EXPECT_LT(mostComponents, 6000u);
    std::printf("%s: %.0f s, up to %zu components, next seed %llu\n", GetParam(), played, mostComponents,
                static_cast<unsigned long long>(seed));
}

INSTANTIATE_TEST_SUITE_P(Scenes, WildPlayTest, testing::Values("Level01", "ModeTrovalis_Level06"),
                         [](const auto& info) { return std::string(info.param); });
