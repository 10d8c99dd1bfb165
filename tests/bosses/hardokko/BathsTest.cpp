// The end of the second stage, from the door of the baths to Captain Suds's wreck.
#include <nlohmann/json.hpp>

#include "bosses/hardokko/ExplosiveBarrel.h"
#include "bosses/hardokko/HardOkkoAnimation.h"
#include "bosses/hardokko/HardOkkoController.h"
#include "engine/animation/StateAnimator.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "events/dialog/DialogBox.h"
#include "stage/camera/CameraController.h"
#include "start/Game.h"
#include "tests/bosses/Arena.h"
#include "tests/bosses/Shortcut.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"

static void StartBeforeTheBaths() {
    nlohmann::json scene = Content::SceneData("Level02");
    for (nlohmann::json& object : scene["objects"]) {
        if (object["name"] == "Camera") object["components"]["CameraController"]["f_limitRight"] = 5000;
        if (object["name"] == "CameraTarget")
            object["components"]["CameraTargetController"]["m_limitRight"] = 5000;
    }
    Content::AddScene("Level02", scene.dump());
    Shortcut{
        "Level02", 4620, 4480, {"/Door", "/Cover", "/Counter", "/Towels", "/Shore", "/Showers", "/Long pool"}}
        .Take();
}

static HardOkkoController& Captain() { return *World::FindFirst<HardOkkoController>(true); }

TEST(Baths, HeTalksInSightAndTheFighterTakesOverWhereHisFigureHasLeapt) {
    Game::Start();
    StartBeforeTheBaths();
    StageRun run("Level02", {});
    const Ref<SceneObject> figure = World::Find("Entrance/Figure"), tin = World::Find("Entrance/Tin");
    const Vector2 waiting = Captain().Position();
    Vector2 lastSeen;
    bool hasTalked = false, hasThrownTin = false;
    while (figure && run.Step()) {
        if (figure) lastSeen = figure->Position();
        hasThrownTin |= tin && tin->IsActive();
        if (!World::FindFirst<DialogBox>(true)->IsTalking()) continue;
        hasTalked = true;
        ASSERT_NEAR(CameraController::Main()->Position().x, 4740, 1);
    }
    EXPECT_TRUE(hasTalked && hasThrownTin && Captain().IsFighting()) << run.Whereabouts();
    EXPECT_EQ(lastSeen, waiting);
}

TEST(Baths, WreckedAtTheFrontOfTheFloorHeLiesBeforeTheScenery) {
    for (auto [depth, layer] : {std::pair{20.f, "Personagens"}, {14.f, "Cenario_Foreground"}}) {
        Arena arena("HardOkko");
        Captain().RPCHardOkkoDeath({250, depth}, {250, depth});
        arena.WaitUntil([&] { return arena.watch->deathsEnded > 0; });
        arena.Wait(2.5f);
        EXPECT_EQ(Captain().Get<HardOkkoAnimation>()->spr_base->sortingLayer, layer);
    }
}

TEST(BathsOnline, BothMachinesComeToHisBattleSeeHimCruiseToOnePlaceAndWinTheOrb) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        GameState::currentCutsceneDialogsEnabled = !side.isHost;
        StartBeforeTheBaths();
        side.EnterStage("Level02");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([] { return Captain().IsFighting() && Captain().IsIn(HardOkkoState::WALK); }, 120);
        side.WaitUntil([] { return !Captain().IsIn(HardOkkoState::WALK); });
        side.eachFrame = nullptr;
        side.report["life"] = Captain().f_maxLife;
        side.report["spot"] = {Captain().Position().x, Captain().Position().y};
        const StateAnimator& orb = *World::Find("Captain Suds/Body/Orb/Light")->Get<StateAnimator>();
        EXPECT_EQ(orb.CurrentState(), "Kept");
        side.Meet();
        if (side.isHost) Captain().f_currentLife = 0;
        side.WaitUntil([&] { return orb.CurrentState() == "Floats"; });
    });
    EXPECT_EQ(host, guest);
}

TEST(BathsOnline, EachBarrelBurstsOnceAndInOnePlaceOnBothMachines) {
    constexpr size_t THREE_VOLLEYS = 12;
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.EnterStage("arenas/HardOkko");
        std::multiset<std::pair<float, float>> bursts;
        std::set<const ExplosiveBarrel*> bursting;
        side.eachFrame = [&] {
            for (const Ref<ExplosiveBarrel>& barrel : Captain().list_explosiveBarrels)
                if (barrel->GetBarrelState() != ExplosiveBarrel::BARREL_STATE::EXPLOSION)
                    bursting.erase(barrel.Get());
                else if (bursting.insert(barrel.Get()).second)
                    bursts.insert({barrel->Position().x, barrel->Position().y});
        };
        side.WaitUntil([&] { return bursts.size() >= THREE_VOLLEYS; }, 40);
        side.eachFrame = nullptr;
        side.report["bursts"] = bursts;
    });
    EXPECT_EQ(host, guest);
}
