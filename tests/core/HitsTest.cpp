/*
 * Lets fighters strike each other and checks what follows: damage, pushes, stun, flight, blocking,
 * death, points and worn weapons. There are three ways in. A pressed button goes through the clip
 * and its boxes, Hit calls ReceiveHit directly, and GenericHitConfirmation is asked whether a blow
 * would count at all. Blow and Launch make the attack data, which the tests then adjust in its
 * first configuration. A victim takes one common blow in a frame and none for a while after
 * getting up, so loops reset, wait or clear the immunity between rounds.
 */
#include "core/animation/ClipCues.h"
#include "core/animation/NormalPlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "engine/object/Content.h"
#include "engine/sprite/Sprite.h"
#include "items/ItemWeapon.h"
#include "stage/HitSparkContainer.h"
#include "stage/session/GameState.h"
#include "tests/support/Playground.h"

using PLAYER_STATE::IDLE, PLAYER_STATE::GRAB, PLAYER_STATE::STUN, PLAYER_STATE::RECEIVE_DAMAGE,
    PLAYER_STATE::DEAD_TIME, PLAYER_STATE::BLOCK;
using enum INPUT_TYPE;

namespace {
// Makes a new AttackInfo with one new configuration on each call, so a test may change it without
// touching another blow or a fighter's own moves. What isn't set here keeps its default.
std::shared_ptr<AttackInfo> Blow(float damage, float stun = 0) {
    auto attack = std::make_shared<AttackInfo>();
    attack->list_configurations = {std::make_shared<AttackConfigurations>()};
    attack->list_configurations[0]->f_damage = damage;
    attack->list_configurations[0]->f_stun = stun;
    return attack;
}

// A blow that fells at once, whatever stun has been gathered, and throws the victim up and away.
std::shared_ptr<AttackInfo> Launch() {
    auto launch = Blow(10);
    auto& speeds = *launch->list_configurations[0];
    speeds.b_forceStun = speeds.b_stunAirDamage = true;
    // The least speed equals the first one, so no drag can slow the flight and the distances stay
    // predictable.
    speeds.f_enemyHorizontalSpeed = speeds.f_enemyHorizontalMinSpeed = 150;
    speeds.f_enemyVerticalSpeed = 100;
    return launch;
}

struct Hits : testing::Test {
    // Must stay the first member, since the fighters below are made by it during initialization.
    Playground street;
    NormalPlayerController& player = street.AddFighter({100, 50});
    NormalPlayerController& enemy = street.AddEnemy({130, 50});

    // The attacker is the enemy when the player is struck, and the player for anybody else. His
    // position is passed as the origin, which decides the direction of the push and whether a
    // block faces it. There are no boxes, so no clip has to reach the victim. Force lets a blow
    // through where a common one is refused.
    bool Hit(NormalPlayerController& victim, const std::shared_ptr<AttackInfo>& attack, bool force = false) {
        NormalPlayerController& attacker = &victim == &player ? enemy : player;
        return victim.ReceiveHit(nullptr, nullptr, &attacker, attack, attacker.GetTransformPosition(), force,
                                 false);
    }
};
}  // namespace

// The point of contact is the middle of the overlap unless the clip gives a placeOfBlow. Then it
// is that place, kept between the near edge of the body and 20 beyond its far edge.
TEST_F(Hits, AreSeenAtTheFistAlsoFromCloseBy) {
    auto box = [](NormalPlayerController& fighter, COLLIDER_TYPE kind, const SheetBox& place) {
        const auto found = std::ranges::find(fighter.list_colliders, kind,
                                             [](auto& each) { return each->enum_colliderType; });
        // Throws and so ends the test, where following the end iterator would be undefined.
        if (found == fighter.list_colliders.end())
            throw std::runtime_error("no fighter has a box for " + NameOf(kind));
        (*found)->ConfigureCollider(place, {1, 1}, fighter.b_right, /*firstOrientationIsRight=*/true);
        return (*found)->collider_boxCollider.Get();
    };
    const TriggerBox *fist = box(player, COLLIDER_TYPE::HIT, {"", 30, 40, 80, 20, 0}),
                     *body = box(enemy, COLLIDER_TYPE::BODY, {"", 0, 30, 20, 60, 0});
    // The fist covers 90 to 170 and the body 120 to 140 in x; in height they share 80 to 100. The
    // middle of that is 130, 90.
    EXPECT_EQ(PlayerController::GetPointOfContact(fist, body), (Vector2{130, 90})) << "the middle of both";
    player.placeOfBlow = {75, 44};  // beyond whom it strikes
    // The blow points to 175, but the body ends at 140, so it is held at 160.
    EXPECT_EQ(PlayerController::GetPointOfContact(fist, body), (Vector2{160, 94}));
    player.placeOfBlow = {15, 44};
    // The blow points to 115, short of the body, and is moved to its near edge at 120. The boxes
    // are passed in the other order, which must make no difference.
    EXPECT_EQ(PlayerController::GetPointOfContact(body, fist), (Vector2{120, 94})) << "it touches the body";

    enemy.SetTransformPosition({70, 50});
    player.b_right = false;
    // Set again because the box is mirrored only when it is configured, and the player has just
    // turned.
    fist = box(player, COLLIDER_TYPE::HIT, {"", 30, 40, 80, 20, 0});
    // Mirrored, with the body from 60 to 80: 75 lies inside and stays, 85 is moved to the near
    // edge at 80, and 25 is held at 40.
    for (auto [reach, contact] : {std::pair{-25.f, 75.f}, {-15.f, 80.f}, {-75.f, 40.f}}) {
        player.placeOfBlow = {reach, 44};
        EXPECT_EQ(PlayerController::GetPointOfContact(fist, body), (Vector2{contact, 94}));
    }
}

TEST_F(Hits, APunchHurtsWhenTheFistArrives) {
    std::vector<PlayerController*> struck;
    player.CONFIRM_HIT.Add(player,
                           [&](PlayerController&, PlayerController* whom) { struck.push_back(whom); });
    enemy.RECEIVE_HIT.Add(enemy, [&](PlayerController&, PlayerController* by) { struck.push_back(by); });
    street.Press(player, PUNCH);
    EXPECT_NEAR(street.WaitUntil([&] { return enemy.f_currentLife < 100; }), 0.1f, 0.04f);
    EXPECT_EQ(enemy.f_currentLife, 90);
    EXPECT_TRUE(enemy.IsIn(RECEIVE_DAMAGE));
    EXPECT_EQ(player.attacks.i_hitCount, 1);
    // The player comes first in the list, so the victim's RECEIVE_HIT is raised before the
    // striker's CONFIRM_HIT.
    EXPECT_EQ(struck, (std::vector<PlayerController*>{&player, &enemy})) << "each hears of the other";
    street.Wait(0.3f);
    EXPECT_EQ(enemy.f_currentLife, 90);  // once, however long the fist stays out
    EXPECT_GT(enemy.v2_groundReference.x, 135);
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    const float x = enemy.v2_groundReference.x;
    // The push has to be over with the pain; one who is idle again must not drift.
    street.Wait(0.2f);
    EXPECT_EQ(enemy.v2_groundReference.x, x);
}

TEST_F(Hits, AreSparksOverBothWhereTheFistArrives) {
    // There is a single spark, so the second round also shows that it can be used again.
    const HitSparkItem& spark = *street.AddHitSparks(1).list_sparks[0];
    for (auto [striker, struck] : {std::pair{&player, &enemy}, {&enemy, &player}}) {
        // The first blow has pushed the enemy away, and from there his own punch might not reach.
        enemy.SetTransformPosition({130, 50});
        street.Press(*striker, PUNCH);
        street.WaitUntil([&] { return struck->IsIn(RECEIVE_DAMAGE); });
        EXPECT_GT(spark.sprRen_sprite->order, striker->GetStrikingSprite()->order);
        EXPECT_GT(spark.sprRen_sprite->order, struck->GetStrikingSprite()->order);
        // Over both fighters, but by less than 15, or it would also cover those who stand nearer
        // to the viewer.
        EXPECT_LT(spark.sprRen_sprite->order, struck->GetStrikingSprite()->order + 15)
            << "nearer ones hide it";
        EXPECT_EQ(struck->b_right, struck == &player) << "he looks at who strikes him";
        EXPECT_NEAR(spark.Position().x, struck->v2_groundReference.x, 11);
        EXPECT_NEAR(spark.Position().y, 90, 1);
        street.Wait(1);
    }
}

// Replaces the player's pictures by a small sheet whose punch shows the fist three times. A common
// blow counts once for all three and leaves 90; one with b_blinkDamage counts for each and leaves
// 70.
TEST_F(Hits, AFlurryHurtsAnewWithEachOfItsPictures) {
    Sheet sheet;
    sheet.frames.push_back({"fist", 0, 0, 0, 0, 0, 0, 0, {{"C_HIT", 20, 40, 20, 10, 0}}});
    // The idle picture has no box, so the player can't hurt anybody between the punches.
    sheet.frames.push_back({"figure", 0, 0, 0, 0, 0, 0, 0, {}});
    sheet.clips.push_back({"idle", 10, SheetClip::Wrap::Loop, 0, {{1, "", 0, 0}}});
    sheet.clips.push_back(
        {"punch_1", 10, SheetClip::Wrap::Once, 0, {{0, "", 0, 0}, {0, "", 0, 0}, {0, "", 0, 0}}});
    SpriteAnimator& body = *player.animation_playerAnimation->animator_sprAnimatorBase;
    body.collection = std::make_shared<SpriteCollection>("figure", std::move(sheet));
    body.Play("idle");
    for (bool isFlurry : {false, true}) {
        player.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0]->b_blinkDamage = isFlurry;
        enemy.ResetPlayer({130, 50}, 0, false, 0, true);
        street.Press(player, PUNCH);
        street.Wait(0.4f);
        EXPECT_EQ(enemy.f_currentLife, isFlurry ? 70 : 90);
        street.Wait(1);
    }
}

// The blows add up on one victim: 10 and 10 leave 80, which the blow of 100 takes entirely. Pain,
// fall and death must all show the same single flash.
TEST_F(Hits, EachBlowFlashesOnceWhetherItHurtsFellsOrKills) {
    for (const auto& blow : {Blow(10), Launch(), Blow(100)}) {
        ASSERT_TRUE(Hit(player, blow));
        int frames = 0;
        for (int frame = 0; frame < 200; ++frame) {
            street.Step();
            // Adds one for each frame in which the flash can be seen, so a second flash within the
            // 200 frames would make the sum too large.
            frames += player.animation_playerAnimation->spr_base->flash.a > 0;
        }
        EXPECT_EQ(frames, std::ceil(NormalPlayerAnimation::FLASH / Playground::FRAME));
        // The fall leaves an immunity that would refuse the next blow.
        player.hits.f_currentInvincibilityTime = 0;
    }
}

TEST_F(Hits, WhoStrikesIsDrawnOverWhoStandsAsNear) {
    auto order = [](const NormalPlayerController& fighter) { return fighter.GetStrikingSprite()->order; };
    // Both stand at the same depth, so only the striking decides who is in front, and it has to
    // change sides with the second punch.
    street.Press(player, PUNCH);
    EXPECT_GT(order(player), order(enemy));
    street.Wait(1);
    street.Press(enemy, PUNCH);
    EXPECT_GT(order(enemy), order(player));
}

TEST_F(Hits, BlowsMeetInADepthBandOnly) {
    // The player stands at 50. The band is lopsided: it still holds at 10 in front, at 40, but has
    // ended at 10 behind, at 60.
    for (auto [depth, meets] : {std::pair{58.f, true}, {60.f, false}, {40.f, true}, {39.f, false}}) {
        enemy.ResetPlayer({130, depth}, 0, false, 0, true);
        // Each round has to open with the same first punch and not with the next move of a chain.
        player.attacks.BreakChain();
        street.Step(2);
        street.Press(player, PUNCH);
        street.Wait(0.5f);
        EXPECT_EQ(enemy.f_currentLife < 100, meets) << depth;
        street.Wait(1);
    }
}

TEST_F(Hits, TheOwnSideIsSparedUnlessFriendlyFireIsOn) {
    auto& friendly = street.AddFighter({135, 50});
    // Out of the way, so that the fist can meet the friend only.
    enemy.SetTransformPosition({300, 50});
    for (bool fire : {false, true}) {
        player.b_friendlyFire = fire;
        street.Press(player, PUNCH);
        street.Wait(1);
        EXPECT_EQ(friendly.f_currentLife < 100, fire);
    }
}

TEST_F(Hits, AFriendsSlipCostsLittleHoweverHardItIs) {
    auto& friendly = street.AddFighter({135, 50});
    auto strike = [&](NormalPlayerController& victim) {
        // Forced, because several of these blows fall in the same frame and all but the first
        // would be refused.
        victim.ReceiveHit(nullptr, nullptr, &player, Blow(46), {}, /*forceHitSuccess=*/true, false);
    };
    strike(enemy);
    EXPECT_EQ(enemy.f_currentLife, 54);
    player.ReceiveHit(nullptr, nullptr, &enemy, Blow(46), {}, /*forceHitSuccess=*/true, false);
    EXPECT_EQ(player.f_currentLife, 54);
    for (int blow = 0; blow < 3; ++blow) strike(friendly);
    // Three blows at once cost a friend 16 together, though each would take 46 from an enemy.
    EXPECT_EQ(friendly.f_currentLife, 84);
    street.Wait(1);
    strike(friendly);
    // A second later one such blow costs about 8.
    EXPECT_NEAR(friendly.f_currentLife, 76, 0.5f);

    GameState::currentPlayMode = Game_Mode::VERSUS;  // no friends there
    strike(friendly);
    // In versus the full 46 are taken again: 76 - 46 = 30.
    EXPECT_NEAR(friendly.f_currentLife, 30, 0.5f);
    // The mode is shared by the whole program and would change the tests that run afterwards.
    GameState::currentPlayMode = Game_Mode::CAMPAIGN;
}

TEST_F(Hits, WhoWasLiftedByABlowIsFreeOnceThePainIsOver) {
    auto lift = Blow(10);
    lift->list_configurations[0]->f_enemyVerticalSpeed = 20;
    // The pain is set short so that it ends soon after the victim has been lifted. Landing must
    // not leave him in the crouch that ends a jump.
    lift->list_configurations[0]->f_timeToRecoveryFromDamage = 0.1f;
    EXPECT_TRUE(Hit(player, lift));
    EXPECT_TRUE(player.b_inAir);
    street.WaitUntil([&] { return player.IsIn(IDLE); });
    EXPECT_FALSE(player.movement.IsCrouching());
}

TEST_F(Hits, OneBlowCountsInAFrame) {
    EXPECT_TRUE(Hit(enemy, Blow(10)));
    EXPECT_FALSE(Hit(enemy, Blow(10)));
    // Forced blows pass the limit of one in a frame, so two of the three count and 80 is left.
    EXPECT_TRUE(Hit(enemy, Blow(10), true));
    EXPECT_EQ(enemy.f_currentLife, 80);
}

TEST_F(Hits, SomeAreOutOfReachOfAllAndOthersOnlyOfCommonBlows) {
    using enum PLAYER_STATE;
    // Each case puts the enemy into one condition and says whether a forced blow still gets
    // through. A common one is refused in all of them.
    const struct {
        const char* moment;
        std::function<void()> become;
        bool isReachedBySupers;
    } cases[] = {{"in a scene", [&] { enemy.hits.b_disableReceiveHit = true; }, false},
                 {"invincible", [&] { enemy.hits.b_invincible = true; }, false},
                 {"dying", [&] { enemy.Enter(DEAD_TIME); }, false},
                 {"beginning a super", [&] { enemy.Enter(SPECIAL_START); }, false},
                 {"in a super", [&] { enemy.Enter(SPECIAL_ACTION); }, false},
                 {"ending a super", [&] { enemy.Enter(SPECIAL_END); }, false},
                 {"on the ground", [&] { enemy.Enter(STUN); }, true},
                 {"getting up", [&] { enemy.Enter(RECOVERY); }, true},
                 {"just got up", [&] { enemy.hits.f_currentInvincibilityTime = 1; }, true},
                 {"thrown", [&] { enemy.b_thrown = true; }, true}};
    for (const auto& each : cases) {
        enemy.FullReset();
        // No frame passes between the rounds, so the mark of the blow just taken has to be cleared
        // by hand, and so do the flags set by the first cases.
        enemy.hits.b_disableReceiveHit = enemy.hits.b_invincible = enemy.b_receiveHit = false;
        each.become();
        // The second call is made only if the first agrees, so a refusal by either is enough.
        EXPECT_FALSE(enemy.GenericHitConfirmation(*Blow(1), false, false, {100, 50}) && Hit(enemy, Blow(1)))
            << each.moment;
        EXPECT_EQ(Hit(enemy, Blow(1), /*force=*/true), each.isReachedBySupers) << each.moment;
    }
}

TEST_F(Hits, WhoIsStruckJumpsNoMore) {
    street.Press(enemy, JUMP);
    // The jump has been ordered but hasn't left the ground yet. That is the moment in which a blow
    // has to cancel it.
    ASSERT_TRUE(enemy.movement.IsCrouching());
    Hit(enemy, Blow(1));
    for (int frame = 0; frame < 60; ++frame) {
        street.Step();
        EXPECT_FALSE(enemy.b_inAir || enemy.movement.IsCrouching());
    }
}

TEST_F(Hits, SomeFallInAnotherWayAsOftenAsTheirTemplateSays) {
    const SpriteAnimator& body = *enemy.animation_playerAnimation->animator_sprAnimatorBase;
    // A chance of 0 or 1 takes the luck out of it, so each round knows which clip must follow.
    for (auto [chance, lies] : {std::pair{0.f, "stun"}, {1.f, "stun_anim"}}) {
        enemy.info_animations.f_animatedStunChance = chance;
        enemy.hits.f_currentInvincibilityTime = 0;
        Hit(enemy, Launch());
        street.WaitUntil([&] { return body.IsPlaying("stun") || body.IsPlaying("stun_anim"); });
        EXPECT_TRUE(body.IsPlaying(lies));
        street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    }
}

TEST_F(Hits, ABlockHoldsAgainstBlowsFromAhead) {
    auto push = Blow(10);
    push->list_configurations[0]->f_enemyHorizontalSpeed = 40;
    push->list_configurations[0]->f_enemyVerticalSpeed = 90;
    enemy.attacks.MakeBlock();
    EXPECT_TRUE(enemy.IsIn(BLOCK));
    // False means that the blow didn't get through. The second one falls in the same frame, and
    // the block must still stand.
    EXPECT_FALSE(Hit(enemy, push));
    EXPECT_FALSE(Hit(enemy, push));
    EXPECT_EQ(enemy.f_currentLife, 100);
    // The blow asks for 40, but a block slides at 30, and the upward speed is dropped.
    EXPECT_EQ(enemy.movement.f_forcedHorizontalSpeed, 30);
    EXPECT_FALSE(enemy.b_inAir);
    street.Wait(0.7f);
    EXPECT_TRUE(enemy.IsIn(BLOCK));
    EXPECT_FALSE(enemy.movement.b_inForcedMovimentation);
    // Thirty a second for 0.6 seconds is 18, so the slide goes from 130 to 148.
    EXPECT_NEAR(enemy.v2_groundReference.x, 148, 2) << "it slides back for as long as others are in pain";

    // The player is on the left, so a fighter who looks right has his back to him and the block
    // doesn't help.
    enemy.b_right = true;
    EXPECT_TRUE(Hit(enemy, push));
    EXPECT_EQ(enemy.f_currentLife, 90);
    street.Wait(1);
    EXPECT_TRUE(enemy.IsIn(IDLE));

    player.SetTransformPosition({300, 50});
    enemy.b_right = true;
    enemy.attacks.MakeBlock();
    EXPECT_FALSE(Hit(enemy, push)) << "whichever way it looks";
}

TEST_F(Hits, EachBlowLeavesItsOwnElement) {
    // NONE comes last to show that a plain blow also removes the element of the one before.
    for (ATTACK_EFFECT element : {ATTACK_EFFECT::ICE, ATTACK_EFFECT::BURN, ATTACK_EFFECT::NONE}) {
        const auto blow = Blow(1);
        blow->list_configurations[0]->enum_effect = element;
        Hit(enemy, blow);
        EXPECT_EQ(enemy.hits.attackEffect_currentDamageType, element);
        // A new frame, or the next blow would be refused and leave the old element in place.
        street.Step();
    }
    enemy.hits.info_damage.b_ignoreElementalDamage = true;
    const auto ice = Blow(1);
    ice->list_configurations[0]->enum_effect = ATTACK_EFFECT::ICE;
    Hit(enemy, ice);
    EXPECT_EQ(enemy.hits.attackEffect_currentDamageType, ATTACK_EFFECT::NONE) << "some don't mind";
}

TEST_F(Hits, WhoIsHitBeginsHisChainAnew) {
    for (bool isHit : {false, true}) {
        enemy.SetTransformPosition({130, 50});
        street.Press(player, PUNCH);
        street.WaitUntil([&] { return player.attacks.b_hitConfirmationForCombo; });
        // The pain of 0.1 seconds is over before the wait of 0.15, so the player can punch again
        // in both rounds. What differs is whether the punch continues the chain.
        const auto brief = Blow(1);
        brief->list_configurations[0]->f_timeToRecoveryFromDamage = 0.1f;
        if (isHit) Hit(player, brief);
        street.Wait(0.15f);
        EXPECT_EQ(player.attacks.i_hitCount, isHit ? 0 : 1);
        street.Press(player, PUNCH);
        // A chain that goes on holds both punches; one that was broken begins with the second.
        EXPECT_EQ(player.attacks.list_lastAttacks.size(), isHit ? 1u : 2u);
        street.Wait(2);
    }
}

TEST_F(Hits, WhoIsHitByTheStrongestShakesTheStreetWhenHeLands) {
    int shakes = 0;
    StageController::SHAKE_CAM.Add(enemy, [&](float) { ++shakes; });
    // The weak blow after the strong one shows that the shaking isn't remembered from one fall to
    // the next.
    for (bool isStrong : {false, true, false}) {
        const auto blow = Launch();
        blow->list_configurations[0]->b_shakeCam = isStrong;
        shakes = 0;
        Hit(enemy, blow);
        street.WaitUntil([&] { return enemy.IsIn(IDLE); });
        // The bool counts as 0 or 1, so a strong blow has to shake exactly once.
        EXPECT_EQ(shakes, isStrong);
        enemy.hits.f_currentInvincibilityTime = 0;
    }
    const auto blow = Blow(1);  // leaves him on his feet
    blow->list_configurations[0]->b_shakeCam = true;
    Hit(enemy, blow);
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    // The strong blow before didn't make him fall. Its shaking must be forgotten by now and not
    // wait for the next landing.
    street.Press(enemy, JUMP);
    street.WaitUntil([&] { return enemy.b_inAir; });
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_EQ(shakes, 0) << "nor when he jumps afterwards";
}

TEST_F(Hits, StunAddsUpAndKnocksOut) {
    // One blow of 30 only hurts, the second makes 60 and knocks out, after which the sum starts
    // again at 0.
    Hit(enemy, Blow(1, 30));
    street.Step();
    EXPECT_TRUE(enemy.IsIn(RECEIVE_DAMAGE));
    // Turned away by hand, so that the check below shows the fall turning him back to the striker.
    enemy.b_right = true;
    Hit(enemy, Blow(1, 30));
    EXPECT_TRUE(enemy.IsIn(STUN));
    EXPECT_EQ(enemy.f_currentStun, 0);
    EXPECT_FALSE(enemy.b_right);
    street.Step();
    EXPECT_FALSE(Hit(enemy, Blow(1)));
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    EXPECT_FALSE(enemy.GenericHitConfirmation(*Blow(1), false, false, {100, 50}));  // gets up in peace
}

TEST_F(Hits, TheHeavyAreSentLessFarAndAllAwayFromTheBlow) {
    for (bool fromRight : {true, false}) {
        float ways[2];
        for (int heavy : {0, 1}) {
            // A new victim for each direction and weight, because the second blow kills.
            auto& victim = street.AddEnemy({200, 50});
            victim.hits.info_damage.f_hitFactor = heavy ? 0.7f : 1;
            for (float damage : {10.f, 200.f}) {  // the second one kills
                const auto blow = Launch();
                blow->list_configurations[0]->f_damage = damage;
                victim.SetTransformPosition(victim.v2_groundReference = {200, 50});
                // The origin is given apart from the player, who stands at 100 throughout: from
                // 220 the victim must fly left, from 180 right. The blow is forced because the
                // second one meets somebody who is lying.
                victim.ReceiveHit(nullptr, nullptr, &player, blow, {fromRight ? 220.f : 180.f, 50},
                                  /*forceHitSuccess=*/true, /*blockRPC=*/false);
                street.WaitUntil([&] { return !victim.b_inAir; });
                ways[heavy] = victim.v2_groundReference.x - 200;
                EXPECT_EQ(ways[heavy] < 0, fromRight);
            }
        }
        // A factor of 0.7 on both speeds shortens the time in the air as well as the pace: 0.7 x
        // 0.7 = 0.49, hence about half the way.
        EXPECT_NEAR(ways[1], 0.5f * ways[0], 5);
    }
}

TEST_F(Hits, APushSlowsDownToItsLeastSpeed) {
    // Without a least speed the push stops after 100 / 200 = 0.5 seconds and 25 units. With 50 it
    // slows down for 0.25 seconds over about 19 units, then goes on at 50 until the pain ends at
    // about 0.6 seconds, another 17, which makes 36.
    for (auto [least, way] : {std::pair{0.f, 25.f}, {50.f, 36.f}}) {
        const auto push = Blow(1);
        AttackConfigurations& blow = *push->list_configurations[0];
        blow.f_enemyHorizontalSpeed = 100, blow.f_enemyHorizontalDrag = 200;
        blow.f_enemyHorizontalMinSpeed = least;
        enemy.ResetPlayer({200, 50}, 0, false, 0, true);
        street.Step();
        Hit(enemy, push);
        street.WaitUntil([&] { return enemy.IsIn(IDLE); });
        EXPECT_NEAR(enemy.v2_groundReference.x, 200 + way, 2);
    }
}

TEST_F(Hits, WhoGetsUpSlidesNoFurther) {
    const auto sweep = Blow(1);
    AttackConfigurations& blow = *sweep->list_configurations[0];
    blow.b_forceStun = true;
    // Without upward speed the victim slides along the ground while he lies. This sliding must be
    // over when he starts to get up.
    blow.f_enemyVerticalSpeed = 0;
    blow.f_enemyHorizontalSpeed = blow.f_enemyHorizontalMinSpeed = 30;
    Hit(enemy, sweep);
    street.WaitUntil([&] { return enemy.IsIn(PLAYER_STATE::RECOVERY); });
    const float x = enemy.v2_groundReference.x;
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    EXPECT_EQ(enemy.v2_groundReference.x, x);
}

TEST_F(Hits, AnEnemysChargeEndsWhereItFellsSomebodyOrAWallIsNear) {
    constexpr float WHOLE_WAY = 60;
    // Sends one fighter to the left from 200 with a charge that fells, and returns how far he
    // came. The other stands in the way at 150 or behind him at 350.
    const auto wayOfCharge = [&](NormalPlayerController& charging, NormalPlayerController& other, float at) {
        AttackConfigurations& blow =
            *charging.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0];
        blow = *Launch()->list_configurations[0];
        // Copying the launch has also overwritten the name of the clip, so it is set again,
        // together with the way forward.
        blow.str_animation = "punch_1", blow.f_attackDisplacementInX = 200;
        charging.ResetPlayer({200, 50}, 0, false, 0, true), other.ResetPlayer({at, 50}, 0, false, 0, true);
        charging.b_right = false;
        street.Press(charging, PUNCH);
        street.Wait(0.5f);
        // Makes sure of the cause: the one in the way was felled, and the one behind was not
        // touched.
        EXPECT_EQ(other.IsIn(STUN), at < 300);
        return 200 - charging.v2_groundReference.x;
    };
    EXPECT_NEAR(wayOfCharge(enemy, player, 350), WHOLE_WAY, 4);
    EXPECT_LT(wayOfCharge(enemy, player, 150), WHOLE_WAY / 2);
    EXPECT_NEAR(wayOfCharge(player, enemy, 150), WHOLE_WAY, 4) << "players run on";
    // The wall ends at 100, and a whole charge would end at 140. So it is only near, and still the
    // enemy stops within 20 units while the player goes all the way.
    street.AddWall({60, 0, 100, 100});
    street.Step();
    EXPECT_LT(wayOfCharge(enemy, player, 350), WHOLE_WAY / 3);
    EXPECT_NEAR(wayOfCharge(player, enemy, 350), WHOLE_WAY, 4);
}

TEST_F(Hits, WhoIsStruckInTheAirFalls) {
    street.Press(enemy, JUMP);
    street.WaitUntil([&] { return enemy.b_inAir; });
    street.Wait(0.1f);
    Hit(enemy, Launch());
    EXPECT_TRUE(enemy.IsIn(STUN));
    street.WaitUntil([&] { return !enemy.b_inAir; });
    // The fall has to end at the depth he jumped from, not at the height where he was struck.
    EXPECT_EQ(enemy.v2_groundReference.y, 50) << "where he jumped";
    street.WaitUntil([&] { return enemy.IsIn(IDLE); });
    enemy.hits.f_currentInvincibilityTime = 0;
    street.Press(enemy, JUMP);
    street.WaitUntil([&] { return enemy.b_inAir; });
    // A blow without any stun fells too, because he had jumped by himself.
    Hit(enemy, Blow(1));
    EXPECT_TRUE(enemy.IsIn(STUN));

    const auto lift = Blow(1);
    lift->list_configurations[0]->f_enemyVerticalSpeed = 100;
    Hit(player, lift);
    // Lets the blow lift him and opens a new frame, in which the next one can count.
    street.Step(3);
    ASSERT_TRUE(player.b_inAir);
    Hit(player, Blow(1));
    EXPECT_TRUE(player.IsIn(RECEIVE_DAMAGE)) << "the blow before had lifted him";
}

TEST_F(Hits, AnAttackCanMissWhoIsTooHighOrTooLow) {
    auto attack = Blow(1);
    attack->list_configurations[0]->b_heightDamage = true;
    enemy.b_inAir = true;
    enemy.SetTransformPosition({130, 70});
    // The enemy is 20 above his ground. A positive height is the highest that the blow reaches, so
    // 10 is too little and 20 enough. A negative one is the least it needs, so -30 misses and -20
    // meets him.
    for (auto [height, hits] : {std::pair{10.f, false}, {20.f, true}, {-30.f, false}, {-20.f, true}}) {
        attack->list_configurations[0]->f_height = height;
        EXPECT_EQ(enemy.GenericHitConfirmation(*attack, false, false, {100, 50}), hits) << height;
    }
}

TEST_F(Hits, AStrongerAttackIsNotInterruptedFromAhead) {
    enemy.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0]->i_defense = 2;
    street.Press(enemy, PUNCH);
    auto attack = Blow(1);
    // The defense is 2: a strength of 1 is refused from ahead, and an equal one is enough to get
    // through.
    for (int strength : {1, 2}) {
        attack->list_configurations[0]->i_attack = strength;
        EXPECT_EQ(enemy.GenericHitConfirmation(*attack, false, false, {100, 50}), strength == 2);
        // The enemy looks left at the player, so an origin of 160 lies behind him, where his own
        // attack doesn't protect him.
        EXPECT_TRUE(enemy.GenericHitConfirmation(*attack, false, false, {160, 50})) << "from behind";
    }
    enemy.attackInfo_currentAttack->enum_attackType = ATTACK_TYPE::SPECIAL_AREA;
    attack->list_configurations[0]->i_attack = 1;
    EXPECT_FALSE(enemy.GenericHitConfirmation(*attack, false, false, {160, 50})) << "it goes all round";
}

TEST_F(Hits, AFistSinksIntoAStrongerEnemyOnlyWhereItMeetsHim) {
    // Counts how often the cue for a blow that was withstood is played.
    auto& cues = enemy.Host().Add<ClipCues>();
    cues.cues.emplace_back().command = "Withstand";
    AttackConfigurations guard;
    guard.i_defense = 9;
    size_t heard = 0;
    // At 75 the enemy is outside the depth band. The fist passes him, so neither a sound nor
    // damage may follow, though his guard is the same.
    for (float depth : {50.f, 75.f, 50.f}) {
        enemy.ResetPlayer({130, depth}, 0, false, 0, true);
        enemy.b_right = false;
        street.Step();
        // The guard is set after the reset and a frame, which would otherwise end it.
        enemy.attackInfo_currentAttack = AttackInfo::Of(guard);
        enemy.b_attackInAction = true;
        street.Press(player, PUNCH);
        street.Wait(0.25f);
        // Adds one only for the rounds at the same depth, so the expected counts are 1, 1 and 2.
        heard += depth == 50;
        EXPECT_EQ(cues.cues[0].played, heard);
        EXPECT_EQ(enemy.f_currentLife, 100);
        street.Wait(1);
    }
}

TEST_F(Hits, AStunningAttackOfManyHitsAndOneInAJumpTakeEachFighterOnce) {
    auto& second = street.AddEnemy({130, 52});
    for (bool inJump : {false, true}) {
        auto attack = Blow(10);
        // The first round has many hits and stuns, the second is a single kick in a jump. Both
        // have to remember whom they have struck.
        attack->list_configurations[0]->b_blinkDamage = attack->list_configurations[0]->b_forceStun = !inJump;
        if (inJump) attack->enum_attackType = ATTACK_TYPE::AIR_KICK;
        const auto reaches = [&](NormalPlayerController& victim) {
            return victim.GenericHitConfirmation(*attack, false, false, {100, 50});
        };
        for (auto* victim : {&enemy, &second}) {
            EXPECT_TRUE(reaches(*victim));
            Hit(*victim, attack);
            // Puts the victim back on his feet, so that the refusals below come from the attack's
            // memory and not from his state.
            victim->ResetToIdle();
        }
        EXPECT_FALSE(reaches(enemy) || reaches(second));
        attack->ResetLevel();
        // ResetLevel empties that memory, and both can be reached again within the same frame.
        EXPECT_TRUE(reaches(enemy) && reaches(second));
        street.Step();
    }
}

TEST_F(Hits, NobodyIsStruckOutOfThePicture) {
    const auto push = Blow(1);
    push->list_configurations[0]->f_enemyHorizontalSpeed = 150;
    for (const auto& blow : {Launch(), push})
        for (auto [from, to] : {std::pair{350.f, 370.f}, {390.f, 390.f}, {50.f, 30.f}, {10.f, 10.f}}) {
            auto& victim = street.AddEnemy({from, 50});  // of 400
            // On the inner side of the victim, so that the blow always drives him toward the
            // nearer edge.
            const Vector2 origin{from < 200 ? 200.f : from - 20, 50};
            victim.ReceiveHit(nullptr, nullptr, &player, blow, origin, /*forceHitSuccess=*/false,
                              /*blockRPC=*/false);
            street.WaitUntil([&] { return victim.IsIn(IDLE); });
            EXPECT_NEAR(victim.v2_groundReference.x, to, 5);
        }
    auto& victim = street.AddEnemy({350, 50});
    float fallen = 0;
    victim.DEAD.Add(victim, [&](PlayerController&, Vector2 place) { fallen = place.x; });
    const auto blow = Launch();
    blow->list_configurations[0]->f_damage = 200;
    victim.ReceiveHit(nullptr, nullptr, &player, blow, {330, 50}, /*forceHitSuccess=*/false,
                      /*blockRPC=*/false);
    street.WaitUntil([&] { return fallen > 0; });
    // The dead stop at the same limit, so the place that DEAD reports is inside the picture.
    EXPECT_NEAR(fallen, 370, 5);
}

TEST_F(Hits, WhoFliesTakesOthersAlongButNotWhoSentHim) {
    auto& other = street.AddEnemy({170, 50});
    const auto launch = Launch();
    launch->list_configurations[0]->enum_effect = ATTACK_EFFECT::WIND;
    Hit(enemy, launch);
    // Placed in the path of the flight, right beside the one who is hurt, to show that the sender
    // is left out.
    player.SetTransformPosition({170, 50});
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_EQ(player.f_currentLife, 100);
    EXPECT_EQ(other.f_currentLife, 93);
    EXPECT_TRUE(other.IsIn(STUN));
    // The one who is met also takes on the element of the blow that started the flight.
    EXPECT_EQ(other.hits.attackEffect_currentDamageType, ATTACK_EFFECT::WIND);

    enemy.ResetPlayer({130, 50}, 0, false, 0, true), other.ResetPlayer({170, 50}, 0, false, 0, true);
    player.SetTransformPosition({100, 50});
    launch->list_configurations[0]->b_stunAirDamage = false;
    Hit(enemy, launch);
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_EQ(other.f_currentLife, 100) << "only the blows that are meant for it do that";
}

// In the place of an enemy who stands there.
struct Boss : PlayerController {
    int blows = 0;

    Boss(Playground& street, Vector2 place) {
        for (auto* box : street.AddEnemy(place).Host().GetAllBelow<PlayerColliderInfo>())
            box->playerController_player = this;
    }
    bool IsBoss() const override { return true; }
    // Turns down enemies unless friendly fire is on, and accepts everybody else, whatever the
    // attack or its origin.
    bool GenericHitConfirmation(const AttackInfo&, bool friendlyFire, bool isEnemy, Vector2) override {
        return friendlyFire || !isEnemy;
    }
    // Counts the blow and answers that it was taken; there is no life to lose, so a boss can be
    // struck any number of times.
    std::optional<bool> ReceiveHitOnBox(TriggerBox*, PlayerColliderInfo&, PlayerController&, const Attack&,
                                        Vector3, bool) override {
        ++blows;
        return true;
    }
};

TEST_F(Hits, WhoIsThrownIntoABossHurtsIt) {
    const Boss boss(street, {170, 50});
    Hit(enemy, Launch());
    // The flight begins at 130, toward the boss at 170, and whatever it does to him must have
    // happened by the landing.
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_GT(boss.blows, 0);
}

TEST_F(Hits, ABossStopsWhoStrikesHimButNotOutOfARun) {
    const Boss boss(street, {130, 50});
    enemy.SetTransformPosition({300, 50});
    AttackInfo& punch = *player.attacks.info_attacks.attackInfo_commonPunch;
    // Gives the punch a way forward, so that being stopped can be told from going on by the place
    // reached.
    punch.list_configurations[0]->f_attackDisplacementInX = 100;
    for (auto [type, goesOn] : {std::pair{ATTACK_TYPE::PUNCH, false},
                                {ATTACK_TYPE::BLITZ_PUNCH, true},
                                {ATTACK_TYPE::BLITZ_KICK, true},
                                {ATTACK_TYPE::SPECIAL_AREA, true}}) {
        punch.enum_attackType = type;
        player.SetTransformPosition(player.v2_groundReference = {100, 50});
        const int before = boss.blows;
        street.Press(player, PUNCH);
        street.Wait(0.4f);
        // Makes sure that the blow landed, since one that missed would also let the player go on.
        EXPECT_GT(boss.blows, before);
        EXPECT_EQ(player.v2_groundReference.x > 120, goesOn) << player.v2_groundReference.x;
        street.Wait(1);
    }
}

TEST_F(Hits, AChainOnABossGoesOnFromTheSpot) {
    const Boss boss(street, {130, 50});
    enemy.SetTransformPosition({300, 50});
    const PlayerAttacksInfo& moves = player.attacks.info_attacks;
    // The move that follows the first punch in the chain. It gets a way forward of its own, which
    // must not carry the player into the boss.
    const auto& second = moves.list_combos[0]->comboList[0].attackList[0];
    second->list_configurations[0]->f_attackDisplacementInX = 100;
    street.Press(player, PUNCH);
    street.WaitUntil([&] { return boss.blows > 0; });
    street.Press(player, PUNCH);
    EXPECT_EQ(player.attackInfo_currentAttack, second);
    street.Wait(0.4f);
    EXPECT_NEAR(player.v2_groundReference.x, 100, 1);
}

TEST_F(Hits, TheDeadFallStayDownAndPayOnce) {
    int points = 0;
    // Adds up what is paid, so a second payment for the same death would show as 1000.
    player.POINTS.Add(player, [&](int more) { points += more; });
    enemy.i_deahtPoints = 500;
    const NormalPlayerController* killer = nullptr;
    enemy.MY_KILLER.Add(player, [&](NormalPlayerController&, NormalPlayerController* by) { killer = by; });
    // Becomes empty when the enemy is removed from the world. After that the fixture's plain
    // reference to him must not be used.
    Ref<NormalPlayerController> victim = &enemy;
    enemy.ReceiveHit(nullptr, nullptr, &street.AddFighter({100, 80}), Blow(10), {}, /*forceHitSuccess=*/false,
                     /*blockRPC=*/false);
    street.Step();
    Hit(enemy, Blow(150));  // pays who beats it, not who struck it first
    EXPECT_TRUE(enemy.IsIn(DEAD_TIME));
    // The blow of 150 is more than the 90 that were left; life stops at 0.
    EXPECT_EQ(enemy.f_currentLife, 0);
    // Not even a forced blow reaches the dead, and neither does a hold.
    EXPECT_FALSE(Hit(enemy, Blow(1), true));
    player.GrabPlayer(&enemy, true);
    EXPECT_TRUE(enemy.IsIn(DEAD_TIME));
    EXPECT_FALSE(player.IsIn(GRAB));
    street.WaitUntil([&] { return !victim; });
    EXPECT_EQ(points, 500);
    EXPECT_EQ(killer, &player);
}

TEST_F(Hits, TheInvincibleDieWhenTheyNoLongerAre) {
    player.hits.b_invincible = true;
    player.KillPlayer();
    // The order to die has been given, but the player must not even leave the ground yet.
    street.Wait(0.5f);
    EXPECT_EQ(player.GetTransformPosition(), (Vector2{100, 50}));
    player.hits.b_invincible = false;
    street.Step();
    EXPECT_TRUE(player.IsIn(DEAD_TIME));
}

TEST_F(Hits, ManyHitsInAFramePayOnceAndCountEach) {
    int points = 0;
    player.POINTS.Add(player, [&](int more) { points += more; });
    street.Press(player, PUNCH);
    // Long enough for the chain to run out, so that the second punch is again the first of a chain
    // and worth the same points.
    street.Wait(2.5f);
    // Keeps the points for one enemy and sets the sum to zero for the next punch.
    const int pointsForOne = std::exchange(points, 0);
    EXPECT_GT(pointsForOne, 0);
    enemy.ResetPlayer({130, 50}, 0, false, 0, true);
    auto& second = street.AddEnemy({130, 52});
    // The cost is taken when the blow lands. It lands on two, and it may still be paid only once:
    // 100 - 10 = 90.
    player.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0]->b_consumeResourcesInHit =
        true;
    player.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0]->f_special = 10;
    street.Press(player, PUNCH);
    street.Wait(0.3f);
    EXPECT_LT(second.f_currentLife, 100);
    EXPECT_LT(enemy.f_currentLife, 100);
    EXPECT_EQ(player.attacks.i_hitCount, 2);
    EXPECT_EQ(player.f_currentSpecial, 90);
    EXPECT_EQ(points, 2 * pointsForOne);
    street.Wait(2.1f);
    EXPECT_EQ(player.attacks.i_hitCount, 0);
}

// The knife has a life of 2 and loses 1 a blow. Each punch meets two enemies; were both counted,
// it would break at the first punch and not at the second.
TEST_F(Hits, ABlowThatMeetsManyWearsAWeaponOnce) {
    RegisterTypes<ItemWeapon>();
    Content::AddTemplate("Test/Knife", R"({"components": {"ItemWeapon": {
      "enum_weaponType": "KNIFE", "f_weaponLife": 2, "i_dropQtd": 9, "f_hitDamage": 1}}})");
    street.AddEnemy({130, 52});
    auto& knife = *World::Spawn("Test/Knife").Get<ItemWeapon>();
    player.items.CatchItem(&knife, /*blockRpc=*/false);
    player.attacks.info_attacks.attackInfo_itemPunch->list_configurations[0]->f_timeToDisableCombo = 0.5f;
    for (bool isWorn : {false, true}) {
        street.Press(player, PUNCH);
        // The count goes on from one punch to the next, two enemies each time, so it reaches 2 and
        // then 4.
        street.WaitUntil([&] { return player.attacks.i_hitCount == (isWorn ? 4 : 2); });
        street.Press(player, PUNCH);  // no chain goes on with a weapon
        EXPECT_EQ(knife.WeaponIsBroken(), isWorn);
        street.Wait(0.7f);
    }
}

TEST_F(Hits, EachBlowOutOfARunWearsAWeaponSooner) {
    RegisterTypes<ItemWeapon>();
    Content::AddTemplate("Test/Knife", R"({"components": {"ItemWeapon": {
      "enum_weaponType": "KNIFE", "f_weaponLife": 2, "i_dropQtd": 9, "f_hitDamage": 1, "f_hitBlitzDamage": 2}}})");
    // The knife again has a life of 2. A common punch takes 1 and leaves it whole, while a blow
    // out of a run takes 2 and breaks it at once.
    for (auto [type, isWorn] : {std::pair{ATTACK_TYPE::PUNCH, false},
                                {ATTACK_TYPE::BLITZ_PUNCH, true},
                                {ATTACK_TYPE::BLITZ_KICK, true}}) {
        auto& knife = *World::Spawn("Test/Knife").Get<ItemWeapon>();
        player.items.weapon_curretWeapon = &knife;
        player.attackInfo_currentAttack = Blow(1);
        player.attackInfo_currentAttack->enum_attackType = type;
        // ConfirmHit is called directly without a new attack being started, so the mark of the
        // round before has to be cleared for the blow to count as its first hit.
        player.b_hitConfirmation = false;
        player.ConfirmHit(nullptr, nullptr, &enemy, /*playSound=*/false, /*validHit=*/true);
        EXPECT_EQ(knife.WeaponIsBroken(), isWorn) << NameOf(type);
    }
}

// The enemy's punch would cost 10 on landing, but he is struck before it does. Flying into another
// must not pass for the landing of that punch, so his special stays at 100.
TEST_F(Hits, NobodyPaysForABlowThatMissedWhenThrownIntoOthers) {
    auto& punch = *enemy.attacks.info_attacks.attackInfo_commonPunch->list_configurations[0];
    punch.b_consumeResourcesInHit = true;
    punch.f_special = 10;
    for (bool toldByOtherMachine : {false, true}) {
        auto& other = street.AddEnemy({170, 50});
        enemy.ResetPlayer({130, 50}, 0, false, 0, true);
        street.Wait(0.5f);
        enemy.b_right = true;  // away from the player
        street.Press(enemy, PUNCH);
        ASSERT_TRUE(enemy.b_attackInAction);
        // The same launch arrives in two ways, as a call from another machine or as a blow on this
        // one, and both must end the punch at once.
        if (toldByOtherMachine)
            enemy.calls->RPCPlayerStun({130, 50}, {130, 50}, false, 0, player.pv_netView->Id(),
                                       *Launch()->list_configurations[0], false, false, {}, false);
        else
            Hit(enemy, Launch());
        EXPECT_FALSE(enemy.b_attackInAction);
        street.WaitUntil([&] { return !enemy.b_inAir; });
        EXPECT_TRUE(other.IsIn(STUN)) << toldByOtherMachine;
        EXPECT_EQ(enemy.f_currentSpecial, 100) << toldByOtherMachine;
        street.WaitUntil([&] { return enemy.IsIn(IDLE); });
        // Removed so that the next round again has a single one in the way.
        World::Destroy(other.Host());
    }
}
