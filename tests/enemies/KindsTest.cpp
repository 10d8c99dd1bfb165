// How enemies strike, and what tells their kinds apart.
#include "core/animation/PlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "enemies/SapoIA.h"
#include "items/ItemWeapon.h"
#include "tests/enemies/StreetWithEnemies.h"

using enum PLAYER_STATE;
using Attack = EnemyIA::ATTACK_TYPE;

// Sets enemies of a chosen kind against the rook, fixes the chances and distances that steer them,
// and steps the street until they act. Chances of 100 or 0 take the luck out of the next plan.
// Tests that change a chance midway do so after the first plan is made, so that the next draw
// shows when the enemy thinks anew.
class KindsTest : public StreetWithEnemies {
protected:
    // The member pointer picks the chance that goes to 100; the others stay as AddEnemy left them.
    // The default place is 70 to the right of the rook's usual x of 200.
    template<class Brain>
    Brain& AddEnemyWhoWants(int EnemyIA::*chance, Vector2 place = {270, 50}) {
        Brain& brain = AddEnemy<Brain>(place);
        brain.*chance = 100;
        return brain;
    }
    NormalPlayerController& FighterOf(const Enemy& brain) { return *brain.playerController_controller; }
};

// One row of chances with the shares expected from them. If they add up to less than 100, the rest
// goes to the punch: 10, 30 and 20 leave 40 over, and 10 + 40 gives 50. If they add up to more,
// the earlier ones are served first: of three times 60 the punch takes 60, the grab the remaining
// 40.
struct Draw {
    const char* name;
    int punch, grab, changeSide;  // chances
    int punches, grabs;           // of 100 draws, about

    friend void PrintTo(const Draw& draw, std::ostream* out) { *out << draw.name; }
};
class DrawTest : public KindsTest, public testing::WithParamInterface<Draw> {};

TEST_P(DrawTest, TakesEachAttackAsOftenAsItsChanceSays) {
    const Draw& draw = GetParam();
    auto& brain = AddEnemy<PunkIA>({300, 50});
    brain.i_punchChance = draw.punch;
    brain.i_grabChance = draw.grab;
    brain.i_changeSideChance = draw.changeSide;
    std::map<Attack, int> drawn;
    for (int i = 0; i < 10000; ++i) ++drawn[brain.SelectAttack()];
    // 10,000 draws divided by 100 give a percentage. For a share of 50 one standard deviation is
    // half a point, so a margin of 2 rarely fails by chance.
    EXPECT_NEAR(drawn[Attack::PUNCH] / 100.f, draw.punches, 2);
    EXPECT_NEAR(drawn[Attack::GRAB] / 100.f, draw.grabs, 2);
}

INSTANTIATE_TEST_SUITE_P(Draws, DrawTest,
                         testing::Values(Draw{"all", 50, 30, 20, 50, 30}, Draw{"none", 0, 0, 0, 100, 0},
                                         Draw{"tooFew", 10, 30, 20, 50, 30},
                                         Draw{"tooMany", 60, 60, 60, 60, 40}),
                         [](const auto& info) { return info.param.name; });

TEST_F(KindsTest, StandsReadyBeforeItPunchesOrKicks) {
    for (auto [chance, blow, time] : {std::tuple{&EnemyIA::i_punchChance, ATTACK_TYPE::PUNCH, 0.5f},
                                      {&EnemyIA::i_kickChance, ATTACK_TYPE::KICK, 0.3f}}) {
        auto& brain = AddEnemyWhoWants<KezIA>(chance);
        brain.f_kickMinDistance = 35, brain.f_kickMaxDistance = 45, brain.f_timeToKickAttack = 0.3f;
        street.WaitUntil([&] { return brain.enum_action == IA_ACTION::ATTACK; });
        EXPECT_NEAR(DistanceTo(brain), blow == ATTACK_TYPE::KICK ? 35 : 25, 1.1f);
        // WaitUntil returns the seconds it took. The clock starts when the enemy goes over to
        // ATTACK, so this is just the time it stands ready: the 0.3 set above for the kick, 0.5
        // for the punch.
        EXPECT_NEAR(street.WaitUntil([&] { return FighterOf(brain).b_attackInAction; }), time, 0.03);
        EXPECT_EQ(FighterOf(brain).attackInfo_currentAttack->enum_attackType, blow);
        World::Destroy(FighterOf(brain).Host());
    }
}

TEST_F(KindsTest, PausesBetweenTwoBlows) {
    rook.hits.b_disableReceiveHit = true;
    auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_punchChance);
    brain.f_timeToPunchAttack = 1;
    for (int blow = 1; blow <= 3; ++blow) {
        const float pause = street.WaitUntil([&] { return FighterOf(brain).b_attackInAction; });
        // The first wait includes the walk up to the rook, so it isn't measured. Later ones run
        // from the end of one blow to the start of the next.
        if (blow > 1) {
            EXPECT_NEAR(pause, 0.7f, 0.05f) << blow;
        }
        street.WaitUntil([&] { return !FighterOf(brain).b_attackInAction; });
    }
}

TEST_F(KindsTest, WhoThrowsFromAfarKeepsAwayAlsoAtTheEdge) {
    rook.hits.b_disableReceiveHit = true;
    auto& brain = AddEnemyWhoWants<SpiritualHandIA>(&EnemyIA::i_punchChance, {240, 50});
    brain.f_punchMinDistance = 150, brain.f_punchMaxDistance = 160;
    // Both are put on the same spot, in the middle and then near either end, so the distance
    // starts at 0 and the enemy has to move off.
    for (float x : {200.f, 40.f, 380.f}) {
        rook.SetTransformPosition(rook.v2_groundReference = {x, 50});
        FighterOf(brain).SetTransformPosition(FighterOf(brain).v2_groundReference = {x, 50});
        street.WaitUntil([&] { return DistanceTo(brain) > 40; });
    }
}

TEST_F(KindsTest, WhoThrowsFromAfarAlsoStrikesBetweenAWallAndTheEdge) {
    street.AddWall({300, 0, 350, 100});
    rook.SetTransformPosition(rook.v2_groundReference = {365, 50});
    auto& brain = AddEnemyWhoWants<SpiritualHandIA>(&EnemyIA::i_punchChance, {355, 50});
    brain.f_punchMinDistance = 150, brain.f_punchMaxDistance = 160;
    // The feeler sits 10 to the enemy's left, at 345 while it stands at 355, and so inside the
    // wall from 300 to 350. Between wall and edge it can't get its 150 away and has to strike from
    // nearer.
    SceneObject& feeler = World::Create("feeler", &brain.Host());
    feeler.SetLocalPosition({-10, 0});
    brain.list_leftRefs = {&feeler};
    street.WaitUntil([&] { return rook.IsIn(RECEIVE_DAMAGE); });
}

// The punch is set for 150 to 160 away, but with a weapon in hand that range must not count: it
// has to come within 100 before it goes over to ATTACK.
TEST_F(KindsTest, WhoStrikesFromAfarComesNearWithAWeapon) {
    auto& brain = AddEnemyWhoWants<SujinhoIA>(&EnemyIA::i_punchChance, {380, 50});
    brain.f_punchMinDistance = 150, brain.f_punchMaxDistance = 160;
    ItemWeapon& pipe = World::Create("pipe").Add<ItemWeapon>();
    pipe.Host().SetActive(false);  // as in a hand
    pipe.SetPlayerOwner(&FighterOf(brain));
    FighterOf(brain).items.weapon_curretWeapon = &pipe;
    street.WaitUntil([&] { return brain.enum_action == IA_ACTION::ATTACK; });
    EXPECT_LT(DistanceTo(brain), 100);
}

TEST_F(KindsTest, BacksOffForABlitzRunsAndStrikes) {
    for (float side : {1.f, -1.f}) {
        // The first round costs the rook 20 life, and the second waits for less than 100 again, so
        // it must start from full life.
        rook.ResetPlayer({200, 50}, 0, false, 0, true);
        auto& brain = AddEnemyWhoWants<TigreIA>(&EnemyIA::i_blitzChance, {200 + 70 * side, 50});
        brain.f_startBlitzDistance = 140;
        brain.f_blitzRunDistance = 150;
        brain.f_blitzAttackDistance = 50;
        FighterOf(brain).attacks.i_blitzPunchLevel = 1;
        street.WaitUntil([&] { return DistanceTo(brain) >= 139; });
        EXPECT_TRUE(FighterOf(brain).b_inWalkBack);
        street.WaitUntil([&] { return FighterOf(brain).IsIn(RUN); });
        EXPECT_GT(DistanceTo(brain), 130);
        // Taken away in mid-run: the blow still lands, but the draw after it can't bring another
        // blitz and falls to the punch.
        brain.i_blitzChance = 0;
        street.WaitUntil([&] { return rook.f_currentLife < 100; });
        EXPECT_EQ(rook.f_currentLife, 80) << "a blow out of a run, not a common punch";
        EXPECT_EQ(brain.enum_attack, Attack::PUNCH) << "which comes next";
        World::Destroy(FighterOf(brain).Host());
        street.Step();
    }
}

class BlitzTest : public KindsTest {
protected:
    template<class Brain>
    ATTACK_TYPE BlowOutOfARun() {
        auto& brain = AddEnemyWhoWants<Brain>(&EnemyIA::i_blitzChance);
        brain.f_startBlitzDistance = 140, brain.f_blitzRunDistance = 150, brain.f_blitzAttackDistance = 50;
        FighterAttacks& attacks = FighterOf(brain).attacks;
        // The kick is a copy of the punch, since changing the type in place would relabel the
        // punch too. With both lists filled and both levels at 1, either blow is to hand, and the
        // kind of brain decides.
        const auto kick = std::make_shared<AttackInfo>(*attacks.info_attacks.list_blitzPunch[0]);
        kick->enum_attackType = ATTACK_TYPE::BLITZ_KICK;
        attacks.info_attacks.list_blitzKick = {kick};
        attacks.i_blitzPunchLevel = attacks.i_blitzKickLevel = 1;
        street.WaitUntil([&] { return FighterOf(brain).b_attackInAction; });
        const ATTACK_TYPE blow = FighterOf(brain).attackInfo_currentAttack->enum_attackType;
        World::Destroy(FighterOf(brain).Host());
        return blow;
    }
};

TEST_F(BlitzTest, SomeKickOutOfARunAndOthersPunch) {
    EXPECT_EQ(BlowOutOfARun<KezIA>(), ATTACK_TYPE::BLITZ_KICK);
    EXPECT_EQ(BlowOutOfARun<Lorvat66IA>(), ATTACK_TYPE::BLITZ_KICK);
    EXPECT_EQ(BlowOutOfARun<TigreIA>(), ATTACK_TYPE::BLITZ_PUNCH);
    EXPECT_EQ(BlowOutOfARun<BoxeadorIA>(), ATTACK_TYPE::BLITZ_PUNCH);
    EXPECT_EQ(BlowOutOfARun<TetinhaIA>(), ATTACK_TYPE::BLITZ_PUNCH);
}

TEST_F(BlitzTest, WhoDodgesRunsNoMore) {
    auto& brain = AddEnemyWhoWants<TigreIA>(&EnemyIA::i_blitzChance);
    brain.f_startBlitzDistance = 140, brain.f_blitzRunDistance = 150;
    brain.i_dodgePercentage = 99;
    street.WaitUntil([&] { return FighterOf(brain).movement.b_inRun && DistanceTo(brain) < 69; });
    street.Press(rook, INPUT_TYPE::PUNCH);
    street.WaitUntil([&] { return brain.enum_action == IA_ACTION::DODGE; });
    street.Step(2);
    EXPECT_FALSE(FighterOf(brain).movement.b_inRun);
}

TEST_F(BlitzTest, BoxeadorAimsBeforeItRuns) {
    // The argument is a null pointer that only carries the brain's type and is never read. The
    // enemy starts 145 from the rook, already past the 140 for the run, but 35 off its lane. The
    // offset is taken as the run begins: Tigre sets off while still more than 10 aside, Boxeador
    // only once it is within 3.
    auto laneOfRun = [&]<class Brain>(Brain*) {
        auto& brain = AddEnemyWhoWants<Brain>(&EnemyIA::i_blitzChance, {345, 85});
        brain.f_startBlitzDistance = 140, brain.f_blitzRunDistance = 150, brain.f_blitzAttackDistance = 50;
        street.WaitUntil([&] { return FighterOf(brain).movement.b_inRun; });
        const float offset = FighterOf(brain).v2_groundReference.y - rook.v2_groundReference.y;
        World::Destroy(FighterOf(brain).Host());
        return offset;
    };
    EXPECT_GT(laneOfRun((TigreIA*)nullptr), 10);
    EXPECT_LT(laneOfRun((BoxeadorIA*)nullptr), 3);
}

class ChargeTest : public KindsTest {
protected:
    // Adds a Tigre whose blow out of a run carries it 300 forward and stuns whom it hits. The
    // tests that call it look at where it ends up.
    NormalPlayerController& AddCharger() {
        auto& brain = AddEnemyWhoWants<TigreIA>(&EnemyIA::i_blitzChance);
        brain.f_startBlitzDistance = 140, brain.f_blitzRunDistance = 150, brain.f_blitzAttackDistance = 70;
        NormalPlayerController& fighter = FighterOf(brain);
        fighter.attacks.i_blitzPunchLevel = 1;
        auto& blow = *fighter.attacks.info_attacks.list_blitzPunch[0]->list_configurations[0];
        blow.f_attackDisplacementInX = 300, blow.f_enemyVerticalSpeed = 200, blow.b_forceStun = true;
        return fighter;
    }
    // Declared here, it hides the fixture's DistanceTo for brains, so tests of this class have to
    // pass the fighter.
    float DistanceTo(const NormalPlayerController& enemy) const {
        return std::abs(enemy.v2_groundReference.x - rook.v2_groundReference.x);
    }
};

TEST_F(ChargeTest, AfterOneThatMissesItGetsAwayAndTetinhaComesAgainAtOnce) {
    rook.hits.b_disableReceiveHit = true;
    // At 55 the enemy is 145 from the rook and can run at once. With an attack distance of 0 it
    // runs right up to the rook and on past 200, and its plan is read one frame later. Both kinds
    // have a blitz chance of 100, so the different plans come from the kinds themselves.
    auto planAfterwards = [&](EnemyIA& brain) {  // comes from behind, and isn't held
        brain.i_blitzChance = 100;
        brain.f_startBlitzDistance = 140, brain.f_blitzRunDistance = 150, brain.f_blitzAttackDistance = 0;
        street.WaitUntil([&] { return brain.Position().x > 200; });
        street.Step();
        EXPECT_FALSE(FighterOf(brain).movement.b_inRun) << "it has come to a halt";
        const Attack plan = brain.enum_attack;
        World::Destroy(brain.Host());
        return plan;
    };
    EXPECT_EQ(planAfterwards(AddEnemy<TigreIA>({55, 50})), Attack::CHANGE_SIDE);
    EXPECT_EQ(planAfterwards(AddEnemy<TetinhaIA>({55, 50})), Attack::BLITZ);
}

TEST_F(ChargeTest, EndsShortOfWhomItFellsAtTheEdge) {
    rook.SetTransformPosition(rook.v2_groundReference = {390, 50});
    auto& enemy = AddCharger();
    street.WaitUntil([&] { return rook.IsIn(STUN); });
    // The charger comes from 120 away with 300 to cover, and behind the rook the street ends. The
    // distance counts only once the rook has come down.
    street.WaitUntil([&] { return !rook.b_inAir; });
    EXPECT_GT(DistanceTo(enemy), 25);
}

TEST_F(ChargeTest, EndsShortOfWhomItMissesBeforeAWall) {
    street.AddWall({140, 0, 185, 100});
    rook.hits.b_disableReceiveHit = true;
    auto& enemy = AddCharger();
    street.WaitUntil([&] { return enemy.b_attackInAction; });
    street.WaitUntil([&] { return !enemy.b_attackInAction; });
    EXPECT_GT(DistanceTo(enemy), 20);
}

TEST_F(ChargeTest, WhoIsFelledWithItsVictimFliesAsFarAsOthers) {
    rook.SetTransformPosition(rook.v2_groundReference = {390, 50});
    auto& enemy = AddCharger();
    street.WaitUntil([&] { return rook.IsIn(STUN); });
    // The enemy is hit just as the rook is stunned, in the middle of its own charge. None of that
    // charge may mix into the flight: 100 across and 100 up carry it 40 further from the rook.
    const float distance = DistanceTo(enemy);
    AttackConfigurations blow;
    blow.b_forceStun = true;
    blow.f_enemyHorizontalSpeed = blow.f_enemyVerticalSpeed = 100;
    enemy.ReceiveHit(nullptr, nullptr, nullptr, AttackInfo::Of(blow), rook.GetTransformPosition(),
                     /*forceHitSuccess=*/false, /*blockRPC=*/false);
    street.WaitUntil([&] { return !enemy.b_inAir; });
    EXPECT_NEAR(DistanceTo(enemy), distance + 40, 3);
}

TEST_F(KindsTest, TakesItsRunUpOnTheOtherSideWhenAWallIsAtItsBack) {
    // A run-up of 140 to the right would end at 200 + 140 = 340, inside the wall; to the left it
    // ends at 60, which is free. The feeler, 10 to the right, meets the wall once the enemy stands
    // at 280.
    street.AddWall({290, 0, 400, 100});
    auto& brain = AddEnemy<TigreIA>({260, 50});
    brain.i_punchChance = 0;
    brain.i_blitzChance = 100;
    brain.f_startBlitzDistance = 140;
    SceneObject& feeler = World::Create("feeler", &brain.Host());
    feeler.SetLocalPosition({10, 0});
    brain.list_rightRefs = {&feeler};
    street.WaitUntil([&] { return FighterOf(brain).v2_groundReference.x < 200; });
}

TEST_F(KindsTest, GetsBehindItsTargetOnEitherSideOfTheLane) {
    std::set<bool> lanes;
    for (int way = 0; way < 20; ++way) {
        const float side = way % 2 ? 1 : -1;
        auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_changeSideChance, {200 + 70 * side, 50});
        const Vector2& place = FighterOf(brain).v2_groundReference;
        // Multiplying by side serves both directions: coming from 270 it holds once x is below
        // 200, coming from 130 once x is above.
        street.WaitUntil([&] { return (place.x - 200) * side < 0; });
        EXPECT_GT(std::abs(place.y - 50), 25) << "round it";
        lanes.insert(place.y > 50);
        street.WaitUntil([&] { return (place.x - 200) * side < -70; });
        EXPECT_EQ(FighterOf(brain).b_right, side > 0);
        EXPECT_TRUE(FighterOf(brain).b_inWalkBack);
        EXPECT_FALSE(FighterOf(brain).b_attackInAction);
        World::Destroy(FighterOf(brain).Host());
    }
    EXPECT_EQ(lanes.size(), 2u);
}

TEST_F(KindsTest, BehindItsTargetItGetsAwayForAWhileOrSomeWay) {
    for (const bool byTime : {true, false}) {
        auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_changeSideChance);
        // Time or distance ends the retreat, whichever is reached first. Each round puts the other
        // limit out of reach: 1000 for the distance, or 9 seconds for the time.
        brain.f_limitTimeToStopChangeSide = byTime ? 0.5f : 9;
        brain.f_finalDistanceAfterChangeSide = byTime ? 1000 : 70;
        street.WaitUntil([&] { return brain.Position().x < 200; });
        const float seconds = street.WaitUntil([&] { return brain.enum_action == IA_ACTION::HUNT; });
        if (byTime) {
            EXPECT_NEAR(seconds, 0.5f, 0.05f);
        } else {
            EXPECT_NEAR(DistanceTo(brain), 70, 2);
        }
        World::Destroy(FighterOf(brain).Host());
    }
    // Only 60 of street lie behind the rook here and both limits are out of reach, so the edge
    // must end the retreat, long before the 9 seconds.
    rook.SetTransformPosition(rook.v2_groundReference = {60, 50});
    auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_changeSideChance, {130, 50});
    brain.f_limitTimeToStopChangeSide = 9, brain.f_finalDistanceAfterChangeSide = 1000;
    street.WaitUntil([&] { return brain.Position().x < 60; });
    EXPECT_LT(street.WaitUntil([&] { return brain.enum_action == IA_ACTION::HUNT; }), 0.5f)
        << "or the fight would leave the picture";
}

TEST_F(KindsTest, ComesOutFromBetweenItsTargetAndTheEdge) {
    for (float side : {1.f, -1.f}) {
        // The enemy starts 14 nearer the edge than the rook, at 374 against 360 or 26 against 40,
        // and has to end up more than 10 on the inner side.
        rook.SetTransformPosition(rook.v2_groundReference = {200 + 160 * side, 50});
        auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_punchChance, {200 + 174 * side, 70});
        street.WaitUntil([&] { return (brain.Position().x - rook.Position().x) * side < -10; });
        World::Destroy(FighterOf(brain).Host());
    }
}

TEST_F(KindsTest, DoesNotTryToGetPastWhoStandsAtTheEdge) {
    rook.SetTransformPosition(rook.v2_groundReference = {390, 50});
    auto& brain = AddEnemy<MirvelIA>({300, 50});
    brain.i_punchChance = brain.i_changeSideChance = 50;
    street.WaitUntil([&] { return rook.IsIn(RECEIVE_DAMAGE); });
}

TEST_F(KindsTest, ComesAgainWhenAWallLeavesNoWayPastItsTarget) {
    street.AddWall({200, 0, 240, 100});
    auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_changeSideChance, {150, 50});
    // Three frames let it settle on changing sides. Only then does the chance drop to 0, so that
    // giving up this plan leads to a new draw, and that to a punch.
    street.Step(3);
    brain.i_changeSideChance = 0;
    street.WaitUntil([&] { return rook.IsIn(RECEIVE_DAMAGE); });
}

TEST_F(KindsTest, ComesAgainWhenItsTargetStandsInANiche) {
    // Two walls leave only y 45 to 55 open on the way to the rook, and the first closes the end at
    // 200. Getting round a target takes it more than 25 off the lane, so there is no way past.
    for (const Rect& wall : {Rect{200, 0, 240, 100}, {100, 55, 200, 100}, {100, 0, 200, 45}})
        street.AddWall(wall);
    auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_changeSideChance, {150, 50});
    street.Step(3);
    brain.i_changeSideChance = 0;
    street.WaitUntil([&] { return rook.IsIn(RECEIVE_DAMAGE); });
}

TEST_F(KindsTest, TigrePunchesOnTheWay) {
    auto& brain = AddEnemyWhoWants<TigreIA>(&EnemyIA::i_changeSideChance);
    brain.f_changeSideLane = 1;
    street.WaitUntil([&] { return rook.IsIn(RECEIVE_DAMAGE); });
    EXPECT_EQ(brain.enum_attack, Attack::PUNCH);
}

TEST_F(KindsTest, KicksOutOfAJump) {
    for (float side : {1.f, -1.f}) {
        // It starts 90 away and 20 off the rook's lane, so before the jump at 60 it has to come
        // nearer and line up as well.
        auto& brain = AddEnemyWhoWants<Lorvat66IA>(&EnemyIA::i_airKickChance, Vector2{200 + 90 * side, 70});
        brain.f_distanceToJump = 60;
        brain.f_distaceToKick = 45;
        street.WaitUntil([&] { return FighterOf(brain).b_inAir; });
        EXPECT_NEAR(DistanceTo(brain), 60, 5);
        EXPECT_NEAR(FighterOf(brain).v2_groundReference.y, 50, 2) << "in its lane";
        street.WaitUntil([&] { return FighterOf(brain).b_attackInAction; });
        EXPECT_NEAR(DistanceTo(brain), 45, 2);
        EXPECT_TRUE(FighterOf(brain).b_inAir);
        EXPECT_EQ(FighterOf(brain).attackInfo_currentAttack->enum_attackType, ATTACK_TYPE::AIR_KICK);
        World::Destroy(FighterOf(brain).Host());
        street.Step();
    }
}

TEST_F(KindsTest, JumpsOnlyNearItsTargetAndKicksOnlyInItsLane) {
    auto& brain = AddEnemyWhoWants<Lorvat66IA>(&EnemyIA::i_airKickChance);
    brain.f_distanceToJump = 60, brain.f_distaceToKick = 45;
    street.WaitUntil([&] { return FighterOf(brain).b_inAir; });
    rook.SetTransformPosition(rook.v2_groundReference = {200, 85});  // steps aside
    street.WaitUntil([&] {
        EXPECT_FALSE(FighterOf(brain).b_attackInAction);
        return !FighterOf(brain).b_inAir;
    });
    // The list is built before the loop, so the first lane is the one in which the enemy has
    // landed, and only distance holds it back. For 85 it must also change lanes before it jumps.
    for (float lane : {FighterOf(brain).v2_groundReference.y, 85.f}) {
        rook.SetTransformPosition(rook.v2_groundReference = {60, lane});
        street.WaitUntil([&] { return FighterOf(brain).b_inAir; });
        EXPECT_LT(DistanceTo(brain), 61);
        EXPECT_NEAR(FighterOf(brain).v2_groundReference.y, lane, 2);
        street.WaitUntil([&] { return !FighterOf(brain).b_inAir; });
    }
}

TEST_F(KindsTest, WhoHasJumpedPastItsTargetTurnsRoundAtTheEdge) {
    // Coming from the right, the enemy jumps past a rook near the left end. To get back beyond 50
    // it has to turn, which it may do only on the ground.
    rook.SetTransformPosition(rook.v2_groundReference = {50, 50});
    rook.hits.b_disableReceiveHit = true;
    auto& brain = AddEnemyWhoWants<Lorvat66IA>(&EnemyIA::i_airKickChance);
    brain.f_distanceToJump = 60;
    street.WaitUntil([&] {
        EXPECT_FALSE(FighterOf(brain).b_inAir && FighterOf(brain).b_right) << "nobody turns in the air";
        return FighterOf(brain).v2_groundReference.x < 45;
    });
    street.WaitUntil([&] { return FighterOf(brain).v2_groundReference.x > 50; });
}

TEST_F(KindsTest, WhoHasJumpedFliesOnAlsoWhenItsTargetFalls) {
    auto& brain = AddEnemyWhoWants<Lorvat66IA>(&EnemyIA::i_airKickChance);
    brain.f_distanceToJump = 60;
    const NormalPlayerController& fighter = FighterOf(brain);
    street.WaitUntil([&] { return fighter.b_inAir && fighter.v2_currentSpeed.x < 0; });
    KnockOut(rook, 5);
    street.WaitUntil([&] {
        EXPECT_LE(fighter.v2_currentSpeed.x, 0);
        return !fighter.b_inAir;
    });
}

TEST_F(KindsTest, ThinksOfSomethingElseOnceItsVictimIsFree) {
    auto& brain = AddEnemyWhoWants<DonaFizziaIA>(&EnemyIA::i_grabChance);
    brain.f_timeToGrabAttack = 0.2f;
    // Adds the grab hand to the fighter's colliders, so that the hold comes about. The pop_back
    // below takes out one entry, so this counts on there being one such box.
    for (auto* box : FighterOf(brain).Host().GetAllBelow<PlayerColliderInfo>())
        if (box->enum_colliderType == COLLIDER_TYPE::GRAB_HAND)
            FighterOf(brain).list_colliders.push_back(box);
    street.WaitUntil([&] { return rook.IsIn(CAPTURED); });
    EXPECT_NEAR(street.WaitUntil([&] { return rook.f_currentLife < 100; }), 0.3f, 0.05f)
        << "sooner than it punches";
    // Chance and grab hand go before the hold is broken, so that the draw that follows can't bring
    // another grab.
    brain.i_grabChance = 0;
    FighterOf(brain).list_colliders.pop_back();
    rook.BreakGrab(true, false);
    street.Step(3);
    EXPECT_EQ(brain.enum_attack, Attack::PUNCH) << "or nobody would ever get away";
}

TEST_F(KindsTest, WhoCannotTakeHoldThinksOfSomethingElse) {
    rook.b_right = false;  // or he would take hold of it
    auto& brain = AddEnemyWhoWants<DonaFizziaIA>(&EnemyIA::i_grabChance);
    // No grab hand is added here, so the hold doesn't come about. The plan must first be GRAB, or
    // the later blow wouldn't show that it was given up.
    street.Step(3);
    EXPECT_EQ(brain.enum_attack, Attack::GRAB);
    brain.i_grabChance = 0;
    street.WaitUntil([&] { return rook.IsIn(RECEIVE_DAMAGE); });
}

TEST_F(KindsTest, WhoHasBeenDownThinksOfSomethingElse) {
    auto& brain = AddEnemyWhoWants<MirvelIA>(&EnemyIA::i_changeSideChance, {390, 50});
    street.Step(3);
    EXPECT_EQ(brain.enum_attack, Attack::CHANGE_SIDE);
    brain.i_changeSideChance = 0;
    // A fall doesn't change the plan by itself: with the chance already at 0 it still reads
    // CHANGE_SIDE three frames later, and turns to PUNCH only once the enemy walks again.
    KnockOut(FighterOf(brain), 0.1f);
    street.Step(3);
    EXPECT_EQ(brain.enum_attack, Attack::CHANGE_SIDE);
    street.WaitUntil([&] { return FighterOf(brain).IsIn(PLAYER_STATE::WALK); });
    street.Step(2);
    EXPECT_EQ(brain.enum_attack, Attack::PUNCH);
}

TEST_F(KindsTest, SomeTurnToWhomTheyHappenToCatch) {
    NormalPlayerController& tansy = street.AddFighter({300, 50});
    // Both enemies are made before the loop starts. Target and action are set by hand, so that
    // each is hunting the rook when it catches tansy.
    for (auto [brain, changes] : std::initializer_list<std::pair<Enemy*, bool>>{
             {&AddEnemyWhoWants<PunkIA>(&EnemyIA::i_grabChance, {230, 50}), true},
             {&AddEnemyWhoWants<DonaFizziaIA>(&EnemyIA::i_grabChance, {230, 50}), false}}) {
        brain->SetTarget(&rook);
        brain->enum_action = IA_ACTION::HUNT;
        FighterOf(*brain).GrabPlayer(&tansy, /*blockRpc=*/false);
        street.Step(2);
        EXPECT_EQ(brain->playerController_target, changes ? &tansy : &rook);
        World::Destroy(FighterOf(*brain).Host());
        street.Wait(0.5f);
    }
}

TEST_F(KindsTest, TheStreetShakesOnlyWhenTetinhaFalls) {
    auto shakesWhenItFalls = [&](Enemy& brain) {
        int shakes = 0;
        FighterOf(brain).SHAKE_CAM.Add(rook, [&] { ++shakes; });
        street.Wait(0.5f);
        street.WaitUntil([&] { return DistanceTo(brain) < 28; });
        street.Press(rook, INPUT_TYPE::KICK);
        // RECOVERY comes after the fall, so a shake on landing has been counted by then. The
        // handler writes to a local counter, so the enemy is destroyed before the lambda returns.
        street.WaitUntil([&] { return FighterOf(brain).IsIn(RECOVERY); });
        World::Destroy(brain.Host());
        return shakes;
    };
    EXPECT_EQ(shakesWhenItFalls(AddEnemy<TetinhaIA>({270, 50})), 1);
    EXPECT_EQ(shakesWhenItFalls(AddEnemy<MirvelIA>({270, 50})), 0);
}

// ---- Sapo

TEST_F(KindsTest, SapoGuardsItselfForAWhileAlsoWhenItIsNotItsTurn) {
    auto& brain = AddEnemy<SapoIA>({250, 50});
    brain.i_blockChance = 100;
    brain.f_blockDistance = 60;
    brain.f_blockTime = 0.6f;
    street.Step(3);
    street.Press(rook, INPUT_TYPE::PUNCH);
    street.WaitUntil([&] { return FighterOf(brain).IsIn(BLOCK); });
    AddEnemy({100, 50}), AddEnemy({110, 50});
    brain.enum_action = IA_ACTION::PEEKING;
    const Vector2 place = FighterOf(brain).v2_groundReference;
    // 0.5 lies within the guard time of 0.6, so it must still stand where it was, unhurt, although
    // it is only PEEKING. The 0.15 further down makes 0.65, just past the end.
    street.Wait(0.5f);
    EXPECT_EQ(FighterOf(brain).v2_groundReference, place);
    EXPECT_EQ(FighterOf(brain).f_currentLife, 100);
    street.Wait(0.15f);
    EXPECT_FALSE(FighterOf(brain).IsIn(BLOCK));
    brain.enum_action = IA_ACTION::HUNT;
    street.Press(rook, INPUT_TYPE::PUNCH);
    street.Step(2);
    EXPECT_TRUE(rook.b_attackInAction);
    EXPECT_FALSE(FighterOf(brain).IsIn(BLOCK)) << "not at once again";
}

TEST_F(KindsTest, SapoDoesNotMindBlowsFromFarAwayNorThoseForOthers) {
    // The first is 90 away, beyond the block distance of 60, though the rook faces it. The second
    // is only 40 away, but the rook looks the other way. Either is enough to keep it from
    // guarding.
    for (auto [place, looksAtIt] : {std::pair{Vector2{290, 50}, true}, {Vector2{240, 50}, false}}) {
        auto& brain = AddEnemy<SapoIA>(place);
        brain.i_blockChance = 100, brain.f_blockDistance = 60, brain.f_blockTime = 0.6f;
        street.Step(3);
        rook.b_right = looksAtIt;
        street.Press(rook, INPUT_TYPE::PUNCH);
        for (int frame = 0; frame < 8; ++frame) {
            street.Step();
            EXPECT_FALSE(FighterOf(brain).IsIn(BLOCK));
        }
        World::Destroy(FighterOf(brain).Host());
        street.Wait(1);
    }
}

TEST_F(KindsTest, SapoDodgesABlowThatItDoesNotGuardAgainstUnlessItIsInTheAir) {
    for (bool isInAir : {false, true}) {
        auto& brain = AddEnemyWhoWants<SapoIA>(&EnemyIA::i_airKickChance, {250, 50});
        brain.f_distanceToJump = 60;
        brain.i_blockChance = 0;
        brain.i_dodgePercentage = 100;
        street.Step(3);
        if (isInAir) street.WaitUntil([&] { return FighterOf(brain).b_inAir; });
        street.Press(rook, INPUT_TYPE::PUNCH);
        street.Step();
        EXPECT_EQ(brain.enum_action == IA_ACTION::DODGE, !isInAir);
        World::Destroy(FighterOf(brain).Host());
        street.Wait(1);
    }
}

TEST_F(KindsTest, SapoRestsBetweenHops) {
    auto& brain = AddEnemy<SapoIA>({390, 50});
    street.WaitUntil([&] { return FighterOf(brain).IsIn(WALK); });
    PlayerAnimation& animation = *FighterOf(brain).animation_playerAnimation;
    // The cases run in order on the same fighter and build on each other: the second expects the
    // rest that the first has left. A text may hold several events with || between them, spaced or
    // not, and Sapo's counts in either place.
    for (auto [event, rests] : {std::pair{"Shake || SapoRemoveSpeed", true},
                                {"", true},
                                {"SapoAddSpeed||Shake", false},
                                {"SapoRemoveSpeed", true}}) {
        const SheetClip hop{"hop", 10, SheetClip::Wrap::Loop, 0, {{0, event, 0, 0}}};
        animation.ActionAnimationEventTriggered(*animation.animator_sprAnimatorBase, hop, 0);
        street.Step();
        EXPECT_EQ(FighterOf(brain).movement.b_dontApplySpeed, rests) << event;
    }
    KnockOut(FighterOf(brain), 0.1f);
    street.Step();
    EXPECT_FALSE(FighterOf(brain).movement.b_dontApplySpeed) << "who is felled flies";
    FighterOf(brain).movement.b_dontApplySpeed = true;
    // No step comes in between: switching the brain off must itself free the fighter, at once.
    brain.SetEnabled(false);
    EXPECT_FALSE(FighterOf(brain).movement.b_dontApplySpeed) << "or whoever takes it over couldn't move it";
}
