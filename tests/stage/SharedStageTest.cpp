// What a friend sees of those who come and come back.
#include "core/fighter/PlayableCharacter.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/NetworkDummyInput.h"
#include "tests/support/SharedStreet.h"

// Each fighter exists twice: own is the one played here, copy is what the second machine shows of
// it. The tests change the first and look at both.
class SharedStageTest : public testing::Test {
protected:
    SharedStreet street;
    PlayerSlot& seat = *GameSession::Instance->GetPlayer(0);

    // Being above its ground reference means that the fighter is still falling in.
    static void ExpectToDropInUnhurt(const NormalPlayerController& fighter) {
        EXPECT_GT(fighter.hits.f_currentInvincibilityTime, 1.5f);
        EXPECT_GT(fighter.GetTransformPosition().y, fighter.v2_groundReference.y);
    }
};

TEST_F(SharedStageTest, WhoHasDiedDropsInBesideAWallOnBothMachines) {
    constexpr float WALL = 250;
    street.AddWall({WALL, 0, 350, 90});
    const auto rook = street.Add({100, 40});
    seat.m_playerController = &rook.own;
    street.Step(2);
    // The place of death, x = 270, lies inside the wall from 250 to 350. Both machines must choose
    // a place left of 250, or the fighter would be stuck on one of them.
    street.Stage().OnLivesEmpty(seat, {WALL + 20, 40}, /*lifeEmpty=*/false);
    street.Step();
    for (const NormalPlayerController* each : {&rook.own, &rook.copy}) {
        ExpectToDropInUnhurt(*each);
        EXPECT_LT(each->v2_groundReference.x, WALL);
    }
}

TEST_F(SharedStageTest, WhoComesDropsInOnBothMachines) {
    NormalPlayerController* own = nullptr;
    street.Stage().InstantiatePlayer(World::Create("rook").Add<PlayableCharacter>(), seat, "Test/Player",
                                     [&](NormalPlayerController& fighter) { own = &fighter; });
    ASSERT_TRUE(own);
    ExpectToDropInUnhurt(*own);
    // The copy can be looked up only after the message about the new fighter has been delivered.
    Rooms::Deliver();
    ExpectToDropInUnhurt(*street.machines.CopyOf(*own->pv_netView)->Get<NormalPlayerController>());
}

TEST_F(SharedStageTest, TheMastersClockRunsForBoth) {
    Content::AddTemplate("Test/Clock", R"({"components": {"StageController": {}, "NetView": {}}})");
    const SceneObject& clock = *Rooms::Spawn("Test/Clock", {});
    Rooms::Deliver();
    auto& own = *clock.Get<StageController>();
    const auto& copy = *street.machines.CopyOf(*clock.Get<NetView>())->Get<StageController>();
    street.Step();
    own.timeLeft = 42;
    own.i_lastBeatenWave = 3;
    street.Wait(1);
    EXPECT_LT(own.timeLeft, 42);
    // The copy may lag a little behind, hence the tolerance.
    EXPECT_NEAR(copy.timeLeft, own.timeLeft, 0.2f);
    EXPECT_EQ(copy.i_lastBeatenWave, 3);

    int timesUp = 0;
    Object listener;
    // The event is common to both machines, so each adds one to the count. Resetting the time
    // keeps the master from calling it again in the second frame.
    StageController::OnTimeUp.Add(listener, [&] {
        ++timesUp;
        own.ResetTime();
    });
    own.timeLeft = 0;
    street.Step(2);
    EXPECT_EQ(timesUp, 2) << "once on each machine";
}

TEST_F(SharedStageTest, WhoOnlyWatchesLeavesTheRoomToWhoPlaysButNotAfterAMatch) {
    auto& character = World::Create("rook").Add<PlayableCharacter>();
    const auto own = street.Add({100, 40}), friends = street.AddForSecondPlayer({200, 40});
    PlayerSlot& other = *GameSession::Instance->GetPlayer(1);
    other.JoinGame(&character, std::make_shared<NetworkDummyInput>());
    other.m_playerController = &friends.copy;
    // The match comes first because the room must still be ours then; the campaign round hands it
    // to the friend who plays on.
    for (const bool isMatch : {true, false}) {
        GameState::currentPlayMode = isMatch ? Game_Mode::VERSUS : Game_Mode::CAMPAIGN;
        seat.JoinGame(&character, PlatformEnvironment::GetConnectedControllerList()[0]);
        seat.m_playerController = &own.own;
        seat.KillPlayer(nullptr);
        Rooms::Deliver();
        EXPECT_EQ(Rooms::IsMaster(), isMatch);
    }
}
