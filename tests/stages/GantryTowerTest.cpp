// The last stage's own troubles.
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "events/setpieces/truck/Truck.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StagePlayer.h"

TEST(GantryTower, TwoMachinesGetPastTheTruckAndTheBaronOntoTheRoof) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        GameState::currentDifficulty = Game_Difficulty::OKKO;
        side.EnterStage("Level06");
        StagePlayer player(side.seat);
        side.eachFrame = [&] {
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(9);
            player.Play();
        };
        auto isAt = [](float x) {
            return [x] { return World::Find("Camera")->Position().x >= x && !GameState::IsInEvent; };
        };
        side.WaitUntil(isAt(2400), 300);
        side.report["truck"] = int(World::Find("Chase/Truck")->Get<Truck>()->State());
        side.WaitUntil(isAt(5700), 600);
        side.Step();
        EXPECT_FALSE(StageController::Instance->isTimerPaused) << "the baron's death has stopped it";
    });
    for (const auto& report : {host, guest}) EXPECT_EQ(report["truck"], int(Truck::MovementType::FullBreak));
}
