// The fifth stage's live floor plates.
#include <gtest/gtest.h>

#include "core/fighter/NormalPlayerController.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/support/StageRun.h"
#include "tests/support/The.h"

class LivePlate : public testing::Test {
protected:
    void SetUp() override {
        Game::Start();
        run.emplace("Level05", StageRun::Setup{});
        while (run->Seconds() < 1 || GameState::IsInEvent) ASSERT_TRUE(run->Step());
        World::Destroy(The("Reception"));
        for (const auto& enemy : StageController::Instance->enemies) enemy->Host().SetActive(false);
        fighter = GameSession::Instance->GetPlayer(0)->m_playerController;
        run->LetGoOfTheKeys();
        // Gives the fighter a second to come to rest, as the plates are laid by where he stands.
        Wait(1);
    }
    void LayPlate(Vector2 aside) { World::Spawn("PowerPlant/Plate", fighter->v2_groundReference + aside); }
    // Runs whole frames of 1/60 s, so 3 s are 180 frames.
    static void Wait(float seconds) {
        for (int i = 0; i < int(seconds * 60); ++i) Loop::Frame(1 / 60.f);
    }
    float LifeLost() const { return fighter->f_maxLife - fighter->f_currentLife; }

    std::optional<StageRun> run;
    Ref<NormalPlayerController> fighter;
};

TEST_F(LivePlate, WarnsForASecondAndThenBitesOnce) {
    LayPlate({});
    Wait(0.9f);
    StageController::Instance->TogglePause(true);
    // The pause is much longer than what is left of the warning. If the plate went on counting
    // meanwhile, it would have bitten by the time the life is checked.
    Wait(3);
    StageController::Instance->TogglePause(false);
    EXPECT_EQ(LifeLost(), 0);
    // Long enough for the bite, and the exact 10 shows that it came only once.
    Wait(3);
    EXPECT_EQ(LifeLost(), 10);
}

TEST_F(LivePlate, SparesWhoStandsBesideIt) {
    // Four plates at once, above, below, right and left of the fighter, so one that reached too
    // far would show in his life.
    for (const Vector2 aside : {Vector2{0, 14}, {0, -14}, {48, 0}, {-48, 0}}) LayPlate(aside);
    Wait(3);
    EXPECT_EQ(LifeLost(), 0);
}

TEST_F(LivePlate, RestsForLongerThanItWarnsAndBites) {
    SceneObject& plate = World::Spawn("PowerPlant/Plate", fighter->v2_groundReference + Vector2{100, 0});
    constexpr int FRAMES = 12 * 60;
    int resting = 0;
    for (int i = 0; i < FRAMES; ++i) {
        Loop::Frame(1 / 60.f);
        // Counts the frames in which the plate neither warns nor bites.
        resting += !plate.Find("Warning")->IsActive() && !plate.Find("Current")->IsActive();
    }
    // Of 720 frames more than 360 have to be quiet. The upper bound makes sure that the plate did
    // something at all.
    EXPECT_TRUE(resting > FRAMES / 2 && resting < FRAMES) << "one has to get across";
}
