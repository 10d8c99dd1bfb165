// The third stage's scripts, where they stand.
#include <gtest/gtest.h>

#include "engine/sprite/Sprite.h"
#include "events/setpieces/tigers/TigradasBurst.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"
#include "tests/support/The.h"

static Sprite& SpriteOf(const char* object) { return The<Sprite>(object); }

TEST(TigerFair, TheDialogBoxGoesBackAfterTheBoothAndTheFirstRocketEndsTheNight) {
    Game::Start();
    StageRun run("Level03", {});
    // Taken before anything has moved. The first loop waits until the box leaves this place and
    // the second until the event is over, and only then can its return be checked.
    const float usual = The("Screen/Talk").Position().y;
    while (The("Screen/Talk").Position().y == usual) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    while (GameState::IsInEvent) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    EXPECT_EQ(The("Screen/Talk").Position().y, usual);

    while (!The("Fireworks/Burst").IsActive()) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    // Looked at in the frame in which the burst wakes, while the rocket is up and the night still
    // fully dark.
    EXPECT_EQ(SpriteOf("Fireworks/Rocket").sortingLayer, "Near");
    EXPECT_EQ(SpriteOf("Camera/Night/Night").color.a, 1);
    while (!The<Wave>("Big wheel").b_waveEnded) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    EXPECT_EQ(SpriteOf("Camera/Night/Night").color.a, 0);
    // Night and flash both end at 0, so neither is left lying over the picture.
    EXPECT_EQ(SpriteOf("Camera/Night/Flash").color.a, 0);
}

TEST(TigerFair, TwoMachinesGetFromTheVanToTheFirstStampede) {
    OnlinePair().Play([](Side& side) {
        // Set before the stage is entered, so that the stage begins with it.
        GameState::currentDifficulty = Game_Difficulty::OKKO;
        side.EnterStage("Level03");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] {
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(9);
            player.Play();
        };
        // Looked up only after the stage is entered, as there is no stampede before. The reference
        // then serves the whole wait.
        const TigradasBurst& pack = The<TigradasBurst>("Camera/Stampede");
        side.WaitUntil([&] { return pack.Tigrada->IsRunning(); }, 400);
        // The players let go as soon as the tiger runs, so what follows is checked with nobody at
        // the keys.
        side.eachFrame = nullptr;
        EXPECT_TRUE(The("Fireworks/Show").IsActive());
        EXPECT_FALSE(GameState::IsInEvent) << "who is held can't get out of the way";
    });
}
