// The end of the third stage: Tigro's entrance, and his fight against the bomb.
#include "bosses/espirro/EspirroGhostController.h"
#include "bosses/espirro/GasporinhoController.h"
#include "bosses/espirro/TigradaInfinityBlitz.h"
#include "engine/animation/StateAnimator.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "events/setpieces/bomb/BombTimeEvent.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/bosses/Shortcut.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StagePlayer.h"
#include "tests/support/StageRun.h"

static void StartBeforeThePier() {
    Shortcut{"Level03", 4450, 4300, {"/Fireworks", "/Rumble", "/Booth", "/Carousel", "/Big wheel"}}.Take();
}

// The first countdown is too short to beat him in, and ends with his ghosts out.
class BombedFight {
public:
    BombedFight() { bomb.TimeLimitNormal = bomb.TimeLimitEasy = 6; }

    void Watch() {
        if (bomb.IsCounting() && !wasCounting_ && ++countdowns == 1) {
            bomb.TimeLimitNormal = bomb.TimeLimitEasy = 180;
        } else if (bomb.IsCounting() && !wasCounting_) {
            EXPECT_EQ(tigro.f_currentLife, tigro.f_maxLife);
            EXPECT_TRUE(tigro.IsFighting() && tigro.GetEspirroWithGasporinho());
            EXPECT_FALSE(tigro.espirroGhost_ghost1->GetMyController()->IsFighting());
            EXPECT_FALSE(bomb.BlankScreen->IsActive());
            EXPECT_EQ(nightLight.CurrentState(), "Kept");
        }
        if (countdowns == 1 && bomb.IsCounting() && tigro.IsFighting()) {
            tigro.f_currentLife = tigro.f_secondRangeValue - 1;
            tigro.Clone(/*forceFirst=*/true, /*forceSecond=*/false);
        }
        wasCounting_ = bomb.IsCounting();
    }

    EspirroController& tigro = *World::Find("Pier/Boss")->Get<EspirroController>();
    BombTimeEvent& bomb = *World::Find("Pier/Bomb")->Get<BombTimeEvent>();
    const StateAnimator& nightLight = *World::Find("Pier/Orb/Light")->Get<StateAnimator>();
    int countdowns = 0;

private:
    bool wasCounting_ = false;
};

TEST(TigrosPier, TheBombCostsALifeHeStartsAfreshAndHisDeathStopsIt) {
    for (bool talks : {true, false}) {
        Game::Start();
        StartBeforeThePier();
        StageRun run("Level03", {});
        GameState::currentCutsceneDialogsEnabled = talks;
        BombedFight fight;
        while (!fight.tigro.b_deadActionFinishCalled && run.Step()) fight.Watch();
        EXPECT_EQ(fight.countdowns, 2);
        EXPECT_FALSE(fight.bomb.IsCounting());
        EXPECT_NE(fight.nightLight.CurrentState(), "Kept");
        while (run.Step()) {}
        EXPECT_TRUE(run.IsCleared()) << run.Whereabouts();
        EXPECT_EQ(run.LivesLost(), 1);
    }
    GameState::currentCutsceneDialogsEnabled = true;
}

// Each machine runs his stuns and ghosts by itself, so one may be ahead of the other for a moment.
TEST(TigrosPier, TwoMachinesStartAfreshTogetherAndSeeTheSameFight) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        StartBeforeThePier();
        side.EnterStage("Level03");
        side.Meet();
        BombedFight fight;
        const EspirroController& tigro = fight.tigro;
        StagePlayer player(side.seat);
        std::vector<int> seen;
        side.eachFrame = [&] {
            player.Play();
            fight.Watch();
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(9);
            seen.push_back(tigro.IsIn(EspirroState::STUN) +
                           2 * tigro.espirroGhost_ghost1->GetGhostInAction() +
                           4 * tigro.espirroGhost_ghost2->GetGhostInAction() +
                           8 * std::ranges::any_of(tigro.list_tigers, &TigradaInfinityBlitz::IsInRun));
        };
        side.WaitUntil([&] { return tigro.b_deadActionFinishCalled; }, 240);
        side.eachFrame = nullptr;
        EXPECT_EQ(fight.countdowns, 2);
        EXPECT_NE(fight.nightLight.CurrentState(), "Kept");
        side.report = seen;
    });
    constexpr int A_MOMENT = 80;  // frames
    int apart = 0;
    for (size_t frame = 0; frame < std::min(host.size(), guest.size()); ++frame) {
        apart = host[frame] == guest[frame] ? 0 : apart + 1;
        ASSERT_LT(apart, A_MOMENT) << "at " << frame << ": " << host[frame] << " and " << guest[frame];
    }
}

TEST(TigroOnline, PipLandsInOnePlace) {
    constexpr size_t THREE_THROWS = 3;
    constexpr float MIDDLE = 213, FROM_HIS_END = 220, A_STEP = 15;
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.EnterStage("arenas/Espirro");
        auto& tigro = *World::Find("Boss")->Get<EspirroController>();
        const GasporinhoController& pip = *tigro.controller_gasporinho;
        std::vector<float> landings;
        bool wasDown = false;
        auto put = [](PlayerController& who, float x) {
            who.v2_groundReference.x = x;
            who.SetTransformPosition(who.v2_groundReference);
        };
        side.eachFrame = [&] {
            const bool isDown = pip.GetPlayerState() == GasporinhoState::CRY;
            if (isDown && !wasDown) landings.push_back(std::round(pip.Position().x));
            wasDown = isDown;

            const float x = tigro.v2_groundReference.x, inwards = x > MIDDLE ? -1.f : 1.f;
            Fighter(side.seat).hits.b_invincible = true;
            put(Fighter(side.seat), x + inwards * FROM_HIS_END);  // there he throws
            if (!side.isHost && tigro.IsIn(EspirroState::IDLE)) put(tigro, x + inwards * A_STEP);
        };
        side.WaitUntil([&] { return landings.size() >= THREE_THROWS; }, 60);
        side.eachFrame = nullptr;
        side.report = landings;
    });
    EXPECT_EQ(host, guest);
}

TEST(TigroOnline, FallsOnOneSideOfTheMiddle) {
    constexpr float MIDDLE = 214, A_STEP = 10;
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.EnterStage("arenas/Espirro");
        auto& tigro = *World::Find("Boss")->Get<EspirroController>();
        side.WaitUntil([&] { return tigro.IsFighting(); });
        side.eachFrame = [&] {
            if (tigro.IsDying()) return;
            tigro.v2_groundReference.x = MIDDLE + (side.isHost ? A_STEP : -A_STEP);
            tigro.SetTransformPosition(tigro.v2_groundReference);
        };
        side.Wait(1);
        if (side.isHost) tigro.f_currentLife = 0;
        side.WaitUntil([&] { return tigro.IsIn(EspirroState::DEATH_FALLING); }, 20);
        side.eachFrame = nullptr;
        side.report = tigro.v2_groundReference.x > MIDDLE;
    });
    EXPECT_EQ(host, guest);
}

TEST(TigrosPier, ACountdownThatRunsAheadCostsNobodyALifeWhenHeIsBeatenInTime) {
    OnlinePair().Play([](Side& side) {
        GameState::currentCutsceneDialogsEnabled = false;
        StartBeforeThePier();
        side.EnterStage("Level03");
        BombedFight fight;
        StagePlayer player(side.seat);
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([&] { return fight.bomb.IsCounting(); }, 60);
        side.eachFrame = nullptr;
        const PlayerSlot& seat = *GameSession::Instance->GetPlayer(side.seat);
        const int lives = seat.RemainingLives();
        if (side.isHost) {
            side.WaitUntil([&] { return fight.bomb.GetRemainingTime() < 1; });
            side.Freeze(4.5f);
            fight.tigro.f_currentLife = 0;
        }
        side.WaitUntil([&] { return fight.tigro.b_deadActionFinishCalled; }, 20);
        EXPECT_EQ(seat.RemainingLives(), lives);
        side.WaitUntil([] { return Scenes::Current() != "Level03"; }, 15);
    });
}

TEST(TigrosPier, SupersStrikeHimAndTheBombWaits) {
    OnlinePair().Play([](Side& side) {
        GameState::currentCutsceneDialogsEnabled = false;
        StartBeforeThePier();
        side.EnterStage("Level03");
        BombedFight fight;
        fight.bomb.TimeLimitNormal = 60;
        StagePlayer player(side.seat);
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([&] { return fight.bomb.IsCounting(); }, 60);
        side.eachFrame = nullptr;
        NormalPlayerController& fighter = Fighter(side.seat);
        fighter.hits.b_invincible = true;
        fighter.f_currentSpecial = fighter.f_maxSpecial;  // whatever the way here has cost
        side.WaitUntil([&] { return fight.tigro.IsFighting() && !GameState::IsInEvent; });
        for (int seat : {0, 1}) {
            side.Meet();
            const float life = fight.tigro.f_currentLife;
            if (side.seat == seat) side.Press("SUPER");
            side.WaitUntil([] { return StageController::SpecialInAction; });
            const int left = fight.bomb.GetRemainingTime();
            side.WaitUntil([] { return !StageController::SpecialInAction; });
            EXPECT_EQ(fight.bomb.GetRemainingTime(), left);
            side.Wait(1);
            EXPECT_LT(fight.tigro.f_currentLife, life);
        }
    });
}
