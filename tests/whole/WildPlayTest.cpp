// Two players without a plan at the keys, on one machine and on two. Nothing may break, stand still for ever
// or grow without end. On one machine they mash on through all screens, until they are back at the title.
//
// Longer runs: WILD_PLAY_MINUTES=60 WILD_PLAY_SEED=7 ./test --sanitize WildPlay
#include <cstdlib>

#include "core/fighter/PlayableCharacter.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Scenes.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameVersusSession.h"
#include "stage/session/SceneNames.h"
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
    static constexpr int PAD = 1;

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
        luck.seed(seed * 100 + uint64_t(scene.back()));
        GameState::currentDifficulty = Game_Difficulty(seed / 4 % 4);
    }
    // For a match. Elsewhere the second one joins in during play.
    static void SeatBoth(bool isSecondOnPad) {
        GameState::currentPlayMode = Game_Mode::VERSUS;
        GameSession::Seats seats = GameSession::FreeSeats();
        const auto& devices = PlatformEnvironment::GetConnectedControllerList();
        Loop::Frame(FRAME);  // the pad is found
        for (const auto& seat : seats) {
            const PlatformInput& device = devices.at(size_t(seat->m_slotIdx) * (isSecondOnPad ? 2 : 1));
            device->AssociateWithPlayer(seat->m_slotIdx);
            seat->JoinGame(PlayableCharacterList::GetCharacter(seat->m_slotIdx + 1), device);
        }
        World::KeepAcrossScenes(GameVersusSession::CreateVersus(std::move(seats)).Host());
    }
    // In two runs of three, or such players would seldom see a boss.
    void LendLives() const {
        for (const auto& seat : GameSession::Instance->m_players)
            if (seed % 3 != 0 && seat->PlaysHere()) seat->SetRemainingLives(5);
    }
    bool GoesOn() const {
        return Scenes::Current() == scene && !HasFailure() &&
               !(StageGUI::Current && StageGUI::Current->IsGameOver());
    }

    // What happens around the players: pads come and go, another window takes the focus, somebody signs out.
    // Most of it while a stage comes up.
    void Disturb() {
        if (framesAside > 0 && --framesAside == 0) World::AppPaused(false);
        // Who drums never sends a friend without a pad away, so the pad has to come back.
        constexpr int MOST_FRAMES_WITHOUT = 40 * 60;
        const std::vector<std::string>& pads = Input::JoystickNames();
        const bool isPadThere = pads.size() >= PAD && !pads[PAD - 1].empty();
        framesWithoutPad = isPadThere ? 0 : framesWithoutPad + 1;
        if (framesWithoutPad > MOST_FRAMES_WITHOUT) Input::PlugJoystick(PAD, "Pad");
        const bool isStageComing =
            StageGUI::Current ? !StageGUI::IsStagePlayed() : Scenes::Current() == SceneName::LoadingAsync;
        if (!std::bernoulli_distribution(isStageComing ? 0.3 : 0.001)(luck)) return;
        switch (std::uniform_int_distribution(0, 4)(luck)) {
            case 0:
                return Input::PlugJoystick(PAD, "Pad");
            case 1:
                return Input::PullJoystick(PAD);
            case 2:
            case 3:
                framesAside = std::uniform_int_distribution(1, 300)(luck);
                return World::AppPaused(true);
            case 4:
                const PlatformInput second = PlatformEnvironment::GetPlayerInput(1);
                if (second) PlatformEnvironment::PAIRED_USER_SIGNED_OUT(second.get(), 1, false);
        }
    }

    void Leave() {
        if (std::exchange(framesAside, 0) > 0) World::AppPaused(false);
        World::Clear(true);
        GUIState::ResetState();
        GUIState::SetAllInputBlocked(false);
        StageController::IsGamePaused = StageController::SpecialInAction = false;
        Input::Reset();
    }

    const std::string scene = GetParam();
    const Game_Mode mode = scene.starts_with("Level")    ? Game_Mode::CAMPAIGN
                           : scene.starts_with("Versus") ? Game_Mode::VERSUS
                                                         : Game_Mode::MODETROVALIS;
    uint64_t seed = uint64_t(Setting("WILD_PLAY_SEED", 1));
    std::mt19937_64 luck;
    int framesWithoutPad = 0;
    int framesAside = 0;  // so long another window still has the focus
    double played = 0;
    int listener;
};

TEST_P(WildPlayTest, OnOneMachine) {
    Game::Start();
    size_t leftBehind = 0;
    PlayRuns(2, [&](double most) {
        if (seed % 4 != 0) most = 10;  // much can go wrong where a stage begins
        Prepare();
        Random::Seed(seed);
        GameState::currentPlayMode = mode;
        const bool hasPad = seed % 2 == 1;
        Input::PlugJoystick(PAD, "Pad");
        if (mode == Game_Mode::VERSUS) SeatBoth(hasPad);
        TempLoadAsync::Load(scene);
        Scenes::ChangeIfAsked();
        double time = 0, atTitle = 0;
        {
            WildPlayer first(0, seed), second(1, seed, hasPad ? PAD : 0);
            auto isOver = [&] { return atTitle > 0.5 || (time > most && !StageController::IsWorldStill()); };
            for (Watchman watchman; !isOver() && !HasFailure(); time += double(FRAME)) {
                for (WildPlayer* player : {&first, &second})
                    if (framesAside > 0)
                        player->LetGo();
                    else
                        player->Play();
                Disturb();
                const bool wasBusy = std::uniform_real_distribution<float>()(luck) < 0.02f;
                Loop::Frame(wasBusy ? 0.1f : FRAME);
                watchman.Look(FRAME);
                if (GameSession::Instance) LendLives();
                if (Scenes::Current() == SceneName::TitleScreen) atTitle += double(FRAME);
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
            side.seesOpening = true;  // who is called to a scene has seen those before it
            side.EnterStage(scene, mode);
            WildPlayer player(side.seat, seed);
            Watchman watchman;
            for (double time = 0; time < most && GoesOn(); time += double(FRAME)) {
                LendLives();
                Disturb();
                if (framesAside > 0)
                    player.LetGo();
                else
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
                                         "Level07", "Level08", "ModeTrovalis_Level06", "Versus_Level01"),
                         [](const auto& info) { return info.param; });
