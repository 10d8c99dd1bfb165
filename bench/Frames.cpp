// What a frame costs, with and without drawing. Run build/release/benchmarks from the project's folder.
#include "bench/Frames.h"

#include <epoxy/gl.h>

#include "bench/Allocations.h"
#include "bench/Start.h"
#include "core/fighter/PlayerController.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/SpriteAnimator.h"
#include "gui/StageGUI.h"

// Leaves the scene ready for play on return, without a frame having passed. Other benchmarks use
// it too, also for scenes without a stage, hence the test for StageGUI. That test must follow the
// scene change.
void Enter(const std::string& scene) {
    StartGameOnce();
    World::Clear(/*alsoKept=*/true);  // also the run, which the last benchmark has played to its end
    Scenes::Load(scene);
    Scenes::ChangeIfAsked();
    if (StageGUI::Current) StageGUI::Current->firstLevelEvent = nullptr;  // straight into play
}

// Times one frame of 1/60 s per iteration in the scene as the caller has set it up.
void PassFrames(benchmark::State& state, bool draws) {
    // Two seconds of play outside the timing, then one drawing, so that the costs of the first
    // frames don't count. The allocations are counted from after that.
    for (int i = 0; i < 120; ++i) Loop::Frame(1 / 60.f);
    if (draws) Camera::DrawAll(), glFinish();
    long before = CountAllocations();
    for (auto _ : state) {
        Loop::Frame(1 / 60.f);
        // glFinish waits until the graphics card is done; without it, part of the drawing would
        // fall outside the measured time.
        if (draws) Camera::DrawAll(), glFinish();
    }
    // A rate is divided by the time elapsed, which is real time where the benchmark asks for
    // UseRealTime.
    state.counters["frames/s"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["allocations/frame"] = double(CountAllocations() - before) / double(state.iterations());
}

// The argument is the number of lines to draw with, and 0 means no drawing at all. The setting
// outlives the benchmark, so it is put back to 0 at the end.
static void FirstStage(benchmark::State& state) {
    Enter("Level01");
    Painter::AskForLines(int(state.range(0)));
    PassFrames(state, /*draws=*/state.range(0) > 0);
    Painter::AskForLines(0);
}
BENCHMARK(FirstStage)
    ->ArgName("lines")
    ->Arg(0)
    ->Arg(SCREEN_HEIGHT)
    ->Arg(Painter::FINE_LINES)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

static void AnimatedSprites(benchmark::State& state) {
    Enter("Level01");
    auto collection = SpriteCollection::Load("sprites/rook");
    // A grid of 25 columns and 20 rows, which reaches from (0, 0) to (408, 190). The sprites share
    // one collection, so it is loaded once.
    for (int i = 0; i < 500; ++i) {
        SceneObject& object = World::Create("fighter");
        object.SetPosition({float(i % 25) * 17, float(i / 25) * 10});
        object.Add<Sprite>().collection = collection;
        object.Add<SpriteAnimator>().Play("walk", i % 8);
    }
    PassFrames(state, state.range(0));
}
BENCHMARK(AnimatedSprites)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// All on one spot: every box touches every other.
static void FightersInAHeap(benchmark::State& state) {
    Enter("Level01");
    // The two kinds alternate, and the last stands just 19 to the right of the first.
    for (int i = 0; i < 20; ++i)
        World::Spawn(i % 2 ? "Fighters/nip" : "Fighters/rook", {200.f + float(i), 40});
    PassFrames(state, state.range(0));
}
BENCHMARK(FightersInAHeap)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// The first stage at its fullest: two players, thirty enemies that fight, twenty things on the road.
static void FullStreet(benchmark::State& state) {
    Enter("Level01");
    for (int i = 0; i < 300; ++i) Loop::Frame(1 / 60.f);  // until the stage lets everybody play
    World::Spawn("Fighters/tansy", {150, 60});
    const char* enemies[] = {"nip",     "dollop", "hush",  "clank", "twine", "moxie",
                             "gristle", "sapo",   "brisk", "omen",  "tallow"};
    // The eleven kinds take turns, so the first eight come three times and the others twice. The
    // remainder spreads them over ten depths, from 10 to 73, while x runs on to 397.
    for (int i = 0; i < 30; ++i)
        World::Spawn(std::string("Fighters/") + enemies[i % 11],
                     {20.f + float(i * 13), 10.f + float(i * 7 % 70)});
    const char* things[] = {"Crate", "Noodles", "Bat", "Barrel", "Knife"};
    for (int i = 0; i < 20; ++i)
        World::Spawn(std::string("Items/") + things[i % 5],
                     {15.f + float(i * 20), 12.f + float(i * 11 % 66)});
    // Must come after the spawning, so that those who have just joined are included and nobody
    // among them falls during the measurement.
    for (PlayerController* fighter : World::FindAll<PlayerController>()) fighter->f_currentLife = 1e6f;
    PassFrames(state, state.range(0));
}
BENCHMARK(FullStreet)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// Doesn't use PassFrames, whose warm-up would swallow what is wanted here: clearing, loading, the
// first frame and the first drawing.
static void SceneChange(benchmark::State& state) {
    for (auto _ : state) {
        Enter("Level01");
        Loop::Frame(1 / 60.f);
        Camera::DrawAll();
        glFinish();
    }
}
BENCHMARK(SceneChange)->Unit(benchmark::kMillisecond)->UseRealTime();

// The main for the benchmarks of the other files too, so there can be no second one in the
// program.
BENCHMARK_MAIN();
