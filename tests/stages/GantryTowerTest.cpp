// The last stage's own troubles.
#include <gtest/gtest.h>

#include "events/setpieces/loops/ScenarioLoop.h"
#include "events/setpieces/truck/Truck.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"
#include "tests/support/The.h"

static float XOf(const char* object) { return The(object).Position().x; }

TEST(GantryTower, TwoMachinesGetPastTheTruckAndTheBaronOntoTheRoof) {
    OnlinePair().Play([](Side& side) {
        // The difficulty is set before the stage is entered, so that the stage begins with it.
        GameState::currentDifficulty = Game_Difficulty::OKKO;
        side.EnterStage("Level06");
        StagePlayer player(side.seat);
        side.eachFrame = [&] {
            // Filled up again in every frame, so that nobody drops out on the way and the test is
            // about the passages, not about how well the players fight.
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(9);
            player.Play();
        };
        // Makes the condition to wait for: the camera has reached the passage and no event is
        // running. The inner function copies the pointer, so it stays good after this one has
        // returned.
        auto isBeyond = [](const char* passage) {
            return [passage] { return XOf("Camera") >= XOf(passage) && !GameState::IsInEvent; };
        };
        side.WaitUntil(isBeyond("Into the lobby"), 300);
        EXPECT_EQ(int(The<Truck>("Chase/Truck").State()), int(Truck::MovementType::FullBreak));
        side.WaitUntil(isBeyond("Onto the roof"), 600);
        side.Step();
        EXPECT_FALSE(StageController::Instance->isTimerPaused) << "the baron's death has stopped it";
    });
}

TEST(GantryTower, TheLiftStandsAtItsFloorWhileAGangBoardsIt) {
    Game::Start();
    constexpr float PICTURE = 427, BODY = 25;
    const std::map<std::string, float> needleOfGang{{"Thirtieth floor", 25}, {"Sixtieth floor", -25}};
    for (Game_Difficulty difficulty : {Game_Difficulty::NORMAL, Game_Difficulty::ELITE}) {
        StageRun run("Level06", {.seats = 2, .difficulty = difficulty, .isUpgraded = true});
        // The lift is taken to be one picture wide, from its own x to 427 further on.
        const float left = XOf("Lift"), right = left + PICTURE;
        std::set<const PlayerController*> aboard;
        std::map<std::string, float> gangs;  // and where the needle pointed when they came
        while (run.Step() && XOf("Camera") < right) {
            const StageController& stage = *StageController::Instance;
            if (XOf("Camera") < left || !stage.wave_currentWave) continue;
            const std::string& gang = stage.wave_currentWave->Host().Name();
            // Only the first sight of a gang gets into the map, so the angle kept is the one at
            // its arrival, and the weather is looked at once for each gang.
            if (gangs.try_emplace(gang, The("Lift/Outside/Needle").Rotation()).second) {
                EXPECT_FALSE(The("Camera/Weather").IsActive()) << "rain in a lift";
            }
            for (const Ref<PlayerController>& enemy : stage.enemies) {
                const float x = enemy->v2_groundReference.x;
                // The insertion has to come last: an enemy still outside must not be marked as
                // aboard, or his later step into the lift would go unchecked. Once he is in, he is
                // checked a single time.
                if (x < left - BODY || x > right + BODY || !aboard.insert(enemy.Get()).second) continue;
                EXPECT_TRUE(The<ScenarioLoop>("Lift/Steel").Ended()) << run.Whereabouts();
            }
        }
        // Compares names and angles both ways, so a gang too many fails as well as one that is
        // missing.
        EXPECT_EQ(gangs, needleOfGang);
        EXPECT_EQ(The("Lift/Outside/Needle").Rotation(), -75);
    }
}
