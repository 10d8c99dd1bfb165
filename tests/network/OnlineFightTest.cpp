// Whole fights between two processes.
#include "engine/service/Rooms.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

TEST(OnlineFight, TheFirstWavesAreBeatenTogether) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.EnterStage("Level01");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([] { return StageController::Instance->i_lastBeatenWave >= 2; }, 120);
        side.Meet();
        EXPECT_NEAR(Rooms::Ping(), 100, 35);
        side.report["lives"] = GameSession::Instance->GetPlayer(0)->RemainingLives();
    });
    EXPECT_EQ(host["lives"], guest["lives"]);
}
