// Single blows between two processes, on a street where only the test moves anybody.
#include "core/animation/PlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "core/projectile/EnergyBall.h"
#include "enemies/Enemy.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/sprite/SpriteAnimator.h"
#include "gui/StageGUI.h"
#include "items/ItemWeapon.h"
#include "network/NetworkEnemy.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

namespace {
// Everybody is placed at this y, so that blows can meet. It is also the y to which a fallen
// fighter must return.
constexpr float LANE = 40;
constexpr float REACH = 60;  // of a special's projectile, beyond that of the fists

// Looks in this process's own list, so host and guest each get their own object for the same
// enemy. A missing index or another type throws instead of returning something unusable.
NormalPlayerController& EnemyAt(size_t index) {
    return dynamic_cast<NormalPlayerController&>(*StageController::Instance->enemies.at(index));
}

// The guest stands at x 200. The enemies are the host's, and stand still.
void SetUpStreet(Side& side, std::initializer_list<float> enemies, float life) {
    // Both processes run this and so both know the template before the host spawns from it. Only
    // the life differs from the fighter it is based on.
    Content::AddTemplate("Test/Dummy",
                         R"({"template": "Fighters/nip", "components": {"NormalPlayerController":
        {"f_maxLife": )" + std::to_string(life) +
                             "}}}");
    side.EnterEmptyStreet();
    Fighter(side.seat).ResetPlayer({side.isHost ? 60.f : 200.f, LANE}, 0, false, 0, false);
    // Repeated each frame because the list is still empty here and the host's enemies reach the
    // guest later. Keeping the owner fixed means that the guest's blows have to cross the line to
    // count.
    side.eachFrame = [] {
        for (const auto& enemy : StageController::Instance->enemies) {
            enemy->Get<Enemy>()->SetEnabled(false);
            enemy->Get<Enemy>()->StopRoutines();
            enemy->Get<NetworkEnemy>()->b_dontChangeOwner = true;
        }
    };
    // One side spawns for both. If the guest did so too, there would be twice as many enemies.
    if (side.isHost)
        for (float x : enemies) Rooms::Spawn("Test/Dummy", {x, LANE});
    // Run once by hand, so that enemies already in the list are stilled before the waiting begins.
    side.eachFrame();
    side.Wait(1.5f);
    side.Meet();
}

// What the guest's own machine has dealt out.
struct Dealt : Object {
    float damage = 0;
    int blows = 0;

    // Make this after SetUpStreet, as Fighter(1) must already exist. The callback holds `this`, so
    // the object has to stay where it was made. The host can make one too, but the tests compare
    // with the guest's sums.
    Dealt() {
        Fighter(1).CONFIRM_HIT.Add(*this, [this](PlayerController& attacker, PlayerController*) {
            // Adds the damage the attack is configured with, not the life that was lost. That
            // keeps the sum independent of the enemy's life, against which the tests check it.
            damage += attacker.attackInfo_currentAttack->GetAttackConfigurations()->f_damage;
            ++blows;
        });
    }
};

// Leaves the fighters 28 apart, the same distance as from the guest at 200 to an enemy at 228. The
// inputs must be unlocked before the fighters are placed.
void BeginMatchFaceToFace(Side& side) {
    side.EnterStage("Versus_Level01", Game_Mode::VERSUS);
    side.WaitUntil([&] { return !Fighter(side.seat).input_playerInput->b_inputLocked; });
    Fighter(side.seat).ResetPlayer({side.isHost ? 250.f : 278.f, LANE}, 0, false, 0, false);
}
}  // namespace

TEST(OnlineBlows, EachOfAChainHurtsOnce) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        SetUpStreet(side, {228}, 500);
        Dealt dealt;
        std::set<std::string> moves;
        // The earlier hook is copied into the new one and called first. Replacing it outright
        // would let the enemy move again.
        side.eachFrame = [&moves, still = side.eachFrame] {
            still();
            // A set keeps each clip name once, so it doesn't matter for how many frames a move is
            // seen.
            moves.insert(Fighter(1).animation_playerAnimation->animator_sprAnimatorBase->CurrentClip()->name);
        };
        // Stops at the third blow that hits. The limit of 30 turns a chain that never lands into a
        // failed check instead of an endless loop.
        for (int i = 0; i < 30 && !side.isHost && dealt.blows < 3; ++i) side.Press("PUNCH");
        side.Meet();
        side.Wait(1.5f);
        side.report = {{"life", EnemyAt(0).f_currentLife}, {"dealt", dealt.damage}, {"blows", dealt.blows}};
        side.report["moves"] = moves;
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_GE(guest["blows"], 3);
    // If the guest dealt 30, both machines must show 470. A blow counted twice or lost on either
    // side breaks the equality.
    EXPECT_EQ(host["life"], 500 - guest["dealt"].get<float>());
    EXPECT_EQ(guest["life"], host["life"]);
    EXPECT_GE(guest["moves"].size(), 3u);
    EXPECT_EQ(host["moves"], guest["moves"]) << "his copy does the same chain";
}

TEST(OnlineBlows, NobodyWincesBeforeTheFistIsOut) {
    OnlinePair pair;
    pair.loss = 0;  // what got lost comes together with the next
    auto [host, guest] = pair.Play([](Side& side) {
        SetUpStreet(side, {228}, 500);
        Object listener;
        // `blow` is the frame of a hit still waiting for its fist, or -1 if there is none.
        int frame = 0, blow = -1, blows = 0, earliest = 0;
        EnemyAt(0).RECEIVE_HIT.Add(listener, [&](PlayerController&, PlayerController*) { blow = frame; });
        side.eachFrame = [&, still = side.eachFrame] {
            still();
            ++frame;
            // Fighter(1) is a copy on the host, so this asks whether the host already sees the
            // guest's fist out.
            const bool isOut = std::ranges::any_of(Fighter(1).list_colliders, [](const auto& box) {
                return box->enum_colliderType == COLLIDER_TYPE::HIT && box->b_colliderInUse;
            });
            if (blow < 0 || !isOut) return;
            // A hit at frame 40 with the fist out at 42 gives 2, which passes; out at 44 gives 4,
            // which doesn't. The largest gap is kept, and `blow` is reset so that one hit isn't
            // measured twice.
            earliest = std::max(earliest, frame - blow);
            blow = -1;
            ++blows;
        };
        for (int i = 0; i < 30 && !side.isHost; ++i) side.Press("PUNCH");
        side.Meet();
        side.report = {{"blows", blows}, {"earliest", earliest}};
    });
    // Without this, a run in which nothing was hit would pass with a gap of 0.
    EXPECT_GE(host["blows"], 4);
    EXPECT_LE(host["earliest"], 3) << "frames";
}

TEST(OnlineBlows, AProjectileHurtsAsMuchWhoeverDrivesItsVictim) {
    // The enemy stays the host's, so thrower 0 hits one he drives himself and thrower 1 hits one
    // driven by the other machine. It stands 60 in front of the thrower, at 120 or at 260.
    auto lifeLost = [](int thrower) {
        auto [host, guest] = OnlinePair().Play([&](Side& side) {
            side.characters = {1, 1};
            SetUpStreet(side, {thrower == 0 ? 60.f + REACH : 200.f + REACH}, 500);
            if (side.seat == thrower) {
                side.Press("SPECIAL");
                side.WaitUntil([] { return World::FindFirst<EnergyBall>() != nullptr; }, 1);
            }
            side.Wait(3);
            side.report["lost"] = 500 - EnemyAt(0).f_currentLife;
            EXPECT_EQ(side.complaints, "");
        });
        // Both reports must agree before one of them can stand for the run.
        EXPECT_EQ(host, guest);
        return host["lost"];
    };
    const auto byItsDriver = lifeLost(0);
    EXPECT_GT(byItsDriver, 0);
    EXPECT_EQ(lifeLost(1), byItsDriver);
}

TEST(OnlineBlows, AFriendsSlipWithABatCostsLittle) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        side.characters = {7, 3};  // the lightest, and who strikes hardest
        side.EnterRoom({{"FriendlyFire", true}});
        // The list is empty, so no enemy is spawned and the life of 1 is not used.
        SetUpStreet(side, {}, 1);
        if (side.isHost) {
            // Moves the host from 60 to the guest's right, while the bat lies where the guest
            // stands.
            Fighter(0).ResetPlayer({260, LANE}, 0, false, 0, false);
            Rooms::Spawn("Items/Bat", {200, LANE});
        }
        side.Wait(1);
        if (!side.isHost) {
            Fighter(1).items.CatchItem(World::FindFirst<ItemWeapon>(), /*blockRpc=*/false);
            side.Wait(0.5f);
            side.Press("PUNCH");
        }
        side.Wait(1.5f);
        side.report["left"] = Fighter(0).f_currentLife / Fighter(0).f_maxLife;
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_LT(host["left"], 1);
    // Below 1 shows that the bat did hit, and 0.8 limits the cost to a fifth of the bar. Without
    // the first check a miss would pass.
    EXPECT_GE(host["left"], 0.8f) << "of his life";
    EXPECT_EQ(guest["left"], host["left"]);
}

TEST(OnlineBlows, AKnifeThrownAtArmsLengthHurtsOnBothMachines) {
    OnlinePair().Play([](Side& side) {
        SetUpStreet(side, {220}, 500);
        if (side.isHost) Rooms::Spawn("Items/Knife", {200, LANE});
        side.Wait(1);
        // Looked up on both sides before the throw, since each reads the expected damage from its
        // own copy of the knife.
        auto* knife = World::FindFirst<ItemWeapon>();
        if (!side.isHost) {
            Fighter(1).items.CatchItem(knife, /*blockRpc=*/false);
            side.Wait(0.5f);
            side.Press("KICK");
        }
        side.Wait(1.5f);
        EXPECT_EQ(EnemyAt(0).f_currentLife,
                  500 - knife->attackInfo_throwItem->GetAttackConfigurations()->f_damage);
        EXPECT_EQ(side.complaints, "");
    });
}

TEST(OnlineBlows, NoneIsLostWhileTheEnemyChangesHands) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        SetUpStreet(side, {228}, 500);
        Dealt dealt;
        if (side.isHost) {
            side.Wait(0.05f);  // the blow and the enemy cross
            // The handover is made directly on the net view, because SetUpStreet has told the
            // enemy not to change its owner. In a pair the first of the others is the guest.
            EnemyAt(0).pv_netView->HandTo(Rooms::Others()[0].id);
        } else {
            side.Press("PUNCH");
        }
        side.Wait(1.5f);
        side.report = {{"life", EnemyAt(0).f_currentLife}, {"dealt", dealt.damage}};
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_GT(guest["dealt"], 0);
    // The guest is the new owner, so its figure is checked against the damage first and the host's
    // is then compared with it.
    EXPECT_EQ(guest["life"], 500 - guest["dealt"].get<float>());
    EXPECT_EQ(host["life"], guest["life"]);
}

TEST(OnlineBlows, TheGuestSeesWhomItKilledFallAndGetsThePoints) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        // With a life of 1 the first punch kills, so a single blow brings both payments.
        SetUpStreet(side, {228}, 1);
        const Object listener;
        // Each payment is listed separately, so that one paid twice shows up even if the sum looks
        // plausible.
        Fighter(1).POINTS.Add(listener, [&](int points) { side.report["paid"].push_back(points); });
        if (!side.isHost) side.Press("PUNCH");
        side.WaitUntil([] { return EnemyAt(0).IsIn(PLAYER_STATE::DEAD_TIME); }, 1);
        side.Wait(0.5f);
        side.report["score"] = GameSession::Instance->GetPlayer(1)->m_totalScore;
        // The score must exceed the reward for the death because the blow pays as well: with 100
        // for the death and 10 for the blow it would be 110.
        EXPECT_GT(side.report["score"], EnemyAt(0).i_deahtPoints);
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_EQ(guest["paid"].size(), 2u) << "for the blow and for the end, not " << guest["paid"];
    EXPECT_EQ(host["score"], guest["score"]);
}

TEST(OnlineBlows, WhomTheGuestThrowsTakesABystanderDown) {
    OnlinePair().Play([](Side& side) {
        // The first enemy is there to be grabbed, and the second, at index 1, is the bystander.
        SetUpStreet(side, {235, 300}, 500);
        if (!side.isHost) {
            // Walking into the enemy brings about the grab. The key stays down until after the
            // punch, so that the throw goes towards the bystander at 300.
            side.Hold("RIGHT");
            side.WaitUntil([] { return Fighter(1).IsIn(PLAYER_STATE::GRAB); });
            side.Wait(0.3f);
            side.Press("PUNCH");
            side.LetGo("RIGHT");
        }
        // Both conditions are needed: the bystander must have fallen and also have lost life, and
        // each machine waits to see it for itself.
        side.WaitUntil([] { return EnemyAt(1).IsIn(PLAYER_STATE::STUN) && EnemyAt(1).f_currentLife < 500; });
        EXPECT_EQ(side.complaints, "");
    });
}

// Fifteen seconds of the heaviest blows there are arrive at once.
TEST(OnlineBlows, AllOfASilentLineCount) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        constexpr int MUNGO = 3;
        // The long weapon life lets the pipe outlast the 150 punches below.
        Content::AddTemplate("Test/Pipe", R"({"template": "Items/Pipe", "components": {"ItemWeapon":
            {"f_weaponLife": 1000}}})");
        side.characters = {1, MUNGO};
        SetUpStreet(side, {228}, 5000);
        // Set on each machine's own copy, since the enemy has to stay within reach through the
        // whole series.
        EnemyAt(0).hits.info_damage.b_ignoreStun = true;
        EnemyAt(0).hits.info_damage.f_hitFactor = 0;
        if (side.isHost) Rooms::Spawn("Test/Pipe", {200, LANE});
        side.Wait(1);
        Dealt dealt;
        if (!side.isHost) {
            Fighter(1).items.CatchItem(World::FindFirst<ItemWeapon>(), /*blockRpc=*/false);
            // While the line is cut, the guest goes on counting its blows alone. They reach the
            // host after the line is restored.
            side.CutLine();
            for (int i = 0; i < 15 * 10; ++i) side.Press("PUNCH");
            side.CutLine(false);
        }
        side.Meet();
        side.Wait(5);
        side.report = {{"life", EnemyAt(0).f_currentLife}, {"dealt", dealt.damage}};
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_GT(guest["dealt"], 1000);
    // If the guest dealt 1500, the host must show exactly 3500. The life of 5000 leaves room for
    // the whole series, so that the sum isn't cut off at zero.
    EXPECT_EQ(host["life"], 5000 - guest["dealt"].get<float>());
}

TEST(OnlineBlows, NobodyIsSparedInAMatchForHavingBeenHelpless) {
    OnlinePair().Play([](Side& side) {
        BeginMatchFaceToFace(side);
        if (side.isHost) {
            // Entering the state anew each frame keeps the host helpless for the full six seconds.
            // The hook is removed before the two meet, so only what went before could still spare
            // him.
            side.eachFrame = [] { Fighter(0).Enter(PLAYER_STATE::RECEIVE_DAMAGE); };
            side.Wait(6);
            side.eachFrame = nullptr;
        }
        side.Meet();
        if (!side.isHost) side.Press("PUNCH");
        side.Wait(1);
        EXPECT_LT(Fighter(0).f_currentLife, Fighter(0).f_maxLife);
    });
}

// The guest hasn't heard of it yet, strikes the host, and dies.
TEST(OnlineBlows, OnceTheBossHasFallenNoLateBlowCountsButTheDeadLieForBoth) {
    OnlinePair().Play([](Side& side) {
        // Without friendly fire the punches wouldn't count between partners anyway, and the test
        // would prove nothing.
        side.EnterRoom({{"FriendlyFire", true}});
        side.EnterEmptyStreet();
        Fighter(side.seat).ResetPlayer({side.isHost ? 128.f : 100.f, LANE}, 0, false, 0, false);
        side.Wait(1.5f);
        side.Meet();
        if (side.isHost) {
            // Set in the host's process alone, for both fighters. The guest's line is cut, so its
            // own copy of the host can still be hit.
            Fighter(0).hits.b_invincible = Fighter(1).hits.b_invincible = true;
        } else {
            side.CutLine();
            for (int i = 0; i < 8; ++i) side.Press("PUNCH");
            // Makes sure that blows did land on the guest's screen; otherwise the host's full life
            // at the end would mean nothing.
            EXPECT_GT(Fighter(1).attacks.i_hitCount, 0);
            // He dies before the line is back, so the host hears of the blows and of the death
            // together.
            Fighter(1).KillPlayer();
            side.CutLine(false);
        }
        // First wait for the death to begin, then for it to end. The second wait alone would be
        // over at once on a machine that hasn't heard of the death.
        side.WaitUntil([] { return Fighter(1).IsIn(PLAYER_STATE::DEAD_TIME); });
        side.WaitUntil([] { return !Fighter(1).IsIn(PLAYER_STATE::DEAD_TIME); });
        EXPECT_EQ(Fighter(0).f_currentLife, Fighter(0).f_maxLife);
        EXPECT_EQ(side.complaints, "");
    });
}

// Where the blow falls, the jump hasn't been heard of yet.
TEST(OnlineBlows, WhoIsStruckOutOfAJumpFallsOnBothScreens) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        BeginMatchFaceToFace(side);
        side.Wait(1);
        side.Meet();
        side.Press(side.isHost ? "JUMP" : "PUNCH");
        // Being stunned isn't enough, as he may still be flying. His place is compared once he is
        // on the ground.
        side.WaitUntil([] { return Fighter(0).IsIn(PLAYER_STATE::STUN) && !Fighter(0).b_inAir; });
        side.report["x"] = Fighter(0).v2_groundReference.x;
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_NEAR(host["x"], guest["x"].get<float>(), 15);
}

// The guest still sees the end of the host's jump.
TEST(OnlineBlows, WhoHasJustLandedFallsInHisOwnLane) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        BeginMatchFaceToFace(side);
        side.Wait(1);
        side.Meet();
        if (side.isHost) {
            side.Press("JUMP");
        } else {
            // A negative jump power means that he is on his way down. Together with the next wait,
            // which ends below y 60, this picks the last part of the fall on the guest's screen.
            side.WaitUntil([] { return Fighter(0).b_inAir && Fighter(0).f_currentJumpPower < 0; });
            side.WaitUntil([] { return Fighter(0).GetTransformPosition().y < LANE + 20; });
            // The blow is built by hand so that its moment and its speeds are fixed, which a
            // pressed key couldn't guarantee.
            AttackConfigurations blow;
            blow.f_enemyHorizontalSpeed = blow.f_enemyVerticalSpeed = 100;
            Fighter(0).ReceiveHit(nullptr, nullptr, &Fighter(1), AttackInfo::Of(blow), {278, LANE},
                                  /*forceHitSuccess=*/false, /*blockRPC=*/false);
        }
        side.WaitUntil([] { return Fighter(0).IsIn(PLAYER_STATE::STUN) && !Fighter(0).b_inAir; });
        side.report = {{"x", Fighter(0).v2_groundReference.x}, {"y", Fighter(0).v2_groundReference.y}};
    });
    // The lane must match exactly. A fall reckoned from his height in the air would leave him at a
    // y above 40.
    EXPECT_EQ(host["y"], LANE);
    EXPECT_EQ(guest["y"], LANE);
    EXPECT_NEAR(host["x"], guest["x"].get<float>(), 5);
}

TEST(OnlineBlows, LastBlowsThatCrossEndTheMatchTheSameOnBothScreens) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        BeginMatchFaceToFace(side);
        // Each sets its own fighter's life, and the second that follows gives the other machine
        // time to learn of it.
        Fighter(side.seat).f_currentLife = 1;
        side.Wait(1);
        side.Meet();
        side.Press("PUNCH");
        side.WaitUntil([] { return StageGUI::Current->IsGameOver(); });
        side.Wait(1);
        for (int seat : {0, 1}) {
            const auto& fighter = GameSession::Instance->GetPlayer(seat)->m_playerController;
            EXPECT_TRUE(fighter) << "who is beaten lies there";
            // A missing fighter counts as beaten, and the check above doesn't end the run, so the
            // report always gets two entries. Who wins is left open; the two screens just have to
            // agree.
            side.report["stands"].push_back(fighter && fighter->f_currentLife > 0);
        }
        side.Wait(1);
        // Both fighters must still exist after the death has run its course.
        EXPECT_EQ(World::FindAll<NormalPlayerController>().size(), 2u) << "also when the dying is over";
        EXPECT_EQ(side.complaints, "");
    });
    EXPECT_EQ(host["stands"], guest["stands"]);
}

TEST(OnlineBlows, BothScreensNameTheSameWinnerOfAMatch) {
    struct Case {
        float host, guest;  // shares of a bar; the guest's holds more life
        const char* result;
    };
    // The pairs cover a narrow lead, a win for the guest, full bars and an empty one. Full bars
    // hold different amounts of life, so the draw shows that shares are compared.
    for (const Case& each :
         {Case{0.5f, 0.49f, "Wins/1"}, {0.3f, 0.6f, "Wins/2"}, {1, 1, "Draw"}, {0.1f, 0, "Wins/1"}}) {
        SCOPED_TRACE(testing::Message() << each.host << " and " << each.guest);
        auto [host, guest] = OnlinePair().Play([&](Side& side) {
            side.EnterStage("Versus_Level01", Game_Mode::VERSUS);
            side.WaitUntil([&] { return !Fighter(side.seat).input_playerInput->b_inputLocked; });
            Fighter(side.seat).f_currentLife =
                Fighter(side.seat).f_maxLife * (side.isHost ? each.host : each.guest);
            side.Wait(1);
            // Set on both machines, so that the clock ends the match and not a blow.
            StageController::Instance->timeLeft = 0.01f;
            side.WaitUntil([] { return StageGUI::Current->IsGameOver(); });
            side.Wait(3);
            // Adds each result that is showing. Two at once would make a longer list and fail the
            // comparison below.
            for (const char* result : {"Wins/1", "Wins/2", "Draw"})
                if (World::Find(std::string("Screen/Finish/") + result)->IsActive())
                    side.report["result"].push_back(result);
        });
        // The braces make a JSON array of one element, which is the form that `push_back` gives
        // the report.
        EXPECT_EQ(host["result"], nlohmann::json{each.result});
        EXPECT_EQ(guest["result"], host["result"]);
    }
}

TEST(OnlineOpening, TheOwnFighterWaitsBehindTheCoverAndTheCopyIsNeverLocked) {
    OnlinePair().Play([](Side& side) {
        side.Load("Level01");
        // Held from before the fighter exists, so that input getting through behind the cover
        // would show as movement.
        side.Hold("RIGHT");
        side.WaitUntil([&] { return bool(GameSession::Instance->GetPlayer(side.seat)->m_playerController); });
        side.Step(2);
        const float start = Fighter(side.seat).v2_groundReference.x;
        while (!StageGUI::IsStagePlayed()) {
            // Checked at each step and without tolerance, so that even a short slip is caught. On
            // failure the assertion leaves this function at once.
            ASSERT_EQ(Fighter(side.seat).v2_groundReference.x, start);
            side.Step();
        }
        side.LetGo("RIGHT");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([] { return bool(StageController::Instance->wave_currentWave); }, 60);
        // `1 - side.seat` is the other player's fighter, which here is a copy. Each machine checks
        // the one it doesn't drive, after the first wave has begun.
        EXPECT_FALSE(Fighter(1 - side.seat).input_playerInput->b_inputLocked);
    });
}
