/*
 * Throws shots at fighters, a crate and a boss and checks where they are, whom they hurt and how
 * they end, mostly by speeds and times that can be worked out by hand. A ball is made from a
 * template, gets its pictures in code, is placed, set up with its owner and then enabled. It flies
 * until a hit, its time or its clip ends it, plays a closing clip and goes back to its owner's
 * pool, or is destroyed if he is gone. Two tests look at the fighters of the game itself, and the
 * last two compare a ball with its copy on a second machine.
 */
#include "core/animation/PlayerAnimation.h"
#include "core/projectile/EnergyBallFixedDestroy.h"
#include "engine/object/Content.h"
#include "engine/sprite/SpriteAnimator.h"
#include "start/Game.h"
#include "tests/core/Crate.h"
#include "tests/support/SharedStreet.h"

// A ball 10 wide that flies on and on, or strikes in one long frame.
static std::shared_ptr<SpriteCollection> BallPictures() {
    Sheet sheet;
    sheet.frames.push_back(
        {"ball", 0, 0, 0, 0, 0, 0, 0, {{"C_HIT", 0, 0, 10, 10, 0}, {"P_BULLET", 5, 0, 0, 0, 0}}});
    // Has no boxes, so a ball that shows its closing clip has nothing left to strike with.
    sheet.frames.push_back({"burst", 0, 0, 0, 0, 0, 0, 0, {}});
    auto add = [&](const char* name, SheetClip::Wrap wrap, int frame, const char* event = "") {
        // Each clip shows the same picture for two steps at 10 a second, so one pass lasts 0.2 s;
        // the times in the tests below count on this. The event sits on the first step alone and
        // so comes once in a pass.
        SheetClip clip{name, 10, wrap, 0, {}};
        clip.steps = {{frame, event, 0, 0}, {frame, "", 0, 0}};
        sheet.clips.push_back(clip);
    };
    add("fly", SheetClip::Wrap::Loop, 0);
    add("flash", SheetClip::Wrap::Once, 0, "CreateEnergyBall");
    add("grow", SheetClip::Wrap::Once, 0, "AttackLevelUp");
    for (const char* end : {"hit", "miss", "finish"}) add(end, SheetClip::Wrap::Once, 1);
    return std::make_shared<SpriteCollection>("ball", std::move(sheet));
}

// Speed and least speed are both 120, so the ball doesn't slow down: 2 a frame, 120 in the one
// second that it lasts. It is inactive until it is enabled.
static const char* BALL = R"({
  "active": false,
  "components": {"EnergyBallFixedDestroy": {
    "sprAnim_animator": "./Body", "enum_destroyType": "HIT", "f_timeToDestroy": 1,
    "str_initialAnimation": "fly", "str_hitAnimation": "hit", "str_missAnimation": "miss",
    "attackInfo_myAttackInfo": {"list_configurations": [
      {"f_damage": 12, "f_attackDisplacementInX": 120, "f_attackMinDisplacementInX": 120}]}}},
  "children": [
    {"name": "Body", "components": {"Sprite": {}, "SpriteAnimator": {}}},
    {"name": "Box", "components": {"EnergyBallColliderInfo": {"enum_colliderType": "HIT"}}}]
})";

struct EnergyBalls : testing::Test {
    Playground street;
    NormalPlayerController& player = street.AddFighter({100, 50});
    NormalPlayerController& enemy = street.AddEnemy({200, 50});
    int confirmed = 0;

    EnergyBalls() { Content::AddTemplate("Test/Ball", BALL); }

    // Every call spawns another ball. The template names no pictures, so they are put in here,
    // before the ball is first enabled.
    EnergyBallFixedDestroy& Make() {
        auto& ball = *World::Spawn("Test/Ball").Get<EnergyBallFixedDestroy>();
        ball.sprAnim_animator->collection = BallPictures();
        ball.CONFIRM_HIT.Add(player, [this](EnergyBall&) { ++confirmed; });
        return ball;
    }
    // The order matters: the ball is placed, then learns its owner, then starts. It begins 20
    // ahead of him and 40 up, at x 120 for a player at 100 who looks right.
    void Throw(EnergyBall& ball, PlayerController& owner, bool recycle = true) {
        ball.SetTransformPosition(owner.GetTransformPosition() + Vector2{owner.b_right ? 20.f : -20.f, 40});
        ball.Setup(&owner, nullptr, false);
        ball.EnableEnergyBall(recycle);
    }
};

TEST_F(EnergyBalls, OneFliesHitsAndGoesBackToItsPool) {
    EnergyBallFixedDestroy& ball = Make();
    Throw(ball, player);
    // 0.54 s at 120 is 65, so the ball's middle is at 185 and its front edge at 190, where the
    // enemy's body begins.
    EXPECT_NEAR(street.WaitUntil([&] { return enemy.f_currentLife < 100; }), 0.54f, 0.05f);
    EXPECT_EQ(enemy.f_currentLife, 88);
    EXPECT_FALSE(enemy.b_right) << "it is thrown on with the ball";
    // After the hit the ball stays where it struck until its closing clip is over, and is enabled
    // for that long.
    const float x = ball.v2_groundReference.x;
    EXPECT_TRUE(ball.b_enabled);
    street.Wait(0.1f);
    EXPECT_EQ(ball.v2_groundReference.x, x);
    street.WaitUntil([&] { return !ball.b_enabled; });
    EXPECT_EQ(confirmed, 1);
    EXPECT_EQ(player.attacks.i_hitCount, 1);
    EXPECT_EQ(player.GetEnergyBall(0), &ball);
    EXPECT_EQ(ball.Host().Parent(), &player.Host());
    EXPECT_FALSE(ball.Host().IsActive()) << "it is still seen";

    // 0.2 s at 120 is 24, from 120 to 144 or from 80 to 56. Each throw takes a ball that is still
    // flying, so it has to start afresh; the third one shows that a turn to the left is undone.
    for (auto [looksRight, x] : {std::pair{true, 144.f}, {false, 56.f}, {true, 144.f}}) {
        player.b_right = looksRight;
        Throw(ball, player);
        street.Wait(0.2f);
        EXPECT_NEAR(ball.v2_groundReference.x, x, 2.1f);
        EXPECT_EQ(ball.sprAnim_animator->Host().IsTurned(), !looksRight);
    }
}

TEST_F(EnergyBalls, OneThatHasComeBackFliesAndHitsAsBefore) {
    EnergyBallFixedDestroy& ball = Make();
    // An enemy at 125 already touches the ball when it starts at 120. The one at 200 stands 30
    // away in depth and is missed, so that each kind of end is followed by another throw.
    for (auto [depth, meets] : {std::pair{50.f, true}, {50.f, false}, {80.f, true}, {30.f, true}}) {
        player.ResetPlayer({100, depth}, 0, false, 0, true);
        enemy.ResetPlayer({meets ? 125.f : 200.f, meets ? depth : 80.f}, 0, false, 0, true);
        street.Step();
        Throw(ball, player);
        // The resting ball is a child of its owner. If it still were one in flight, his 5 steps
        // back would show: three frames of 2 must give 126, not 121.
        player.SetTransformPosition({95, depth});
        street.Step(3);
        if (!meets) {
            EXPECT_NEAR(ball.GetTransformPosition().x, 126, 0.1f) << "it doesn't go with him";
        }
        player.SetTransformPosition({100, depth});
        EXPECT_EQ(enemy.f_currentLife < 100, meets) << "from arm's length at once";
        // A miss takes 1 s of flight and 0.2 s of closing clip, less the three frames already
        // gone: 1.15. A hit leaves little more than its clip.
        EXPECT_NEAR(street.WaitUntil([&] { return !ball.b_enabled; }), meets ? 0.2f : 1.15f, 0.05f);
        street.Wait(0.5f);
    }
}

TEST_F(EnergyBalls, OneIsDrawnRightBeforeOrBehindWhoThrowsIt) {
    street.Step();
    const auto order = [](const Sprite* sprite) { return sprite->order; };
    for (bool goesBehind : {false, true}) {
        EnergyBallFixedDestroy& ball = Make();
        player.LaunchEnergyBall(ball, {120, 90}, goesBehind, /*recycle=*/true);
        // Below 0 the ball is drawn behind its thrower. The difference has to stay small, since
        // fighters at other depths share the same scale.
        const int before = order(ball.sprAnim_animator->GetSprite()) - order(player.GetStrikingSprite());
        EXPECT_EQ(before < 0, goesBehind);
        EXPECT_LT(std::abs(before), 10) << "not before those who stand nearer";
    }
}

TEST_F(EnergyBalls, OneSlowsDownToItsLeastSpeed) {
    enemy.SetTransformPosition({300, 80});
    // Speed 100 with a drag of 200 is used up after 0.5 s, having gone 100 * 0.5 / 2 = 25. With a
    // least speed of 50 it brakes for 0.25 s over 18.75 and then does 0.35 s at 50, another 17.5:
    // about 36.
    for (auto [least, way] : {std::pair{0.f, 25.f}, {50.f, 36.f}}) {
        EnergyBallFixedDestroy& ball = Make();
        AttackConfigurations& blow = *ball.attackInfo_myAttackInfo->list_configurations[0];
        blow.f_attackDisplacementInX = 100, blow.f_attackDisplacementDrag = 200;
        blow.f_attackMinDisplacementInX = least;
        Throw(ball, player);
        const float x = ball.GetTransformPosition().x;
        street.Wait(0.6f);
        EXPECT_NEAR(ball.GetTransformPosition().x, x + way, 2);
    }
}

TEST_F(EnergyBalls, OneThatGrowsIsStrongerEachTimeItFlies) {
    EnergyBallFixedDestroy& ball = Make();
    ball.str_initialAnimation = "grow";
    auto& levels = ball.attackInfo_myAttackInfo->list_configurations;
    for (float damage : {30.f, 60.f}) {
        // Has to be a copy: the list holds shared pointers, so adding the first one again would
        // change the damage of all levels.
        levels.push_back(std::make_shared<AttackConfigurations>(*levels[0]));
        levels.back()->f_damage = damage;
    }
    // The clip raises the level once, from 12 to 30, hence 100 - 30 = 70. The second flight must
    // begin at the first level again; if it went on from there, it would take 60.
    for (int time = 0; time < 2; ++time) {
        enemy.ResetPlayer({135, 50}, 0, false, 0, true);
        street.Step();
        Throw(ball, player);
        street.WaitUntil([&] { return enemy.f_currentLife < 100; });
        EXPECT_EQ(enemy.f_currentLife, 70);
        street.Wait(1);
    }
}

TEST_F(EnergyBalls, OneThatLastsAsLongAsItsClipClosesWithAnother) {
    EnergyBallFixedDestroy& ball = Make();
    ball.enum_destroyType = DESTROY_TYPE::ANIMATION_COMPLETE;
    ball.str_initialAnimation = "grow";
    ball.str_finishAnimation = "finish";
    Throw(ball, player);
    // The first clip is over at 0.2 s and the closing one at 0.4 s, so 0.3 s falls in the middle
    // of it. The time of 1 s plays no part with this type.
    street.Wait(0.3f);
    EXPECT_TRUE(ball.b_enabled && ball.sprAnim_animator->IsPlaying("finish"));
    street.Wait(0.2f);
    EXPECT_FALSE(ball.b_enabled);
}

TEST_F(EnergyBalls, OneBreaksACrateAndEndsThere) {
    DescribeCrate();
    for (auto [depth, breaks] : {std::pair{55.f, true}, {80.f, false}}) {
        // A Ref turns empty when the crate is destroyed, which is how the test sees that it broke.
        const Ref<SceneObject> crate = &World::Spawn("Test/Crate", {150, depth});
        EnergyBallFixedDestroy& ball = Make();
        Throw(ball, player);
        // Long enough to strike the crate and close, but the ball that passes it has only come to
        // 180 and hasn't reached the enemy at 185.
        street.Wait(0.5f);
        EXPECT_EQ(!crate, breaks);
        EXPECT_EQ(ball.b_enabled, !breaks);
        EXPECT_EQ(player.attacks.i_hitCount, breaks ? 1 : 0);
        // Lets the ball end and the count of hits run out, as the second round expects 0 again.
        street.Wait(2.5f);
        if (crate) World::Destroy(*crate);
    }
}

namespace {
// In the place of an enemy who stands there.
struct Giant : PlayerController {
    int blows = 0;
    float origin = 0;

    bool IsBoss() const override { return true; }
    bool GenericHitConfirmation(const AttackInfo&, bool friendlyFire, bool isEnemy, Vector2) override {
        return friendlyFire || !isEnemy;
    }
    // Answers for the whole hit: true says that it has landed. No life is taken; the blow is
    // merely counted if a projectile brought it.
    std::optional<bool> ReceiveHitOnBox(TriggerBox*, PlayerColliderInfo&, PlayerController&, const Attack&,
                                        Vector3 from, bool byProjectile) override {
        blows += byProjectile;
        origin = from.x;
        return true;
    }
};
}  // namespace

TEST_F(EnergyBalls, OneHurtsABossOnceAndEndsThere) {
    Giant boss;
    // The boss has no body of its own, so the enemy's boxes are made to answer for him.
    for (auto* box : enemy.Host().GetAllBelow<PlayerColliderInfo>()) box->playerController_player = &boss;
    // The enemy's shot must come first, because blows adds up over both rounds. It has to fly past
    // 215, which is the far edge of the body at 210 and half a ball more.
    for (bool isEnemys : {true, false}) {
        player.b_isEnemy = isEnemys;
        EnergyBallFixedDestroy& ball = Make();
        Throw(ball, player);
        street.WaitUntil([&] { return !ball.b_enabled; });
        EXPECT_EQ(boss.blows, isEnemys ? 0 : 1);
        EXPECT_EQ(player.attacks.i_hitCount, boss.blows);
        EXPECT_EQ(ball.v2_groundReference.x > 215, isEnemys);
    }
    EXPECT_LT(boss.origin, 190) << "it comes from behind the shot";
}

TEST_F(EnergyBalls, DepthAndSideDecideWhomItHits) {
    auto& friendly = street.AddFighter({150, 50});
    // The player stands at depth 50, so the reach is 10 to either side, with 40 still in it and 60
    // already out. The friend at 150 stands right in the way, and the ball has to pass through him
    // to get to the enemy.
    for (auto [depth, meets] : {std::pair{58.f, true}, {60.f, false}, {40.f, true}, {39.f, false}}) {
        enemy.ResetPlayer({200, depth}, 0, false, 0, true);
        EnergyBall& ball = Make();
        Throw(ball, player);
        street.Wait(1.3f);
        EXPECT_EQ(enemy.f_currentLife < 100, meets) << depth;
        EXPECT_FALSE(ball.b_enabled) << "what misses ends by its time";
    }
    EXPECT_EQ(friendly.f_currentLife, 100);
}

TEST_F(EnergyBalls, OneThatGetsAsFarAsAFistHurtsNobody) {
    EnergyBallFixedDestroy& ball = Make();
    // The flight ends at 120 + 60 = 180, 5 short of where it would touch the body. The punch at
    // 0.3 s puts the fist in its way meanwhile, and touching that must not count.
    ball.f_timeToDestroy = 0.5f;  // just before the body
    Throw(ball, player);
    street.Wait(0.3f);
    street.Press(enemy, INPUT_TYPE::PUNCH);
    street.WaitUntil([&] { return !ball.b_enabled; });
    EXPECT_GT(ball.v2_groundReference.x, 175);
    EXPECT_EQ(enemy.f_currentLife, 100);
}

TEST_F(EnergyBalls, WithoutAnOwnerItHitsNobodyAndGoes) {
    // Held as a Ref, since the ball is destroyed in the end: with its owner gone there is no pool
    // to go back to.
    const Ref<EnergyBall> ball = &Make();
    Throw(*ball, player);
    street.Wait(0.1f);
    World::Destroy(player.Host());
    street.Wait(1.3f);
    EXPECT_EQ(enemy.f_currentLife, 100);
    EXPECT_FALSE(ball);
}

TEST_F(EnergyBalls, ItRestsWithTheWorldUnlessToldOtherwise) {
    for (bool fliesOn : {false, true}) {
        EnergyBallFixedDestroy& ball = Make();
        ball.b_dontPauseObject = fliesOn;
        Throw(ball, player);
        // Set after the throw, so it stops a ball in flight: one that rests stays at 120, one that
        // flies on gets to 144. The flag is shared by all and has to be put back before the next
        // round.
        StageController::SpecialInAction = true;
        street.Wait(0.2f);
        EXPECT_EQ(ball.v2_groundReference.x > 130, fliesOn);
        EXPECT_EQ(ball.sprAnim_animator->paused, !fliesOn);
        StageController::SpecialInAction = false;
    }
}

TEST_F(EnergyBalls, WithoutAClosingClipItEndsAllTheSame) {
    for (DESTROY_TYPE type : {DESTROY_TYPE::TIME, DESTROY_TYPE::ANIMATION_COMPLETE}) {
        EnergyBallFixedDestroy& ball = Make();
        ball.enum_destroyType = type;
        ball.str_initialAnimation = type == DESTROY_TYPE::TIME ? "fly" : "flash";
        // No clip has this name. The ball must not wait for the end of a clip that never starts;
        // both types are due after 0.2 s.
        ball.str_missAnimation = ball.str_finishAnimation = "unheard_of";
        ball.f_timeToDestroy = 0.2f;
        Throw(ball, player);
        street.Wait(0.3f);
        EXPECT_FALSE(ball.b_enabled);
    }
}

TEST_F(EnergyBalls, AFrameCanLetGoOfOthers) {
    EnergyBallFixedDestroy& ball = Make();
    ball.enum_destroyType = DESTROY_TYPE::ANIMATION_COMPLETE;
    ball.str_initialAnimation = "flash";
    // The event of the flash clip throws this template from the P_BULLET point, 5 ahead of the
    // first ball: 120 + 5, and one frame of 2, makes 127.
    ball.attackInfo_myAttackInfo->list_configurations[0]->EnergyBall_bullet = "Test/Ball";
    Throw(ball, player);
    street.Step();
    const auto balls = World::FindAll<EnergyBall>();
    ASSERT_EQ(balls.size(), 2u);
    EXPECT_EQ(balls[1]->playerController_controller, &player);
    EXPECT_NEAR(balls[1]->GetTransformPosition().x, 127, 2.1f);
}

TEST_F(EnergyBalls, SomeHurtAnewWithEachOfTheirPictures) {
    for (bool anew : {false, true}) {
        enemy.ResetPlayer({140, 50}, 0, false, 0, true);
        EnergyBallFixedDestroy& ball = Make();
        ball.enum_destroyType = DESTROY_TYPE::TIME;
        AttackConfigurations& blow = *ball.attackInfo_myAttackInfo->list_configurations[0];
        // Without speed the ball stays on the enemy, so the number of hits depends on the pictures
        // alone.
        blow.f_attackDisplacementInX = blow.f_attackMinDisplacementInX = 0;
        blow.b_blinkDamage = anew;
        Throw(ball, player);
        ball.SetTransformPosition(enemy.GetTransformPosition() + Vector2{0, 40});
        street.Wait(0.45f);  // of which it shows five
        // At 10 a second, 0.45 s shows five steps and leaves 40, give or take one hit. Without
        // b_blinkDamage the tolerance is 0, and the life must be exactly 88.
        EXPECT_NEAR(enemy.f_currentLife, anew ? 100 - 5 * 12 : 100 - 12, 12 * anew);
    }
}

TEST_F(EnergyBalls, OneThatAnotherMachineTellsOfIsThrownOnceAndNotByTheDead) {
    EnergyBallFixedDestroy& ball = Make();
    // Puts the ball in the pool, where the calls below find it as number 0.
    player.TakeEnergyBall(&ball);
    const auto tell = [&] {
        player.calls->RPCPlayerCreateEnergyBall({100, 90}, 0, /*sendToBack=*/false, /*rightSide=*/false);
    };
    player.Enter(PLAYER_STATE::DEAD_TIME);
    tell();
    EXPECT_FALSE(ball.b_enabled);
    player.Enter(PLAYER_STATE::IDLE);
    tell();
    street.Wait(0.25f);
    // The ball is still in flight, so this call must change nothing: 0.5 s from 100 to the left
    // gives 40, whereas a new throw would be at 70.
    tell();
    street.Wait(0.25f);
    EXPECT_NEAR(ball.GetTransformPosition().x, 40, 2.1f) << "to the left, whatever this copy looks at";
}

TEST(BoughtShots, LookLikeTheFirstOneFromTheirBeginningToTheirEnd) {
    Playground street;
    Game::Start();
    const auto& rook = *World::Spawn("Fighters/rook").Get<NormalPlayerController>();
    std::set<std::vector<std::string>> looks;
    std::set<ATTACK_EFFECT> elements;
    for (int i = 0; i < 4; ++i) {
        // A cast to a reference throws if the shot is of another type, which fails the test. The
        // sets keep equal entries once, so one entry means that all four shots agree.
        const auto& shot = dynamic_cast<const EnergyBallFixedDestroy&>(*rook.GetEnergyBall(i));
        looks.insert({shot.str_initialAnimation, shot.str_hitAnimation, shot.str_missAnimation});
        elements.insert(shot.attackInfo_myAttackInfo->GetAttackConfigurations()->enum_effect);
    }
    EXPECT_EQ(looks.size(), 1u);
    EXPECT_EQ(elements, std::set{ATTACK_EFFECT::BURN});
}

TEST(BoughtFlurries, SoundLikeFistsOrLikeBootsFromTheirFirstHitOn) {
    Playground street;
    Game::Start();
    int flurries[2] = {};  // of kicks and punches
    for (const char* who : {"rook", "tansy", "mungo", "quill"}) {
        const auto& fighter = *World::Spawn(std::string("Fighters/") + who).Get<NormalPlayerController>();
        for (const Ref<ComboList>& chain : fighter.attacks.info_attacks.list_combos)
            for (const Combo& level : chain->comboList) {
                const auto& hits = level.attackList.back()->list_configurations;
                // A flurry is a last attack with more than one hit; the others are left out.
                if (hits.size() == 1) continue;
                const bool isPunch = chain->b_finisherPunch;
                ++flurries[isPunch];
                EXPECT_EQ(hits[0]->audioS_hit.enum_type,
                          isPunch ? ATTACK_SFX::GENERIC_HIT : ATTACK_SFX::KICK_HIT);
            }
    }
    // Without this the test would also pass if the loops found no flurry at all.
    EXPECT_TRUE(flurries[0] > 0 && flurries[1] > 0);
}

// Has to run before the fighters are added, since they are made with their shot: a child named
// Shot, which list_energyBalls refers to and the common punch calls number 0.
static void DressWithShots() {
    Content::AddTemplate("Test/Ball", BALL);
    Content::AddTemplate("Test/Player", R"({
      "template": "Test/Fighter",
      "components": {"NetworkPlayer": {}, "NormalPlayerController": {
        "list_energyBalls": ["Shot"],
        "attacks": {"info_attacks": {"attackInfo_commonPunch": {"list_configurations": {"0": {"i_energyBallIndex": 0}}}}}}},
      "children": [{"name": "Shot", "template": "Test/Ball"}]})");
}

TEST(SharedEnergyBalls, OneThatHasHitEndsOnBothMachines) {
    SharedStreet street;
    DressWithShots();
    auto rook = street.Add({100, 50});
    auto enemy = street.Add({160, 50}, /*isEnemy=*/true);
    EnergyBall &own = *rook.own.GetEnergyBall(0), &copy = *rook.copy.GetEnergyBall(0);
    for (EnergyBall* each : {&own, &copy}) each->sprAnim_animator->collection = BallPictures();
    // Together with the change of layer below, this keeps the copy from hitting anything by
    // itself, so that only word from the other machine can end it.
    enemy.copy.hits.f_currentInvincibilityTime = 9;  // there it would fly on
    rook.own.LaunchEnergyBall(own, {120, 90}, /*sendToBack=*/false, /*recycle=*/true);
    rook.own.calls->RPCSendPlayerCreateEnergyBall({120, 90}, 0, /*sendToBack=*/false, /*rightSide=*/true);
    street.Step();
    for (auto* box : copy.Host().GetAllBelow<PlayerColliderInfo>()) box->Host().SetLayer("Elsewhere");
    street.WaitUntil([&] { return enemy.own.f_currentLife < 100; });
    EXPECT_TRUE(copy.b_enabled);
    // The hit comes at about 0.21 s, so this is near 0.56 s, far from the end of the copy's own
    // time at 1 s.
    street.Wait(0.35f);
    EXPECT_FALSE(own.b_enabled || copy.b_enabled);
}

TEST(SharedEnergyBalls, OneFliesAndHitsOnBothMachines) {
    SharedStreet street;
    DressWithShots();
    auto rook = street.Add({200, 50});
    auto left = street.Add({60, 50}, /*isEnemy=*/true), right = street.Add({340, 50}, /*isEnemy=*/true);
    EnergyBall &own = *rook.own.GetEnergyBall(0), &copy = *rook.copy.GetEnergyBall(0);
    for (EnergyBall* each : {&own, &copy}) each->sprAnim_animator->collection = BallPictures();
    const SheetClip throws{"throw", 10, SheetClip::Wrap::Once, 0, {{0, "CreateEnergyBall", 0, 0}}};
    for (bool looksRight : {true, false}) {
        const INPUT_TYPE ahead = looksRight ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT;
        street.Hold(rook.own, ahead);
        street.Press(rook.own, INPUT_TYPE::PUNCH);
        street.LetGo(rook.own, ahead);
        Vector2 fist;
        street.WaitUntil([&] { return rook.own.boxes.FindPoint("P_BULLET", fist); });
        // The fighter's own punch has no such event, so it is given by hand as soon as the picture
        // with the fist is shown.
        rook.own.AnimationEventTriggered(*rook.own.animation_playerAnimation->animator_sprAnimatorBase,
                                         throws, 0);
        street.Wait(0.4f);
        EXPECT_TRUE(own.b_enabled && copy.b_enabled);
        EXPECT_GT(own.sprAnim_animator->GetSprite()->order, rook.own.GetStrikingSprite()->order);
        EXPECT_GT(copy.sprAnim_animator->GetSprite()->order, rook.copy.GetStrikingSprite()->order);
        // From 20 ahead of the fighter at 200, 0.4 s adds 48: 268 or 132. The copy may be three
        // frames of 2 away from it, as it starts by a message.
        EXPECT_NEAR(own.v2_groundReference.x, looksRight ? 268 : 132, 4);
        EXPECT_NEAR(copy.v2_groundReference.x, own.v2_groundReference.x, 6);
        street.Wait(1.5f);
        const auto& enemy = looksRight ? right : left;
        for (const NormalPlayerController* each : {&enemy.own, &enemy.copy}) {
            // A ball strikes on each machine, yet the 12 must be taken once on both.
            EXPECT_EQ(each->f_currentLife, 88);
            EXPECT_EQ(each->b_right, !looksRight) << "it is thrown on with the ball";
        }
        EXPECT_FALSE(own.b_enabled || copy.b_enabled);
    }
}
