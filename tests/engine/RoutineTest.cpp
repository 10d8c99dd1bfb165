/*
 * Checks how long routines and delayed calls wait, and in what order a frame resumes them. The
 * tests drive the engine by hand through Loop::Frame, so time moves by the length they pass in and
 * not by the wall clock. Routines and hooks append words to one shared text, whose order shows who
 * ran when.
 */
#include <gtest/gtest.h>

#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"

namespace {
std::string story;

struct Teller : Component {
    void Frame() override { story += "frame, "; }
    void AfterFrame() override { story += "after it, "; }
};

class RoutineTest : public testing::Test {
protected:
    // Scale and world belong to the whole program, so the next test would inherit them.
    ~RoutineTest() override {
        Clock::SetScale(1);
        World::Clear(true);
    }

    static constexpr int NEVER = 50;
    // The lambda captures nothing, because a coroutine copies its parameters into its own frame
    // while captures would die with the temporary lambda. A wait that does not end yields 50, and
    // StopRoutines then drops the routine before goesOn, to which it refers, goes out of scope.
    template<class Wait>
    int FramesOf(Wait wait) {
        bool goesOn = false;
        host.StartRoutine([](Wait wait, bool& goesOn) -> Routine {
            co_await wait;
            goesOn = true;
        }(wait, goesOn));
        int frames = 0;
        for (; !goesOn && frames < NEVER; ++frames) Loop::Frame(0.1f);
        host.StopRoutines();
        return frames;
    }
    static Routine Tell(const std::string what) {
        co_await WaitSeconds{0.2f};
        story += what + ", ";
    }

    Component& host = World::Create("host").Add<Component>();
};
}  // namespace

TEST_F(RoutineTest, EachWaitHasItsOwnClock) {
    // At scale 0.5 a frame of 0.1 s counts as 0.05 s, so 0.5 s takes 10 frames; at scale 0 the
    // count runs to its limit.
    for (auto [scale, seconds] : {std::pair{1.f, 5}, {0.5f, 10}, {0.f, NEVER}}) {
        Clock::SetScale(scale);
        EXPECT_EQ(FramesOf(WaitSeconds{0.5f}), seconds) << scale;
        EXPECT_EQ(FramesOf(WaitRealSeconds{0.5f}), 5) << scale;
        EXPECT_EQ(FramesOf(NextFrame{}), 1) << scale;
        int frames = 0;
        bool isCalled = false;
        host.CallLater(0.5f, [&] { isCalled = true; });
        for (; !isCalled && frames < NEVER; ++frames) Loop::Frame(0.1f);
        host.CancelCalls();
        EXPECT_EQ(frames, seconds) << scale;
        EXPECT_EQ(FramesOf(EndOfFrame{}), 1) << scale;
        const long third = Clock::FrameCount() + 3;
        EXPECT_EQ(FramesOf(WaitUntil{[=] { return Clock::FrameCount() == third; }}), 3) << scale;
    }
}

TEST_F(RoutineTest, AFrameHasAnOrder) {
    story.clear();
    World::Create("teller").Add<Teller>();
    host.StartRoutine([]() -> Routine {
        co_await NextFrame{};
        story += "routines, ";
        co_await EndOfFrame{};
        story += "its end, ";
    }());
    Loop::Frame(0.1f);
    EXPECT_EQ(story, "frame, routines, after it, its end, ");
}

TEST_F(RoutineTest, WhatIsStoppedLeavesTheOthers) {
    // Disabling the component stops neither of the two, while an inactive object loses its routine
    // but keeps its call.
    const std::tuple<const char*, std::function<void(Component&)>, std::string> STOPS[] = {
        {"nothing", [](Component&) {}, "routine, call, "},
        {"routines", [](Component& host) { host.StopRoutines(); }, "call, "},
        {"calls", [](Component& host) { host.CancelCalls(); }, "routine, "},
        {"the component", [](Component& host) { host.SetEnabled(false); }, "routine, call, "},
        {"the object", [](Component& host) { host.Host().SetActive(false); }, "call, "},
        {"all", [](Component& host) { World::Destroy(host.Host()); }, ""},
    };
    for (const auto& [what, stop, expected] : STOPS) {
        story.clear();
        Component& mine = World::Create("mine").Add<Component>();
        mine.StartRoutine(Tell("routine"));
        mine.CallLater(0.2f, [] { story += "call, "; });
        host.StartRoutine(Tell("another's"));
        stop(mine);
        for (int i = 0; i < 5; ++i) Loop::Frame(0.1f);
        EXPECT_EQ(story, expected + "another's, ") << what;
    }
}

TEST_F(RoutineTest, AfterAHangOfTheMachineTheGameGoesOnWhereItWas) {
    const double before = Clock::Time();
    Loop::Frame(20);
    EXPECT_LT(Clock::Time() - before, 0.2);
}

TEST_F(RoutineTest, ASceneHasItsOwnTime) {
    Loop::Frame(0.1f);
    Clock::SceneBegins();
    EXPECT_EQ(Clock::SceneTime(), 0);
    Clock::SetScale(0.5f);
    Loop::Frame(0.1f);
    EXPECT_NEAR(Clock::SceneTime(), 0.05f, 1e-4);
}
