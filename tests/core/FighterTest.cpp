/*
 * Puts single fighters on a simulated street and checks the state they are in after switching on,
 * coming back, idling, picking things up, losing life and dying. Each test builds its own
 * Playground, writes the fighter's fields directly to reach an awkward state, lets time run with
 * Step, Wait or WaitUntil, and then reads the fields back. The pause, super and event flags belong
 * to StageController and GameState and not to a Playground, so the tests that raise them lower
 * them again before they end.
 */
#include "core/animation/PlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "engine/object/Content.h"
#include "items/ItemWeapon.h"
#include "stage/session/GameState.h"
#include "tests/support/Playground.h"

using enum PLAYER_STATE;

TEST(Fighter, IsRegisteredOnceHoweverOftenItIsSwitchedOn) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // Switching off has to take the fighter out of the stage's list, or the count of one below
    // would prove nothing about switching on.
    fighter.SetEnabled(false);
    EXPECT_TRUE(street.Stage().players.empty());
    fighter.SetEnabled(true);
    // SetEnabled(true) has already entered the fighter, so this direct call is the duplicate that
    // must be ignored.
    fighter.AddPlayerInGlobalList();
    EXPECT_EQ(street.Stage().players.size(), 1u);
}

// Spoils what a former life could leave behind, switches the fighter off and on, and expects full
// values. It runs once for each initial orientation, because b_right must be taken from
// b_initialOrientationIsRight and not from a fixed side.
TEST(Fighter, BeginsAnewWithAllThatItCanHave) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    for (bool looksRight : {true, false}) {
        fighter.b_initialOrientationIsRight = looksRight;
        fighter.f_currentLife = fighter.f_currentSpecial = 1;
        fighter.f_currentStun = 30;
        fighter.Enter(STUN);
        fighter.enum_lifeLevel = LIFE_LEVEL::LOW;
        fighter.hits.f_currentInvincibilityTime = 9;
        fighter.input_playerInput->b_invertControls = fighter.movement.b_inRun = true;
        fighter.b_stopUpdateProcessor = fighter.b_stopAttackProcessor = fighter.b_stopMovimentationProcessor =
            fighter.b_stopAnimationUpdate = true;
        fighter.b_deadActionStartCalled = fighter.b_deadActionFinishCalled = fighter.b_thrown = true;
        // A forced movement still running would drag the fighter along after it is switched on;
        // the comparison of x after three frames would show it.
        fighter.movement.SetForcedMovimentationWithTimeTrigger(90, 90, 0, 0, false, 9);
        fighter.SetEnabled(false);
        fighter.SetEnabled(true);
        EXPECT_EQ(fighter.f_currentLife, 100);
        EXPECT_EQ(fighter.f_currentSpecial, 100);
        EXPECT_EQ(fighter.f_currentStun, 0);
        EXPECT_EQ(fighter.b_right, looksRight);
        EXPECT_EQ(fighter.enum_lifeLevel, LIFE_LEVEL::HIGH);
        EXPECT_TRUE(fighter.IsIn(IDLE));
        EXPECT_EQ(fighter.hits.f_currentInvincibilityTime, 0);
        EXPECT_FALSE(fighter.b_thrown || fighter.b_deadActionStartCalled || fighter.b_deadActionFinishCalled);
        // Read after the restart, so the frames that follow must leave x exactly as it is while no
        // key is held.
        const float x = fighter.v2_groundReference.x;
        street.Step(3);
        EXPECT_EQ(fighter.v2_groundReference.x, x);
        street.Hold(fighter, INPUT_TYPE::RIGHT);
        street.Wait(0.1f);
        // Six units in 0.1 seconds is walking at 60 a second. Inverted controls would give x - 6,
        // and a run left switched on would show in the distance or in the clip.
        EXPECT_NEAR(fighter.v2_groundReference.x, x + 6, 0.1f) << "it walks as ever";
        EXPECT_TRUE(fighter.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("walk"));
        street.Press(fighter, INPUT_TYPE::PUNCH);
        EXPECT_TRUE(fighter.b_attackInAction);
        // The key has to be up before the second round, which again expects three frames without
        // movement.
        street.LetGo(fighter, INPUT_TYPE::RIGHT);
    }
}

// ResetPlayer refills life, but special is only raised to half of 100 when it is lower: 30 becomes
// 50, while 70 stays 70.
TEST(Fighter, ComesBackWithFullLifeAndAtLeastHalfItsSpecial) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    for (auto [before, after] : {std::pair{30.f, 50.f}, std::pair{70.f, 70.f}}) {
        fighter.f_currentLife = 1;
        fighter.f_currentSpecial = before;
        fighter.input_playerInput->b_invertControls = true;
        fighter.f_currentStun = 40;
        fighter.movement.SetForcedMovimentationWithGroundTouchTrigger(50, 50, 0, 50, true);
        // The fighter is put 60 above its ground reference, so the transform starts at 40 + 60 =
        // 100 and comes down to 40 in about half a second.
        fighter.ResetPlayer({150, 40}, 2, false, 60, true);
        EXPECT_EQ(fighter.f_currentLife, 100);
        EXPECT_EQ(fighter.f_currentStun, 0);
        EXPECT_EQ(fighter.f_currentSpecial, after);
        EXPECT_FALSE(fighter.input_playerInput->b_invertControls);
        EXPECT_EQ(fighter.GetTransformPosition(), (Vector2{150, 100}));
        EXPECT_NEAR(street.WaitUntil([&] { return !fighter.b_inAir; }), 0.49f, 0.03f);
        // The forced movement set before the reset would have carried x away from 150 during the
        // fall.
        EXPECT_EQ(fighter.v2_groundReference, (Vector2{150, 40}));  // straight down
        EXPECT_GT(fighter.hits.f_currentInvincibilityTime, 1);
    }
    // With no height there is no fall to wait for, so one frame must be enough to show the idle
    // clip.
    fighter.ResetPlayer({150, 40}, 0, false, /*distance=*/0, true);
    street.Step();
    EXPECT_TRUE(fighter.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("idle"))
        << "who is put on the ground stands there";
}

TEST(Fighter, StandsStillWhileTheWorldDoes) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    const SpriteAnimator& body = *fighter.animation_playerAnimation->animator_sprAnimatorBase;
    street.Hold(fighter, INPUT_TYPE::RIGHT);
    for (bool isSuper : {false, true}) {
        // One of the two flags is up in each round, so that each is shown to stop the fighter by
        // itself.
        StageController::IsGamePaused = !isSuper;
        StageController::SpecialInAction = isSuper;
        const float x = fighter.v2_groundReference.x;
        street.Wait(0.5f);
        EXPECT_EQ(fighter.v2_groundReference.x, x);
        EXPECT_TRUE(body.paused);
        StageController::IsGamePaused = StageController::SpecialInAction = false;
        // The key has been held all the time; walking must go on without a new press.
        street.Wait(0.5f);
        EXPECT_GT(fighter.v2_groundReference.x, x);
        EXPECT_FALSE(body.paused);
    }
    const float x = fighter.v2_groundReference.x;
    // Stops this one fighter while the world runs on and the key is still down.
    fighter.b_stopUpdateProcessor = true;
    street.Wait(0.5f);
    EXPECT_EQ(fighter.v2_groundReference.x, x);
}

// The fidget starts between 2.9 and 3.1 seconds of idling and is over by 3.5.
TEST(Fighter, FidgetsAfterAWhileWithoutAnythingToDo) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    street.Wait(2.9f);
    EXPECT_FALSE(fighter.GetInFidget());
    street.Wait(0.2f);
    EXPECT_TRUE(fighter.GetInFidget());
    street.Wait(0.4f);
    EXPECT_FALSE(fighter.GetInFidget()) << "once, and then it stands again";
    street.Hold(fighter, INPUT_TYPE::RIGHT);
    // Walking lasts longer than the idle time needed, so a clock that ran on meanwhile would cause
    // a fidget right after the key is let go.
    street.Wait(3.2f);
    street.LetGo(fighter, INPUT_TYPE::RIGHT);
    street.Step(2);
    EXPECT_FALSE(fighter.GetInFidget()) << "it has walked";
    street.Wait(3.1f);
    EXPECT_TRUE(fighter.GetInFidget());
    // Set in the middle of a fidget, which must end on the next frame and not when its clip is
    // through.
    fighter.b_disableFidget = true;
    street.Step();
    EXPECT_FALSE(fighter.GetInFidget());
}

TEST(Fighter, StoopsForAThingOnlyWhileItStandsOrWalks) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& thing = World::Create("thing").Add<ItemWeapon>();
    thing.SetEnabled(false);
    for (PLAYER_STATE state : {IDLE, WALK, RUN, JUMP, GRAB, RECEIVE_DAMAGE, STUN, BLOCK}) {
        fighter.ResetToIdle();
        fighter.Enter(state);
        // Keeps the pain and the stun from running out before the press is handled, which would
        // turn them into states that may pick things up.
        fighter.hits.f_currentTimeToRecoveryFromDamage = fighter.hits.f_currentTimeToRecoveryFromStun = 1;
        thing.b_itemInScene = true;
        fighter.items.item_inBase = &thing;
        street.Press(fighter, INPUT_TYPE::PUNCH);
        EXPECT_EQ(fighter.IsIn(GET_ITEM), state == IDLE || state == WALK) << NameOf(state);
        fighter.attacks.StopCurrentAction();
    }
    fighter.ResetToIdle();
    // The fighter is idle and the thing is in reach, so b_inUse alone must prevent the pick-up.
    thing.b_inUse = true;
    fighter.items.item_inBase = &thing;
    street.Press(fighter, INPUT_TYPE::PUNCH);
    EXPECT_FALSE(fighter.IsIn(GET_ITEM)) << "somebody was quicker";
    street.Wait(1);
    fighter.items.item_inBase = &thing;
    // Switching off the hosts of the boxes must also clear item_inBase, or a later press would
    // reach for a thing that is no longer touched.
    for (const auto& box : fighter.list_colliders) box->Host().SetActive(false);
    EXPECT_FALSE(fighter.items.item_inBase) << "its feet are off the ground";
}

TEST(Fighter, TakesOneThingAtATimeAndLosesWhatIsInOtherHands) {
    Playground street;
    auto &fighter = street.AddFighter({100, 50}), &other = street.AddFighter({200, 50});
    // The template names its component as text, so the type is registered before anything is
    // spawned from it.
    RegisterTypes<ItemWeapon>();
    Content::AddTemplate("Test/Knife",
                         R"({"components": {"ItemWeapon": {"f_weaponLife": 9, "i_dropQtd": 9}}})");
    auto &knife = *World::Spawn("Test/Knife").Get<ItemWeapon>(),
         &another = *World::Spawn("Test/Knife").Get<ItemWeapon>();
    fighter.Enter(GET_ITEM);
    // The second catch comes while the first knife is in hand. It must neither replace that knife
    // nor mark the other one as used.
    for (ItemWeapon* thing : {&knife, &another}) fighter.items.CatchItem(thing, /*blockRpc=*/false);
    EXPECT_EQ(fighter.items.weapon_curretWeapon, &knife);
    EXPECT_FALSE(another.b_inUse);
    // Only the knife is told of its new owner; the fighter has to notice on its next frame and
    // drop its own reference.
    knife.SetPlayerOwner(&other);
    street.Step();
    EXPECT_FALSE(fighter.items.weapon_curretWeapon);
}

TEST(Fighter, LifeHasThreeLevels) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // The values lie on both sides of each limit, with 100 as the maximum: 50 is already MID and
    // 20 is already LOW.
    for (auto [life, level] : {std::pair{51.f, LIFE_LEVEL::HIGH}, std::pair{50.f, LIFE_LEVEL::MID},
                               std::pair{21.f, LIFE_LEVEL::MID}, std::pair{20.f, LIFE_LEVEL::LOW}}) {
        fighter.f_currentLife = life;
        street.Step();
        EXPECT_EQ(fighter.enum_lifeLevel, level) << life;
    }
    // Life is still 20 here. A share of a maximum of zero can't be worked out by division, and the
    // result has to be LOW.
    fighter.f_maxLife = 0;
    street.Step();
    EXPECT_EQ(fighter.enum_lifeLevel, LIFE_LEVEL::LOW);
}

TEST(Fighter, AnEventMakesItImmuneAndWhatOthersSetLasts) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // Set by hand with no event on; frames without a change of event must not clear it.
    fighter.hits.b_disableReceiveHit = true;
    street.Step(3);
    EXPECT_TRUE(fighter.hits.b_disableReceiveHit);
    // The end of an event clears the flag even though it had been set by hand before the first
    // one, so such a setting lasts only until an event ends.
    for (bool isEvent : {true, false, true, false}) {
        GameState::IsInEvent = isEvent;
        street.Step();
        EXPECT_EQ(fighter.hits.b_disableReceiveHit, isEvent);
    }
}

TEST(Fighter, KeepsTheNewestActions) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // Twelve actions go into a list that keeps ten, so 0 and 1 fall out at the front and 2 is the
    // oldest left.
    for (int i = 0; i < 12; ++i) {
        ActionStruct action;
        action.i_action = i;
        fighter.AddGeneratedAction(action);
    }
    EXPECT_EQ(fighter.list_generatedPlayerActions.size(), 10u);
    EXPECT_EQ(fighter.list_generatedPlayerActions.front().i_action, 2);
}

TEST(Fighter, TheLaneExcludesItsBounds) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // The fighter's depth is 50, so the bounds are 50 - 11 = 39 and 50 + 9 = 59, and neither
    // belongs to the lane. The distance of 100 in x plays no part. With true as the last argument
    // the same 59 is accepted.
    EXPECT_TRUE(fighter.CheckObjectInLane({0, 58}, -11, 9, false));
    EXPECT_FALSE(fighter.CheckObjectInLane({0, 59}, -11, 9, false));
    EXPECT_FALSE(fighter.CheckObjectInLane({0, 39}, -11, 9, false));
    EXPECT_TRUE(fighter.CheckObjectInLane({0, 59}, -11, 9, true));
}

// The old clip has ended when the stun begins. Whoever asks too early whether the clip is over
// would hear yes, and the fighter would get up without having lain down.
TEST(Fighter, LiesForAWhileAlsoWhenItsLastClipHadJustEnded) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    fighter.Enter(RECEIVE_DAMAGE);
    fighter.hits.f_currentTimeToRecoveryFromDamage = 9;
    fighter.animation_playerAnimation->b_changeHitSprite = true;
    street.Wait(0.5f);  // longer than the clip
    fighter.Enter(STUN);
    // Far longer than the 0.6 seconds expected below, so it is not this time that ends the lying.
    fighter.hits.f_currentTimeToRecoveryFromStun = 9;
    fighter.hits.info_damage.f_invincibilityTimeFromStunRecovery = 2;
    EXPECT_NEAR(street.WaitUntil([&] { return fighter.IsIn(RECOVERY); }), 0.6f,
                0.05f);  // it topples, and lies for the clip of the stun
    street.WaitUntil([&] { return fighter.IsIn(IDLE); });
    EXPECT_NEAR(fighter.hits.f_currentInvincibilityTime, 2, 0.1f);
}

TEST(Fighter, DiesWhenItIsNoLongerInvincible) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    fighter.hits.b_invincible = true;
    // The order to die comes while the fighter can't be hurt. It has to be kept, without any sign
    // of it, until b_invincible is cleared.
    fighter.KillPlayer();
    street.Wait(1);
    EXPECT_TRUE(fighter.IsIn(IDLE));
    EXPECT_FALSE(fighter.b_inAir);

    int deaths = 0;
    Vector2 place;
    fighter.DEAD.Add(fighter, [&](PlayerController&, Vector2 where) { ++deaths, place = where; });
    fighter.hits.b_invincible = false;
    street.Step(2);
    EXPECT_TRUE(fighter.IsIn(DEAD_TIME));
    EXPECT_TRUE(fighter.b_inAir);
    street.Wait(3);
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(place, fighter.v2_groundReference) << "where others are brought back";
    fighter.ResetPlayer({100, 50}, 0, false, 0, true);
    street.Wait(0.5f);
    // Dies in the middle of a punch, whose clip must give way to the one for dying in the air.
    street.Press(fighter, INPUT_TYPE::PUNCH);
    fighter.KillPlayer();
    street.Step(3);
    EXPECT_TRUE(fighter.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying("dead_air"))
        << "his blow is over";
    street.Wait(3);
    // The reset must also have cleared the marks of the first death, or DEAD would not be raised a
    // second time.
    EXPECT_EQ(deaths, 2) << "and so it does the next time";
}
