/*
 * Drives a single fighter, or two, through walking, running, jumping and forced movement, and
 * compares the place reached with speed times time. Buttons go in through the Playground, which
 * then steps the world for a number of frames, for some seconds or until a condition holds. A held
 * button stays held over later waits, and several tests build on that. The ground point gives the
 * place in the lane, and the transform adds the height above it. Limits and durations are worked
 * out from the default speeds, so changing those defaults changes the expected numbers.
 */
#include "core/animation/PlayerAnimation.h"
#include "tests/support/Playground.h"

using enum INPUT_TYPE;

// A jump starts with a crouch on the ground, so this waits until the fighter has left it. Callers
// can then steer or measure from the first moment in the air.
static void Jump(Playground& street, NormalPlayerController& fighter) {
    street.Press(fighter, JUMP);
    street.WaitUntil([&] { return fighter.b_inAir; });
}

TEST(Movement, WalksWhereTheButtonsPoint) {
    struct Case {
        std::vector<INPUT_TYPE> held;
        // Distance covered in one second. The walk lasts half a second, so LEFT must lead from x
        // 200 to 200 - 60 / 2 = 170. Of two opposite buttons, LEFT wins over RIGHT and DOWN over
        // UP.
        Vector2 way;
        bool right;
    };
    for (const Case& c :
         {Case{{RIGHT}, {60, 0}, true}, Case{{LEFT}, {-60, 0}, false}, Case{{UP}, {0, 40}, true},
          Case{{LEFT, RIGHT}, {-60, 0}, false}, Case{{UP, DOWN}, {0, -40}, true}}) {
        Playground street;
        auto& fighter = street.AddFighter({200, 50});
        for (INPUT_TYPE button : c.held) street.Hold(fighter, button);
        street.Wait(0.5f);
        EXPECT_EQ(fighter.GetPlayerState(), PLAYER_STATE::WALK);
        EXPECT_EQ(fighter.b_right, c.right);
        EXPECT_NEAR(fighter.v2_groundReference.x, 200 + c.way.x / 2, 0.01f);
        EXPECT_NEAR(fighter.v2_groundReference.y, 50 + c.way.y / 2, 0.01f);
        for (INPUT_TYPE button : c.held) street.LetGo(fighter, button);
        street.Step();
        EXPECT_EQ(fighter.GetPlayerState(), PLAYER_STATE::IDLE);
    }
}

TEST(Movement, PlayersStayOnTheScreenAndAllInTheLane) {
    Playground street;
    auto& player = street.AddFighter({20, 50});
    auto& enemy = street.AddEnemy({20, 75});
    for (auto* fighter : {&player, &enemy}) street.Hold(*fighter, LEFT), street.Hold(*fighter, DOWN);
    street.Wait(2);
    EXPECT_EQ(player.v2_groundReference, (Vector2{10, 10}));  // half its width from the edge
    EXPECT_TRUE(player.movement.b_lockedLeft && !player.movement.b_lockedRight);
    // The screen holds the player but not the enemy, who walks out of the picture: 20 - 60 * 2 =
    // -100. The lane holds both, since 75 - 40 * 2 would be -5 and they stop at 10.
    EXPECT_NEAR(enemy.v2_groundReference.x, -100, 0.1f);
    EXPECT_EQ(enemy.v2_groundReference.y, 10);

    player.SetTransformPosition({380, 75}), enemy.SetTransformPosition({380, 50});
    for (auto* fighter : {&player, &enemy})
        for (auto [before, now] : {std::pair{LEFT, RIGHT}, {DOWN, UP}})
            street.LetGo(*fighter, before), street.Hold(*fighter, now);
    street.Wait(2);
    EXPECT_EQ(player.v2_groundReference, (Vector2{390, 90}));
    EXPECT_TRUE(player.movement.b_lockedRight && !player.movement.b_lockedLeft);
    EXPECT_NEAR(enemy.v2_groundReference.x, 500, 0.1f);
    EXPECT_EQ(enemy.v2_groundReference.y, 90);
}

TEST(Movement, AJumpRisesForPowerOverGravityAndLandsWhereTheFootPointWent) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    street.Press(fighter, JUMP);
    EXPECT_TRUE(fighter.movement.b_prepareJumpState);
    street.Hold(fighter, RIGHT);
    street.Hold(fighter, UP);
    street.WaitUntil([&] { return fighter.b_inAir; });
    EXPECT_NEAR(fighter.v2_groundReference.x, 200, 2);  // it stood still to prepare
    float top = 0;
    float time = street.WaitUntil([&] {
        top = std::max(top, fighter.GetTransformPosition().y - fighter.v2_groundReference.y);
        // Jump is held again near the top, so a second jump in mid-air would spoil both the height
        // and the time checked below.
        if (top > 30) street.Hold(fighter, JUMP);  // nobody jumps in the air
        return !fighter.b_inAir;
    });
    // Power 200 against gravity 500 rises 200 * 200 / 500 / 2 = 40 and is back on the ground after
    // 2 * 200 / 500 = 0.8 seconds.
    EXPECT_NEAR(top, 200 * 200 / 500 / 2, 2);
    EXPECT_NEAR(time, 0.8f, 0.04f);
    EXPECT_EQ(fighter.GetTransformPosition(), fighter.v2_groundReference);
    EXPECT_NEAR(fighter.v2_groundReference.x, 200 + 60 * time, 2);
    // In the air the way along the lane goes at 20 a second, half the walking speed of 40, while
    // the sideways speed stays at 60.
    EXPECT_NEAR(fighter.v2_groundReference.y, 50 + 20 * time, 1);
    EXPECT_TRUE(fighter.movement.b_groundTouchState);
    street.Wait(0.4f);
    EXPECT_EQ(fighter.GetPlayerState(), PLAYER_STATE::WALK);
}

TEST(Movement, AJumpKeepsToTheLane) {
    Playground street;
    for (auto [held, from, to] :
         {std::tuple{UP, 50.f, 66.f}, {DOWN, 50.f, 34.f}, {UP, 85.f, 90.f}, {DOWN, 15.f, 10.f}}) {
        auto& fighter = street.AddFighter({200, from});
        Jump(street, fighter);
        street.Hold(fighter, held);
        street.WaitUntil([&] { return !fighter.b_inAir; });
        EXPECT_NEAR(fighter.v2_groundReference.y, to, 0.7f) << held;
        // The next round needs a new fighter, because this one still holds its button.
        World::Destroy(fighter.Host());
    }
}

TEST(Movement, WhoSteersBackInTheAirTurnsRound) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    Jump(street, fighter);
    for (auto [before, now] : {std::pair{RIGHT, LEFT}, {LEFT, RIGHT}}) {
        street.LetGo(fighter, before), street.Hold(fighter, now);
        street.Step(5);
        EXPECT_TRUE(fighter.b_inAir);
        EXPECT_EQ(fighter.b_right, now == RIGHT);
    }
}

TEST(Movement, AScriptLeadsAPlayerWhereHeCouldNotGo) {
    Playground street;
    street.AddWall({40, 0, 60, 100});
    auto& fighter = street.AddFighter({80, 50});
    FighterMovement& movement = fighter.movement;
    street.Hold(fighter, LEFT), street.Hold(fighter, UP);
    street.Wait(2);
    EXPECT_NEAR(fighter.v2_groundReference.x, 60.1f, 0.01f);
    EXPECT_EQ(fighter.v2_groundReference.y, 90);
    // The limits are lifted one after the other while LEFT and UP stay held: first the wall at 60,
    // then the screen edge at 10, then the lane at 90. Each lifted limit lets him go on to the
    // next one.
    movement.b_disableWallCollision = true;
    street.Wait(2);
    EXPECT_EQ(fighter.v2_groundReference, (Vector2{10, 90}));
    movement.b_limitPlayerInScreenBounds = false;
    street.Wait(1);
    EXPECT_NEAR(fighter.v2_groundReference.x, -50, 1);
    EXPECT_EQ(fighter.v2_groundReference.y, 90);
    movement.b_limitPlayerInGamePlayLane = false;
    street.Wait(1);
    EXPECT_NEAR(fighter.v2_groundReference.y, 130, 1);
}

TEST(Movement, WhoNeverCrouchesJumpsAndStandsAtOnce) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    fighter.movement.info_jump.b_prepareToJumpAnimationEnabled =
        fighter.movement.info_jump.b_groundTouchAnimationFromJumpEnabled = false;
    street.Press(fighter, JUMP);
    street.Step();
    EXPECT_TRUE(fighter.b_inAir);
    street.WaitUntil([&] { return !fighter.b_inAir; });
    EXPECT_FALSE(fighter.movement.IsCrouching());
    street.Wait(0.5f);
    fighter.movement.info_jump.b_jumpEnabled = false;
    street.Press(fighter, JUMP);
    street.Step();
    EXPECT_FALSE(fighter.b_inAir) << "some can't";
}

TEST(Movement, TwoStepsStartARunThatAJumpTakesAlong) {
    Playground street;
    auto& fighter = street.AddFighter({50, 50});
    street.Press(fighter, RIGHT);
    // A tap and then a hold in the same direction count as the two steps that start a run.
    street.Hold(fighter, RIGHT);
    street.Step(2);
    EXPECT_EQ(fighter.GetPlayerState(), PLAYER_STATE::RUN);
    street.Hold(fighter, UP);
    const Vector2 start = fighter.v2_groundReference;
    street.Wait(0.5f);
    // Running covers 120 a second sideways and 60 along the lane, so half a second gives 60 and
    // 30. The jump below keeps the 120, though RIGHT in the air normally gives 60.
    EXPECT_NEAR(fighter.v2_groundReference.x, start.x + 60, 0.1f);
    EXPECT_NEAR(fighter.v2_groundReference.y, start.y + 30, 0.1f);
    Jump(street, fighter);
    float x = fighter.v2_groundReference.x;
    street.Wait(0.5f);
    EXPECT_NEAR(fighter.v2_groundReference.x, x + 60, 1);
    street.WaitUntil([&] { return !fighter.b_inAir; });
    street.Wait(0.5f);
    EXPECT_EQ(fighter.GetPlayerState(), PLAYER_STATE::WALK) << "the run is over";
}

TEST(Movement, AJumpAlongAWallKeepsItsHeight) {
    Playground street;
    street.AddWall({210, 0, 230, 100});
    auto& fighter = street.AddFighter({205, 20});
    street.Hold(fighter, RIGHT);
    street.Hold(fighter, UP);
    Jump(street, fighter);
    // Pushing against the wall all the way must not shorten or stretch the flight, which lasts as
    // long as in the open.
    EXPECT_NEAR(street.WaitUntil([&] { return !fighter.b_inAir; }), 0.8f, 0.04f);
    EXPECT_NEAR(fighter.v2_groundReference.x, 209.9f, 0.01f);
}

TEST(Movement, AForcedMovementSlowsDownToItsLeastSpeed) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    fighter.movement.SetForcedMovimentationWithTimeTrigger(60, 30, 60, 0, false, 1);
    street.Wait(1);
    // The speed falls from 60 to 30 at 60 a second, which takes half a second at 45 on average, so
    // 22.5. The other half second runs at the least speed of 30, so 15.
    float slowing = 22.5f, steady = 15;  // half a second each
    EXPECT_NEAR(fighter.v2_groundReference.x, 200 + slowing + steady, 1);
    street.Step();
    EXPECT_FALSE(fighter.movement.b_inForcedMovimentation);
}

TEST(Movement, ABlowsClipSetsItsSpeedButNotOfWhoIsStruckInTheMiddleOfIt) {
    for (bool isStruck : {false, true}) {
        Playground street;
        auto& fighter = street.AddFighter({200, 50});
        fighter.movement.SetForcedMovimentationWithTimeTrigger(0, 60, 0, 0, false, 9);
        // The clip's event sets the speed only during the fighter's own attack. Then one frame at
        // -120 leads to 198, while a struck fighter keeps his least speed of 60 and reaches 201.
        fighter.b_attackInAction = !isStruck;
        const SheetClip butts{
            "butt", 10, SheetClip::Wrap::Once, 0, {{0, "ForceMovimentationXSpeed", 0, -120}}};
        fighter.AnimationEventTriggered(*fighter.animation_playerAnimation->animator_sprAnimatorBase, butts,
                                        0);
        street.Step();
        EXPECT_NEAR(fighter.v2_groundReference.x, isStruck ? 201 : 198, 0.01f);
    }
}

TEST(Movement, AFighterThatIsThrownShakesTheGroundOnceAndThenLiesStill) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    int shakes = 0;
    fighter.SHAKE_CAM.Add(fighter, [&] { ++shakes; });
    fighter.Enter(PLAYER_STATE::STUN);
    // The stun outlasts the whole test, so getting up cannot be what stops him.
    fighter.hits.f_currentTimeToRecoveryFromStun = 5;
    fighter.movement.b_shakeCamInNextGroundTouch = true;
    fighter.movement.SetForcedMovimentationWithGroundTouchTrigger(100, 100, 0, 100, true);
    street.Step();
    EXPECT_TRUE(fighter.b_inAir);
    street.WaitUntil([&] { return !fighter.b_inAir; });
    float x = fighter.v2_groundReference.x;
    // Thrown up at 100 against gravity 500, he flies for 0.4 seconds and covers about 40 to the
    // left, to roughly 160.
    EXPECT_LT(x, 170);
    street.Wait(0.2f);
    EXPECT_EQ(fighter.v2_groundReference.x, x);
    EXPECT_EQ(shakes, 1);
}

TEST(Movement, APushAlongTheGroundEndsWithTheStun) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    fighter.Enter(PLAYER_STATE::STUN);
    fighter.hits.f_currentTimeToRecoveryFromStun = 0.5f;
    // With no vertical speed he never leaves the ground, so no landing can end this movement and
    // the end of the stun has to.
    fighter.movement.SetForcedMovimentationWithGroundTouchTrigger(60, 10, 60, 0, true);
    street.WaitUntil([&] { return fighter.IsIn(PLAYER_STATE::RECOVERY); });
    street.Step();
    EXPECT_FALSE(fighter.movement.b_inForcedMovimentation);
}
