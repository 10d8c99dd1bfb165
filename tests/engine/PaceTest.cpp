/*
 * Feeds Pace the time of one picture after another and checks how many frames it finds due and how
 * evenly the shown moment moves.
 */
#include "engine/loop/Pace.h"

#include <gtest/gtest.h>

#include <cmath>

TEST(PaceTest, EveryMonitorShowsSixtyFramesASecondPassingEvenly) {
    for (float pictures : {10.f, 30.f, 50.f, 59.8f, 60.f, 60.2f, 75.f, 144.f, 165.f, 240.f, 1450.f}) {
        SCOPED_TRACE(pictures);
        Pace pace;
        int frames = 0;
        double shown = 0;
        for (int i = 0; i < int(pictures * 20); ++i) {
            const double before = shown;
            frames += pace.FramesDue(1 / pictures);
            // The moment shown lies between the last two frames, Share() of the way. At 144
            // pictures a second it moves 60 / 144 = 0.417 frames each time.
            shown = frames - 1 + double(pace.Share());
            if (i == 0) continue;
            ASSERT_NEAR(shown - before, 60 / double(pictures), 0.01) << i;
        }
        EXPECT_NEAR(frames, 1200, 5);
    }
}

TEST(PaceTest, APictureOfA60HzMonitorIsOneWholeFrameAlsoWhenItIsLate) {
    for (float rate : {59.8f, 59.94f, 60.f, 60.2f}) {
        Pace pace;
        pace.FramesDue(0.087f);  // something was loaded
        for (int i = 0; i < 4000; ++i) {
            auto late = [](int picture) { return 0.0008f * std::sin(float(picture) * 1.7f); };
            // Each delay is taken off again in the next step, so they never add up.
            const int frames = pace.FramesDue(1 / rate + late(i) - late(i - 1));
            if (i < 100) continue;
            ASSERT_EQ(frames, 1) << rate << " " << i;
            ASSERT_EQ(pace.Share(), 1) << rate << " " << i;
        }
    }
}
