// What holds for every boss. Each has his row in his own folder.
#include <gmock/gmock.h>

#include "core/input/PlayerInput.h"
#include "engine/object/World.h"
#include "engine/sprite/Sprite.h"
#include "events/cutscene/ActionList.h"
#include "stage/StageController.h"
#include "stage/waves/Wave.h"
#include "tests/bosses/Arena.h"

using testing::IsSupersetOf;

constexpr float LONGEST_DEATH = 20;

// No one fight has to show everything.
static const Arena::Setup FIGHTS[] = {{.seats = 1, .seed = 1}, {.seats = 2, .seed = 1},
                                      {.seats = 1, .seed = 2}, {.seats = 2, .seed = 2},
                                      {.seats = 1, .seed = 3}, {.seats = 2, .seed = 3}};

TEST_P(EveryBoss, IsBeatenByWhoKnowsHimAndShowsAllThatHeCan) {
    std::set<std::string> moments;
    bool isUnscathed = false;
    for (const Arena::Setup& fight : FIGHTS) {
        Arena arena(GetParam().name, fight);
        arena.LetPlay(GetParam());
        EXPECT_TRUE(arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; }, GetParam().longestFight))
            << "he has " << arena.boss->f_currentLife << " life, in " << arena.boss->StateName();
        std::printf("%d seats: %.0f s, %d lives lost\n", fight.seats, arena.seconds, arena.livesLost);
        isUnscathed |= fight.seats == 1 && arena.livesLost == 0;
        moments.merge(arena.watch->moments);
    }
    EXPECT_TRUE(isUnscathed);
    EXPECT_THAT(moments, IsSupersetOf(GetParam().moments));
}

TEST_P(EveryBoss, CanBeBeatenAtEveryDifficulty) {
    for (auto difficulty : {Game_Difficulty::OKKO, Game_Difficulty::HARD, Game_Difficulty::ELITE}) {
        Arena arena(GetParam().name, {.difficulty = difficulty});
        arena.LetPlay(GetParam());
        EXPECT_TRUE(
            arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; }, 2 * GetParam().longestFight))
            << NameOf(difficulty);
        std::printf("%s: %.0f s, %d lives lost\n", NameOf(difficulty).c_str(), arena.seconds,
                    arena.livesLost);
    }
}

// It walks up to him and never lets go of the button.
class Masher : public BossPlayer {
    using BossPlayer::BossPlayer;
    void Think() override { Strike(*boss, 55); }
};

TEST_P(EveryBoss, CostsLivesOfWhoOnlyPunches) {
    Arena arena(GetParam().name);
    arena.players.push_back(MakePlayer<Masher>(0));
    arena.WaitUntil([&] { return arena.boss->IsDying() || arena.livesLost > 0; }, GetParam().longestFight);
    EXPECT_GT(arena.livesLost, 0);
}

static void ExpectNothingLeftOfHim(Arena& arena) {
    EXPECT_FALSE(arena.boss->controller_playerCapturedByMe);
    for (const Ref<PlayerController>& each : StageController::Instance->players) {
        const auto& player = dynamic_cast<NormalPlayerController&>(*each);
        EXPECT_FALSE(player.IsIn(PLAYER_STATE::CAPTURED));
        EXPECT_FALSE(player.input_playerInput->b_invertControls);
    }
    for (const Ref<PlayerController>& enemy : StageController::Instance->enemies)
        EXPECT_LE(enemy->f_currentLife, 0);
    EXPECT_FALSE(StageController::Instance->wave_currentWave);
}

// A record and a blow come after it, as they may from another machine.
static void KillHim(Arena& arena, const BossCase& row) {
    SharedState& proxy = *arena.boss->Get<SharedState>();
    ValueStream lateRecord;
    proxy.WriteState(lateRecord);
    int blowsOfTheDead = 0;
    Object listener;
    const float clock = StageController::Instance->timeLeft;
    arena.boss->DeadStart();
    arena.boss->CONFIRM_HIT.Add(listener, [&](PlayerController&, PlayerController*) { ++blowsOfTheDead; });
    arena.Step(2);
    proxy.ReadState(lateRecord);
    arena.Hit(10);
    ASSERT_TRUE(arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; }, LONGEST_DEATH))
        << "he stays in " << arena.boss->StateName();
    ExpectNothingLeftOfHim(arena);
    if (row.expectAllGivenBack) row.expectAllGivenBack();

    arena.Wait(3);
    EXPECT_TRUE(World::Find("End")->Get<ActionList>()->IsRunning()) << "the stage doesn't go on";
    EXPECT_EQ(arena.watch->deathsBegun, 1);
    EXPECT_EQ(arena.watch->deathsEnded, 1);
    EXPECT_EQ(blowsOfTheDead, 0);
    EXPECT_EQ(StageController::Instance->timeLeft, clock);
}

TEST_P(EveryBoss, DiesOnceWhateverHeIsAt) {
    std::set<std::string> left(GetParam().moments.begin(), GetParam().moments.end());
    for (const Arena::Setup& fight : FIGHTS)
        while (!left.empty()) {
            Arena arena(GetParam().name, fight);
            arena.LetPlay(GetParam());
            auto isNew = [&] {
                return left.contains(arena.boss->StateName()) || left.contains(arena.boss->ActionName());
            };
            arena.WaitUntil([&] { return isNew() || arena.boss->IsDying(); }, GetParam().longestFight);
            if (!isNew()) break;
            SCOPED_TRACE(arena.boss->StateName() + ", " + arena.boss->ActionName());
            if (!left.erase(arena.boss->StateName())) left.erase(arena.boss->ActionName());
            KillHim(arena, GetParam());
        }
    EXPECT_THAT(left, testing::IsEmpty());
}

TEST_P(EveryBoss, StandsStillInAPause) {
    Arena arena(GetParam().name);
    arena.LetPlay(GetParam());
    arena.WaitUntil([&] { return arena.boss->b_attackInAction; }, 30);
    StageController::Instance->TogglePause(true);
    arena.Step(2);
    auto look = [&] {
        return std::tuple(arena.boss->StateName(), arena.boss->Position(),
                          arena.boss->GetStrikingSprite()->FrameIndex());
    };
    const auto before = look();
    arena.Wait(3);
    EXPECT_EQ(look(), before);
}
