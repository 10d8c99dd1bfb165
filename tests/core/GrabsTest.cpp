/*
 * Plays through holds between a player and an enemy: how one begins, where the held one is kept,
 * and what ends it, be it time, blows, throws, struggling or somebody else. The fixture sets both
 * on a fresh street for each test, and its helpers walk into a hold, press a button together with
 * a direction, and check that both are free. Some tests walk into the hold, others call GrabPlayer
 * and skip the approach. A hold is recorded on both sides, as GRAB and CAPTURED and as a reference
 * from each to the other, and these have to be set and cleared together.
 */
#include "core/animation/PlayerAnimation.h"
#include "tests/support/Playground.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::GRAB, PLAYER_STATE::CAPTURED, PLAYER_STATE::STUN;
using enum INPUT_TYPE;

namespace {
struct Grabs : testing::Test {
    // Declared first because members are initialized in this order and both fighters are made by
    // calling it.
    Playground street;
    NormalPlayerController& player = street.AddFighter({100, 50});
    NormalPlayerController& enemy = street.AddEnemy({140, 50});

    // Needs the enemy to the right in the same lane. The last frame lets the release of the key be
    // seen, so that it doesn't count as a direction for the next button.
    void WalkIntoEnemy() {
        street.Hold(player, RIGHT);
        street.WaitUntil([&] { return player.IsIn(GRAB); });
        street.LetGo(player, RIGHT);
        street.Step();
    }
    // The direction is down before the button and until after it, since a throw is chosen from
    // what is held at the press.
    void PressWith(INPUT_TYPE direction, INPUT_TYPE button) {
        street.Hold(player, direction);
        street.Press(player, button);
        street.LetGo(player, direction);
    }
    // Looks at both states and both references, because a hold broken on one side alone would
    // leave the other fighter stuck.
    void ExpectFree() {
        EXPECT_FALSE(player.IsIn(GRAB));
        EXPECT_FALSE(enemy.IsIn(CAPTURED));
        EXPECT_FALSE(player.controller_playerCapturedByMe);
        EXPECT_FALSE(enemy.controller_playerWhoCapturedMe);
    }
};
}  // namespace

TEST_F(Grabs, WalkingIntoSomebodyTakesHold) {
    // A stun half gathered must be forgotten when the hold begins.
    enemy.f_currentStun = 40;
    WalkIntoEnemy();
    EXPECT_TRUE(enemy.IsIn(CAPTURED));
    EXPECT_EQ(enemy.f_currentStun, 0);
    EXPECT_TRUE(player.grabs.b_frontGrab);
    // Left alone, a hold ends by itself after two seconds.
    EXPECT_NEAR(street.WaitUntil([&] { return !player.IsIn(GRAB); }), 2, 0.05f);
    ExpectFree();
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    EXPECT_EQ(enemy.GetTransformPosition().y, 50);
}

TEST_F(Grabs, WhoIsTakenHoldOfIsPulledThereStepByStep) {
    // Starts 4 ahead and 6 off in depth, while the place of the held one is 20 ahead at the
    // holder's own depth. The transform and the ground reference are moved together so that he
    // doesn't count as lifted.
    enemy.SetTransformPosition(enemy.v2_groundReference = {104, 56});
    player.GrabPlayer(&enemy, /*blockRpc=*/false);
    for (int frame = 0; frame < 40; ++frame) {
        const Vector2 before = enemy.GetTransformPosition();
        if (frame == 20) street.Press(player, DOWN);  // swings him round to the other side
        street.Step();
        // Swinging round moves him from 20 on one side to 20 on the other, which is 40 units, so
        // at less than 16 a frame it takes at least three frames.
        EXPECT_LT(Distance(enemy.GetTransformPosition(), before), 16) << frame;
        const float ahead = player.b_right ? 20 : -20;
        // Frame 10 is long enough after the hold began, and frame 39 after the turn in frame 20,
        // for him to have arrived.
        if (frame == 10 || frame == 39) {
            EXPECT_NEAR(enemy.GetTransformPosition().x, player.GetTransformPosition().x + ahead, 0.1f);
            EXPECT_EQ(enemy.v2_groundReference.y, player.v2_groundReference.y);
        }
    }
    EXPECT_FALSE(player.b_right);
    street.Press(player, JUMP);
    ExpectFree();
    street.Wait(0.3f);
    EXPECT_FALSE(player.b_inAir) << "it only lets go";
}

TEST_F(Grabs, WhoIsHeldIsSeenBehindHisHolderUntilHeIsLifted) {
    auto order = [](const NormalPlayerController& fighter) { return fighter.GetStrikingSprite()->order; };
    WalkIntoEnemy();
    EXPECT_LT(order(enemy), order(player));
    // A clip made by hand whose one frame carries the event. Passing it to AnimationEventTriggered
    // tests the drawing order without playing a real throw.
    const SheetClip lifts{"throw", 10, SheetClip::Wrap::Once, 0, {{0, "CapturedPlayerBonusLayer", 2, 0}}};
    player.AnimationEventTriggered(*player.animation_playerAnimation->animator_sprAnimatorBase, lifts, 0);
    street.Step();
    EXPECT_EQ(order(enemy), order(player) + 2);
    street.Press(player, JUMP);
    street.Wait(0.3f);
    // The bonus of 2 belonged to the former hold and must not lift him over the holder in the new
    // one.
    player.GrabPlayer(&enemy, /*blockRpc=*/false);
    street.Step();
    EXPECT_LT(order(enemy), order(player)) << "so the next hold begins";
}

// The held one should be 20 ahead, but there is a wall. So he ends at 130 and the holder goes back
// from 126 to 110.
TEST_F(Grabs, WhoHoldsSomebodyAtAWallStepsBackFromIt) {
    constexpr float WALL = 130;
    street.AddWall({WALL, 0, WALL + 100, 100});
    street.Step();
    player.SetTransformPosition({WALL - 4, 50});
    enemy.SetTransformPosition({WALL - 2, 50});
    player.GrabPlayer(&enemy, /*blockRpc=*/false);
    for (int frame = 0; frame < 60; ++frame) {
        const float before = player.GetTransformPosition().x;
        street.Step();
        const float step = before - player.GetTransformPosition().x;
        EXPECT_GE(step, 0) << frame;
        // Sixteen units at 5 a frame take four frames. After the tenth the step must be exactly
        // zero, so that the two don't tremble at the wall.
        EXPECT_LE(step, frame < 10 ? 5.01f : 0) << frame;
        EXPECT_LT(enemy.GetTransformPosition().x, WALL + 5) << frame;
    }
    EXPECT_TRUE(enemy.IsIn(CAPTURED));
    EXPECT_NEAR(enemy.v2_groundReference.x, WALL, 0.2f);
    EXPECT_NEAR(player.v2_groundReference.x, WALL - 20, 0.2f);
}

TEST_F(Grabs, WhoHasTurnedAwayTakesHoldOfNobodyBehind) {
    EXPECT_TRUE(player.grabs.CanGrab(enemy));
    player.b_right = false;
    EXPECT_FALSE(player.grabs.CanGrab(enemy));
}

TEST_F(Grabs, SomeCannotBeTakenHoldOfAndSomeHaveNoHandFree) {
    using enum PLAYER_STATE;
    // Each entry spoils one condition of an otherwise possible hold. The holder's depth is 50, so
    // 60 and 38 are too far off on either side.
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"it is in a scene", [&] { enemy.hits.b_disableReceiveHit = true; }},
        {"it has just got up", [&] { enemy.hits.f_currentInvincibilityTime = 1; }},
        {"it is in the air", [&] { enemy.b_inAir = true; }},
        {"it is held", [&] { enemy.Enter(CAPTURED); }},
        {"it lies", [&] { enemy.Enter(STUN); }},
        {"it gets up", [&] { enemy.Enter(RECOVERY); }},
        {"it dies", [&] { enemy.Enter(DEAD_TIME); }},
        {"it is a friend", [&] { enemy.b_isEnemy = false; }},
        {"it is behind him", [&] { enemy.v2_groundReference.y = 60; }},
        {"it is in front of him", [&] { enemy.v2_groundReference.y = 38; }},
        {"he is in the air", [&] { player.b_inAir = true; }},
        {"he strikes", [&] { player.b_attackInAction = true; }},
        {"he holds somebody", [&] { player.Enter(GRAB); }},
    };
    for (const auto& [moment, become] : moments) {
        // What a round spoils is put right by hand as well as by FullReset, and the assertion
        // below proves that a hold is possible again. So a refusal can come only from the one
        // change.
        for (NormalPlayerController* each : {&player, &enemy}) each->FullReset(), each->b_inAir = false;
        enemy.hits.b_disableReceiveHit = false, enemy.b_isEnemy = true;
        ASSERT_TRUE(player.grabs.CanGrab(enemy));
        become();
        EXPECT_FALSE(player.grabs.CanGrab(enemy)) << moment;
    }
}

TEST_F(Grabs, ABlowFromOutsideFreesBoth) {
    // Both stand 30 off in depth, too far to be touched by the hold itself.
    auto &friendly = street.AddFighter({60, 80}), &other = street.AddEnemy({60, 20});
    for (float damage : {1.f, 2.f, 200.f})  // hurts, fells, kills
        for (auto [struck, striker] : {std::pair{&player, &other}, {&enemy, &friendly}}) {
            SCOPED_TRACE(testing::Message()
                         << damage << " for " << (struck == &enemy ? "who is held" : "the holder"));
            // Both are reset because the round before may have felled or killed one of them.
            player.ResetPlayer({100, 50}, 0, false, 0, true), enemy.ResetPlayer({140, 50}, 0, false, 0, true);
            player.b_right = true, enemy.b_right = false;
            player.GrabPlayer(&enemy, /*blockRpc=*/false);
            street.Step(2);
            ASSERT_TRUE(player.IsIn(GRAB) && enemy.IsIn(CAPTURED));
            AttackConfigurations blow;
            blow.f_damage = damage, blow.b_forceStun = damage == 2;
            struck->ReceiveHit(nullptr, nullptr, striker, AttackInfo::Of(blow), {}, /*forceHitSuccess=*/false,
                               /*blockRPC=*/false);
            // No frame has passed since the blow, so ReceiveHit itself must have undone the hold
            // on both sides.
            ExpectFree();
            EXPECT_EQ(struck->IsIn(STUN), damage == 2);
            // After a killing blow no time may pass: a dead enemy is removed from the world after
            // a while, and the fixture still refers to it. The next reset revives whoever died.
            if (damage < 200) street.Wait(3);
        }
}

TEST_F(Grabs, WhoIsTakenHoldOfStrikesNoMoreAndForgetsHisPain) {
    // In the first round the enemy is striking when he is taken hold of, in the second he is in
    // pain.
    for (bool isHurt : {false, true}) {
        if (isHurt)
            enemy.ReceiveHit(nullptr, nullptr, &player, AttackInfo::Of({}), {}, /*forceHitSuccess=*/false,
                             /*blockRPC=*/false);
        else
            street.Press(enemy, PUNCH);
        street.Step();
        ASSERT_EQ(enemy.b_attackInAction, !isHurt);
        player.GrabPlayer(&enemy, /*blockRpc=*/false);
        street.Step();
        EXPECT_FALSE(enemy.b_attackInAction);
        EXPECT_TRUE(enemy.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("captured"));
        // Long enough for the punch to have landed, had it gone on during the hold.
        street.Wait(0.3f);
        EXPECT_EQ(player.f_currentLife, 100);
        street.Press(player, JUMP);
        street.Wait(0.5f);
    }
}

TEST_F(Grabs, WhoTakesHoldOfAnotherLetsTheFirstGo) {
    auto& other = street.AddEnemy({140, 55});
    player.GrabPlayer(&enemy, /*blockRpc=*/false);
    player.GrabPlayer(&other, /*blockRpc=*/false);
    // Checked without a frame in between: taking hold of the second has to free the first at once.
    EXPECT_TRUE(enemy.IsIn(IDLE) && other.IsIn(CAPTURED));
    EXPECT_FALSE(enemy.controller_playerWhoCapturedMe);
}

TEST_F(Grabs, WhoseVictimIsGoneIsFreeAtOnce) {
    WalkIntoEnemy();
    // The holder gets no call about this; he has to find the reference empty on his next frames.
    World::Destroy(enemy.Host());
    street.Step(2);
    EXPECT_TRUE(player.IsIn(IDLE));
}

TEST_F(Grabs, NobodyIsHeldOutOfThePicture) {
    // The enemy looks to the right edge, so the held one's place would be 395 + 20 = 415. He has
    // to stay 10 inside the picture, at 390.
    enemy.ResetPlayer({395, 50}, 0, false, 0, true);  // of 400
    enemy.b_right = true;
    player.ResetPlayer({385, 50}, 0, false, 0, true);
    enemy.GrabPlayer(&player, /*blockRpc=*/false);
    street.Wait(1);
    EXPECT_TRUE(player.IsIn(CAPTURED));
    EXPECT_NEAR(player.v2_groundReference.x, 390, 0.2f);
}

TEST_F(Grabs, AThrowThatMissesEndsTheHold) {
    WalkIntoEnemy();
    enemy.hits.b_disableReceiveHit = true;  // as when a scene begins
    PressWith(RIGHT, PUNCH);
    // About the length of the throw. The hold must not last for what is left of its two seconds.
    EXPECT_NEAR(street.WaitUntil([&] { return !player.IsIn(GRAB); }), 0.3f, 0.05f);
    ExpectFree();
}

TEST_F(Grabs, BlowsProlongAHoldUntilTheLastKnocksOut) {
    // Two blows of 30 knock out somebody who stands free, but three must not do so to one who is
    // held. That is left to the finisher.
    player.attacks.info_attacks.attackInfo_grabCommonAttack->list_configurations[0]->f_stun = 30;
    const SpriteAnimator& body = *enemy.animation_playerAnimation->animator_sprAnimatorBase;
    WalkIntoEnemy();
    for (int i = 1; i <= 3; ++i) {
        street.Press(player, PUNCH);
        street.WaitUntil([&] { return enemy.f_currentLife == 100 - 5 * float(i); });
        street.Step();
        EXPECT_TRUE(body.IsPlaying("captured_hit_1"));
        // Each blow sets the clock back to nearly two seconds. Without that the hold would run out
        // during the three rounds.
        EXPECT_GT(player.grabs.f_currentTimeToBreakGrab, 1.9f);
        street.Wait(0.7f);
        EXPECT_TRUE(enemy.IsIn(CAPTURED));
        EXPECT_TRUE(body.IsPlaying("captured"));
    }
    street.Press(player, PUNCH);
    EXPECT_EQ(player.attackInfo_currentAttack, player.attacks.info_attacks.attackInfo_grabFinisherAttack);
    street.WaitUntil([&] { return enemy.IsIn(STUN); });
    // Three common blows of 5 leave 85, and the finisher takes 10 more.
    EXPECT_EQ(enemy.f_currentLife, 75);
    ExpectFree();

    // Time to get up and to lose the immunity that follows, so that he can be held again.
    street.Wait(4);
    player.GrabPlayer(&enemy, /*blockRpc=*/false);
    street.Press(player, PUNCH);
    EXPECT_EQ(player.attackInfo_currentAttack, player.attacks.info_attacks.attackInfo_grabCommonAttack)
        << "the next hold begins anew";
}

TEST_F(Grabs, WithoutAFinisherTheCommonBlowGoesOn) {
    player.attacks.info_attacks.attackInfo_grabFinisherAttack->b_attackEnabled = false;
    WalkIntoEnemy();
    // Stands at the same x and 2 off in depth, where a common punch would meet him. A blow in a
    // hold must touch only the one who is held.
    const auto& bystander = street.AddEnemy({enemy.v2_groundReference.x, 52});
    for (int i = 1; i <= 4; ++i) {
        street.Press(player, PUNCH);
        street.Wait(0.5f);
    }
    // Four blows of 5, with the fourth in the place of the finisher that is switched off.
    EXPECT_EQ(enemy.f_currentLife, 80);
    EXPECT_EQ(bystander.f_currentLife, 100);
    EXPECT_TRUE(enemy.IsIn(CAPTURED));
}

TEST_F(Grabs, AThrowSendsTheHeldOneIntoTheOthers) {
    auto& other = street.AddEnemy({190, 50});
    WalkIntoEnemy();
    street.Wait(1.92f);  // the hold itself would end in the middle of the throw
    PressWith(RIGHT, PUNCH);
    EXPECT_TRUE(enemy.b_thrown);
    for (INPUT_TYPE button : {JUMP, DOWN, PUNCH}) street.Press(player, button);  // too late for anything else
    street.Press(enemy, SPECIAL);
    EXPECT_TRUE(enemy.IsIn(CAPTURED) && player.b_right);
    street.WaitUntil([&] { return enemy.IsIn(STUN); });
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_EQ(enemy.f_currentLife, 90);
    // The one thrown loses 10 by the throw; whoever he flies into loses 7.
    EXPECT_EQ(other.f_currentLife, 93);
    EXPECT_TRUE(player.IsIn(IDLE));
    ExpectFree();
}

TEST_F(Grabs, AheadIsAForwardThrowAndBackABackThrowWhicheverWayOneLooks) {
    const PlayerAttacksInfo& moves = player.attacks.info_attacks;
    // The same key is a forward throw or a back throw depending on b_right: RIGHT is ahead for one
    // who looks right and back for one who looks left.
    for (auto [looksRight, direction, throws] : {std::tuple{true, RIGHT, moves.attackInfo_grabForwardThrow},
                                                 {true, LEFT, moves.attackInfo_grabBackThrow},
                                                 {false, LEFT, moves.attackInfo_grabForwardThrow},
                                                 {false, RIGHT, moves.attackInfo_grabBackThrow}}) {
        player.FullReset(), enemy.FullReset();
        player.b_right = looksRight, enemy.b_right = !looksRight;
        player.GrabPlayer(&enemy, /*blockRpc=*/false);
        PressWith(direction, KICK);
        EXPECT_EQ(player.attackInfo_currentAttack, throws) << looksRight << " " << direction;
        // Choosing a back throw must not turn the holder round, as a plain press of the direction
        // would.
        EXPECT_EQ(player.b_right, looksRight);
    }
}

TEST_F(Grabs, TheFramesOfAThrowTurnAndLiftWhoIsHeld) {
    WalkIntoEnemy();
    const bool before = enemy.b_right;
    // Sends one ChangeCapturedState event. Its first number is the new state, and the second turns
    // the held one round when it is 1 and leaves him as he is when it is 0. Turns add up, so the
    // second one at the end brings back the side he began with.
    const auto show = [&](int state, float turned) {
        const SheetClip clip{
            "throw", 10, SheetClip::Wrap::Once, 0, {{0, "ChangeCapturedState", state, turned}}};
        player.AnimationEventTriggered(*player.animation_playerAnimation->animator_sprAnimatorBase, clip, 0);
        street.Step();
    };
    show(0, 1);
    EXPECT_NE(enemy.b_right, before);
    show(int(CAPTURED_STATE::VERTICAL), 0);
    EXPECT_NE(enemy.b_right, before);
    EXPECT_TRUE(enemy.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("captured_vertical"));
    for (CAPTURED_STATE state :
         {CAPTURED_STATE::HORIZONTAL, CAPTURED_STATE::BY_HAND, CAPTURED_STATE::NORMAL}) {
        show(int(state), 0);
        EXPECT_EQ(enemy.enum_capturedState, state);
    }
    show(0, 1);
    EXPECT_EQ(enemy.b_right, before);
}

TEST_F(Grabs, NobodyTurnsRoundWhileHeIsThrown) {
    float ways[2];
    for (bool looksAhead : {false, true}) {
        enemy.ResetPlayer({140, 50}, 0, false, 0, true);
        enemy.b_right = false;
        player.SetTransformPosition({100, 50});
        WalkIntoEnemy();
        PressWith(RIGHT, PUNCH);
        // Whichever way he looks when he leaves the hands, he must keep it in flight and fly the
        // same way as far.
        enemy.b_right = looksAhead;  // the hands have turned him
        street.WaitUntil([&] { return enemy.IsIn(STUN); });
        const float x = enemy.GetTransformPosition().x;
        street.WaitUntil([&] { return !enemy.b_inAir; });
        EXPECT_EQ(enemy.b_right, looksAhead);
        // The bool serves as index: 0 for looking back at the thrower, 1 for looking ahead.
        ways[looksAhead] = enemy.GetTransformPosition().x - x;
        street.Wait(4);
    }
    // Without this, two throws that didn't move him at all would pass as equal.
    EXPECT_GT(ways[0], 10);
    EXPECT_NEAR(ways[1], ways[0], 3);
}

TEST_F(Grabs, BackIsABackThrowAndFromBehindItIsASuplex) {
    for (bool fromBehind : {false, true}) {
        enemy.ResetPlayer({140, 50}, 0, false, 0, true);
        // The player comes from the left, so an enemy who looks right has his back to him.
        enemy.b_right = fromBehind;
        player.SetTransformPosition({100, 50});
        player.b_right = true;
        WalkIntoEnemy();
        EXPECT_EQ(player.grabs.b_frontGrab, !fromBehind);
        PressWith(LEFT, PUNCH);
        EXPECT_EQ(player.attackInfo_currentAttack,
                  fromBehind ? player.attacks.info_attacks.attackInfo_grabSuplexThrow
                             : player.attacks.info_attacks.attackInfo_grabBackThrow);
        street.Wait(4);
    }
}

TEST_F(Grabs, RightAndLeftByTurnsSetFree) {
    for (int hold = 1; hold <= 2; ++hold) {
        player.GrabPlayer(&enemy, /*blockRpc=*/false);
        // A press counts only when it differs in direction from the one before, so the first LEFT
        // gives 0 and the second RIGHT in a row adds nothing. The sixth change, pressed after the
        // loop, sets him free. The second hold has to count from zero again.
        for (auto [button, moves] :
             {std::pair{LEFT, 0}, {RIGHT, 1}, {RIGHT, 1}, {LEFT, 2}, {RIGHT, 3}, {LEFT, 4}, {RIGHT, 5}}) {
            street.Press(enemy, button);
            EXPECT_EQ(enemy.grabs.i_currentMovesToBreakCapture, moves) << hold;
        }
        street.Press(enemy, LEFT);
        ExpectFree();
        street.Wait(1);
    }
}

TEST_F(Grabs, NoEnemyTakesHoldOfWhoHasJustGotFree) {
    auto& other = street.AddEnemy({60, 50});
    other.b_right = true;
    enemy.GrabPlayer(&player, /*blockRpc=*/false);
    street.Wait(1);
    // Called on the one who is held and not on the holder. For 1.5 seconds afterwards no other
    // enemy may take hold of him, though one stands ready and looks at him.
    player.BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
    EXPECT_NEAR(street.WaitUntil([&] { return other.grabs.CanGrab(player); }), 1.5f, 0.05f);
}

TEST_F(Grabs, WhoNeedsNoStrugglingIsNeverHeld) {
    // With no moves needed he is free from the start, so GrabPlayer must not leave a hold behind
    // on either side.
    enemy.grabs.info_grabInfo.i_totalMovesToBreakCapture = 0;
    player.GrabPlayer(&enemy, true);
    ExpectFree();
}

TEST_F(Grabs, ABurstFreesButOnlyWhoCanPayForIt) {
    WalkIntoEnemy();
    street.Wait(0.2f);
    player.str_grabPositionSpriteNameInCollection.clear();  // the hand stays where it is raised to
    player.go_grabPivo->SetPosition(player.go_grabPivo->Position() + Vector3{0, 30, 0});
    street.Step();
    // The held one follows the hand: the ground at 50 and the 30 it was raised by.
    EXPECT_EQ(enemy.GetTransformPosition().y, 80);
    for (float special : {10.f, 30.f}) {
        enemy.f_currentSpecial = special;
        street.Press(enemy, SPECIAL);
        // A special of 10 doesn't pay for the burst and the press must change nothing; 30 does.
        EXPECT_EQ(enemy.IsIn(CAPTURED), special < 25);
    }
    ExpectFree();
    // He was at 80 in the hand and has to be back on his ground within the same press.
    EXPECT_EQ(enemy.GetTransformPosition().y, 50);
    EXPECT_TRUE(enemy.b_attackInAction) << "it doesn't have to land first";
}
