#include <gtest/gtest.h>

#include "core/walk/AABBObject.h"
#include "tests/support/Playground.h"

static const AABBObject LANE({0, 10}, {400, 90});

TEST(WalkArea, APointLeavesAWallThroughTheNearestSideWhereOneMayStand) {
    struct Case {
        const char* what;
        AABBObject wall;
        Vector2 point, expected;
    };
    const Case cases[] = {
        {"outside", {{100, 30}, {120, 50}}, {99, 40}, {99, 40}},
        {"on the border", {{100, 30}, {120, 50}}, {100, 40}, {99.9f, 40}},
        {"in the centre: up", {{100, 30}, {120, 50}}, {110, 40}, {110, 50.1f}},
        {"nearest below", {{100, 30}, {120, 50}}, {110, 32}, {110, 29.9f}},
        {"over the lower edge: never down", {{100, 0}, {140, 50}}, {120, 12}, {140.1f, 12}},
        {"flush with the lower edge: never down", {{100, 10}, {160, 50}}, {120, 12}, {99.9f, 12}},
        {"over the upper edge: never up", {{100, 40}, {160, 120}}, {120, 88}, {99.9f, 88}},
        {"over a corner", {{-10, 0}, {30, 30}}, {5, 12}, {5, 30.1f}},
        {"across the lane: sideways only", {{100, 0}, {120, 100}}, {104, 40}, {99.9f, 40}},
        {"along the whole lane: up or down only", {{-10, 30}, {500, 50}}, {5, 35}, {5, 29.9f}},
        {"over the whole lane: nowhere to go", {{-10, 0}, {500, 100}}, {50, 50}, {50, 50}},
    };
    for (const Case& c : cases) {
        Vector2 out = c.wall.EjectPointWithValidArea(c.point, LANE);
        EXPECT_NEAR(out.x, c.expected.x, 1e-4) << c.what;
        EXPECT_NEAR(out.y, c.expected.y, 1e-4) << c.what;
    }
}

TEST(WalkArea, WallsCountInTheirOrderAndOnlyWhileTheyAreThere) {
    Playground street;
    Wall& first = street.AddWall({100, 30, 120, 50});
    Wall& second = street.AddWall({100, 45, 120, 70});
    street.Step();
    CollisionMap& map = *street.Stage().map_collision;
    CollisionStruct found = map.GetValidPoint({110, 49}, LANE);
    EXPECT_EQ(found.wall_lastWall, &second);
    EXPECT_NEAR(found.v2_point.y, 44.9f, 1e-4);
    EXPECT_NEAR(map.GetValidPoint({110, 41}, LANE).v2_point.y, 44.9f, 1e-4) << "out of one into the other";

    second.Host().SetActive(false);
    EXPECT_NEAR(map.GetValidPoint({110, 49}, LANE).v2_point.y, 50.1f, 1e-4);
    World::Destroy(first.Host());
    found = map.GetValidPoint({500, 49}, LANE);
    EXPECT_EQ(found.v2_point, (Vector2{400, 49}));
    EXPECT_FALSE(found.wall_lastWall);
}

TEST(WalkArea, AWallThatMovesPushesAlong) {
    Playground street;
    Wall& truck = street.AddWall({200, 0, 240, 60});
    auto& fighter = street.AddFighter({150, 40});
    street.Step();
    truck.SetPosition({169, 30});
    street.Step();
    EXPECT_NEAR(fighter.v2_groundReference.x, 148.9f, 1e-3);
    EXPECT_EQ(fighter.movement.collisionStruct_lastCollision.wall_lastWall, &truck);
    truck.SetPosition({149, 30});
    street.Step();
    EXPECT_NEAR(fighter.v2_groundReference.x, 128.9f, 1e-3) << "however fast it comes";
}

TEST(WalkArea, AWallThatComesUponSomebodyPushesHimOutAndThrowsNobody) {
    using enum PLAYER_STATE;
    for (PLAYER_STATE state : {IDLE, JUMP, STUN, RECEIVE_DAMAGE}) {
        SCOPED_TRACE(NameOf(state));
        Playground street;
        Wall& gate = street.AddWall({100, -100, 300, 200});
        gate.Host().SetActive(false);
        auto& fighter = street.AddFighter({150, 40});
        street.Step();
        if (state == JUMP)
            street.Press(fighter, INPUT_TYPE::JUMP);
        else
            fighter.Enter(state);
        fighter.CallLater(0, [&] { gate.Host().SetActive(true); });  // within a frame, as scripts do
        int frames = 0;
        for (float x = 150; x > 100; ++frames) {
            street.Step();
            EXPECT_GT(x - fighter.v2_groundReference.x, 0);
            EXPECT_LT(x - fighter.v2_groundReference.x, 10);
            x = fighter.v2_groundReference.x;
            ASSERT_LT(frames, 12);
        }
    }
}
