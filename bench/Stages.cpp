// Each stage at its busiest: two rule-made players go through it on ELITE, and the worst of it is told. Every
// fourth frame is drawn: pictures come onto the card when they are first seen, and with fewer they would all
// come at once. Drawn again, it tells what the three frames between would take, which bring no new ones.
#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/Start.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "tests/support/StageRun.h"

template<class Work>
static double Milliseconds(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static void DrawAgain() {
    Camera::DrawBetween(/*share=*/1);
    glFinish();
}

static void Stage(benchmark::State& state, const std::string& scene) {
    constexpr int STRETCH = 120, OPENING = 3, DRAWN_EVERY = 4;  // frames
    StartGameOnce();
    World::Clear(/*alsoKept=*/true);
    Loop::ReleaseUnused();  // what the last benchmark has loaded
    double load = 0, simulated = 0, drawn = 0, longest = 0, memory = 0;
    for (auto _ : state) {
        std::optional<StageRun> run;
        load = Milliseconds([&] {
            run.emplace(scene, StageRun::Setup{.seats = 2, .difficulty = Game_Difficulty::ELITE});
            for (int i = 0; i < OPENING; ++i) run->Step();
            Draw();
        });
        for (double steps = 0, pictures = 0, frames = 1;; ++frames) {
            bool goesOn = true;
            const double step = Milliseconds([&] { goesOn = run->Step(); });
            if (!goesOn || Scenes::Current() != scene) break;  // that frame has loaded the next scene
            double picture = 0;
            if (int(frames) % DRAWN_EVERY == 0) {
                picture = Milliseconds(Draw);
                pictures += picture + Milliseconds(DrawAgain) * (DRAWN_EVERY - 1);
            }
            longest = std::max(longest, step + picture);
            steps += step;
            if (frames < STRETCH) continue;
            simulated = std::max(simulated, steps / STRETCH);
            drawn = std::max(drawn, pictures / STRETCH);
            memory = std::max(memory, MegabytesHeld());
            steps = pictures = frames = 0;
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
