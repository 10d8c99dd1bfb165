// A boss's row in the table of what holds for all of them.
#pragma once

#include <gtest/gtest.h>

#include <set>

#include "platform/GameAchievement.h"
#include "tests/support/BossPlayer.h"

// A state or an action of his, the clip that shows it, and a sound that begins in it.
struct BossMoment {
    std::string name, clip, sound = {};

    friend void PrintTo(const BossMoment& moment, std::ostream* out) {
        *out << moment.name << " without " << moment.clip << " " << moment.sound;
    }
};

// How much of a minute he spends on something when a player keeps before him, on average, and what it costs
// who is hit. For a new boss write 0: the failing test tells the figures.
struct BossHabit {
    static constexpr float ANY = -1;

    std::string name;  // of a state or an action, or how those of several begin
    // In his first phase, the middle one, his last; in his last on easy and on elite.
    std::array<float, 5> seconds;
    std::set<int> costs = {};      // of life, in his last phase
    bool soundsOtherwise = false;  // than a blow

    friend void PrintTo(const BossHabit& habit, std::ostream* out) {
        *out << habit.name;
        for (const int cost : habit.costs) *out << " for " << cost;
    }
};

struct BossCase {
    std::string name;  // of his arena, below scenes/arenas
    // Each must occur when his player beats him, and he is killed in each of the first.
    std::vector<BossMoment> moments, dying;
    std::set<std::string> effects;  // clips of what belongs to him, each of which must be seen
    std::vector<BossHabit> habits;
    float fight;  // seconds that it takes who knows him, alone
    // How many help him: against two in his first and his last phase; in his last on elite, against one and
    // two.
    std::array<size_t, 4> staff;
    // Of an online fight, in which his copy may stand a step beside him: 0.03, or more for a walker whose
    // copy often stays there, since it is put right only from further away.
    float shareAstray;
    std::function<std::unique_ptr<BossPlayer>(int seat)> player;
    GameAchievement prize;                          // for beating him
    std::function<void()> expectAllGivenBack = {};  // after his death: what only he has taken or left behind
    float longestFight = 180;                       // seconds

    friend void PrintTo(const BossCase& row, std::ostream* out) { *out << row.name; }
};

// In the boss's own folder:
//     BOSS_CASE(Tiger, {{"IDLE", "sits"}, {"CLAW", "claw", "growl"}}, {{"DEAD", "lies"}},
//               {"claw_marks"}, {{"CLAW", {4.5, 5, 6, 3, 8}, {12}}}, 70, {0, 1, 1, 2}, 0.03,
//               MakePlayer<TigerPlayer>, GameAchievement::BeatTiger);
class EveryBoss : public testing::TestWithParam<BossCase> {};
#define BOSS_CASE(name, ...) \
    INSTANTIATE_TEST_SUITE_P(name, EveryBoss, testing::Values(BossCase{#name, __VA_ARGS__}))

template<class Player>
std::unique_ptr<BossPlayer> MakePlayer(int seat) {
    return std::make_unique<Player>(seat);
}
