// The second stage's scripts, where they stand.
#include <gtest/gtest.h>

#include "audio/AudioPlayer.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/World.h"
#include "events/setpieces/MovingObstacles.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"
#include "tests/support/The.h"

static float XOfSeat(int seat) {
    return GameSession::Instance->GetPlayer(seat)->m_playerController->v2_groundReference.x;
}

TEST(SteamDocks, TheDoorLeadsBothPlayersIntoTheChangingRooms) {
    Game::Start();
    StageRun run("Level02", {.seats = 2});
    const CameraController& camera = *CameraController::Main();
    const float within = The("Bathhouse").Position().x;
    while (camera.Position().x < within - 50) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    // The loop above ends as soon as the camera is within 50 of the bathhouse. That it is exactly
    // there in the same frame shows a jump, not a glide.
    EXPECT_EQ(camera.Position().x, within);
    EXPECT_EQ(The<Sprite>("Cover").color.a, 1) << "nobody sees the jump";
    EXPECT_TRUE(The<Wave>("Counter").b_waveEnded);

    // Taken down at the jump and compared after the event: the clock must have stood still through
    // it and be running again by then.
    const float time = StageController::Instance->timeLeft;
    while (GameState::IsInEvent) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    EXPECT_NEAR(StageController::Instance->timeLeft, time, 0.01f);
    EXPECT_FALSE(StageController::Instance->isTimerPaused);
    EXPECT_FALSE(The("Cover").IsActive());
    // The two seats come out 62 apart, each within 3 of its place.
    EXPECT_NEAR(XOfSeat(0), within + 164, 3);
    EXPECT_NEAR(XOfSeat(1), within + 226, 3);
    EXPECT_EQ(World::FindFirst<AudioPlayer>()->bgm->clip, SoundClip::Load("baths"));
    EXPECT_FALSE(The("Ambience").IsActive()) << "the harbour stays outside";
    EXPECT_TRUE(The("Ambience within").IsActive());

    while (!The("Towels/Leader").IsActive()) ASSERT_TRUE(run.Step()) << run.Whereabouts();
    EXPECT_FALSE(The("Towels/Attendant").IsActive()) << "there is only one of him";
}

TEST(SteamDocks, TwoMachinesComeThroughTheDoorAndSeeTheSameKegsAndClock) {
    // Each machine fills in its own report, and Play hands back both, the host's first, for the
    // comparison at the end.
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.EnterStage("Level02");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        // Those that were there in the last frame. They are only compared by address, so it
        // doesn't matter if one has been destroyed since.
        std::vector<MovingObstacles*> before;
        side.eachFrame = [&] {
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(9);
            player.Play();
            const std::vector<MovingObstacles*> rolling = World::FindAll<MovingObstacles>();
            // A keg is reported in the frame it first appears, under its parent's name, because an
            // address means nothing on the other machine.
            for (MovingObstacles* keg : rolling)
                if (!std::ranges::count(before, keg))
                    side.report["kegs"].push_back(keg->Host().Parent()->Name());
            before = rolling;
        };
        // The entry is null until the first keg, and the size of a null is 0, so the wait simply
        // goes on.
        side.WaitUntil([&] { return side.report["kegs"].size() == 4; }, 400);
        side.report["clock"] = StageController::Instance->GetTimeLeft();
        side.eachFrame = nullptr;
    });
    EXPECT_EQ(host["kegs"], guest["kegs"]);
    // Below 95 the clock has been running, so the comparison that follows isn't between two clocks
    // at rest.
    EXPECT_LT(guest.value("clock", 0), 95);
    // The machines needn't see the fourth keg in the same frame, so a second of difference is
    // allowed.
    EXPECT_NEAR(host.value("clock", 0), guest.value("clock", 0), 1);
}
