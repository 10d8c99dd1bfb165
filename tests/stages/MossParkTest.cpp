// The fourth stage's small boss, and the way to its bonus stage.
#include <gtest/gtest.h>

#include "engine/object/Scenes.h"
#include "engine/sprite/SpriteAnimator.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"
#include "tests/support/The.h"

static bool IsOver(const std::string& wave) { return The<Wave>(wave).b_waveEnded; }

TEST(MossPark, OnBothMachinesBriskTakesHisGangAlongAndStaysWhereHeFell) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("Level04");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] {
            // Keeps both players in the game however often they fall, so that the leader is beaten
            // in the end.
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(9);
            player.Play();
        };
        const SceneObject& beaten = The("Bandstand/Beaten/Figure");
        side.WaitUntil([] { return The("Bandstand/Leader").IsActive(); }, 400);
        EXPECT_FALSE(beaten.Get<Sprite>()->visible);
        const Ref<PlayerController> leader = The("Bandstand/Leader").Get<PlayerController>();
        Vector2 fell;
        side.WaitUntil(
            [&] {
                // The leader may be gone before the beaten figure shows, so his place is taken
                // down while he is there and the last one is kept for the comparison.
                if (leader) fell = leader->v2_groundReference;
                return beaten.Get<Sprite>()->visible;
            },
            200);
        // From here on nobody fights. If the enemies still vanish within 10 s, it is because their
        // leader fell and not because they were beaten.
        side.eachFrame = nullptr;
        side.WaitUntil([] { return IsOver("Bandstand") && StageController::Instance->enemies.empty(); }, 10);
        EXPECT_TRUE(beaten.Get<SpriteAnimator>()->IsPlaying("Dead_Dead"));
        EXPECT_LT(Distance(beaten.Position(), fell), 10);
    });
}

// Plays seat 0 from scene to scene until the wanted one is reached. The limit is on the seconds of
// the run itself, so both calls draw on the same 1200, and callers have to check which scene they
// got to.
static void PlayOn(StageRun& run, const std::string& until) {
    StagePlayer player(0, StreetPlayer::Manner::Mixes);
    player.fetchesTickets = true;
    while (Scenes::Current() != until && run.Seconds() < 1200) {
        // There may be no stage between two scenes. Then the run is only stepped on until the next
        // one is there.
        if (StageController::Instance) player.Play();
        run.Step();
    }
}

TEST(MossPark, TheTicketInTheArcadeMachineLeadsThroughGridZeroToTheFifthStage) {
    Game::Start();
    StageRun run("Level04", {.hasTickets = true});
    BeginSavedRun(Level::Level4);
    while (!IsOver("Bandstand")) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    // Another player takes over the keys now, and one that the run still held down would mix with
    // his.
    run.LetGoOfTheKeys();

    PlayOn(run, "Level07");
    ASSERT_EQ(GameState::EnteredBonusStage, Level::LevelEX1);
    ASSERT_EQ(Scenes::Current(), "Level07");
    PlayOn(run, "ComboShopScene");
    EXPECT_EQ(Scenes::Current(), "ComboShopScene");
    EXPECT_EQ(PlatformEnvironment::GetAppOwnerSaveData()->GetContinueData()->InStage(), Level::Level5);
}
