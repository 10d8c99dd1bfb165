#include "engine/animation/StateAnimator.h"

#include <gtest/gtest.h>

#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/sprite/SpriteAnimator.h"

namespace {
void Pass(float seconds) {
    for (int frame = 0; frame < int(seconds * 10 + 0.5f); ++frame) Loop::Frame(0.1f);
}

struct Listener : Component {
    std::string heard;
    void Begin() { heard += "begins, "; }
    void Play(std::string what) { heard += what + ", "; }
    void End() { heard += "ends, "; }
    DESCRIBED
};
DESCRIBE(Listener, Component, FIELDS(), METHODS(Begin, Play, End))

struct StateAnimatorTest : testing::Test {
    ~StateAnimatorTest() override { World::Clear(true); }

    static StateAnimator& Add(std::vector<StateAnimator::State> states) {
        SceneObject& object = World::Create("object");
        World::Create("part", &object).Add<Sprite>();
        StateAnimator& animator = object.Add<StateAnimator>();
        animator.states = std::move(states);
        animator.Play(animator.states[0].name);
        return animator;
    }
};
}  // namespace

TEST_F(StateAnimatorTest, ATrackMovesItsOwnValueAndNothingElse) {
    using enum StateAnimator::Animated;
    constexpr float HALF_WAY = 0.25f;
    const auto look = [](const SceneObject& part) {
        const Color color = part.Get<Sprite>()->color;
        const Vector3 place = part.LocalPosition();
        const Vector2 scale = part.LocalScale();
        return std::vector{place.x, place.y, scale.x, scale.y, part.Rotation(),
                           color.r, color.g, color.b, color.a, float(part.IsActiveSelf())};
    };
    const std::pair<StateAnimator::Animated, std::vector<size_t>> TRACKS[] = {
        {X, {0}},   {Y, {1}},     {Scale, {2, 3}}, {ScaleX, {2}}, {ScaleY, {3}}, {Rotation, {4}},
        {Red, {5}}, {Green, {6}}, {Blue, {7}},     {Alpha, {8}},  {Active, {9}}};
    for (const auto& [value, places] : TRACKS) {
        StateAnimator& animator = Add({{.name = "state",
                                        .seconds = 1,
                                        .tracks = {{"part", value, {{0, 0}, {1, 2 * HALF_WAY}}, false}}}});
        std::vector<float> expected{0, 0, 1, 1, 0, 1, 1, 1, 1, 1};
        for (size_t place : places) expected[place] = value == Active ? 0 : HALF_WAY;
        Pass(0.5f);
        const std::vector<float> seen = look(*animator.Host().Find("part"));
        for (size_t i = 0; i < seen.size(); ++i)
            EXPECT_NEAR(seen[i], expected[i], 1e-4) << NameOf(value) << i;
    }
}

TEST_F(StateAnimatorTest, ASmoothTrackBeginsAndEndsSlowly) {
    const StateAnimator& animator =
        Add({{.name = "state",
              .seconds = 1,
              .tracks = {{"part", StateAnimator::Animated::X, {{0, 0}, {1, 10}}, true}}}});
    for (float expected : {1.04f, 3.52f, 6.48f, 8.96f}) {
        Pass(0.2f);
        EXPECT_NEAR(animator.Host().Find("part")->Position().x, expected, 1e-3);
    }
    Pass(1);
    EXPECT_EQ(animator.Host().Find("part")->Position().x, 10) << "there it stays";
}

TEST_F(StateAnimatorTest, OneStateLeadsToTheNext) {
    const auto at = [](float x) {
        return std::vector{StateAnimator::Track{"part", StateAnimator::Animated::X, {{0, x}}}};
    };
    StateAnimator& animator = Add({{.name = "first", .next = "second", .seconds = 0.1f, .tracks = at(1)},
                                   {.name = "second", .next = "third", .seconds = 0.1f, .tracks = at(2)},
                                   {.name = "third", .tracks = at(3)}});
    std::string entered;
    const Object listener;
    animator.STATE_ENTERED.Add(listener,
                               [&](StateAnimator&, const std::string& name) { entered += name + ", "; });
    for (const auto& [name, x] : {std::pair{"first", 1.f}, {"second", 2.f}, {"third", 3.f}, {"third", 3.f}}) {
        EXPECT_EQ(animator.CurrentState(), name);
        EXPECT_EQ(animator.Host().Find("part")->Position().x, x) << name << " begins at once";
        Pass(0.1f);
    }
    EXPECT_EQ(entered, "second, third, ");
}

TEST_F(StateAnimatorTest, AStateLastsAsLongAsItsClipAndMayBeginInItsMiddle) {
    Sheet sheet;
    sheet.clips = {{"wave", 5, SheetClip::Wrap::Once, 0, {{}, {}, {}, {}, {}}}};
    SceneObject& figure = World::Create("figure");
    SpriteAnimator& pictures = figure.Add<SpriteAnimator>();
    pictures.collection = std::make_shared<SpriteCollection>("figure", std::move(sheet));
    StateAnimator& animator = figure.Add<StateAnimator>();
    animator.states = {{.name = "waves", .clip = "wave", .next = "rests"}, {.name = "rests"}};
    for (const float share : {0.f, 0.5f}) {
        EXPECT_TRUE(animator.Play("waves", share));
        EXPECT_TRUE(pictures.IsPlaying("wave"));
        EXPECT_EQ(animator.Share(), share);
        Pass(0.9f - share);
        EXPECT_EQ(animator.CurrentState(), "waves");
        Pass(0.2f);
        EXPECT_EQ(animator.CurrentState(), "rests");
    }
}

TEST_F(StateAnimatorTest, ItGoesWhereItsParametersOrItsTimeLead) {
    using enum StateAnimator::Test;
    StateAnimator& animator =
        Add({{.name = "walk",
              .transitions = {{"run", "speed", Above, 2}, {"stand", "speed", Below, 1}, {"hop", "hops"}}},
             {.name = "run", .transitions = {{"walk", "speed", Is, 1}}},
             {.name = "stand", .transitions = {{"walk", "speed", Is, 1}}},
             {.name = "hop", .next = "walk", .seconds = 1}});
    const auto stateAt = [&](float speed) {
        animator.Set("speed", speed);
        Pass(0.1f);
        return animator.CurrentState();
    };
    EXPECT_EQ(stateAt(2), "walk");
    EXPECT_EQ(stateAt(3), "run");
    EXPECT_EQ(stateAt(2), "run");
    EXPECT_EQ(stateAt(1), "walk");
    EXPECT_EQ(stateAt(0.5f), "stand");
    EXPECT_EQ(stateAt(1), "walk");
    animator.Trigger("hops");
    Pass(0.5f);
    EXPECT_EQ(animator.CurrentState(), "hop");
    Pass(2);
    EXPECT_EQ(animator.CurrentState(), "walk") << "once";
}

TEST_F(StateAnimatorTest, ItRunsByItsOwnSpeedAndClockAndNotWhilePaused) {
    StateAnimator& animator = Add({{.name = "state", .seconds = 10}});
    const auto passes = [&] {
        const float before = animator.Share();
        Pass(1);
        return std::round((animator.Share() - before) * 100);
    };
    EXPECT_EQ(passes(), 10);
    animator.speed = 2;
    EXPECT_EQ(passes(), 20);
    Clock::SetScale(0);
    EXPECT_EQ(passes(), 0);
    animator.realTime = true;
    EXPECT_EQ(passes(), 20);
    animator.paused = true;
    EXPECT_EQ(passes(), 0);
    animator.paused = false;
    Clock::SetScale(1);

    const StateAnimator& other = Add({{.name = "state", .seconds = 10}});
    animator.Host().SetActive(false);
    EXPECT_EQ(passes(), 0);
    EXPECT_NEAR(other.Share(), 0.1f, 1e-3) << "it holds nobody up";
    animator.Host().SetActive(true);
    EXPECT_EQ(passes(), 20);
}

TEST_F(StateAnimatorTest, CallsComeOnceInEachRound) {
    for (const bool loops : {false, true}) {
        StateAnimator& animator =
            Add({{.name = "state",
                  .seconds = 1,
                  .loops = loops,
                  .tracks = {{"part", StateAnimator::Animated::X, {{0, 0}, {1, 10}}, false}},
                  .calls = {{0, "Begin"}, {0.55f, "Play", "drum"}, {0.97f, "Play", "bell"}, {1, "End"}}}});
        Listener& listener = animator.Host().Add<Listener>();
        Pass(2);
        EXPECT_EQ(listener.heard,
                  loops ? "begins, drum, bell, begins, drum, bell, begins, " : "begins, drum, bell, ends, ");
        Pass(0.5f);
        EXPECT_NEAR(animator.Host().Find("part")->Position().x, loops ? 5 : 10, 0.01);
    }
}
