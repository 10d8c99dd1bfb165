#include "engine/render/Track.h"

#include <gtest/gtest.h>

// How far back of the place it has come to a thing is first drawn in each frame.
static std::vector<float> WaysBack(std::initializer_list<float> places, bool isUnseen = false) {
    Track track;
    std::vector<float> ways;
    for (float place : places) {
        track.FrameEnds({{1, 0}, {0, 1}, {place, 0}});
        ways.push_back(track.Between(0).origin.x);
        if (isUnseen) track.DrawsNothing();
    }
    return ways;
}

TEST(TrackTest, WhatMovesIsSeenOnItsWayAndWhatIsPutElsewhereIsThereAtOnce) {
    using Ways = std::vector<float>;
    EXPECT_EQ(WaysBack({100, 105, 110, 110}), Ways({0, -5, -5, 0})) << "a jump";
    EXPECT_EQ(WaysBack({100, 100, 110, 111, 111}), Ways({0, 0, 0, -1, 0})) << "a spark, then a walk";
    EXPECT_EQ(WaysBack({100, 120, 140, 160}), Ways({0, 0, -20, -20})) << "a truck";
    EXPECT_EQ(WaysBack({100, 102, 104, 104, 107}, /*isUnseen=*/true), Ways({0, -2, -2, 0, 0}))
        << "who blinks walks on, and what has waited unseen is put somewhere";
}

static Affine Turned(float degrees, Vector2 place) {
    const float angle = degrees * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle);
    return {{c, s}, {-s, c}, place};
}

TEST(TrackTest, AnArmThatTurnsKeepsItsHandAndAFighterWhoTurnsAboutIsNeverThin) {
    constexpr Vector2 SHOULDER{4000, 100}, HAND_ON_ARM{60, 0};
    Track arm, hand;
    for (float degrees : {0.f, 5.f, 10.f}) {
        const Affine place = Turned(degrees, SHOULDER);
        arm.FrameEnds(place);
        hand.FrameEnds(Turned(-30, place * HAND_ON_ARM));
        const Vector2 wrist = place * HAND_ON_ARM;
        EXPECT_NEAR(Distance(arm.Between(0.5f) * wrist, hand.Between(0.5f) * wrist), 0, 0.01) << degrees;
    }

    Track fighter;
    fighter.FrameEnds({});
    fighter.FrameEnds({{-1, 0}, {0, 1}, {}});
    EXPECT_EQ(fighter.Between(0.5f).alongX, Vector2(1, 0));
}
