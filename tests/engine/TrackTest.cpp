#include "engine/render/Track.h"

#include <gtest/gtest.h>

// How far back of the place it has come to a thing is first drawn in each frame.
static std::vector<float> WaysBack(std::initializer_list<float> places) {
    Track track;
    std::vector<float> ways;
    for (float place : places) {
        track.FrameEnds({place, 0});
        ways.push_back(track.WayBack().x);
    }
    return ways;
}

TEST(TrackTest, WhatMovesIsSeenOnItsWayAndWhatIsPutElsewhereIsThereAtOnce) {
    using Ways = std::vector<float>;
    EXPECT_EQ(WaysBack({100, 105, 110, 110}), Ways({0, -5, -5, 0})) << "a jump";
    EXPECT_EQ(WaysBack({100, 100, 110, 111, 111}), Ways({0, 0, 0, -1, 0})) << "a spark, then a walk";
    EXPECT_EQ(WaysBack({100, 120, 140, 160}), Ways({0, 0, -20, -20})) << "a truck";
}
