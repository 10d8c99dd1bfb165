// Two whole campaigns in one sitting: the most memory that each takes, and what is held at the title after
// it.
#include <benchmark/benchmark.h>

#include "bench/Start.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "frontend/title/NewRun.h"
#include "platform/PlatformEnvironment.h"
#include "tests/support/CampaignPlayer.h"

static void TwoCampaigns(benchmark::State& state) {
    // At 60 frames a second the limit is 90 minutes of play, 324,000 frames, and every twentieth
    // frame is drawn.
    constexpr int DRAWN_EVERY = 20, MOST_FRAMES = 90 * 60 * 60;
    StartGameOnce();
    World::Clear(/*alsoKept=*/true);
    PlatformEnvironment::Choose(PlatformEnvironment::Kind::Desktop, "");
    Scenes::Load("TitleScreen");
    for (auto _ : state)
        for (const std::string campaign : {"first", "second"}) {
            Loop::Frame(1 / 60.f);
            NewRun::ChooseStart("Level01");
            Scenes::Load(NewRun::Campaign(Game_Difficulty::OKKO));
            CampaignPlayer player(0);
            double most = 0;
            // The title alone is no sign of the end, as the campaign also starts there: the ending
            // must have been seen first. The loop thus stops at the title, where the memory held
            // afterwards is taken.
            for (int frame = 0;
                 !std::ranges::count(player.scenes, "Ending") || Scenes::Current() != "TitleScreen";
                 ++frame) {
                // Ends the whole benchmark, so a stuck first campaign also leaves out the second.
                if (frame == MOST_FRAMES) return state.SkipWithError("the player got no further");
                player.Play();
                Loop::Frame(1 / 60.f);
                if (frame % DRAWN_EVERY != 0) continue;
                // Memory is measured right after drawing, so the peak includes what the drawing
                // holds; a peak between two drawn frames goes unseen.
                Draw();
                most = std::max(most, MegabytesHeld());
            }
            state.counters[campaign + "_most_MB"] = most;
            state.counters[campaign + "_after_MB"] = MegabytesHeld();
        }
}
BENCHMARK(TwoCampaigns)->Iterations(1)->Unit(benchmark::kSecond);
