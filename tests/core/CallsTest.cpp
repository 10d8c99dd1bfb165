// What a fighter makes of the calls of its copies on other machines.
#include "core/animation/PlayerAnimation.h"
#include "items/ItemWeapon.h"
#include "tests/support/SharedStreet.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::STUN, PLAYER_STATE::RECEIVE_DAMAGE, PLAYER_STATE::DEAD_TIME;

// Calls the RPC methods directly, as if a message had just arrived. Each test gets a new street,
// but rounds of a loop within a test share one, so they have to reset the enemy or run in an order
// that suits them.
struct Calls : testing::Test {
    Playground street;
    NormalPlayerController& enemy = street.AddEnemy({100, 50});

    // The first two places are the point on the ground and the body's own place; as they are
    // equal, the enemy is struck standing. The life is what the sender believed before the blow.
    void Hit(float life, float damage, bool ignoreReceiveDamageTest = false) {
        AttackConfigurations blow;
        blow.f_damage = damage;
        enemy.calls->RPCPlayerReceiveHit({120, 60}, {120, 60}, life, 0, -1, {80, 60}, false, false, blow,
                                         false, {}, false, ignoreReceiveDamageTest);
    }
    // Carries no life, so the damage comes off whatever the enemy has here.
    void Stun(float damage, bool bySuper) {
        AttackConfigurations blow;
        blow.f_damage = damage;
        enemy.calls->RPCPlayerStun({120, 60}, {120, 60}, true, 0, -1, blow, bySuper, false, {}, false);
    }
};

// The first blow gives 80 - 10 = 70. The second finds the enemy in RECEIVE_DAMAGE and is dropped,
// while the third is told to skip that test: the lower of 70 and 95 counts, which leaves 60. In an
// event even the skipped test doesn't help.
TEST_F(Calls, ABlowCountsUnlessItIsHurtAlready) {
    Hit(80, 10);
    EXPECT_TRUE(enemy.IsIn(RECEIVE_DAMAGE));
    EXPECT_EQ(enemy.v2_groundReference, Vector2(120, 60));
    EXPECT_EQ(enemy.f_currentLife, 70);
    Hit(80, 10);
    EXPECT_EQ(enemy.f_currentLife, 70);
    Hit(95, 10, true);
    EXPECT_EQ(enemy.f_currentLife, 60) << "life never rises by a blow";
    enemy.b_inEvent = true;
    Hit(80, 10, true);
    EXPECT_EQ(enemy.f_currentLife, 60);
}

TEST_F(Calls, OnTheGroundOnlySupersHurt) {
    Stun(10, false);
    EXPECT_TRUE(enemy.IsIn(STUN) && enemy.b_right);
    EXPECT_EQ(enemy.f_currentLife, 90);
    Stun(10, false);
    EXPECT_EQ(enemy.f_currentLife, 90);
    Stun(10, true);
    EXPECT_EQ(enemy.f_currentLife, 80);
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
}

// For a player the sender's 40 is passed over and his own life counts: 100 - 10 = 90. The enemy in
// the first test took the lower number instead.
TEST_F(Calls, WhoHasEatenMeanwhileLosesOnlyTheBlow) {
    auto& player = street.AddFighter({200, 50});
    AttackConfigurations blow;
    blow.f_damage = 10;
    player.calls->RPCPlayerReceiveHit({200, 50}, {200, 50}, /*currentLife=*/40, 0, -1, {180, 50}, false,
                                      false, blow, false, {}, false, false);
    EXPECT_EQ(player.f_currentLife, 90);
}

// The stun gathered so far comes with the call: 10 + 10 stays below 50, 45 + 10 passes it. Without
// the reset the second round would meet an enemy who is still hurt.
TEST_F(Calls, ABlowFellsWhoWasNearlyStunnedThere) {
    AttackConfigurations blow;
    blow.f_stun = 10;  // of 50
    for (float before : {10.f, 45.f}) {
        enemy.ResetPlayer({100, 50}, 0, false, 0, /*blockRpc=*/true);
        enemy.calls->RPCPlayerReceiveHit({100, 50}, {100, 50}, 100, before, -1, {80, 50}, false, false, blow,
                                         false, {}, false, false);
        EXPECT_EQ(enemy.IsIn(STUN), before == 45);
    }
}

TEST_F(Calls, OnlyASuperReachesWhoHasJustGotUp) {
    // The plain blow comes first, since the other one leaves the enemy in RECEIVE_DAMAGE. Both
    // flags rise together, so this doesn't tell which of them gets through.
    for (bool isSuper : {false, true}) {
        enemy.hits.f_currentInvincibilityTime = 1;
        enemy.calls->RPCPlayerReceiveHit({100, 50}, {100, 50}, 100, 0, -1, {80, 50}, false,
                                         /*forceHitSuccess=*/isSuper, {}, isSuper, {}, false, false);
        EXPECT_EQ(enemy.IsIn(RECEIVE_DAMAGE), isSuper);
    }
}

TEST_F(Calls, NothingBreaksOffASuper) {
    using enum PLAYER_STATE;
    for (PLAYER_STATE state : {SPECIAL_START, SPECIAL_ACTION, SPECIAL_END}) {
        enemy.Enter(state);
        Stun(10, false);
        Hit(80, 10);
        EXPECT_EQ(enemy.GetPlayerState(), state);
    }
}

// The body's place is 50 above the ground point, though the enemy stands at 100, 50 here. It must
// be lifted to 110 at once and then take time to come down to 60; a fall of no length would mean
// that it was simply set down.
TEST_F(Calls, WhoWasStruckInTheAirFallsFromThereThoughHeHasLandedHere) {
    for (bool dies : {false, true}) {
        enemy.ResetPlayer({100, 50}, 0, false, 0, /*blockRpc=*/true);
        if (dies)
            enemy.calls->RPCPlayerDeath({120, 60}, {120, 110}, true, 0, 0, 0, 0, 0);
        else
            enemy.calls->RPCPlayerStun({120, 60}, {120, 110}, true, 0, -1, {}, false, false, {}, false);
        EXPECT_EQ(enemy.GetTransformPosition(), Vector2(120, 110));
        EXPECT_GT(street.WaitUntil([&] { return !enemy.b_inAir; }), 0.3f);
        EXPECT_EQ(enemy.GetTransformPosition(), Vector2(120, 60));
    }
}

// The blow skips the test for being hurt and is still refused. The loop ends in DEAD_TIME, so the
// last Stun shows that the dead aren't stunned back to life either.
TEST_F(Calls, WhoHasFallenHeedsNoneThatComesTooLate) {
    for (PLAYER_STATE state : {STUN, DEAD_TIME}) {
        enemy.Enter(state);
        enemy.calls->RPCPlayerBreakGrab();
        Hit(80, 10, /*ignoreReceiveDamageTest=*/true);
        EXPECT_EQ(enemy.GetPlayerState(), state);
        EXPECT_EQ(enemy.f_currentLife, 100);
    }
    Stun(10, false);
    EXPECT_TRUE(enemy.IsIn(DEAD_TIME));
    EXPECT_EQ(enemy.f_currentLife, 100);
}

TEST_F(Calls, NobodyTakesHoldOfWhoLiesByNow) {
    auto& player = street.AddFighter({80, 50});
    // Lying comes first, because the hold that succeeds changes both fighters. The victim is named
    // by the number of its view, which the receiver has to look up.
    for (bool lies : {true, false}) {
        enemy.Enter(lies ? STUN : IDLE);
        player.calls->RPCPlayerGrabPlayer({80, 50}, {80, 50}, true, enemy.pv_netView->Id(), false);
        EXPECT_EQ(player.IsIn(PLAYER_STATE::GRAB), !lies);
    }
}

TEST_F(Calls, WhoseBlowHasBeenSeenFallsWithoutAnotherFlash) {
    for (float damage : {10.f, 0.f}) {
        Stun(damage, false);
        street.Step();
        EXPECT_EQ(enemy.animation_playerAnimation->spr_base->flash.a > 0, damage > 0);
        // A stun on one who lies is passed over, so the second round has to wait until the enemy
        // stands.
        street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    }
}

TEST_F(Calls, WhoIsThrownTheWayThatHeLooksFliesThere) {
    AttackConfigurations blow;
    blow.f_enemyHorizontalMinSpeed = blow.f_enemyVerticalSpeed = 100;
    // The sign is relative to where the enemy looks, here to the right: 150 throws it back to the
    // left, -150 forward to the right. The forced speed has no sign, so both rounds give 150 * 0.5
    // = 75.
    for (float speed : {150.f, -150.f}) {
        blow.f_enemyHorizontalSpeed = speed;
        enemy.hits.info_damage.f_hitFactor = 0.5f;  // it is heavy
        enemy.calls->RPCPlayerStun({120, 60}, {120, 60}, true, 0, -1, blow, false, false, {}, false);
        EXPECT_EQ(enemy.movement.f_forcedHorizontalSpeed, 75);
        street.Step(5);
        // Reads as two arguments, x < 120 and speed > 0.
        EXPECT_EQ(enemy.v2_groundReference.x<120, speed> 0);
        street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    }
    // More than the whole life. The speed is still -150 from the last round, so the dying enemy
    // must fly to the right.
    blow.f_damage = 200;
    enemy.calls->RPCPlayerStun({120, 60}, {120, 60}, true, 0, -1, blow, false, false, {}, false);
    street.Step(5);
    EXPECT_TRUE(enemy.IsIn(DEAD_TIME));
    EXPECT_GT(enemy.v2_groundReference.x, 120) << "also if he dies of it";
}

// Indices out of range, a view that nobody has and items that don't exist. The calls with places
// give 0, 0, so one that was obeyed would show in the enemy's position.
TEST_F(Calls, NonsenseIsIgnored) {
    enemy.calls->RPCPlayerDeath({}, {}, false, 0, 0, 0, 0, 7);
    enemy.calls->RPCPlayerDeath({}, {}, false, 0, 0, 0, 0, -1);
    enemy.calls->RPCPlayerGrabPlayer({}, {}, false, 12345, false);
    enemy.calls->RPCPlayerCreateEnergyBall({}, 3, false, false);
    enemy.calls->RPCPlayerEnergyBallConfirmHit(-1);
    enemy.calls->RPCPlayerCatchItem(-1);
    enemy.calls->RPCPlayerThrownItem({}, {}, false, -1);
    enemy.calls->RPCHeadIconInfo(99);
    EXPECT_TRUE(enemy.IsIn(IDLE));
    EXPECT_EQ(enemy.v2_groundReference, Vector2(100, 50));
}

TEST(SharedCalls, AWeaponPassesFromHandToHand) {
    SharedStreet street;
    RegisterTypes<ItemWeapon>();
    Content::AddTemplate(
        "Test/Pipe", R"({"components": {"NetView": {}, "ItemWeapon": {"f_weaponLife": 9, "i_dropQtd": 3}}})");
    auto rook = street.Add({100, 50});
    auto& pipe = *Rooms::Spawn("Test/Pipe", {100, 50})->Get<ItemWeapon>();
    // Brings the new pipe to the other machine; the next line uses the copy at once, so it must
    // exist by then.
    Rooms::Deliver();
    auto& copy = *street.machines.CopyOf(*pipe.Get<NetView>())->Get<ItemWeapon>();
    street.Step();

    rook.own.items.CatchItem(&pipe, false);
    street.Step();
    EXPECT_EQ(rook.copy.items.weapon_curretWeapon, &copy);
    rook.copy.items.DropItem();
    street.Step();
    EXPECT_EQ(rook.copy.items.weapon_curretWeapon, &copy) << "only its owner drops it";
    rook.own.items.ThrowItem();
    street.Step();
    // The link has two ends, the hand and the weapon, and both must be cleared on the copy.
    EXPECT_FALSE(rook.copy.items.weapon_curretWeapon);
    EXPECT_FALSE(copy.controller_myOwner);
}

TEST(SharedCalls, WhoWaitsForAFriendIsSeenToWaitOnBothMachines) {
    SharedStreet street;
    Content::AddTemplate("Test/Player", R"({
      "template": "Test/Fighter",
      "components": {"NetworkPlayer": {}, "NormalPlayerController": {"sprAnim_anim": "Icon", "go_waiting": "Box"}},
      "children": [{"name": "Icon", "components": {"Sprite": {}, "SpriteAnimator": {}}},
                   {"name": "Box", "active": false}]})");
    auto rook = street.Add({100, 50});
    // Ends with true, so that the false during the scene below is a change that could be told.
    for (bool waits : {true, false, true}) {
        rook.own.b_waitingBox = waits;
        street.Step(3);
        EXPECT_EQ(rook.own.go_waiting->IsActive(), waits);
        EXPECT_EQ(rook.copy.go_waiting->IsActive(), waits);
    }
    // The flag changes during the scene and not again after it, yet the copy must learn of it: the
    // change has to be kept until the scene is over. IsInEvent is shared by the whole game and so
    // has to be put back.
    rook.own.b_inEvent = GameState::IsInEvent = true;
    rook.own.b_waitingBox = false;
    street.Step(3);
    EXPECT_TRUE(rook.copy.go_waiting->IsActive()) << "in a scene nothing is told";
    rook.own.b_inEvent = GameState::IsInEvent = false;
    street.Step(3);
    EXPECT_FALSE(rook.copy.go_waiting->IsActive()) << "but then";
}
