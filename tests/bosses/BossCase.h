// A boss's row in the table of what holds for all of them.
#pragma once

#include <gtest/gtest.h>

#include "tests/support/BossPlayer.h"

struct BossCase {
    std::string name;  // of his arena, below scenes/arenas
    // His states and actions before his death, by name. Each must occur when his player beats him, and he is
    // killed in each.
    std::vector<std::string> moments;
    std::function<std::unique_ptr<BossPlayer>(int seat)> player;
    std::function<void()> expectAllGivenBack = {};  // after his death: what only he has taken or left behind
    float longestFight = 180;                       // seconds

    friend void PrintTo(const BossCase& row, std::ostream* out) { *out << row.name; }
};

// In the boss's own folder:  BOSS_CASE(Tiger, {"IDLE", "CLAW"}, MakePlayer<TigerPlayer>);
class EveryBoss : public testing::TestWithParam<BossCase> {};
#define BOSS_CASE(name, ...) \
    INSTANTIATE_TEST_SUITE_P(name, EveryBoss, testing::Values(BossCase{#name, __VA_ARGS__}))

template<class Player>
std::unique_ptr<BossPlayer> MakePlayer(int seat) {
    return std::make_unique<Player>(seat);
}
