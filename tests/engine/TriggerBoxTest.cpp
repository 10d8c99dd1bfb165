#include "engine/contact/TriggerBox.h"

#include <gtest/gtest.h>

#include "engine/loop/Loop.h"
#include "engine/loop/Pace.h"
#include "engine/object/World.h"

namespace {
struct Feeler : Component {
    std::string felt;
    void ContactBegan(TriggerBox&, TriggerBox& other) override { Tell("meets", other); }
    void ContactStays(TriggerBox&, TriggerBox& other) override { Tell("touches", other); }
    void ContactEnded(TriggerBox&, TriggerBox& other) override { Tell("leaves", other); }
    void Tell(const std::string& what, const TriggerBox& other) { felt += what + " " + other.Host().Name(); }
};

class TriggerBoxTest : public testing::Test {
protected:
    ~TriggerBoxTest() override { World::Clear(true); }
    static TriggerBox& Add(const std::string& name) {
        TriggerBox& box = World::Create(name).Add<TriggerBox>();
        box.size = {10, 10};
        return box;
    }
    std::string Felt(bool stays = true) {
        TriggerBox::FindContacts(stays);
        return std::exchange(feeler.felt, "");
    }

    TriggerBox &mine = Add("mine"), &wall = Add("wall");
    Feeler& feeler = mine.Host().Add<Feeler>();
};
}  // namespace

TEST_F(TriggerBoxTest, AContactBeginsStaysAndEndsOnce) {
    EXPECT_EQ(Felt(), "meets wall");
    EXPECT_EQ(Felt(), "touches wall");
    EXPECT_EQ(Felt(/*stays=*/false), "");
    wall.SetPosition({11, 0});
    EXPECT_EQ(Felt(), "leaves wall");
    EXPECT_EQ(Felt(), "");
    wall.SetPosition({9, 0});
    EXPECT_EQ(Felt(/*stays=*/false), "meets wall");
    wall.SetEnabled(false);
    wall.SetEnabled(true);
    EXPECT_EQ(Felt(), "leaves wallmeets wall");
    wall.Host().SetLayer("Screen");
    EXPECT_EQ(Felt(), "leaves wall");
}

TEST_F(TriggerBoxTest, WhatTouchesForASingleFrameIsFelt) {
    wall.SetPosition({100, 0});
    for (int i = 0; i < 12; ++i) {  // some frames have no step of physics
        Loop::Frame(Pace::FRAME);
        wall.SetPosition({5, 0});
        Loop::Frame(Pace::FRAME);
        wall.SetPosition({100, 0});
        Loop::Frame(Pace::FRAME);
        EXPECT_EQ(std::exchange(feeler.felt, ""), "meets wallleaves wall") << i;
    }
    wall.SetPosition({5, 0});
    for (int i = 0; i < 10; ++i) Loop::Frame(Pace::FRAME);
    EXPECT_NE(feeler.felt.find("touches wall"), std::string::npos);
}

TEST_F(TriggerBoxTest, NobodyFeelsHimselfOrAnythingWhenSwitchedOff) {
    feeler.SetEnabled(false);
    EXPECT_EQ(Felt(), "");
    feeler.SetEnabled(true);
    EXPECT_EQ(Felt(), "touches wall");
    mine.Host().Add<TriggerBox>().size = {5, 5};
    wall.SetEnabled(false);
    EXPECT_EQ(Felt(), "leaves wall");
    EXPECT_EQ(Felt(), "");
}

TEST_F(TriggerBoxTest, ABoxLiesAsItsObjectDoes) {
    const std::pair<const char*, std::function<void()>> CHANGES[] = {
        {"beside it",
         [&] {
             wall.SetPosition({11, 0});
         }},
        {"grown", [&] { wall.size.x = 14; }},
        {"too narrow again",
         [&] {
             wall.size = {10, 14};
         }},
        {"turned by itself", [&] { wall.angle = 90; }},
        {"turned back by its object", [&] { wall.Host().SetRotation(90); }},
        {"scaled with it",
         [&] {
             wall.Host().SetLocalScale({2, 2});
         }},
        {"moved ahead of it", [&] { wall.Host().SetRotation(0), wall.centre.x = 6; }},
        {"which is behind it now", [&] { wall.Host().SetTurned(true); }},
        {"corner to corner",
         [&] {
             wall.Host().SetLocalScale({1, 1}), wall.centre = {}, wall.size = {10, 10}, wall.angle = 45;
             wall.SetPosition({11, 11});
         }},
        {"nearer",
         [&] {
             wall.SetPosition({8, 8});
         }},
        {"of no size", [&] { wall.size.y = 0; }},
    };
    bool touches = false;
    for (const auto& [what, change] : CHANGES) {
        change();
        EXPECT_EQ(mine.Touches(wall), touches) << what;
        touches = !touches;
    }
    wall.size.y = 10;  // it stands on a corner still, and each of them reaches as far
    for (const Vector2 side : {Vector2{11, 0}, {-11, 0}, {0, 11}, {0, -11}}) {
        wall.SetPosition(side);
        EXPECT_TRUE(mine.Touches(wall) && wall.Touches(mine)) << side.x;
        wall.SetPosition(side * 1.2f);
        EXPECT_FALSE(mine.Touches(wall)) << side.x;
    }
}
