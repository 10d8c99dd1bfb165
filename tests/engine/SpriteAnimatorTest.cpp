#include <gtest/gtest.h>

#include <set>

#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/sprite/SpriteAnimator.h"

TEST(SpriteAnimatorTest, AClipGoesOnAsItsWrapSays) {
    using enum SheetClip::Wrap;
    const std::pair<SheetClip::Wrap, std::set<std::string>> cases[] = {
        {Once, {"012222"}},
        {Loop, {"012012"}},
        {LoopSection, {"012121"}},
        {PingPong, {"012101"}},
        {Single, {"000000"}},
        {RandomLoop, {"012012", "120120", "201201"}},
        {RandomFrame, {"000000", "111111", "222222"}}};
    SpriteAnimator& animator = World::Create("Figure").Add<SpriteAnimator>();
    for (const auto& [wrap, expected] : cases) {
        const auto clip = std::make_shared<SheetClip>(SheetClip{"clip", 20, wrap, 1, {{}, {}, {}}});
        std::set<std::string> seen;
        for (int run = 0; run < 40; ++run) {
            animator.Play(clip);
            std::string steps;
            for (; steps.size() < 6; Loop::Frame(0.05f)) steps += std::to_string(animator.CurrentStep());
            seen.insert(steps);
        }
        EXPECT_EQ(seen, expected);
    }
    for (const auto wrap : {PingPong, Once}) {  // the first has turned back when the second begins
        animator.Play(std::make_shared<SheetClip>(SheetClip{"clip", 20, wrap, 1, {{}, {}, {}}}));
        Loop::Frame(0.05f);
        EXPECT_EQ(animator.CurrentStep(), 1);
        for (int i = 0; i < 2; ++i) Loop::Frame(0.05f);
    }
    World::Clear(true);
}

TEST(SpriteAnimatorTest, ItRunsByItsOwnSpeedAndClockAndTellsWhatItReaches) {
    SpriteAnimator& animator = World::Create("Figure").Add<SpriteAnimator>();
    std::string told;
    const Object listener;
    animator.FRAME_EVENT.Add(listener, [&](SpriteAnimator&, const SheetClip& clip, int step) {
        told += clip.steps[size_t(step)].event + ", ";
    });
    animator.CLIP_COMPLETED.Add(listener, [&](SpriteAnimator&, const SheetClip& clip) { told += clip.name; });
    animator.Play(std::make_shared<SheetClip>(SheetClip{
        "clip", 10, SheetClip::Wrap::Once, 0, {{0, "first"}, {}, {}, {0, "fourth"}, {}, {}, {}, {}}}));
    const auto stepAfter = [&](int frames) {
        for (int i = 0; i < frames; ++i) Loop::Frame(0.1f);
        return animator.CurrentStep();
    };
    EXPECT_EQ(stepAfter(1), 1);
    animator.speed = 2;
    EXPECT_EQ(stepAfter(1), 3);
    Clock::SetScale(0);
    EXPECT_EQ(stepAfter(1), 3);
    animator.realTime = true;
    EXPECT_EQ(stepAfter(1), 5);
    animator.paused = true;
    EXPECT_EQ(stepAfter(1), 5);
    animator.paused = false;
    EXPECT_EQ(stepAfter(9), 7);
    EXPECT_EQ(told, "first, fourth, clip");
    Clock::SetScale(1);
    World::Clear(true);
}

TEST(SpriteAnimatorTest, AMovementGoesOnAsFarFromItsEnd) {
    Sheet sheet;
    sheet.clips = {{"short", 10, SheetClip::Wrap::Once, 0, {{}, {}, {}}},
                   {"long", 10, SheetClip::Wrap::Once, 0, {{}, {}, {}, {}, {}}}};
    sheet.clips[1].steps[3].frame = 8;
    SceneObject& figure = World::Create("Figure");
    const Sprite& sprite = figure.Add<Sprite>();
    SpriteAnimator& animator = figure.Add<SpriteAnimator>();
    animator.collection = std::make_shared<SpriteCollection>("figure", std::move(sheet));
    animator.Play("short", 1);
    EXPECT_TRUE(animator.GoOnWith("long"));
    EXPECT_EQ(animator.CurrentStep(), 3);
    EXPECT_EQ(sprite.FrameIndex(), 8);
    EXPECT_FALSE(animator.GoOnWith("none"));
    EXPECT_TRUE(animator.IsPlaying("long"));
    World::Clear(true);
}

TEST(SpriteAnimatorTest, WhoWasSwitchedOffGoesOnWhereHeWasAndHoldsNobodyUp) {
    SpriteAnimator &animator = World::Create("Figure").Add<SpriteAnimator>(),
                   &other = World::Create("Other").Add<SpriteAnimator>();
    for (SpriteAnimator* each : {&animator, &other})
        each->Play(std::make_shared<SheetClip>(
            SheetClip{"clip", 10, SheetClip::Wrap::Once, 0, std::vector<SheetClip::Step>(20)}));
    const auto stepsAfter = [&](int frames) {
        for (int i = 0; i < frames; ++i) Loop::Frame(0.1f);
        return std::pair(animator.CurrentStep(), other.CurrentStep());
    };
    EXPECT_EQ(stepsAfter(2), std::pair(2, 2));
    animator.Host().SetActive(false);
    EXPECT_EQ(stepsAfter(3), std::pair(2, 5));
    animator.Host().SetActive(true);
    EXPECT_EQ(stepsAfter(3), std::pair(5, 8));
    World::Clear(true);
}
