/*
 * These tests check the parts that bosses share, mostly on SrWilmaro: life tables, layered setups,
 * blows and their sparks and sounds, dangerous floors, staff, and what goes between machines. A
 * fixture builds an arena, waits until the players have landed and then holds him back, so that a
 * test moves him by hand and lets go just of what it needs. One fixture stops his processors and
 * the other merely sets his timers high, since there he has to walk and choose between two
 * players. After most changes the arena must step or wait before the result can be read. The last
 * tests run the same lambda on two sides of an online pair.
 */
#include "bosses/framework/GroundDamage.h"
#include "bosses/srwilmaro/SrWilmaroController.h"
#include "core/animation/PlayerAnimation.h"
#include "core/projectile/EnergyBall.h"
#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/sprite/Sprite.h"
#include "stage/HitSparkContainer.h"
#include "stage/StageController.h"
#include "tests/bosses/Arena.h"
#include "tests/support/OnlinePair.h"

// An empty table gives 99999. Ranges left out are two thirds and one third of the life: 300 gives
// 200, while the second range of 50 was written and stays, and 600 gives 400 and 200. Four players
// take the row for two, as nothing is written for more. Numbers outside 1 to 4 get 99999
// throughout.
TEST(BossLifeTest, WhatATableLeavesOutFollowsFromTheRest) {
    BossLife table;
    EXPECT_EQ(table.For(1).life, 99999);
    table.f_lifeForOnePlayer = 300;
    table.f_secondRangeForOnePlayer = 50;
    table.f_lifeForTwoPlayer = 600;
    const std::pair<size_t, std::array<float, 3>> cases[] = {{1, {300, 200, 50}},
                                                             {2, {600, 400, 200}},
                                                             {4, {600, 400, 200}},
                                                             {0, {99999, 99999, 99999}},
                                                             {5, {99999, 99999, 99999}}};
    for (const auto& [players, expected] : cases) {
        const BossLife::Row row = table.For(players);
        EXPECT_EQ((std::array{row.life, row.firstRange, row.secondRange}), expected) << players;
    }
}

TEST(BossLifeTest, EveryNumberOfPlayersHasARowOfItsOwn) {
    // The figures go row by row: life, first range, second range. Each row counts down from ten
    // times the number of players less one, so two players have 19, 18 and 17, and a row taken by
    // mistake shows at once.
    const BossLife table{9, 8, 7, 19, 18, 17, 29, 28, 27, 39, 38, 37};
    for (size_t players : {1, 2, 3, 4}) {
        const BossLife::Row row = table.For(players);
        const float life = float(10 * players) - 1;
        EXPECT_EQ((std::array{row.life, row.firstRange, row.secondRange}),
                  (std::array{life, life - 1, life - 2}));
    }
}

class BossFrameworkTest : public testing::Test {
protected:
    // A player who is still falling or invincible would spoil the first blow, so both are waited
    // out. Then the boss is kept from attacking and walking. A test that needs either has to clear
    // the flag itself.
    BossFrameworkTest() {
        arena.WaitUntil(
            [&] { return !arena.Player().b_inAir && arena.Player().hits.f_currentInvincibilityTime == 0; });
        tilt.b_stopAttackProcessor = tilt.b_stopMovimentationProcessor = true;
    }
    // The template name is the same for every call, so what is spawned has to be made at once from
    // the JSON just given.
    SceneObject& Spawn(const std::string& json, Vector2 place) {
        Content::AddTemplate("Test/Thing", json);
        return World::Spawn("Test/Thing", place);
    }

    Arena arena{"SrWilmaro"};
    // It refers to the boss inside the arena, so it must be declared after it: members are built
    // in the order of their declaration.
    SrWilmaroController& tilt = arena.As<SrWilmaroController>();
};

TEST_F(BossFrameworkTest, SetupsAreLaidOverEachOther) {
    // The text is left open at the end. Each use adds its own last layers and the closing braces.
    const std::string layers =
        R"({"template": "Bosses/SrWilmaro", "components": {"SrWilmaroController": {"setups": {
        "all": {"f_jumpPower": 1, "f_gravity": 1}, "FirstRange": {"f_jumpPower": 2},)";
    const auto& setups =
        Spawn(layers + R"("hard": {"f_gravity": 3}, "setup_hardSecondRange": {"f_jumpPower": 4}}}}})", {})
            .Get<SrWilmaroController>()
            ->setups.byDifficulty;
    auto figures = [&](size_t difficulty, size_t phase) {
        return std::pair(int(setups[difficulty][phase].f_jumpPower),
                         int(setups[difficulty][phase].f_gravity));
    };
    // Normal in the first phase has just "all". In the last phase the jump of 2 from "FirstRange"
    // still holds, as a phase builds on the one before.
    EXPECT_EQ(figures(1, 0), std::pair(1, 1));
    EXPECT_EQ(figures(1, 2), std::pair(2, 1));
    // Hard adds its gravity of 3 and leaves the jump of 2 alone. The setup named for both
    // difficulty and phase is laid on last, so in the last phase the jump is 4 and the gravity
    // stays 3.
    EXPECT_EQ(figures(2, 1), std::pair(2, 3));
    EXPECT_EQ(figures(2, 2), std::pair(4, 3));
    // A key that no layer knows has to stop the loading. Otherwise a slip in the spelling would
    // leave the boss with the wrong figures and no one would hear of it.
    EXPECT_THROW(Spawn(layers + R"("hrad": {}}}}})", {}), ContentError);
}

// The bounds are strict: at exactly the first range he is still in Basic, at exactly the second
// still in FirstRange, and one point below that he is in SecondRange.
TEST_F(BossFrameworkTest, LifeAtARangeBelongsToThePhaseAbove) {
    for (auto [life, phase] : {std::pair{tilt.f_firstRangeValue, BossPhase::Basic},
                               {tilt.f_secondRangeValue, BossPhase::FirstRange},
                               {tilt.f_secondRangeValue - 1, BossPhase::SecondRange}}) {
        tilt.f_currentLife = life;
        arena.Step();
        EXPECT_EQ(tilt.GetPhase(), phase);
    }
}

TEST_F(BossFrameworkTest, HisLifeGoesByTheDifficulty) {
    const std::string boss = R"({"template": "Bosses/SrWilmaro", "components": {"SrWilmaroController": {
        "bossLife_easy": {"f_lifeForOnePlayer": 1}, "bossLife_normal": {"f_lifeForOnePlayer": 2},
        "bossLife_hard": {"f_lifeForOnePlayer": 3}, "bossLife_elite": {"f_lifeForOnePlayer": 4}}}})";
    for (auto [difficulty, life] : {std::pair{Game_Difficulty::OKKO, 1},
                                    {Game_Difficulty::NORMAL, 2},
                                    {Game_Difficulty::HARD, 3},
                                    {Game_Difficulty::ELITE, 4}}) {
        // The difficulty has to be set before he is spawned, since his table is chosen as he comes
        // into the world. Four different lives show which one he took.
        GameState::currentDifficulty = difficulty;
        const StageBoss& waiting = *Spawn(boss, {}).Get<StageBoss>();
        arena.Step();
        EXPECT_EQ(waiting.f_currentLife, life) << "his bar may be seen before he fights";
        EXPECT_EQ(waiting.f_maxLife, life);
        EXPECT_FALSE(waiting.b_right) << "he looks at who comes";
    }
}

// The boss must go on walking although the game is paused: with the player on his left, his x has
// to fall by more than 10 in half a second.
TEST_F(BossFrameworkTest, OnlineNobodysPauseStopsHim) {
    tilt.b_stopMovimentationProcessor = false;
    arena.PlacePlayer({-200, 0});
    // He has to count as online before the pause is asked for, or it would be an ordinary one that
    // halts him.
    GameState::isOnline = true;
    StageController::Instance->TogglePause(true);
    const float x = tilt.Position().x;
    arena.Wait(0.5f);
    EXPECT_LT(tilt.Position().x, x - 10);
    // The flag is shared by the whole program, so it is put back for the tests that follow.
    GameState::isOnline = false;
}

TEST_F(BossFrameworkTest, ABlowLightsHimUpForAMoment) {
    const Sprite& body = *tilt.animation_playerAnimation->spr_base;
    arena.Hit(1);
    arena.Step();
    EXPECT_GT(body.flash.a, 0.1f);
    // The blow costs one point. The light has to be visible but weak, and it must be quite gone
    // after 0.3 seconds, not just dim.
    EXPECT_LT(body.flash.a, 0.5f) << "it hardly hurts him";
    arena.Wait(0.3f);
    EXPECT_EQ(body.flash.a, 0);
}

TEST_F(BossFrameworkTest, SparksFlyWhereHeIsHit) {
    constexpr float HIS_SIZE = 120;
    arena.PlacePlayer({-40, 0});
    arena.Step(2);
    tilt.ReceiveHit(tilt.list_colliders[0]->collider_boxCollider.Get(),
                    arena.Player().list_colliders[0]->collider_boxCollider.Get(), &arena.Player(),
                    AttackInfo::Of({}), {}, false, false);
    // Any spark within 120 of him will do. The test is about the place, so that one left at the
    // origin or at the attacker's far side doesn't count.
    EXPECT_TRUE(std::ranges::any_of(World::FindAll<HitSparkItem>(), [&](const HitSparkItem* each) {
        return Distance(each->Position(), tilt.Position()) < HIS_SIZE;
    }));
}

// The same AttackInfo is asked about twice, with the blow received in between. The place and the
// kick haven't changed, so the second answer can differ only because he remembers that this kick
// has hit him.
TEST_F(BossFrameworkTest, OneJumpKickHitsHimOnce) {
    const auto kick = AttackInfo::Of({});
    kick->enum_attackType = ATTACK_TYPE::AIR_KICK;
    auto reaches = [&] { return tilt.GenericHitConfirmation(*kick, false, false, tilt.v2_groundReference); };
    EXPECT_TRUE(reaches());
    tilt.ReceiveHit(nullptr, nullptr, &arena.Player(), kick, {}, false, false);
    EXPECT_FALSE(reaches());
}

// The call is made directly, as if it had come over the net. He takes the life it tells, 7 below
// his full life, and doesn't work out the damage from the blow himself.
TEST_F(BossFrameworkTest, ABlowFromAnotherMachineIsHeardAndCostsHimTheLifeThatItTells) {
    AttackConfigurations burn;
    burn.audioS_hit = {ATTACK_SFX::SPECIAL_HIT, 2};
    // The place is away from his own position, so a spark found exactly there can only have taken
    // it from the call.
    const Vector2 spark = tilt.GetTransformPosition() + Vector2{-20, 30};
    tilt.RPCSrWilmaroReceiveHit(tilt.v2_groundReference, {}, tilt.f_maxLife - 7, 0,
                                arena.Player().pv_netView->Id(), {}, false, false, burn, spark);
    EXPECT_TRUE(std::ranges::any_of(World::FindAll<HitSparkItem>(),
                                    [&](auto* each) { return Vector2(each->Position()) == spark; }));
    // No step lies between the call and this line, so the sound must have begun in the same frame.
    EXPECT_EQ(SoundClip::Load("element_burn")->heardIn, Clock::FrameCount());
    EXPECT_EQ(tilt.f_currentLife, tilt.f_maxLife - 7);
}

TEST_F(BossFrameworkTest, HisRecordTellsHowHeWalksAndACopyTakesItOver) {
    tilt.v2_currentSpeed = {-3, 4};
    // He is lifted 7 above his ground, so that his place and his ground differ and the record
    // can't mix them up unnoticed.
    tilt.SetTransformPosition(tilt.v2_groundReference + Vector2{0, 7});
    // Both values are tried, and walking back is always the opposite of looking right. A field
    // that is stuck or swapped with another fails in one of the two rounds.
    for (const bool isSo : {true, false}) {
        tilt.b_inWalkBack = isSo;
        tilt.b_right = tilt.b_inAir = !isSo;
        tilt.input_boss->ResetAll();
        tilt.input_boss->GetDummyInput().LeftDown(isSo);
        const SrWilmaroVO told = tilt.GetSrWilmaroVO();
        EXPECT_EQ(std::tuple(told.b_walkBack, told.b_right, told.b_inAir, told.b_moveInput),
                  std::tuple(isSo, !isSo, !isSo, isSo));
        EXPECT_EQ(told.v2_currentSpeed, (Vector2{-3, 4}));
        EXPECT_EQ(told.v2_position, told.v2_groundReference + Vector2(0, 7));
        // The fields are turned round before the record is read. Without this he would already
        // have the right values, and a reader that does nothing would pass.
        tilt.b_inWalkBack = !isSo;
        tilt.b_right = isSo;
        tilt.b_inAir = false;
        tilt.FillFromSrWilmaroVO(told);
        EXPECT_EQ(tilt.b_inWalkBack, isSo);
        EXPECT_EQ(tilt.b_right, !isSo);
    }
}

// It follows one flight in three parts: how high he gets, what happens when another machine tells
// a different ground in mid-air, and that he rests once he is down.
TEST_F(BossFrameworkTest, ABlowThatLiftsHimCarriesHimNoFurtherThanToTheFloor) {
    AttackConfigurations uppercut;
    uppercut.f_enemyHorizontalSpeed = uppercut.f_enemyHorizontalMinSpeed = uppercut.f_enemyVerticalSpeed =
        200;
    uppercut.f_timeToRecoveryFromDamage = 2;
    // The fixture has stopped his movement, and without it the blow couldn't carry him anywhere.
    tilt.b_stopMovimentationProcessor = false;
    arena.Hit(1, uppercut);
    arena.Step(3);
    const float height = tilt.GetTransformPosition().y - tilt.v2_groundReference.y;
    EXPECT_NEAR(height, 4.5f, 1) << "he is too heavy to fly as others do";
    const Vector2 elsewhere = tilt.v2_groundReference - Vector2{100, 20};
    tilt.RPCSrWilmaroReceiveHit(elsewhere, {}, tilt.f_currentLife, 0, -1, {}, false, false, uppercut, {});
    EXPECT_EQ(tilt.v2_groundReference, elsewhere);
    // The ground is moved to the place told, but his height above it is kept, so he neither drops
    // at once nor starts his flight anew.
    EXPECT_EQ(tilt.GetTransformPosition(), elsewhere + Vector2(0, height)) << "he falls on from there";
    ASSERT_TRUE(arena.WaitUntil([&] { return !tilt.b_inAir; }));
    // The place is taken at the moment of landing. Speed left over from the blow would show as a
    // change in the next half second.
    const Vector3 landed = tilt.Position();
    arena.Wait(0.5f);
    EXPECT_EQ(tilt.Position(), landed) << "he doesn't slide";
}

TEST(BossShotsTest, VanishWithHim) {
    for (const char* name : {"Baron", "Espirro", "CyberVelmo"}) {
        Arena arena(name);
        arena.Player().hits.b_invincible = true;
        // Balls may remain in the world when they are no longer in use, so just the enabled ones
        // count as flying.
        auto flies = [] {
            return std::ranges::any_of(World::FindAll<EnergyBall>(),
                                       [](auto* shot) { return shot->b_enabled; });
        };
        ASSERT_TRUE(arena.WaitUntil(
            [&] {
                // The player is put 140 to his side whenever he isn't attacking, to the left if he
                // stands beyond 220 and to the right otherwise. During an attack he stays, so that
                // the shot can come about.
                if (!arena.boss->b_attackInAction)
                    arena.PlacePlayer({arena.boss->Position().x > 220 ? -140.f : 140.f, 0});
                return flies();
            },
            30))
            << name;
        for (const EnergyBall* shot : World::FindAll<EnergyBall>())
            EXPECT_GT(shot->sprAnim_animator->GetSprite()->order, arena.boss->GetStrikingSprite()->order)
                << name << " hides it";
        // He dies while a shot is in the air. Two steps later none may be enabled.
        arena.boss->DeadStart();
        arena.Step(2);
        EXPECT_FALSE(flies()) << name;
    }
}

TEST_F(BossFrameworkTest, HisFistSoundsOtherWhenItHitsAndBreaksBoxes) {
    // It makes him punch, waits for the end and tells which kind of sound came after the
    // announcement. The announcement has to begin in the very frame of the call, and since it is
    // checked again at the end, it can't have begun a second time.
    auto punch = [&] {
        ActionStruct action;
        action.i_action = int(SrWilmaroAction::PUNCH);
        action.i_randomNumber = 1;
        const long begun = Clock::FrameCount();
        EXPECT_TRUE(tilt.MakeAction(action));
        arena.WaitUntil([&] { return !tilt.b_attackInAction; });
        EXPECT_EQ(SoundClip::Load("tilt_finisher")->heardIn, begun) << "it is announced, once";
        std::string heard;
        // The swing is looked for last, so it wins if both kinds are heard. The answer
        // "hit_finish_" therefore also means that no swing sounded.
        for (const std::string name : {"hit_finish_", "swing_heavy_"})
            for (const char number : {'1', '2', '3', '4'})
                if (const auto sound = SoundClip::Load(name + number); sound && sound->heardIn > begun)
                    heard = name;
        return heard;
    };
    tilt.b_stopAttackProcessor = false;
    // High timers hold back the attacks that he would begin himself, so what is heard belongs to
    // the punch asked for.
    tilt.timers = {99, 99, 99, 99, 99, 0, 0, 0};
    arena.PlacePlayer({-50, 0});
    EXPECT_EQ(punch(), "hit_finish_");
    // The player stands as near as before, but 30 deeper, which is out of his lane. So the fist
    // meets nobody.
    arena.PlacePlayer({-50, 30});
    EXPECT_EQ(punch(), "swing_heavy_");
    // The Ref becomes empty when the crate is destroyed. That ends the loop, which allows five
    // blows at most, and is what the last line checks.
    const Ref<SceneObject> crate = &World::Spawn("Items/Crate", tilt.v2_groundReference - Vector2{45, 0});
    for (int blow = 0; blow < 5 && crate; ++blow) punch();
    EXPECT_FALSE(crate);
}

// He dies in the frame in which the clip of his kick ends. The end of the kick must not reach the
// state that follows, or his death would take it for its own and be over at once.
TEST_F(BossFrameworkTest, TheEndOfAClipIsToldOnceAndNeverToTheNextState) {
    int ends = 0;
    Object listener;
    SpriteAnimator& body = *tilt.animation_playerAnimation->animator_sprAnimatorBase;
    tilt.animation_playerAnimation->ActionAnimationCompleted.Add(listener, [&](auto, auto) { ++ends; });
    ActionStruct kick;
    kick.i_action = int(SrWilmaroAction::KICK);
    tilt.b_stopAttackProcessor = false;
    ASSERT_TRUE(tilt.MakeAction(kick));
    body.CLIP_COMPLETED.Add(listener, [&](auto&, auto&) { tilt.DeadStart(); });  // in the very frame
    ASSERT_TRUE(arena.WaitUntil([&] { return tilt.IsDying(); }));
    arena.Wait(1);
    // A second into his death nothing may have been told yet. The one call counted later is the
    // end of the death's own clip.
    EXPECT_EQ(ends, 0);
    ASSERT_TRUE(arena.WaitUntil([&] { return arena.watch->deathsEnded == 1; }));
    arena.Wait(1);
    EXPECT_EQ(ends, 1);
}

// The floor harms only while it shakes. The player stands 60 to the side in a box 200 wide, so he
// is inside it all the time, and a loss of zero can't come from his being out of reach.
TEST_F(BossFrameworkTest, TheFloorUnderABossHurtsWhileItShakesAndNotAfterHisDeath) {
    auto& floor =
        *Spawn(
             R"({"components": {"GroundDamage": {"playerController_controller": "/Boss", "collider_energyBall": "Box",
            "attackInfo_myAttackInfo": {"list_configurations": [{"f_damage": 1}]}}},
        "children": [{"name": "Box", "components": {"TriggerBox": {"size": [200, 80]}, "EnergyBallColliderInfo": {"enum_colliderType": "HIT"}}}]})",
             tilt.v2_groundReference)
             .Get<GroundDamage>();
    arena.PlacePlayer({-60, 0});
    auto lossIn = [&](float seconds) {
        const float before = arena.Player().f_currentLife;
        arena.Wait(seconds);
        return before - arena.Player().f_currentLife;
    };
    EXPECT_EQ(lossIn(0.2f), 0);
    int shakes = 0;
    Object listener;
    tilt.SHAKE_CAM.Add(listener, [&] { ++shakes; });
    floor.Shake(0.2f);
    EXPECT_EQ(shakes, 1);
    // The damage is 1, so a loss of more than 2 in a quarter of a second shows that the floor
    // strikes again and again and not just once.
    EXPECT_GT(lossIn(0.25f), 2);
    EXPECT_EQ(lossIn(0.2f), 0);
    // This shake is long enough to outlast the pause and the death. So the zeros that follow come
    // from those two and not from the shake having run out, which the loss between them confirms.
    floor.Shake(5);
    StageController::Instance->TogglePause(true);
    EXPECT_EQ(lossIn(0.2f), 0);
    StageController::Instance->TogglePause(false);
    EXPECT_GT(lossIn(0.2f), 2);
    tilt.DeadStart();
    EXPECT_EQ(lossIn(0.2f), 0);
}

TEST_F(BossFrameworkTest, ALiveFloorHurtsPlayersAndEnemiesInItsLane) {
    arena.PlacePlayer({-100, 0});
    const Vector2 place = arena.Player().v2_groundReference;
    auto enemyAt = [&](float depth) {
        auto* enemy = World::Spawn("Fighters/nip", place + Vector2{10, depth}).Get<NormalPlayerController>();
        // They neither walk out of the box nor attack the player, so whatever life is lost was
        // taken by the floor.
        enemy->b_stopAttackProcessor = enemy->b_stopMovimentationProcessor = true;
        return enemy;
    };
    // The second stands 14 deeper. The box is 120 high and reaches him too, so it is the lane that
    // spares him and not the size of the box.
    const NormalPlayerController *inLane = enemyAt(0), *behind = enemyAt(14);
    Spawn(
        R"({"components": {"GroundDamageWithoutPlayerBase": {"list_colliders": ["Boxes/Box"], "go_colliderContents": "Boxes",
            "attackInfo_damage": {"list_configurations": [{"f_damage": 1}]}}},
        "children": [{"name": "Boxes", "children": [{"name": "Box", "components": {"TriggerBox": {"size": [80, 120]},
            "GroundDamageWithoutPlayerBaseColliderInfo": {"enum_colliderType": "HIT"}}}]}]})",
        place);
    arena.Wait(0.2f);
    EXPECT_LT(arena.Player().f_currentLife, arena.Player().f_maxLife - 2);
    EXPECT_LT(inLane->f_currentLife, inLane->f_maxLife - 2);
    EXPECT_EQ(behind->f_currentLife, behind->f_maxLife);
}

class TwoAgainstABossTest : public testing::Test {
protected:
    // Here he may walk and attack, unlike in the other fixture, and just his timers keep him from
    // striking. A test that wants a blow sets one of them to zero.
    TwoAgainstABossTest() {
        tilt.timers = {99, 99, 99, 99, 99, 0, 0, 0};
        arena.WaitUntil([&] { return !arena.Player(0).b_inAir && !arena.Player(1).b_inAir; });
        // The ground and the body get the same point, so he stands there with no height between
        // them and doesn't fall first.
        tilt.SetTransformPosition(tilt.v2_groundReference = {230, 48});
    }

    Arena arena{"SrWilmaro", {.seats = 2}};
    SrWilmaroController& tilt = arena.As<SrWilmaroController>();
};

// One player is to the left and below him, the other to the right and above, so the signs of his
// speed tell whom he is after. They are felled one after the other to see whom he chooses next.
TEST_F(TwoAgainstABossTest, HeGoesAfterWhoStandsAndBacksAwayWhenNobodyDoes) {
    arena.PlacePlayer({-100, -30}, 0);
    arena.PlacePlayer({85, 30}, 1);
    auto speedSoon = [&] {
        arena.Wait(0.2f);
        return tilt.v2_currentSpeed;
    };
    const Vector2 full = tilt.GetCurrentSetup()->v2_walkingSpeed;
    tilt.controller_target = &arena.Player(0);
    EXPECT_EQ(speedSoon(), (Vector2{-full.x, -full.y}));
    const SpriteAnimator& legs = *tilt.animation_playerAnimation->animator_sprAnimatorBase;
    // The speed of the animation times the advance of its walk has to be the speed over the
    // ground.
    EXPECT_FLOAT_EQ(legs.speed * legs.collection->Advance("walk"), full.x) << "his feet slide";
    // He stops by himself when he is near enough, at the margin of his alignment from the player,
    // give or take 3.
    arena.WaitUntil([&] { return tilt.v2_currentSpeed.x == 0; });
    EXPECT_NEAR(tilt.Position().x - arena.Player(0).Position().x, tilt.v2_alignMargin.x, 3) << "arm's length";
    const bool wasTurned = legs.Host().IsTurned();
    arena.Fell(0);
    EXPECT_EQ(speedSoon(), full);
    EXPECT_NE(legs.Host().IsTurned(), wasTurned);
    arena.Fell(1);
    // With both down he walks off to the left while he still faces right, so he goes backwards and
    // straight, without any change of depth.
    EXPECT_EQ(speedSoon(), (Vector2{-full.x, 0}));
    EXPECT_TRUE(tilt.b_right) << "he keeps an eye on who lies there";
}

TEST_F(TwoAgainstABossTest, HeTurnsToTheOtherWhenHisTargetDies) {
    arena.PlacePlayer({-100, 0}, 0);
    arena.PlacePlayer({100, 0}, 1);
    tilt.controller_target = &arena.Player(0);
    // The target is set by hand and then killed, so the change has to come from the boss. He has a
    // second and a half for it.
    arena.Player(0).KillPlayer();
    EXPECT_TRUE(arena.WaitUntil([&] { return tilt.controller_target == &arena.Player(1); }, 1.5f));
}

// Both are 50 away, one on each side, and the left one lies on the floor. A punch to the right is
// thus the only right answer.
TEST_F(TwoAgainstABossTest, HeStrikesWhoeverIsNearButNobodyWhoLies) {
    arena.PlacePlayer({-50, 0}, 0);
    arena.PlacePlayer({50, 0}, 1);
    arena.Fell(0);
    arena.Wait(0.2f);
    // With this timer at zero he may strike, and the next step is enough for him to do so.
    tilt.timers.f_currentTimeToAuthorizeCombo = 0;
    arena.Step();
    EXPECT_TRUE(tilt.Does(SrWilmaroAction::PUNCH) && tilt.b_right);
}

TEST_F(TwoAgainstABossTest, HisStaffComesInHisLastPhaseAndFallsWithHim) {
    EXPECT_EQ(tilt.f_maxLife, tilt.bossLife_normal.f_lifeForTwoPlayer);
    // A reference to the stage's own list and not a copy, so each later look sees who is there at
    // that time.
    const auto& staff = StageController::Instance->enemies;
    arena.Wait(5);
    EXPECT_TRUE(staff.empty());
    tilt.f_currentLife = tilt.f_secondRangeValue - 1;
    ASSERT_TRUE(arena.WaitUntil([&] { return !staff.empty(); }));
    arena.Wait(5);
    // Five seconds after the first helper has come there must still be exactly one, so the wave
    // isn't sent again while he lives.
    ASSERT_EQ(staff.size(), 1u);
    // The helper is held by himself, because he may leave the list when he falls.
    const Ref<PlayerController> helper = staff.front();
    tilt.DeadStart();
    arena.Step();
    EXPECT_LE(helper->f_currentLife, 0);
}

TEST_F(TwoAgainstABossTest, AResetSendsHisStaffAwayAndHimHome) {
    const auto& staff = StageController::Instance->enemies;
    tilt.f_currentLife = tilt.f_secondRangeValue - 1;
    ASSERT_TRUE(arena.WaitUntil([&] { return !staff.empty(); }));
    const Ref<PlayerController> helper = staff.front();
    // He is turned to the right first, so that the reset has something to undo. The 230 below is
    // where the fixture put him.
    tilt.b_right = true;
    tilt.Reset();
    EXPECT_LE(helper->f_currentLife, 0);
    EXPECT_FALSE(tilt.b_right || tilt.b_startBattle);
    EXPECT_NE(tilt.Position().x, 230);
}

// Both sides load the same arena. The host drops out after the bar has appeared but before the
// battle has begun, and the other side must begin it by itself within the limit.
TEST(TurnOnContentTest, TheBattleBeginsThoughTheOwnerLeavesJustBeforeIt) {
    OnlinePair().Play([](Side& side) {
        side.Load("arenas/SrWilmaro");
        const StageBoss& boss = *World::Find("Boss")->Get<StageBoss>();
        side.WaitUntil([] { return World::Find("Bar")->IsActive(); });
        EXPECT_FALSE(boss.b_startBattle);
        side.Wait(0.3f);
        if (side.isHost) side.Crash();
        side.WaitUntil([&] { return boss.b_startBattle; }, 30);
    });
}

// A boss who wants the same in every frame, by a call that the room knows.
class Waverer : public SrWilmaroController {
public:
    int sent = 0, heard = 0;

    void AttackProcessor() override {
        // He asks in every frame until his own call has come back. The sum counts how often Decide
        // really sent something, so it stays at 1 if a call under way isn't repeated.
        if (heard == 0) sent += Decide("RPCTatalmiroClimb");
    }
    void RPCTatalmiroClimb() { heard += HearDecision(); }
    DESCRIBED
};
// The method must be listed here, so that a call which arrives by name can find it.
DESCRIBE(Waverer, SrWilmaroController, FIELDS(), METHODS(RPCTatalmiroClimb))

TEST(BossDecisionTest, OneThatIsOnItsWayIsNotSentAgain) {
    auto [host, guest] = OnlinePair().Play([](Side& side) {
        // The type has to be known before the scene is entered, because the JSON names it as a
        // component.
        RegisterTypes<Waverer>();
        nlohmann::json scene = Content::SceneData("arenas/SrWilmaro");
        nlohmann::json boss = Content::TemplateData("Bosses/SrWilmaro");
        boss["name"] = "Waverer";
        // The new controller takes over the settings of the old one, which is then removed. With
        // both left in, two controllers would drive one body.
        boss["components"]["Waverer"] = boss["components"]["SrWilmaroController"];
        boss["components"].erase("SrWilmaroController");
        scene["objects"].push_back(boss);
        Content::AddScene("Wavering", scene.dump());
        side.EnterStage("Wavering");
        Waverer& waverer = *World::FindFirst<Waverer>();
        side.Meet();
        waverer.StartBattle();
        side.Wait(1);
        side.report = {{"sent", waverer.sent}, {"heard", waverer.heard}};
    });
    // The host sends once and hears its own call. The guest sends nothing and still hears it once,
    // so the decision is the host's alone and reaches both.
    EXPECT_EQ(host, nlohmann::json({{"sent", 1}, {"heard", 1}}));
    EXPECT_EQ(guest, nlohmann::json({{"sent", 0}, {"heard", 1}}));
}
