// Whole runs through the first stage, played by its keys.
#include <gtest/gtest.h>

#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/StreetPlayer.h"

using Manner = StreetPlayer::Manner;

// Plays Level01 at a fixed sixtieth of a second per frame, with a StreetPlayer pressing the keys
// in a given manner. The seed goes in before the scene loads, so that the draws of a run can be
// repeated. World, rooms and difficulty outlive a test, so the destructor clears or resets them
// for whatever runs next.
class FirstStageTest : public testing::Test {
protected:
    FirstStageTest() { Game::Start(); }
    ~FirstStageTest() override {
        World::Clear(true);
        Rooms::Reset();
        GameState::currentDifficulty = Game_Difficulty::NORMAL;
    }

    // True as soon as each wave has ended, false once the player's seat leaves the game or 600 *
    // 60 = 36,000 frames are over.
    static bool GetsThrough(Manner manner, Game_Difficulty difficulty, uint64_t seed) {
        constexpr int TEN_MINUTES = 600 * 60;
        World::Clear(true);
        GameState::currentDifficulty = difficulty;
        Random::Seed(seed);
        Scenes::Load("Level01");
        Scenes::ChangeIfAsked();
        Loop::Frame(1 / 60.f);
        const PlayerSlot& seat = *GameSession::Instance->GetPlayer(0);
        StreetPlayer player(0, manner);
        for (int frame = 0; frame < TEN_MINUTES && seat.IsInGame(); ++frame) {
            player.Play();
            Loop::Frame(1 / 60.f);
            const std::vector<Wave*> waves = World::FindAll<Wave>();
            // all_of also holds for an empty list, so the waves must be in the world by the first
            // round.
            if (std::all_of(waves.begin(), waves.end(), [](Wave* wave) { return wave->b_waveEnded; }))
                return true;
        }
        return false;
    }
};

TEST_F(FirstStageTest, EverybodyWhoMovesGetsThroughTheEasyOne) {
    EXPECT_TRUE(GetsThrough(Manner::Mixes, Game_Difficulty::OKKO, 1));
}

TEST_F(FirstStageTest, WhoOnlyPunchesFailsOnNormal) {
    for (uint64_t seed : {1, 2})
        EXPECT_FALSE(GetsThrough(Manner::OnlyPunches, Game_Difficulty::NORMAL, seed));
}

TEST_F(FirstStageTest, WhoMovesAndMixesGetsThroughOnNormal) {
    int successes = 0;
    for (uint64_t seed : {1, 2, 3}) successes += GetsThrough(Manner::Mixes, Game_Difficulty::NORMAL, seed);
    EXPECT_GE(successes, 2);
}
