// Each stage at its busiest: two rule-made players go through it on ELITE, and the worst of it is told.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <chrono>
#include <fstream>

#include "bench/Start.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sound/SoundClip.h"
#include "engine/sprite/SpriteCollection.h"
#include "tests/support/StageRun.h"

template<class Work>
static double Milliseconds(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static double MegabytesHeld() {
    double pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * 4096 / 1e6;
}

static void Draw() {
    Camera::DrawAll();
    glFinish();
}

static void Stage(benchmark::State& state, const std::string& scene) {
    constexpr int STRETCH = 120, DRAWN = 3;  // frames; the last few of each stretch are drawn
    StartGameOnce();
    World::Clear(true);  // and with it what the last benchmark has loaded
    SpriteCollection::ReleaseUnused();
    SoundClip::ReleaseUnused();
    double load = 0, simulated = 0, drawn = 0, longest = 0, memory = 0;
    for (auto _ : state) {
        std::optional<StageRun> run;
        load = Milliseconds([&] {
            run.emplace(scene, StageRun::Setup{.seats = 2, .difficulty = Game_Difficulty::ELITE});
            for (int i = 0; i < DRAWN; ++i) run->Step();
            Draw();
        });
        for (bool goesOn = true; goesOn;) {
            double stretch = 0, quickest = 1e9;
            for (int i = 0; i < STRETCH && goesOn; ++i) {
                const double step = Milliseconds([&] { goesOn = run->Step(); });
                const double picture = goesOn && i >= STRETCH - DRAWN ? Milliseconds(Draw) : 0;
                if (!goesOn) break;  // that frame has loaded the next scene
                stretch += step;
                if (picture > 0) quickest = std::min(quickest, picture);
                longest = std::max(longest, step + picture);
            }
            simulated = std::max(simulated, stretch / STRETCH);
            if (goesOn) drawn = std::max(drawn, quickest);
            memory = std::max(memory, MegabytesHeld());
        }
    }
    state.counters = {{"load_ms", load},
                      {"simulated_ms", simulated},
                      {"drawn_ms", drawn},
                      {"longest_ms", longest},
                      {"MB", memory}};
}

static const bool registered = [] {
    for (const std::string& scene : StageRun::Stages())
        benchmark::RegisterBenchmark(("Stage/" + scene).c_str(), Stage, scene)
            ->Iterations(1)
            ->Unit(benchmark::kSecond);
    return true;
}();
