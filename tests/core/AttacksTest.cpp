/*
 * Checks how a fighter's attacks are chosen, chained, recorded and replayed. The first tests work
 * on bare AttackInfo objects; the rest build a Playground, give a fighter button presses and let
 * simulated time pass. What came of it is read from the clip that plays, the player state, the
 * enemy's life and the list of generated actions. Order matters throughout: a chain test first
 * waits for the blow to land, then presses the next button, because the same press gives another
 * result before the hit, after a miss or once the chain has lapsed. Fighters with b_executeActions
 * set take their moves from a queue of actions instead.
 */
#include <gmock/gmock.h>

#include "core/animation/PlayerAnimation.h"
#include "core/attack/Combo.h"
#include "tests/support/Playground.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::RUN;
using enum INPUT_TYPE;

// Asks the animator for the clip by name. As each kind of blow has a clip of its own, this tells
// which attack the fighter chose, where b_attackInAction tells merely that there is one.
static bool Plays(const NormalPlayerController& fighter, const char* clip) {
    return fighter.animation_playerAnimation->animator_sprAnimatorBase->IsPlaying(clip);
}

TEST(AttackInfo, ItsLevelChoosesAConfigurationFromTheFirstToTheLast) {
    AttackInfo attack;
    // With no configurations in the list, each call has to hand out a fresh object. A shared
    // default would let a change made through one attack show up in another.
    EXPECT_NE(attack.GetAttackConfigurations(),
              attack.GetAttackConfigurations());  // nobody writes into another's
    attack.list_configurations = {std::make_shared<AttackConfigurations>(),
                                  std::make_shared<AttackConfigurations>()};
    // The level is clamped to the list: with two entries, -2 gives index 0 and 3 gives index 1.
    // Spelling out std::pair in the first element fixes the type for the bare braces after it.
    for (auto [level, index] : {std::pair{-2, 0u}, {0, 0u}, {1, 1u}, {3, 1u}}) {
        attack.ForceLevel(level);
        EXPECT_EQ(attack.GetAttackConfigurations(), attack.list_configurations[index]) << level;
    }
    // The level is still 3 from the loop, so this empties the very slot it picks. A null entry
    // must yield default values, hence the comparison of contents and not of pointers.
    attack.list_configurations[1] = nullptr;
    EXPECT_EQ(*attack.GetAttackConfigurations(), AttackConfigurations());
}

// The copy is deep: it gets its own object with the same damage, so tuning one attack leaves the
// other alone. Copying stops at the first null entry, so three slots with a hole in the middle
// become one, and the valid third is dropped too.
TEST(AttackInfo, ACopyHasItsOwnConfigurationsUpToAMissingOne) {
    AttackInfo attack;
    attack.list_configurations = {std::make_shared<AttackConfigurations>(), nullptr,
                                  std::make_shared<AttackConfigurations>()};
    attack.list_configurations[0]->f_damage = 5;
    AttackInfo copy(attack);
    ASSERT_EQ(copy.list_configurations.size(), 1u);
    EXPECT_NE(copy.list_configurations[0], attack.list_configurations[0]);
    EXPECT_EQ(copy.list_configurations[0]->f_damage, 5);
}

TEST(AttackInfo, SequencesAreSeenFromTheFighter) {
    using enum ATTACK_SEQUENCE;
    // The flag says whether the fighter faces right. Facing left, FRONT becomes LEFT; facing
    // right, BACK becomes LEFT, and NONE yields no input at all, so three steps shrink to two.
    // PUNCH and KICK need their enum's name here because the block's using enum hides the input
    // buttons of the same name.
    EXPECT_EQ(AttackInfo::ConvertSequenceInInputList({FRONT, FRONT, ATTACK_SEQUENCE::PUNCH}, false),
              (std::vector{LEFT, LEFT, INPUT_TYPE::PUNCH}));
    EXPECT_EQ(AttackInfo::ConvertSequenceInInputList({BACK, NONE, ATTACK_SEQUENCE::KICK}, true),
              (std::vector{LEFT, INPUT_TYPE::KICK}));
}

// The button stays down for the whole test. The blow lasts about 0.3 s, and 0.2 s later the
// fighter must still be idle with one recorded action; if a held button counted as a new press, a
// second attack would show up in either check.
TEST(Attacks, APunchIsOneAttackHoweverLongTheButtonIsHeld) {
    for (auto [button, clip] : {std::pair{PUNCH, "punch_1"}, {KICK, "kick_1"}}) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        street.AddEnemy({130, 50});
        street.Hold(fighter, button);
        street.Step();
        EXPECT_TRUE(fighter.b_attackInAction);
        EXPECT_TRUE(Plays(fighter, clip));
        EXPECT_NEAR(street.WaitUntil([&] { return !fighter.b_attackInAction; }), 0.3f, 0.03f);
        street.Wait(0.2f);
        EXPECT_TRUE(fighter.IsIn(IDLE));
        EXPECT_FALSE(fighter.b_attackInAction);
        EXPECT_EQ(fighter.list_generatedPlayerActions.size(), 1u);
    }
}

// A jump has a crouch at both ends. Eight frames after the press the fighter is still in the one
// before take-off; the first pass then waits until he has left the ground and come back, so the
// second pass tests the crouch of the landing.
TEST(Attacks, NobodyStrikesWhileHeCrouches) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    street.Press(fighter, JUMP);
    street.Step(8);
    for (bool hasLanded : {false, true}) {
        ASSERT_TRUE(fighter.movement.IsCrouching());
        street.Press(fighter, KICK);
        EXPECT_FALSE(fighter.b_attackInAction) << hasLanded;
        if (!hasLanded) {
            street.WaitUntil([&] { return fighter.b_inAir; });
            street.WaitUntil([&] { return !fighter.b_inAir; });
        }
    }
}

TEST(Attacks, AChainGoesOnOnlyAfterAHit) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& enemy = street.AddEnemy({130, 50});
    street.Press(fighter, PUNCH);
    // This press must be dropped and not saved up: after the next accepted punch the chain holds
    // two entries, not three.
    street.Press(fighter, PUNCH);  // too early
    EXPECT_TRUE(Plays(fighter, "punch_1"));
    // The enemy starts with 100 life, so the first drop marks the moment the blow lands, which is
    // what lets the chain go on.
    street.WaitUntil([&] { return enemy.f_currentLife < 100; });
    street.Press(fighter, PUNCH);
    EXPECT_TRUE(Plays(fighter, "punch_2"));  // cuts into the clip of the last one
    EXPECT_EQ(fighter.attacks.list_lastAttacks, (std::vector{ATTACK_TYPE::PUNCH, ATTACK_TYPE::PUNCH}));

    // Puts the enemy back where he started, so that the second punch finds him in reach whatever
    // the first did to his position.
    enemy.SetTransformPosition({130, 50});
    street.WaitUntil([&] { return fighter.attacks.b_hitConfirmationForCombo; });
    street.Press(fighter, KICK);
    EXPECT_TRUE(Plays(fighter, "kick_2"));
    // With no further blow for a second the chain lapses and its memory is cleared, so the next
    // punch would count as a first one.
    street.Wait(1);
    EXPECT_TRUE(fighter.attacks.list_lastAttacks.empty());
}

TEST(Attacks, TheNextOfAChainWaitsForItsMoment) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& enemy = street.AddEnemy({130, 50});
    // Here the hit alone isn't enough. The press right after it comes before the 0.15 s are over
    // and is ignored; the one 0.2 s later is accepted and gives punch_2.
    fighter.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0]
        ->f_timeToEnableNextComboAttack = 0.15f;
    street.Press(fighter, PUNCH);
    street.WaitUntil([&] { return enemy.f_currentLife < 100; });
    street.Press(fighter, PUNCH);
    EXPECT_TRUE(Plays(fighter, "punch_1")) << "too early";
    street.Wait(0.2f);
    street.Press(fighter, PUNCH);
    EXPECT_TRUE(Plays(fighter, "punch_2"));
}

TEST(Attacks, AChainEndsWithTheFirstBlowThatMisses) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& enemy = street.AddEnemy({130, 50});
    const auto& second = fighter.attacks.info_attacks.list_combos[0]->comboList[0].attackList[0];
    // Keeps the chain open for longer than the 0.7 s waited below. Otherwise the kick could fail
    // because time ran out, and the test would no longer tell a hit from a miss.
    second->list_configurations[0]->f_timeToDisableCombo = 1;
    for (bool meets : {true, false}) {
        // Both rounds share one Playground, so the enemy is restored here and the 2 s at the end
        // of the loop let the previous chain die out.
        enemy.ResetPlayer({130, 50}, 0, false, 0, true);
        street.Step();
        street.Press(fighter, PUNCH);
        street.WaitUntil([&] { return fighter.attacks.b_hitConfirmationForCombo; });
        street.Press(fighter, PUNCH);
        ASSERT_TRUE(Plays(fighter, "punch_2"));
        // The enemy is moved once punch_2 has begun: at 130 the blow meets him, at 300 it goes
        // past. The first punch has hit in both rounds, so the second alone decides whether the
        // kick may follow.
        enemy.ResetPlayer({meets ? 130.f : 300.f, 50}, 0, false, 0, true);
        street.Wait(0.7f);
        street.Press(fighter, KICK);
        EXPECT_EQ(Plays(fighter, "kick_2"), meets);
        EXPECT_EQ(fighter.b_attackInAction, meets) << "who has missed waits for a moment";
        street.Wait(2);
    }
}

// Pressing and then holding the same direction starts a run, as the hitless round shows. After a
// punch that hit, the chain is still open when the attack ends, and the same input must not turn
// into a run.
TEST(Attacks, NobodyRunsInTheMiddleOfAChain) {
    for (bool hits : {true, false}) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        street.AddEnemy({hits ? 130.f : 300.f, 50});
        street.Press(fighter, PUNCH);
        street.WaitUntil([&] { return !fighter.b_attackInAction; });
        street.Press(fighter, RIGHT);
        street.Hold(fighter, RIGHT);
        street.Step(2);
        EXPECT_EQ(fighter.IsIn(RUN), !hits);
    }
}

TEST(Attacks, AChainThatIsNotUnlockedBreaksAtOnce) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& enemy = street.AddEnemy({130, 50});
    // The hit is good and the sequence is right, so the lock is the sole reason for punch_break in
    // place of punch_2.
    fighter.attacks.info_attacks.list_combos[0]->b_comboUnlocked = false;
    street.Press(fighter, PUNCH);
    street.WaitUntil([&] { return enemy.f_currentLife < 100; });
    street.Press(fighter, PUNCH);
    EXPECT_TRUE(Plays(fighter, "punch_break"));
}

TEST(Attacks, WhatNoComboKnowsBreaksTheChain) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& enemy = street.AddEnemy({130, 50});
    street.Press(fighter, PUNCH);
    street.WaitUntil([&] { return enemy.f_currentLife < 100; });
    // A kick straight after one punch matches no combo, though after two punches it gives kick_2.
    // The breaking blow starts the memory afresh: the list holds the kick alone, without the punch
    // before it.
    street.Press(fighter, KICK);
    EXPECT_TRUE(Plays(fighter, "kick_break"));
    EXPECT_EQ(fighter.attacks.list_lastAttacks, std::vector{ATTACK_TYPE::KICK});
}

TEST(Attacks, WhoLearnsABetterPunchKicksAsBefore) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    auto& chains = fighter.attacks.info_attacks.list_combos;
    // Both names refer to the combo lists themselves and not to slots of chains, so the push_back
    // below can't leave them dangling.
    auto &punches = *chains[0], &kicks = fighter.Host().Add<ComboList>();
    chains.push_back(&kicks);
    punches.b_finisherPunch = kicks.b_comboUnlocked = true;
    kicks.b_finisherPunch = false;
    const auto levels = [&] { return std::pair(punches.i_currentComboLevel, kicks.i_currentComboLevel); };
    // The first argument picks the lists by their b_finisherPunch: 1 raises the punches to 2 and
    // leaves the kicks at 0, then 0 raises the kicks to 1 and leaves the punches at 2.
    fighter.attacks.ComboLevelUp(/*punchFinisher=*/1, 2);
    EXPECT_EQ(levels(), std::pair(2, 0));
    fighter.attacks.ComboLevelUp(/*punchFinisher=*/0, 1);
    EXPECT_EQ(levels(), std::pair(2, 1));
}

TEST(Attacks, FrontFrontPunchIsABlitzForWhoHasLearntIt) {
    // Unlearnt, the sequence is just the next punch of the chain. Level 3 is cut down to 2, the
    // highest there is. One row faces left, to show that the front is taken from the fighter's
    // side and not from a fixed button.
    for (auto [level, front, clip, levelThen] : {std::tuple{0, RIGHT, "punch_2", 0},
                                                 {1, LEFT, "combo_blitz_punch", 1},
                                                 {3, RIGHT, "combo_blitz_punch", 2}}) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        fighter.b_right = front == RIGHT;
        const Vector2 place{fighter.b_right ? 130.f : 70.f, 50};
        auto& enemy = street.AddEnemy(place);
        fighter.attacks.BlitzPunchLevelUp(level);
        // Set on each entry of the list, so that it holds whichever one the learnt level uses.
        for (const auto& blitz : fighter.attacks.info_attacks.list_blitzPunchInCombo)
            blitz->list_configurations[0]->f_timeToDisableCombo = 0.5f;
        street.Press(fighter, PUNCH);
        street.WaitUntil([&] { return enemy.f_currentLife < 100; });
        for (INPUT_TYPE button : {front, front, PUNCH}) street.Press(fighter, button);
        EXPECT_TRUE(Plays(fighter, clip)) << level;
        EXPECT_EQ(fighter.attacks.i_blitzPunchLevel, levelThen);
        enemy.SetTransformPosition(place);
        // The three presses are still recent while this half second passes. The count of two, the
        // opening punch and its successor, proves that they don't set off another attack.
        street.Wait(0.5f);
        EXPECT_EQ(fighter.list_generatedPlayerActions.size(), 2u) << "it comes once";
    }
}

TEST(Attacks, AheadAheadAndAButtonIsItsOwnBlitzOrTheOneThatIsKnown) {
    const auto blitz = [](int knownPunch, int knownKick, INPUT_TYPE button) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        auto& enemy = street.AddEnemy({130, 50});
        PlayerAttacksInfo& moves = fighter.attacks.info_attacks;
        // A copy of the punch blitz under another type serves as the kick blitz. Since both then
        // share a clip, the tests compare attack types and not clip names. Copying also keeps the
        // punch's own AttackInfo unchanged.
        const auto kick = std::make_shared<AttackInfo>(*moves.list_blitzPunchInCombo[0]);
        kick->enum_attackType = ATTACK_TYPE::BLITZ_KICK;
        moves.list_blitzKick = moves.list_blitzKickInCombo = {kick};
        fighter.attacks.BlitzPunchLevelUp(knownPunch);
        fighter.attacks.BlitzKickLevelUp(knownKick);
        street.Press(fighter, PUNCH);
        street.WaitUntil([&] { return enemy.f_currentLife < 100; });
        for (INPUT_TYPE press : {RIGHT, RIGHT, button}) street.Press(fighter, press);
        // Returned by value, so the result outlives the Playground, which ends with this call.
        return fighter.attackInfo_currentAttack->enum_attackType;
    };
    // With both blitzes known the button decides. With one known, either button gives that one.
    // With none, the directions count for nothing and an ordinary kick follows.
    EXPECT_EQ(blitz(1, 1, PUNCH), ATTACK_TYPE::BLITZ_PUNCH);
    EXPECT_EQ(blitz(1, 1, KICK), ATTACK_TYPE::BLITZ_KICK);
    EXPECT_EQ(blitz(1, 0, KICK), ATTACK_TYPE::BLITZ_PUNCH);
    EXPECT_EQ(blitz(0, 1, PUNCH), ATTACK_TYPE::BLITZ_KICK);
    EXPECT_EQ(blitz(0, 0, KICK), ATTACK_TYPE::KICK);
}

TEST(Attacks, ARunEndsInTheBlitzOfTheButtonOrInTheOneThatIsKnown) {
    using enum ATTACK_TYPE;
    // The same choice as in a chain, but starting from a run and with another outcome when neither
    // blitz is known: the press then gives no attack at all, which NONE stands for below.
    for (auto [knownPunch, knownKick, button, blow] : {std::tuple{1, 1, INPUT_TYPE::PUNCH, BLITZ_PUNCH},
                                                       {1, 1, INPUT_TYPE::KICK, BLITZ_KICK},
                                                       {1, 0, INPUT_TYPE::KICK, BLITZ_PUNCH},
                                                       {0, 1, INPUT_TYPE::PUNCH, BLITZ_KICK},
                                                       {0, 0, INPUT_TYPE::PUNCH, NONE}}) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        PlayerAttacksInfo& moves = fighter.attacks.info_attacks;
        const auto kick = std::make_shared<AttackInfo>(*moves.list_blitzPunch[0]);
        kick->enum_attackType = BLITZ_KICK;
        moves.list_blitzKick = moves.list_blitzKickInCombo = {kick};
        fighter.attacks.BlitzPunchLevelUp(knownPunch);
        fighter.attacks.BlitzKickLevelUp(knownKick);
        street.Press(fighter, RIGHT);
        street.Hold(fighter, RIGHT);
        street.Step(3);
        ASSERT_TRUE(fighter.IsIn(RUN));
        street.Press(fighter, button);
        // May be null when the press gave no attack, hence the test before the type is read.
        const auto& attack = fighter.attackInfo_currentAttack;
        EXPECT_EQ(attack ? attack->enum_attackType : NONE, blow);
    }
}

TEST(Attacks, PunchAndJumpTogetherBurstForAPrice) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // The burst costs 25: the first round takes 30 down to 5, and in the second 5 is too little,
    // so nothing is deducted. That is why both rounds expect 5.
    fighter.f_currentSpecial = 30;
    for (const char* clip : {"area_special", "punch_1"}) {  // the second time it can't pay
        street.Hold(fighter, JUMP);
        street.Press(fighter, PUNCH);
        EXPECT_EQ(fighter.f_currentSpecial, 5);
        EXPECT_EQ(Plays(fighter, "area_special"), std::string(clip) == "area_special");
        street.LetGo(fighter, JUMP);
        street.Wait(1.5f);
    }
}

TEST(Attacks, ABurstFollowsAChainOnlyWhenThatIsNearlyOver) {
    // The seconds count from the moment the punch lands. At 0.05 and 0.2 the chain still holds the
    // fighter and the press is refused; at 0.4 it goes through.
    for (auto [seconds, bursts] : {std::pair{0.05f, false}, {0.2f, false}, {0.4f, true}}) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        auto& enemy = street.AddEnemy({130, 50});
        street.Press(fighter, PUNCH);
        street.WaitUntil([&] { return enemy.f_currentLife < 100; });
        street.Wait(seconds);
        street.Press(fighter, SPECIAL);
        EXPECT_EQ(Plays(fighter, "area_special"), bursts) << seconds;
    }
}

TEST(Attacks, FingersThatLandAlmostTogetherBurstToo) {
    const struct {
        INPUT_TYPE first, second;
        int framesBetween;
        bool bursts;
    } cases[] = {
        {PUNCH, JUMP, 2, true}, {JUMP, PUNCH, 2, true}, {PUNCH, JUMP, 6, false}, {JUMP, PUNCH, 6, false}};
    for (const auto& each : cases) {
        Playground street;
        auto& fighter = street.AddFighter({100, 50});
        fighter.f_currentSpecial = 30;
        street.Press(fighter, each.first);
        // One frame less, because Press itself takes a frame. Two frames apart still count as
        // together in either order, six don't.
        street.Step(each.framesBetween - 1);
        street.Press(fighter, each.second);
        EXPECT_EQ(Plays(fighter, "area_special"), each.bursts) << each.first;
        // Runs for the cases without a burst. The two late presses must not be remembered and
        // joined afterwards, so each of the 90 frames is checked.
        for (int i = 0; i < 90 && !each.bursts; ++i) {  // nor later, once the fighter stands again
            street.Step();
            ASSERT_FALSE(Plays(fighter, "area_special")) << each.first;
        }
    }
}

TEST(Attacks, AnAirAttackEndsWithTheJump) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    street.Press(fighter, JUMP);
    // Upward speed is positive, so this waits until the fighter is falling fast. The kick thus
    // begins shortly before the landing, which has to cut it off.
    street.WaitUntil([&] { return fighter.b_inAir && fighter.v2_currentSpeed.y < -150; });
    street.Press(fighter, KICK);
    EXPECT_TRUE(Plays(fighter, "jump_kick"));
    // Holding the opposite direction tries to turn him; he must keep facing right for as long as
    // the kick lasts.
    street.Hold(fighter, LEFT);
    street.Step(2);
    EXPECT_TRUE(fighter.b_right) << "turned in the middle of the kick";
    EXPECT_LT(street.WaitUntil([&] { return !fighter.b_inAir; }), 0.25f);
    EXPECT_FALSE(fighter.b_attackInAction);
}

TEST(Attacks, ARunEndsInABlitz) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    fighter.attacks.BlitzPunchLevelUp(1);
    street.Press(fighter, RIGHT);
    street.Hold(fighter, RIGHT);
    street.Step(3);
    EXPECT_TRUE(fighter.IsIn(RUN));
    street.Press(fighter, PUNCH);
    EXPECT_TRUE(Plays(fighter, "blitz_punch"));
    const float x = fighter.v2_groundReference.x;
    street.Wait(0.2f);
    // The blitz carries the fighter forward by itself, about 20 units in 0.2 s.
    EXPECT_NEAR(fighter.v2_groundReference.x, x + 20, 1);
}

TEST(Attacks, NobodyStrikesFromTheGround) {
    using enum PLAYER_STATE;
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    for (PLAYER_STATE state : {STUN, RECOVERY, RECEIVE_DAMAGE, GET_ITEM, GET_ITEM_RETURN, DEAD_TIME,
                               SPECIAL_START, SPECIAL_ACTION, SPECIAL_END}) {
        fighter.ResetToIdle();
        fighter.Enter(state);
        // Leaves time on both recovery timers, so that the hurt states don't run out before the
        // press is handled.
        fighter.hits.f_currentTimeToRecoveryFromDamage = fighter.hits.f_currentTimeToRecoveryFromStun = 1;
        street.Press(fighter, PUNCH);
        EXPECT_FALSE(fighter.b_attackInAction) << NameOf(state);
    }
}

TEST(Attacks, WhoIsHurtBurstsOnTheSpotAndWhoFliesCannot) {
    Playground street;
    auto& fighter = street.AddFighter({200, 50});
    auto& enemy = street.AddEnemy({260, 50});
    // Without vertical speed the hit pushes the fighter along the ground, where he can still
    // burst; with 100 it throws him into the air, where he can't.
    for (float up : {0.f, 100.f}) {
        AttackConfigurations push;
        push.f_enemyHorizontalSpeed = push.f_enemyHorizontalMinSpeed = 60;
        push.f_enemyVerticalSpeed = up;
        fighter.ReceiveHit(nullptr, nullptr, &enemy, AttackInfo::Of(push), {260, 50},
                           /*forceHitSuccess=*/false, /*blockRPC=*/false);
        street.Step(5);
        street.Press(fighter, SPECIAL);
        EXPECT_EQ(Plays(fighter, "area_special"), up == 0);
        const float x = fighter.v2_groundReference.x;
        street.Wait(0.2f);
        // The exact comparison is intended: a burst must stop the slide completely, while the
        // thrown fighter goes on moving.
        EXPECT_EQ(fighter.v2_groundReference.x == x, up == 0);
        street.Wait(1);
    }
}

TEST(Attacks, WhoIsHurtBurstsWithTwoFingersToo) {
    // A first button pressed while hurt still counts for the pair: a second one 1 or 3 frames
    // later completes the burst, 8 frames later it is too late.
    for (int framesBetween : {1, 3, 8}) {
        Playground street;
        auto& fighter = street.AddFighter({200, 50});
        fighter.Enter(PLAYER_STATE::RECEIVE_DAMAGE);
        fighter.hits.f_currentTimeToRecoveryFromDamage = 1;
        street.Press(fighter, PUNCH);
        street.Step(framesBetween - 1);
        street.Press(fighter, JUMP);
        EXPECT_EQ(Plays(fighter, "area_special"), framesBetween < 8) << framesBetween;
    }
}

TEST(Attacks, OnlyWhoStandsOrWalksGuardsHimself) {
    using enum PLAYER_STATE;
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    for (PLAYER_STATE state : {IDLE, WALK, RUN, JUMP, GRAB, STUN, RECEIVE_DAMAGE, GET_ITEM}) {
        fighter.ResetToIdle();
        fighter.Enter(state);
        fighter.attacks.MakeBlock();
        // Relies on the order of PLAYER_STATE, in which IDLE, WALK and RUN come no later than RUN
        // and the other states tried here come after it. A state inserted among them changes what
        // this expects.
        const bool blocks = state <= RUN;
        EXPECT_EQ(fighter.IsIn(BLOCK), blocks) << NameOf(state);
        fighter.attacks.StopCurrentAction();
        ActionStruct ends;
        // Ending a guard leads to IDLE, but the same action must leave a fighter who isn't
        // guarding in the state he has.
        ends.i_action = int(PLAYER_ACTIONS::CANCEL_BLOCK);
        fighter.attacks.MakeAction(ends, /*addItemInGeneratedActionList=*/false,
                                   /*callingByActionProcessors=*/false);
        EXPECT_EQ(fighter.GetPlayerState(), blocks ? IDLE : state);
        fighter.attacks.StopCurrentAction();
    }
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"in the air", [&] { fighter.b_inAir = true; }},
        {"striking", [&] { fighter.b_attackInAction = true; }},
        {"landing", [&] { fighter.movement.b_groundTouchState = true; }}};
    for (const auto& [moment, become] : moments) {
        fighter.ResetToIdle();
        // Cleared by hand, so that being in the air from the first moment can't be what prevents
        // the guard in the later ones.
        fighter.b_inAir = false;
        become();
        fighter.attacks.MakeBlock();
        EXPECT_FALSE(fighter.IsIn(BLOCK)) << moment;
        fighter.attacks.StopCurrentAction();
    }
}

TEST(Attacks, AnAttackWithoutAClipEndsAtOnce) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    // No clip has this name, so no animation could ever bring the attack to its end. It has to be
    // over within the same press, and the kick that follows is then a first blow, not part of a
    // chain.
    fighter.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0]->str_animation = "unheard_of";
    street.Press(fighter, PUNCH);
    EXPECT_FALSE(fighter.b_attackInAction);
    street.Press(fighter, KICK);
    EXPECT_TRUE(Plays(fighter, "kick_1"));
}

TEST(Attacks, ACopyRepeatsActionsWithGapsBetweenThem) {
    Playground street;
    auto& copy = street.AddFighter({100, 50});
    copy.b_executeActions = true;
    // Lets the first action's gap pass beforehand, so that it runs at once.
    street.Wait(1);
    const float nonsense = std::numeric_limits<float>::infinity();
    // A gap is the wait before its own action, counted from the previous one. It is kept between
    // 0.2 and 3 s: 0.05 becomes 0.2, and infinity becomes 3, so a senseless value can't stall the
    // queue. That gives waits of about 0, 0.2, 3 and 0.2 s.
    for (float gap : {0.05f, 0.05f, nonsense, 0.05f}) {
        ActionStruct jump;
        jump.i_action = int(PLAYER_ACTIONS::JUMP);
        jump.f_timeToCallNextAction = gap;
        copy.AddActionForExecution(jump);
    }
    std::vector<float> waits;
    // The body sees left as 3, 2, 1 and 0, so each wait ends when one more action has been taken
    // from the queue.
    for (size_t left = 4; left-- > 0;)
        waits.push_back(street.WaitUntil([&] { return copy.list_actionsForExecution.size() == left; }));
    EXPECT_THAT(waits, testing::ElementsAre(testing::Lt(0.03f), testing::FloatNear(0.2f, 0.02f),
                                            testing::FloatNear(3, 0.02f), testing::FloatNear(0.2f, 0.02f)));
}

TEST(Attacks, ACopyGoesOnWithItsOwnersChainThoughItHasHitNobodyHere) {
    Playground street;
    auto& copy = street.AddFighter({100, 50});
    copy.b_executeActions = true;
    ActionStruct second;
    second.i_action = int(PLAYER_ACTIONS::PUNCH);
    // The action brings along the blows that came before it. From this one earlier punch the copy
    // knows to play punch_2, though it has neither punched nor hit anybody itself.
    second.list_attackTypes = {ATTACK_TYPE::PUNCH};
    copy.AddActionForExecution(second);
    street.Step(2);
    EXPECT_TRUE(Plays(copy, "punch_2"));
}

TEST(Attacks, OnlyTheOwnerDecidesAndItsActionsAreKeptToBeSent) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    street.Hold(fighter, LEFT);
    street.Press(fighter, PUNCH);
    ASSERT_EQ(fighter.list_generatedPlayerActions.size(), 1u);
    EXPECT_EQ(fighter.list_generatedPlayerActions[0].i_action, int(PLAYER_ACTIONS::PUNCH));
    // The held direction turns the fighter before the blow, and the recorded action carries that
    // side: false means left.
    EXPECT_FALSE(fighter.list_generatedPlayerActions[0].b_side);
    EXPECT_FALSE(fighter.b_right);
    street.Wait(1);
    // In an event the attack still takes place but isn't recorded, so the list keeps the one
    // action from before.
    fighter.b_inEvent = true;
    street.Press(fighter, PUNCH);
    EXPECT_TRUE(fighter.b_attackInAction);
    EXPECT_EQ(fighter.list_generatedPlayerActions.size(), 1u) << "each machine plays its scenes itself";
}

TEST(Attacks, AFrameOfAClipMayGiveSeveralCommands) {
    Playground street;
    auto& fighter = street.AddFighter({100, 50});
    int shakes = 0;
    fighter.SHAKE_CAM.Add(fighter, [&] { ++shakes; });
    street.Press(fighter, PUNCH);
    SheetClip clip;
    // Commands are split at the double bar, with or without spaces around it. The first raises the
    // attack's level, the second calls the shake handler once, and the unknown third must not
    // disturb the others.
    clip.steps = {{0, "AttackLevelUp || Shake||Sing", 0, 0}};
    fighter.AnimationEventTriggered(*fighter.animation_playerAnimation->animator_sprAnimatorBase, clip, 0);
    EXPECT_EQ(fighter.attackInfo_currentAttack->i_level, 1);
    EXPECT_EQ(shakes, 1);
    // Long enough for the attack to end. The raised level must not stick to the punch, or the next
    // one would start at level 1.
    street.Wait(1.2f);
    street.Press(fighter, PUNCH);
    EXPECT_EQ(fighter.attackInfo_currentAttack->i_level, 0) << "it begins anew";
}
