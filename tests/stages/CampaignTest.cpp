// Whole runs through the stages, played by their keys.
#include <gtest/gtest.h>

#include "stage/session/LifeManager.h"
#include "start/Game.h"
#include "tests/support/StageRun.h"

using Manner = StreetPlayer::Manner;

class CampaignTest : public testing::TestWithParam<std::tuple<std::string, int>> {};

TEST_P(CampaignTest, IsClearedOnTheLowestDifficulty) {
    Game::Start();
    const auto& [stage, seats] = GetParam();
    StageRun run(stage, {.seats = seats});
    // Step returns false once the run is at its end, however it ended, so the result has to be
    // asked for afterwards.
    while (run.Step()) {}
    EXPECT_TRUE(run.IsCleared()) << run.Whereabouts();
    EXPECT_GE(run.ClockLeft(), 55) << "who takes half as long again should be left a third";
}

// Combine pairs each stage with one seat and with two, so Level01 gives Level01_Alone and
// Level01_Together.
INSTANTIATE_TEST_SUITE_P(Stages, CampaignTest,
                         testing::Combine(testing::ValuesIn(StageRun::Stages()), testing::Values(1, 2)),
                         [](const auto& each) {
                             return std::get<0>(each.param) +
                                    (std::get<1>(each.param) == 1 ? "_Alone" : "_Together");
                         });

static bool RunsOutOfLives(Game_Difficulty difficulty, Manner manner, uint64_t seed) {
    constexpr int LIVES = LifeManager::LIVES_OF_A_RUN;
    StageRun run("Level01", {.difficulty = difficulty, .manner = manner, .seed = seed});
    // The lives are looked at before each step, so the run stops as soon as the last one is gone.
    // A run that ends earlier leaves the loop through Step and gives false.
    while (run.LivesLost() < LIVES && run.Step()) {}
    return run.LivesLost() == LIVES;
}

// On NORMAL punches alone may do here, so that everybody sees the second stage.
TEST(FirstStage, OnHardWhoOnlyPunchesRunsOutOfLivesAndOnNormalWhoMixesDoesNot) {
    Game::Start();
    // Both claims have to hold for each seed, so a single lucky run doesn't decide them.
    for (uint64_t seed : {1, 2}) {
        EXPECT_TRUE(RunsOutOfLives(Game_Difficulty::HARD, Manner::OnlyPunches, seed));
        EXPECT_FALSE(RunsOutOfLives(Game_Difficulty::NORMAL, Manner::Mixes, seed));
    }
}
