// The last stage's own troubles.
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "events/setpieces/loops/ScenarioLoop.h"
#include "events/setpieces/truck/Truck.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"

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

TEST(GantryTower, TheLiftStandsAtItsFloorWhileAGangBoardsIt) {
    Game::Start();
    constexpr float LEFT = 3900, RIGHT = 4327, BODY = 25;
    constexpr std::pair<float, float> NEEDLE_OF_GANG[] = {{4, 25}, {5, -25}};
    for (Game_Difficulty difficulty : {Game_Difficulty::NORMAL, Game_Difficulty::ELITE}) {
        StageRun run("Level06", {.seats = 2, .difficulty = difficulty, .isUpgraded = true});
        std::set<const PlayerController*> aboard;
        std::set<int> gangs;
        while (run.Step() && World::Find("Camera")->Position().x < RIGHT) {
            const StageController& stage = *StageController::Instance;
            if (World::Find("Camera")->Position().x < LEFT || !stage.wave_currentWave) continue;
            const int gang = stage.wave_currentWave->i_id;
            if (gangs.insert(gang).second) {
                const float needle = World::Find("Lift/Outside/Needle")->Rotation();
                EXPECT_TRUE(std::ranges::count(NEEDLE_OF_GANG, std::pair(float(gang), needle))) << needle;
                EXPECT_FALSE(World::Find("Camera/Weather")->IsActive()) << "rain in a lift";
            }
            for (const Ref<PlayerController>& enemy : stage.enemies) {
                const float x = enemy->v2_groundReference.x;
                if (x < LEFT - BODY || x > RIGHT + BODY || !aboard.insert(enemy.Get()).second) continue;
                EXPECT_TRUE(World::Find("Lift/Steel")->Get<ScenarioLoop>()->Ended()) << run.Whereabouts();
            }
        }
        EXPECT_EQ(gangs.size(), 2u);
        EXPECT_EQ(World::Find("Lift/Outside/Needle")->Rotation(), -75);
    }
}
