// The end of the fifth stage, from the hall's door to Volto-9's death.
#include "engine/animation/StateAnimator.h"
#include "engine/object/World.h"
#include "events/cutscene/ActionList.h"
#include "stage/StageController.h"
#include "tests/bosses/Shortcut.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StagePlayer.h"

static void StartBeforeTheHall() { Shortcut{"Level05", 4000, 3900, {}, {"Lift", "Plates"}}.Take(); }

TEST(VoltosHall, TwoMachinesPlayItToItsEndAndNoArrowPointsOnWhileHeDies) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        GameState::currentDifficulty = Game_Difficulty::OKKO;
        StartBeforeTheHall();
        side.EnterStage("Level05");
        const StageBoss& volto = *World::Find("Hall/Boss")->Get<StageBoss>();
        StagePlayer player(side.seat, StreetPlayer::Manner::Mixes);
        int arrows = 0;
        Object listener;
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([&] { return volto.IsDying(); }, 240);
        StageController::Instance->OnBoraOn.Add(listener, [&](bool) { ++arrows; });
        side.WaitUntil([] { return World::Find("Hall/End")->Get<ActionList>()->IsRunning(); }, 10);
        side.Wait(0.5f);
        side.eachFrame = nullptr;
        EXPECT_NE(World::Find("Hall/Orb/Light")->Get<StateAnimator>()->CurrentState(), "Kept");
        side.report["life"] = volto.f_maxLife;
        side.report["arrows"] = arrows;
    });
    EXPECT_EQ(host, guest);
    EXPECT_EQ(host["arrows"], 0);
}
