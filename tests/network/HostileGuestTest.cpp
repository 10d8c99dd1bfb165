// A guest, or a host, whose machine says what it likes. The other's game goes on as if nothing had been said,
// and each word costs a line in its log.
#include <gmock/gmock.h>

#include "bosses/framework/StageBoss.h"
#include "bosses/giant/BigBossRecords.h"
#include "core/attack/SpecialContent.h"
#include "core/fighter/FighterCalls.h"
#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/setpieces/truck/Truck.h"
#include "items/Item.h"
#include "network/Authority.h"
#include "network/Bounds.h"
#include "network/NetworkEnemy.h"
#include "network/NetworkEventManager.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/TwoMachines.h"

namespace {
constexpr Vector2 FAR_AWAY{1e7f, 40};

NetView& ViewOf(const Component& part) { return *part.Get<NetView>(); }
template<class... T>
void Say(const Component& about, const char* method, const T&... arguments) {
    ViewOf(about).Send(To::Others, method, arguments...);
}

void Strike(NormalPlayerController& victim, Vector2 place, float damage, float recovery = 0.6f,
            float push = 100, const Component& by = Fighter(1)) {
    AttackConfigurations attack;
    attack.f_damage = damage;
    attack.f_timeToRecoveryFromDamage = recovery;
    attack.f_enemyHorizontalSpeed = push;
    Say(victim, "RPCPlayerReceiveHit", place, place, victim.f_currentLife, 0.f, ViewOf(by).Id(), place, true,
        false, attack, false, place, true, true);
}
NormalPlayerController& Foe() {
    return dynamic_cast<NormalPlayerController&>(*StageController::Instance->enemies.at(0));
}

// It is after the guest, whose machine drives it for that, and only stands.
void BringFoeOfGuest(Side& side) {
    if (side.isHost) Rooms::Spawn("Fighters/nip", {300, 40});
    side.Wait(3);
    Foe().Get<Enemy>()->SetEnabled(false);
    Foe().Get<Enemy>()->StopRoutines();
    side.eachFrame = [] { Foe().Get<Enemy>()->playerController_target = &Fighter(1); };
    side.Wait(1);
    side.eachFrame = nullptr;
    side.Meet();
    ASSERT_NE(Foe().GetPlayerIsOwner(), side.isHost);
}

void PutFarAway(NormalPlayerController& own) {
    own.b_stopUpdateProcessor = true;  // or it would find back
    own.v2_groundReference = FAR_AWAY;
    own.SetTransformPosition(FAR_AWAY);
}

struct Word {
    const char* what;
    std::function<void()> say;
};

const Word WORDS[] = {
    {"the host's fighter is far away",
     [] { Say(Fighter(0), "RPCPlayerResetPlayer", FAR_AWAY, 2.f, false, 0.f); }},
    {"the host's fighter stands still",
     [] { Say(Fighter(0), "RPCPlayerResetPlayer", Fighter(0).v2_groundReference, 0.f, /*stop=*/true, 0.f); }},
    {"the host's fighter is dead",
     [] {
         const Vector2 place = Fighter(0).v2_groundReference;
         Say(Fighter(0), "RPCPlayerDeath", place, place, true, 0.f, 0.f, 0.f, 0.f, 0);
     }},
    {"the host's fighter is held",
     [] {
         const Vector2 place = Fighter(1).v2_groundReference;
         Say(Fighter(1), "RPCPlayerGrabPlayer", place, place, true, ViewOf(Fighter(0)).Id(), true);
     }},
    {"the host's fighter does a super", [] { Say(Fighter(0), "ForceSpecial", false, 1); }},
    {"a friend's blow hurts", [] { Strike(Fighter(0), Fighter(0).v2_groundReference, 20); }},
    {"an enemy is struck from the stage's end", [] { Strike(Foe(), FAR_AWAY, 1); }},
    {"an enemy is struck for ten seconds", [] { Strike(Foe(), Foe().v2_groundReference, 1, 10); }},
    {"an enemy is pushed to the moon", [] { Strike(Foe(), Foe().v2_groundReference, 1, 0.6f, 1e6f); }},
    {"time is up", [] { Say(*StageController::Instance, "RPCOnTimeUp"); }},
    {"an enemy is the guest's", [] { ViewOf(Foe()).RequestOwnership(); }},
    {"the pipe at the street's other end is the guest's",
     [] { Say(*World::FindFirst<Item>(), "RPCReachedBy", ViewOf(Fighter(1)).Id()); }},
    {"an enemy comes",
     [] {
         Rooms::Spawn("Fighters/nip", {200, 40});
     }},
    {"a fighter comes in far away", [] { Rooms::Spawn("Fighters/rook", FAR_AWAY); }},
    {"the room plays another stage",
     [] {
         Rooms::ChangeRoom({{"Level", Level::Level6}});
     }},
    {"the room plays the hardest",
     [] {
         Rooms::ChangeRoom({{"Difficult", Game_Difficulty::ELITE}});
     }},
    {"no stage is left",
     [] {
         Rooms::ChangeRoom({{"NextLevel", Level::None}});
     }},
    {"a ticket of another stage",
     [] {
         Rooms::ChangeRoom({{"NextLevel", Level::LevelEX1}});
     }},
};

nlohmann::json HostsGame() {
    nlohmann::json game;
    for (const auto* list : {&StageController::Instance->players, &StageController::Instance->enemies})
        for (const Ref<PlayerController>& each : *list) {
            const auto& fighter = dynamic_cast<const NormalPlayerController&>(*each);
            game["fighters"].push_back({fighter.v2_groundReference.x, fighter.f_currentLife,
                                        fighter.f_currentSpecial, fighter.b_stopUpdateProcessor,
                                        fighter.GetPlayerIsOwner(), NameOf(fighter.GetPlayerState())});
        }
    game["isPipeTaken"] = World::FindFirst<Item>()->b_inUse;
    game["lives"] = GameSession::Instance->GetPlayer(0)->RemainingLives();
    for (const char* key : {"Level", "NextLevel", "Difficult"})
        game[key] = Rooms::RoomProperties().Get<int>(key).value_or(-9);
    return game;
}

// Every call, and every component with a state, that one machine tells another.
std::set<std::string> AllThatIsSaid() {
    std::vector<const TypeInfo*> types = AllTypes();
    types.push_back(&FighterCalls::Type());  // which content never names
    std::set<std::string> said;
    for (const TypeInfo* each : types) {
        for (const TypeInfo* type = each; type; type = type->base)
            for (const Method& method : type->methods)
                if (method.name.starts_with("RPC")) said.emplace(method.name);
        const std::unique_ptr<Component> made(each->create ? each->create() : nullptr);
        if (dynamic_cast<SharedState*>(made.get())) said.emplace(each->name);
    }
    return said;
}
}  // namespace

TEST(Authority, ListsAllThatTheGameSays) {
    Game::Start();
    std::set<std::string> said = AllThatIsSaid();
    std::erase_if(said, &Authority::Lists);
    EXPECT_THAT(said, testing::ElementsAre("NetworkCharacter"));  // what its two kinds have in common
}

// Of all that is said about a thing, what the host takes from a guest.
static std::set<std::string> TakenFromGuest(bool isHisThing) {
    struct Witness : Authority {
        mutable std::set<std::string> taken;
        bool TakesCall(const NetView& view, const std::string&, const Values&) const override {
            for (const std::string& what : AllThatIsSaid())
                if (Authority::TakesCall(view, what, /*arguments=*/{})) taken.insert(what);
            return false;
        }
    };
    const Witness witness;
    Game::Start();
    const TwoMachines machines;
    Content::AddTemplate("Thing", R"({"components": {"NetView": {}}})");
    NetView& thing = *Rooms::Spawn("Thing", {})->Get<NetView>();
    if (isHisThing) thing.HandTo(Rooms::Others().at(0).id);
    Rooms::Deliver();
    RoomGuard::Set(&witness);
    machines.CopyOf(thing)->Send(To::Others, "RPCAnything");
    Rooms::Deliver();
    Rooms::Reset();
    return witness.taken;
}

TEST(Authority, TakesFromWhoDoesNotOwnAThingOnlyWhatHisOwnMachineDecides) {
    EXPECT_THAT(
        TakenFromGuest(/*isHisThing=*/false),
        testing::ElementsAre(
            "RPCAskedForCachedAnimators", "RPCBigBossBreakGrab", "RPCBigBossGrabPlayer",
            "RPCBigBossReceiveHit", "RPCBossBreakGrab", "RPCBossGrabPlayer", "RPCBossReceiveHit",
            "RPCCharacterAvailableRequest", "RPCCyberVelmorReceiveHit", "RPCDestroyItem",
            "RPCDoCacheAnimator", "RPCEspirroReceiveHit", "RPCHardOkkoReceiveHit", "RPCHardOkkoStunStart",
            "RPCHit", "RPCPlayerCatchItem", "RPCPlayerReceiveHit", "RPCPlayerSlotRequest", "RPCPlayerStun",
            "RPCReachedBy", "RPCSetNetViewID", "RPCSetSyncRequest", "RPCSrWilmaroReceiveHit",
            "RPCStartContinueCounter", "RPCTatalmiroReceiveHit", "RPCWaitsInScene", "RPCWaveStarted"));
}

TEST(Authority, TakesFromItsOwnerAllButWhatOnlyTheMasterSays) {
    const std::set<std::string> taken = TakenFromGuest(/*isHisThing=*/true);
    std::set<std::string> refused = AllThatIsSaid();
    std::erase_if(refused, [&](const std::string& what) { return taken.contains(what); });
    EXPECT_THAT(refused, testing::ElementsAre("NetworkCharacter", "RPCCharacterAvailableResponse",
                                              "RPCPlayerSlotResponse", "RPCSetSyncGameplay"));
}

TEST(Authority, LetsNoBossCountWithoutEnd) {
    Game::Start();
    NetView& boss = World::Create("Boss").Add<NetView>();
    for (int count : {0, 7, INT32_MAX, INT32_MIN}) {
        ActionStruct punches;
        punches.i_randomNumber = count;
        const bool isReal = count < 100 && count >= 0;
        EXPECT_EQ(Authority().TakesCall(boss, "RPCHardOkkoMakeAction", {1, count, Vector2{}}), isReal);
        EXPECT_EQ(Authority().TakesCall(boss, "RPCSrWilmaroMakeAction", {punches}), isReal);
        BigBossVO told;
        told.i_spiritualHandsToCreate = count;
        EXPECT_EQ(Wire::Read(*Wire::Write({told})).has_value(), isReal);
    }
}

TEST(HostileGuest, ChangesNothingByItsWordOnWhatIsNotItsOwn) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        side.eachFrame = [] {
            for (const auto& enemy : StageController::Instance->enemies)
                enemy->Get<Enemy>()->SetEnabled(false);
        };
        if (side.isHost) {
            Rooms::Spawn("Fighters/nip", {300, 40});
            Rooms::Spawn("Items/Pipe", {350, 40});
        }
        side.Wait(3);
        const nlohmann::json before = HostsGame();
        if (!side.isHost) ViewOf(Fighter(0)).RequestOwnership();  // which its own machine already ignores
        for (const Word& word : WORDS) {
            SCOPED_TRACE(word.what);
            side.complaints.clear();
            side.Meet();
            if (!side.isHost) word.say();
            side.Wait(1);
            if (!side.isHost) continue;
            EXPECT_EQ(HostsGame(), before);
            EXPECT_EQ(std::ranges::count(side.complaints, '\n'), 1) << side.complaints;
        }
    });
}

TEST(HostileGuest, FillsNoLog) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        side.Wait(1);
        int lines = 0;
        Log::AddListener([&](auto...) { ++lines; });
        const Component& room = *NetworkEventManager::instance;
        for (int times = 0; times < 300; ++times) {
            if (!side.isHost) {
                Say(*StageController::Instance, "RPC\n\n");
                Say(room, "RPCSetNetViewID", times);
                Say(room, "RPCCharacterAvailableRequest", -1, 1, Rooms::Me().id);
                Say(*SpecialContent::Instance, "RPCAskedForCachedAnimators", Rooms::Me().id + 1);
            }
            side.Step();
        }
        side.Wait(1);
        EXPECT_LT(lines, side.isHost ? 40 : 10'000);
    });
}

TEST(HostileGuest, LeadsNobodyFromABonusStageBackIntoIt) {
    OnlinePair().Play([](Side& side) {
        side.EnterRoom();
        if (side.isHost) NetworkEventManager::instance->SetCurrentLevel(Level::LevelEX1);
        side.Wait(1);
        side.Meet();
        if (!side.isHost) Rooms::ChangeRoom({{"NextLevel", Level::LevelEX1}});
        side.Wait(1);
        EXPECT_EQ(Rooms::RoomProperties().Get<int>("NextLevel"), int(Level::Level5));
        if (side.isHost) NetworkEventManager::instance->SetCurrentLevel(Level::Level4);
        side.Wait(1);
        side.Meet();
        if (!side.isHost) Rooms::ChangeRoom({{"NextLevel", Level::LevelEX1}});
        side.Wait(1);
        EXPECT_EQ(Rooms::RoomProperties().Get<int>("NextLevel"), int(Level::LevelEX1)) << "his ticket's";
    });
}

TEST(HostileGuest, HurtsAFriendOnceByFallingOntoHim) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        side.Wait(3);
        side.Meet();
        const AttackConfigurations fall =
            *Fighter(1).hits.info_damage.attackInfo_stunAirDamage->GetAttackConfigurations();
        auto strike = [](NormalPlayerController& victim, int by, const AttackConfigurations& blow,
                         bool super) {
            const Vector2 place = victim.v2_groundReference;
            Say(victim, "RPCPlayerStun", place, place, true, victim.f_currentLife, by, blow, super, false,
                place, false);
        };
        if (side.isHost) {
            side.WaitUntil([] { return Fighter(1).IsIn(PLAYER_STATE::STUN); });
            Fighter(1).Enter(PLAYER_STATE::IDLE);  // as when word from both sides has crossed
        } else {
            strike(Fighter(1), -1, fall, false);
        }
        side.Meet();
        if (!side.isHost) {
            for (int i = 0; i < 20; ++i) {
                Strike(Fighter(0), Fighter(0).v2_groundReference, fall.f_damage);
                AttackConfigurations heavy = fall;
                heavy.f_damage *= 3;
                strike(Fighter(0), ViewOf(Fighter(1)).Id(), i % 3 == 0 ? heavy : fall, /*super=*/i % 2 != 0);
            }
        }
        side.Wait(1);
        EXPECT_LT(Fighter(0).f_currentLife, Fighter(0).f_maxLife);
        EXPECT_GE(Fighter(0).f_currentLife, Fighter(0).f_maxLife - fall.f_damage);
    });
}

// Ten times a second somebody of the guest's strikes the host: a friend who says that he was thrown into him,
// or who may strike friends, or an enemy. The blows take nothing, and hold for as long as they may.
TEST(HostileGuest, KeepsNobodyFromActing) {
    for (const bool isThrown : {false, true})
        for (const bool byEnemy : {false, true})
            OnlinePair().Play([=](Side& side) {
                side.EnterRoom({{"FriendlyFire", !isThrown}});
                side.EnterEmptyStreet();
                BringFoeOfGuest(side);
                const Vector2 place = Fighter(0).v2_groundReference;
                AttackConfigurations blow;
                blow.b_forceStun = blow.b_stunAirDamage = true;
                blow.f_timeToRecoveryFromDamage = 3;
                constexpr int TENTHS = 600;  // over less, where it begins and ends counts too much
                int free = 0, freeNow = 0, longestFree = 0;
                for (int tenth = 0; tenth < TENTHS; ++tenth) {
                    const int by = ViewOf(byEnemy ? Foe() : Fighter(1)).Id();
                    if (!side.isHost && isThrown && tenth % 10 == 0)
                        Say(Fighter(1), "RPCPlayerStun", place, place, true, 100.f, -1, blow, false, false,
                            place, false);
                    if (!side.isHost)
                        Say(Fighter(0), "RPCPlayerStun", place, place, true, 100.f, by, blow, false, false,
                            place, false);
                    if (!side.isHost && byEnemy) Strike(Fighter(0), place, 0, 3, 0, Foe());
                    side.Step(6);
                    const bool isFree = !Fighter(0).IsIn(PLAYER_STATE::STUN, PLAYER_STATE::RECOVERY,
                                                         PLAYER_STATE::RECEIVE_DAMAGE);
                    free += isFree;
                    freeNow = isFree ? freeNow + 1 : 0;
                    longestFree = std::max(longestFree, freeNow);
                }
                if (!side.isHost) return;
                EXPECT_GT(free, TENTHS / 4);
                EXPECT_GT(longestFree, 15) << "or he gets nowhere";
            });
}

// One enemy of the guest's comes close and strikes as often as it likes.
TEST(HostileGuest, KillsNobodyAtOnce) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        BringFoeOfGuest(side);
        for (float damage : {20, 20, 20, 20, 80, 80, 80})
            if (!side.isHost) Strike(Fighter(0), Fighter(0).v2_groundReference, damage, 0.6f, 100, Foe());
        for (int halves = 0; halves < 10; ++halves) {
            side.Wait(0.5f);
            if (!side.isHost) Strike(Fighter(0), Fighter(0).v2_groundReference, 20, 0.6f, 100, Foe());
        }
        EXPECT_GE(Fighter(0).f_currentLife, Fighter(0).f_maxLife - 80);
        EXPECT_LT(Fighter(0).f_currentLife, Fighter(0).f_maxLife);
    });
}

TEST(HostileGuest, LeadsNobodyOnFromFarAway) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("Level01");
        side.Hold("RIGHT");
        side.Wait(1);  // from the picture's edge, where the camera would wait for them
        side.LetGo("RIGHT");
        if (!side.isHost) PutFarAway(Fighter(1));
        float farthest = 0;
        const auto* target = World::FindFirst<CameraTargetController>();
        if (side.isHost) side.eachFrame = [&] { farthest = std::max(farthest, target->Position().x); };
        side.Wait(5);
        if (!side.isHost) return;
        EXPECT_LT(farthest, 500);
        const Wave* wave = StageController::Instance->wave_currentWave.Get();
        EXPECT_TRUE(wave && wave->i_id == 1) << "as when a friend goes ahead";
    });
}

TEST(HostileGuest, NeitherBeatsABossByItsWordNorSendsHimHome) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("arenas/SrWilmaro");
        StageBoss& boss = *World::Find("Boss")->Get<StageBoss>();
        auto say = [&](const char* method) {
            side.complaints.clear();
            side.Meet();
            if (!side.isHost) Say(boss, method, boss.v2_groundReference, boss.v2_groundReference);
            side.Wait(1);
            if (!side.isHost) return;
            EXPECT_FALSE(boss.IsDying());
            EXPECT_EQ(std::ranges::count(side.complaints, '\n'), 1) << side.complaints;
        };
        say("RPCSrWilmaroDeath");
        side.WaitUntil([&] { return boss.b_startBattle; });
        say("RPCSrWilmaroDeath");
        say("RPCReset");
        EXPECT_TRUE(boss.IsFighting());

        const float life = boss.f_currentLife;
        const Vector3 place = boss.v2_groundReference;
        AttackConfigurations blow;
        blow.f_damage = 50;
        for (int i = 0; i < 50 && !side.isHost; ++i)
            Say(boss, "RPCSrWilmaroReceiveHit", Vector2(place), place, life - float(i) * 50, 0.f,
                ViewOf(Fighter(1)).Id(), place, true, true, blow, Vector2(place));
        side.Wait(1);
        EXPECT_GT(boss.f_currentLife, life / 2);
    });
}

TEST(HostileGuest, SendsNoTruckOverEverybody) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
        side.Meet();
        constexpr int RUN_OVER = 7;
        if (!side.isHost) Say(*World::FindFirst<Truck>(), "RPCChangeTruckState", RUN_OVER, -1.f);
        side.Wait(1);
        EXPECT_TRUE(GameSession::Instance->GetPlayer(0)->IsInGame());
    });
}

TEST(Bounds, EndAboutAPicturesWidthBesideIt) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        for (auto [x, isThere] : {std::pair{-1000, false}, {-200, true}, {500, true}, {1500, false}})
            EXPECT_EQ(Bounds::IsAboutPicture({float(x), 40}, 1), isThere) << x;
    });
}

TEST(HostileGuest, LeavesNoEnemyBehindThatCannotBeBeaten) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        BringFoeOfGuest(side);
        if (side.isHost) Rooms::Spawn("Fighters/nip", {530, 40});  // beside the picture
        side.Wait(0.5f);
        auto& near = dynamic_cast<NormalPlayerController&>(*StageController::Instance->enemies.at(1));
        near.Get<Enemy>()->SetEnabled(false);
        near.Get<Enemy>()->StopRoutines();
        near.Get<NetworkEnemy>()->b_dontChangeOwner = true;
        if (side.isHost) ViewOf(near).HandTo(Rooms::Others()[0].id);
        if (!side.isHost) PutFarAway(Foe());
        side.Wait(1);
        side.Meet();
        EXPECT_GT(Foe().v2_groundReference.x, 1000);
        if (!side.isHost) {
            Foe().f_currentLife = 1e9f;
            Foe().hits.b_disableReceiveHit = true;
            side.Wait(2);
            side.report["near"] = near.v2_groundReference.x;
            side.Crash();
        }
        side.WaitUntil([] { return Foe().GetPlayerIsOwner(); }, 25);
        side.Wait(1);
        EXPECT_LE(Foe().f_currentLife, Foe().f_maxLife);
        EXPECT_LT(Foe().v2_groundReference.x, 1000);
        EXPECT_LT(Foe().GetTransformPosition().x, 1000);
        EXPECT_FALSE(Foe().hits.b_disableReceiveHit);
        side.report["near"] = near.v2_groundReference.x;
    });
    EXPECT_NEAR(host["near"], guest["near"], 5) << "who is in reach stays there";
}

TEST(HostileHost, TakesNothingAwayThatTheStageNeeds) {
    OnlinePair().Play([](Side& side) {
        side.EnterEmptyStreet();
        side.Meet();
        if (side.isHost) {
            NetworkEventManager::instance->SlotReserved = {-1, -1};
            side.Wait(0.5f);
            for (const Component* part : {static_cast<Component*>(StageController::Instance.Get()),
                                          static_cast<Component*>(NetworkEventManager::instance.Get())})
                Rooms::Destroy(part->Host());
            Rooms::SendStates();
            side.Freeze(0.5f);
            side.Crash();
        }
        side.WaitUntil([] { return Rooms::IsMaster(); }, 25);
        side.Wait(1);
        EXPECT_TRUE(StageController::Instance && NetworkEventManager::instance);
        EXPECT_FALSE(GameSession::Instance->GetPlayer(0)->IsInGame());
        EXPECT_TRUE(GameSession::Instance->GetPlayer(1)->IsInGame());
    });
}
