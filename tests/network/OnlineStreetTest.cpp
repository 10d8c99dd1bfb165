// What lies in the street and who comes, seen by two machines.
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/staging/Players.h"
#include "gui/StageGUI.h"
#include "items/ItemWeapon.h"
#include "network/NetworkPlayer.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "tests/support/OnlinePair.h"

namespace {
constexpr Vector2 PLACE{200, 40};

// One of the players takes a pipe that is the other machine's until then.
Ref<ItemWeapon> TakePipe(Side& side, int taker) {
    side.EnterEmptyStreet();
    Fighter(side.seat).ResetPlayer({side.seat == taker ? PLACE.x : 60.f, PLACE.y}, 0, false, 0, false);
    side.Meet();
    if (side.isHost) {
        auto& pipe = *Rooms::Spawn("Items/Pipe", PLACE)->Get<ItemWeapon>();
        pipe.DropItem(PLACE, PLACE, /*orientationIsRight=*/true, /*blockRPC=*/false);
        if (taker == 0) pipe.pv_netView->HandTo(Rooms::Others()[0].id);
    }
    side.Wait(1.5f);
    side.Meet();
    if (side.seat == taker) side.Press("PUNCH");
    side.WaitUntil([&] { return bool(Fighter(taker).items.weapon_curretWeapon); }, 2);
    return Fighter(taker).items.weapon_curretWeapon;
}

Wave& FirstWave() {
    const auto waves = World::FindAll<Wave>();
    return **std::ranges::find(waves, 1, &Wave::i_id);
}

bool LiesThere(const Ref<ItemWeapon>& weapon) {
    return weapon && weapon->b_itemInScene && !weapon->b_inUse && !weapon->b_inAir;
}
}  // namespace

TEST(OnlineStreet, WhatAGuestStoopsForIsHisHoweverLateTheHostHears) {
    OnlinePair pair;
    pair.ping = 300;
    pair.Play([](Side& side) {
        side.EnterEmptyStreet();
        Fighter(side.seat).ResetPlayer({side.isHost ? 60.f : PLACE.x, PLACE.y}, 0, false, 0, false);
        const auto countApples = [] { return World::FindAll<Item>().size(); };
        for (int apple = 0; apple < 20; ++apple) {
            side.Meet();
            if (side.isHost) Rooms::Spawn("Items/Apple", PLACE)->Get<Item>()->SetItemInScene(true);
            side.WaitUntil([&] { return countApples() == 1; });
            side.Wait(0.5f);
            side.Meet();
            if (!side.isHost) side.Press("PUNCH");
            side.WaitUntil([&] { return countApples() == 0; });  // each loss on the line costs a while
        }
        EXPECT_EQ(side.complaints, "");
    });
}

TEST(OnlineStreet, OfTwoWhoReachForAPipeTheSameOneHasItForBoth) {
    for (const int ahead : {0, 1}) {
        auto [host, guest] = OnlinePair().Play([=](Side& side) {
            side.EnterEmptyStreet();
            Fighter(side.seat).ResetPlayer(PLACE, 0, false, 0, false);
            if (side.isHost) Rooms::Spawn("Items/Pipe", PLACE)->Get<ItemWeapon>()->SetItemInScene(true);
            side.Wait(1.5f);
            side.Meet();
            if (side.seat != ahead) side.Wait(0.05f);
            side.Press("PUNCH");
            side.Wait(1.5f);
            for (int seat : {0, 1})
                side.report[std::to_string(seat)] = bool(Fighter(seat).items.weapon_curretWeapon);
            EXPECT_EQ(side.complaints, "");
        });
        EXPECT_EQ(host, guest);
        EXPECT_NE(host["0"], host["1"]);
    }
}

TEST(OnlineStreet, WhatIsKnockedOutOfTheHandAtOnceLiesThereForBoth) {
    for (int taker : {0, 1})
        OnlinePair().Play([=](Side& side) {
            const Ref<ItemWeapon> pipe = TakePipe(side, taker);
            if (side.seat == taker)
                Fighter(taker).ReceiveHit(nullptr, nullptr, nullptr, AttackInfo::Of({}), PLACE, false, false);
            side.Wait(2);
            EXPECT_TRUE(LiesThere(pipe));
            EXPECT_FALSE(Fighter(taker).items.weapon_curretWeapon);
            EXPECT_EQ(side.complaints, "");
        });
}

TEST(OnlineStreet, WhatIsTakenUpAsAScriptBeginsIsInTheHandForBoth) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        Fighter(side.seat).ResetPlayer(side.isHost ? PLACE : Vector2{60, PLACE.y}, 0, false, 0, false);
        if (side.isHost) Rooms::Spawn("Items/Pipe", PLACE)->Get<ItemWeapon>()->SetItemInScene(true);
        side.Wait(1.5f);
        side.Meet();
        if (side.isHost) side.Hold("PUNCH");
        side.Step(3);
        StageGUI::Current->StartRoutine(HoldPlayers());
        side.Wait(2);
        EXPECT_TRUE(Fighter(0).b_inEvent && Fighter(0).items.weapon_curretWeapon);
        EXPECT_EQ(side.complaints, "");
    });
}

TEST(OnlineStreet, WhoLeavesLeavesHisWeaponBehind) {
    for (int taker : {0, 1})
        OnlinePair().Play([=](Side& side) {
            const Ref<ItemWeapon> pipe = TakePipe(side, taker);
            if (side.seat == taker) side.Crash();
            side.WaitUntil([&] { return LiesThere(pipe); }, 30);
        });
}

// A camera may halt just before the mark.
TEST(OnlineStreet, AWaveThatHasBegunHasBegunForBoth) {
    for (int late : {0, 1})
        OnlinePair().Play([=](Side& side) {
            side.EnterStage("Level01");
            auto& target = *World::FindFirst<CameraTargetController>();
            const Wave& first = FirstWave();
            const float mark = first.go_rangeLeft->Position().x;
            if (side.seat == late) target.m_limitRight = mark + 2 * target.m_halfCameraSize - 1.4f;
            side.Hold("RIGHT");
            side.WaitUntil([&] { return first.b_waveStarted; }, 20);
            side.WaitUntil([] { return !StageController::Instance->enemies.empty(); });
            EXPECT_EQ(side.complaints, "");
        });
}

// The guest has lost everybody from his street, and the wave's time is up there.
TEST(OnlineStreet, AWaveIsOverWhenTheHostSaysSo) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("Level01");
        Wave& first = FirstWave();
        StageController& stage = *StageController::Instance;
        side.Hold("RIGHT");
        side.WaitUntil([&] { return first.b_waveStarted && !stage.enemies.empty(); }, 30);
        side.LetGo("RIGHT");
        side.Meet();
        if (!side.isHost) {
            first.f_currentTime = 0;
            stage.enemies.clear();
        }
        side.Wait(1);
        side.Meet();
        EXPECT_FALSE(first.b_waveEnded);
        if (side.isHost) stage.EndFight();
        side.WaitUntil([&] { return first.b_waveEnded; }, 1);
    });
}

// While the line is silent, one of them walks on, out of the other's picture.
TEST(OnlineStreet, AfterASilenceBothWalkAsEver) {
    for (int ahead : {0, 1})
        OnlinePair().Play([=](Side& side) {
            side.EnterEmptyStreet();
            side.Hold("RIGHT");
            side.Wait(5);
            if (side.seat == ahead) {
                side.CutLine();
                side.Wait(10);
                side.CutLine(false);
            } else {
                side.LetGo("RIGHT");
            }
            side.Meet();
            side.Hold("RIGHT");
            const float before = Fighter(side.seat).v2_groundReference.x;
            side.Wait(8);
            EXPECT_GT(Fighter(side.seat).v2_groundReference.x, before + 600);
        });
}

// While the line is silent, he who plays beats a wave and begins the next one.
TEST(OnlineStreet, WhoWatchesSoonSeesWhereHisFriendIs) {
    for (int watcher : {0, 1}) {
        const auto [host, guest] = OnlinePair().Play([=](Side& side) {
            side.EnterStage("Level01");
            const StageController& stage = *StageController::Instance;
            auto isInWave = [&](int id) {
                return stage.wave_currentWave && stage.wave_currentWave->i_id == id;
            };
            side.Hold("RIGHT");
            side.WaitUntil([&] { return isInWave(1) && !stage.enemies.empty(); }, 30);
            PlayerSlot& own = *GameSession::Instance->GetPlayer(side.seat);
            if (side.seat == watcher) {
                own.SetRemainingLives(1);
                own.SetRemainingContinues(1);
                Fighter(watcher).f_currentLife = 0;
                side.WaitUntil([&] { return own.SlotState() == PlayerSlot::PlayableState::Watching; });
            }
            side.Meet();
            if (side.seat != watcher) {
                side.eachFrame = [&] {
                    Fighter(side.seat).f_currentLife = Fighter(side.seat).f_maxLife;
                    if (isInWave(1)) StageController::Instance->KillEnemies();
                };
                side.WaitUntil([&] {
                    return std::ranges::all_of(stage.enemies,
                                               [](const auto& each) { return each->GetPlayerIsOwner(); });
                });
                side.CutLine();
                side.WaitUntil([&] { return isInWave(2); }, 18);
                side.LetGo("RIGHT");
                side.CutLine(false);
            }
            side.Meet();
            side.Wait(5);
            EXPECT_TRUE(isInWave(2));
            EXPECT_EQ(World::FindAll<NetworkPlayer>().size(), 1u) << "who watches has no fighter any more";
            side.report = {{"picture", StageReferences::Main()->minimumPosition.x},
                           {"friend", Fighter(1 - watcher).v2_groundReference.x}};
        });
        for (const char* what : {"picture", "friend"}) EXPECT_NEAR(host[what], guest[what], 20) << what;
    }
}
