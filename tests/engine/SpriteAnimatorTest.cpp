#include <gtest/gtest.h>

#include <set>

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
    World::Clear(true);
}
