// A boss's row in the table of what holds for all of them.
#pragma once

#include <gtest/gtest.h>

#include "platform/GameAchievement.h"
#include "tests/support/BossPlayer.h"

// A state or an action of his, the clip that shows it, and a sound that begins in it.
struct BossMoment {
    std::string name, clip, sound = {};

    friend void PrintTo(const BossMoment& moment, std::ostream* out) {
        *out << moment.name << " without " << moment.clip << " " << moment.sound;
    }
};

struct BossCase {
    std::string name;  // of his arena, below scenes/arenas
    // Each must occur when his player beats him, and he is killed in each of the first.
    std::vector<BossMoment> moments, dying;
    std::function<std::unique_ptr<BossPlayer>(int seat)> player;
    GameAchievement prize;                          // for beating him
    std::function<void()> expectAllGivenBack = {};  // after his death: what only he has taken or left behind
    float longestFight = 180;                       // seconds

    friend void PrintTo(const BossCase& row, std::ostream* out) { *out << row.name; }
};

// In the boss's own folder:  BOSS_CASE(Tiger, {{"IDLE", "sits"}, {"CLAW", "claw", "growl"}}, {{"DEAD",
// "lies"}},
//                                      MakePlayer<TigerPlayer>, GameAchievement::BeatTiger);
class EveryBoss : public testing::TestWithParam<BossCase> {};
#define BOSS_CASE(name, ...) \
    INSTANTIATE_TEST_SUITE_P(name, EveryBoss, testing::Values(BossCase{#name, __VA_ARGS__}))

template<class Player>
std::unique_ptr<BossPlayer> MakePlayer(int seat) {
    return std::make_unique<Player>(seat);
}
