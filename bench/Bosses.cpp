// Each boss in his arena, in his last phase at the hardest difficulty, with two players who stand their
// ground.
#include <filesystem>

#include "bench/Frames.h"
#include "bosses/framework/StageBoss.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

// The difficulty is set before the scene loads and put back at the end, because later benchmarks
// run in the same process.
static void BossFight(benchmark::State& state, const std::string& arena) {
    GameState::currentDifficulty = Game_Difficulty::ELITE;
    Enter(arena);
    StageBoss& boss = *World::Find("Boss")->Get<StageBoss>();
    while (!boss.b_startBattle) Loop::Frame(1 / 60.f);
    World::Spawn("Fighters/tansy", {150, 60});
    // After the second player has come, so that both outlast the measurement.
    for (const Ref<PlayerController>& player : StageController::Instance->players)
        player->f_currentLife = 1e6f;
    StageController::Instance->gameTimeScale = 0;
    // Half of the threshold, to be well below it.
    boss.f_currentLife = boss.f_secondRangeValue / 2;
    PassFrames(state, state.range(0));
    GameState::currentDifficulty = Game_Difficulty::NORMAL;
}

// Its initializer runs before main, which is when benchmarks must be registered. One is made for
// each arena file, so a new arena needs no change here.
[[maybe_unused]] static const bool areListed = [] {
    constexpr int HALF_A_MINUTE = 30 * 60;  // in which he does all that he can
    // With an error code, a missing folder gives an empty list instead of an exception before
    // main.
    std::error_code elsewhere;
    for (const auto& file : std::filesystem::directory_iterator("content/scenes/arenas", elsewhere)) {
        const std::string name = file.path().stem().string();
        benchmark::RegisterBenchmark(("Boss/" + name).c_str(), BossFight, "arenas/" + name)
            ->ArgName("drawn")
            ->Arg(0)
            ->Arg(1)
            ->Iterations(HALF_A_MINUTE)
            ->Unit(benchmark::kMillisecond)
            ->UseRealTime();
    }
    return true;
}();
