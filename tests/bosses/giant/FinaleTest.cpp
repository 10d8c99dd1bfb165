// The roof of the last stage, from the head of the stairs to the ending.
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/dialog/DialogBox.h"
#include "events/props/BossObjects.h"
#include "start/Game.h"
#include "tests/bosses/Shortcut.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StagePlayer.h"

static void StartOnTheStairs() {
    Shortcut{"Level06",       5800, 5700, {"/Dinner", "/Chase", "/Camera/Weather", "/Tram", "/Trophies"}, {},
             "/Onto the roof"}
        .Take();
}

TEST(Finale, TheHatFallsTheGiantRisesAndHisDeathLeadsToTheEnding) {
    Game::Start();
    StartOnTheStairs();
    Scenes::Load("Level06");
    Scenes::ChangeIfAsked();
    const Ref<StageBoss> giant = World::Find("Giant")->Find("Boss")->Get<StageBoss>();
    const auto& hat = *World::FindFirst<BigBossEvent>(true);
    const DialogBox& box = *World::FindFirst<DialogBox>(true);
    StagePlayer player(0, StreetPlayer::Manner::Mixes);
    auto playUntil = [&](const std::function<bool()>& condition) {
        for (int frame = 0; frame < 60 * 60 && !condition(); ++frame) {
            Loop::Frame(1 / 60.f);
            if (giant) player.Play();
        }
        return condition();
    };

    ASSERT_TRUE(playUntil([&] { return hat.Position().y > 100 && hat.Position().y < 150; }));
    EXPECT_EQ(hat.v2_groundReference.y, 44) << "its shadow waits on the roof";
    ASSERT_TRUE(playUntil([&] { return box.IsTalking(); }));
    EXPECT_EQ(giant->StateName(), "IDLE");
    ASSERT_TRUE(playUntil([&] { return giant->f_currentLife < giant->f_maxLife; }));
    EXPECT_NEAR(World::Find("Camera")->Position().x, 5743, 5);
    giant->f_currentLife = 1;
    EXPECT_TRUE(playUntil([] { return Scenes::Current() == "Ending"; }));
    World::Clear(true);
    Rooms::Reset();
}

TEST(Finale, TwoMachinesComeToTheEndingThoughOnlyOneHasDialogs) {
    OnlinePair().Play([](Side& side) {
        GameState::currentCutsceneDialogsEnabled = !side.isHost;
        StartOnTheStairs();
        side.EnterStage("Level06");
        const Ref<StageBoss> giant = World::Find("Giant")->Find("Boss")->Get<StageBoss>();
        StagePlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] {
            if (giant) player.Play();
        };
        side.WaitUntil([&] { return giant->f_currentLife < giant->f_maxLife; }, 90);
        side.Meet();
        if (side.isHost) giant->f_currentLife = 1;
        side.WaitUntil([] { return Scenes::Current() == "Ending"; }, 60);
        side.eachFrame = nullptr;
    });
}
