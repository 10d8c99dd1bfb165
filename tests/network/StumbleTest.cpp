// Stages played by two machines, of which one hangs or isn't heard for 5 to 18 seconds, again and again: as a
// wave ends, as a scene begins, or as both have met in it. Nobody may wait for the other long after that.
//
// More runs: STUMBLE_RUNS=50 STUMBLE_SEED=7 ./test Stumble
//   STUMBLE_WATCHES=0    seat 0 is out of lives from the beginning, or seat 1
//   STUMBLE_FIGHTS=1     the fights aren't cut short
//   STUMBLE_STORY=1      tells what each side sees
#include <enet/enet.h>
#include <sys/mman.h>

#include <cstdlib>
#include <random>

#include "bosses/framework/StageBoss.h"
#include "engine/object/Scenes.h"
#include "events/cutscene/ActionList.h"
#include "gui/StageGUI.h"
#include "network/NetworkEventManager.h"
#include "stage/StageController_Trovalis.h"
#include "stage/session/GameSession.h"
#include "stage/waves/EndlessWave.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StagePlayer.h"

namespace {
// Text that is no number counts as 0, because atoi gives 0 for it: STUMBLE_FIGHTS=yes leaves the
// fights cut short.
int Setting(const char* name, int usual) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}
// No seat is -1, so by default both sides play.
const int watcher = Setting("STUMBLE_WATCHES", -1);
const bool fightsOut = Setting("STUMBLE_FIGHTS", 0), tells = Setting("STUMBLE_STORY", 0);

// In seconds, on the clock that both step.
double Now() { return enet_time_get() / 1000.0; }

// When the last stumble is over. Both processes see it, so that there is one at a time.
double& stumbleOver = *static_cast<double*>(
    mmap(nullptr, sizeof(double), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));

// One machine's way through a stage.
class Way : Object {
public:
    Way(Side& side, const std::string& scene, int seed) : side_(side), scene_(scene) {
        // Gives the two sides different sequences that a seed repeats: seed 7 yields 14 for seat 0
        // and 15 for seat 1.
        luck_.seed(uint64_t(seed * 2 + side.seat));
        ActionList::OnBeginCutsceneEvent.Add(*this,
                                             [this](ActionList& list) { Happens("begins " + list.Path()); });
        // Inactive waves are included, since a wave that is still switched off now may be the one
        // that ends later.
        for (Wave* wave : World::FindAll<Wave>(/*alsoInactive=*/true))
            wave->WaveEnded.Add(*this, [this](Wave& ended) { Happens("ended " + ended.Host().Name()); });
    }

    // Plays one frame at a time until the stage is over. WatchOut has to come before the check of
    // hasHappened_, because it may itself report that both have met, which is one of the moments
    // for a stumble.
    void Go() {
        while (!IsOver()) {
            Play();
            side_.Step();
            WatchOut();
            if (std::exchange(hasHappened_, false)) PerhapsStumble();
        }
        side_.report = {{"stumbles", stumbles_}, {"waits", waits_}};
    }

private:
    // Notes an event as the latest one, restarts the calm period and lets Go consider a stumble
    // after this frame.
    void Happens(const std::string& what) {
        last_ = what;
        hasHappened_ = true;
        calmSince_ = Now();
        if (what.starts_with("begins")) ++scenes_;
        Tell(what);
    }
    void Tell(const std::string& what) const {
        if (tells) std::fprintf(stderr, "%d %6.1f %s\n", side_.seat, Now(), what.c_str());
    }

    // The way ends when the scene changes, the game is over, the sixth round of an endless wave is
    // reached or the time runs out. The last case also fails the test.
    bool IsOver() const {
        constexpr int LAST_ROUND = 6;
        const double LONGEST = fightsOut ? 1500 : 500;
        if (Now() > LONGEST) ADD_FAILURE() << "stuck after " << last_;
        return Scenes::Current() != scene_ || Now() > LONGEST ||
               (StageGUI::Current && StageGUI::Current->IsGameOver()) ||
               (World::FindFirst<EndlessWave>() && StageController_Trovalis::GetWaveLevel() >= LAST_ROUND);
    }

    // ---- Stumbles

    void PerhapsStumble() {
        constexpr double BETWEEN = 12;  // seconds
        std::uniform_int_distribution<int> draw(0, 999);
        // The three draws are made before any check, so each event uses up the same amount of luck
        // whether or not it leads to a stumble. The length is 5 plus 0 to 13, thus 5 to 18
        // seconds.
        const int chance = draw(luck_), kind = draw(luck_) % 2, length = 5 + draw(luck_) % 14;
        // Even seconds belong to seat 0 and odd ones to seat 1: at 12.4 seconds seat 0 may
        // stumble, at 13.1 seat 1.
        const bool isItsTurn = int(Now()) % 2 == side_.seat;  // never both in the same frame
        // A chance of 0 to 700 passes, which is 701 in 1000. Twelve seconds must also have gone by
        // since the last stumble of either side.
        if (!isItsTurn || Now() < stumbleOver + BETWEEN || chance > 700) return;
        // Written before the stumble begins, so that the other side neither starts its own
        // meanwhile nor counts this time as waiting.
        stumbleOver = Now() + length;
        const std::string what =
            (kind ? "silent for " : "hangs for ") + std::to_string(length) + " as it " + last_;
        stumbles_.push_back(what);
        Tell("--- " + what);
        if (kind == 0) return side_.Freeze(float(length));
        side_.CutLine();
        // A silent machine goes on playing while its line is cut. The loop also stops when the
        // stage is over, and the line is restored either way.
        while (Now() < stumbleOver && !IsOver()) {
            Play();
            side_.Step();
        }
        side_.CutLine(false);
    }

    // ---- Who is held up

    void WatchOut() {
        constexpr double LONG = 25, LONG_CALM = 60;  // a lift's last leg takes 20
        const NetworkEventManager* machines = NetworkEventManager::instance.Get();
        const bool waits = machines && !machines->IsSyncDone() && !machines->IsSyncReleased();
        // Reports the moment at which waiting turns into not waiting, and keeps the present state
        // for the next frame.
        if (std::exchange(isWaiting_, waits) && !waits) Happens("met the other");
        if (!waits) waitsSince_ = Now();
        // Time counts from the beginning of the wait or the end of the stumble, whichever is
        // later. A wait begun at 100 with a stumble until 110 has lasted 20 seconds at 130, and is
        // complained about after 135. During the stumble the result is negative.
        const double waited = Now() - std::max(waitsSince_, stumbleOver),
                     calm = Now() - std::max(calmSince_, stumbleOver);
        if (waited > LONG && !isHeld_) Complain("waits");
        if (calm > LONG_CALM && !isHeld_ && !fightsOut) Complain("is calm");
        // One hold-up gives one complaint: isHeld_ blocks more of them until the wait is over and
        // something has happened within 25 seconds.
        if (waited <= 0 && calm <= LONG) isHeld_ = false;
    }
    void Complain(const std::string& what) {
        isHeld_ = true;
        waits_.push_back(what + " at " + std::to_string(int(Now())) + " after " + last_);
        Tell("!!! " + what);
    }

    // ---- How it plays

    void Play() {
        constexpr int PLENTY = 9;
        if (Scenes::Current() != scene_ || !StageGUI::IsStagePlayed()) return;
        PlayerSlot& seat = *GameSession::Instance->GetPlayer(side_.seat);
        if (watcher == side_.seat) return Watch(seat);
        if (!seat.IsInGame()) return;
        // Refilled in each frame played, so that the player doesn't drop out before the stage
        // ends.
        seat.SetRemainingLives(PLENTY);
        player_.Play();
        // Counts frames since the last event. Fights are cut short at 119, 239 and so on, and an
        // event starts the count anew.
        freeFrames_ = GameState::IsInEvent ? 0 : freeFrames_ + 1;
        if (!fightsOut && freeFrames_ % 120 == 119) CutFightShort();
    }

    void Watch(PlayerSlot& seat) {
        // Waits for the first scene to begin and its event to end before it takes the lives, the
        // continues and then the fighter. Later frames merely press the button.
        if (seat.IsInGame() && scenes_ > 0 && !GameState::IsInEvent && seat.m_playerController) {
            seat.SetRemainingLives(0);
            seat.SetRemainingContinues(0);
            seat.m_playerController->KillPlayer();
        }
        // Jump goes down at every thirtieth frame and up five frames later, so each page gets a
        // fresh press.
        const int phase = ++framesWatched_ % 30;  // turns the pages
        if (phase == 0) side_.Hold("JUMP");
        if (phase == 5) side_.LetGo("JUMP");
    }

    static void CutFightShort() {
        const StageController& stage = *StageController::Instance;
        // A wave that has made its enemies has its time set to 0, while one that hasn't is left to
        // do so first.
        if (Wave* wave = stage.wave_currentWave.Get(); wave && wave->EnemyCreated) wave->f_currentTime = 0;
        // Goes through a copy, so that a kill which changes the list can't upset the loop. Each
        // side kills just the fighters it owns.
        for (const Ref<PlayerController>& enemy : std::vector(stage.enemies))
            if (enemy && enemy->GetPlayerIsOwner() && enemy->f_currentLife > 0) enemy->KillPlayer();
        for (const Ref<PlayerController>& each : stage.bosses)
            if (auto* boss = dynamic_cast<StageBoss*>(each.Get());
                boss && boss->IsFighting() && boss->GetPlayerIsOwner())
                boss->DeadStart();
    }

    Side& side_;
    const std::string scene_;
    // Built from side_, which therefore must be declared above it.
    StagePlayer player_{side_.seat};
    std::mt19937_64 luck_;
    std::vector<std::string> stumbles_, waits_;
    std::string last_;
    double waitsSince_ = 0, calmSince_ = 0;  // in the time of both
    int scenes_ = 0, freeFrames_ = 0, framesWatched_ = 0;
    bool hasHappened_ = false, isHeld_ = false, isWaiting_ = false;
};
}  // namespace

class StumbleTest : public testing::TestWithParam<std::string> {};

TEST_P(StumbleTest, HoldsNobodyUp) {
    const std::string scene = GetParam();
    const int first = Setting("STUMBLE_SEED", 1), runs = Setting("STUMBLE_RUNS", 1);
    size_t stumbles = 0, held = 0;
    double seconds = 0;
    for (int seed = first; seed < first + runs; ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        // The shared value outlasts a run, and the end of an old stumble would hold back new ones
        // and hide waits.
        stumbleOver = 0;
        OnlinePair pair;
        pair.seed = uint64_t(seed);
        const auto [host, guest] = pair.Play([&](Side& side) {
            side.seesOpening = true;
            // "Level01" is played as campaign, and "ModeTrovalis_Level06" in the other mode.
            side.Load(scene, scene.starts_with("Level") ? Game_Mode::CAMPAIGN : Game_Mode::MODETROVALIS);
            Way(side, scene, seed).Go();
        });
        seconds += pair.seconds;
        for (const auto& report : {host, guest}) {
            if (report.empty()) continue;
            stumbles += report["stumbles"].size();
            held += report["waits"].size();
            // Prints the whole report, so that the stumbles before the hold-up can be read beside
            // it.
            if (!report["waits"].empty()) ADD_FAILURE() << report.dump(1);
        }
    }
    std::printf("%s: %.0f s, %zu stumbles, %zu held up\n", scene.c_str(), seconds, stumbles, held);
}

INSTANTIATE_TEST_SUITE_P(Each, StumbleTest,
                         testing::Values("Level01", "Level02", "Level03", "Level04", "Level05", "Level06",
                                         "Level07", "Level08", "ModeTrovalis_Level06"),
                         [](const auto& info) { return info.param; });
