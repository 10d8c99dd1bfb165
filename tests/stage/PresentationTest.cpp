#include "stage/scenery/AuthorizeAnimation.h"
#include "stage/scenery/BlinkSprites.h"
#include "stage/scenery/GenericShadow.h"
#include "stage/scenery/LayerSorting.h"
#include "stage/scenery/ParticlesLayerOrder.h"
#include "stage/scenery/PauseAnimations.h"
#include "stage/scenery/PauseParticles.h"
#include "stage/scenery/WaitingBoxBlink.h"
#include "tests/support/Playground.h"

TEST(DepthOrder, GrowsInStepsUpTheStreet) {
    struct Case {
        float y, step;
        int multiply, bonus;
        bool inverse;
        int order;
    };
    for (auto& [y, step, multiply, bonus, inverse, order] :
         {Case{5, 0.2f, 1, 0, false, 0}, Case{5.1f, 0.2f, 1, 0, false, 1}, Case{7, 0.2f, 1, 0, false, 10},
          Case{4.9f, 0.2f, 1, 0, false, 0}, Case{4.7f, 0.2f, 1, 0, false, -1},
          Case{5.3f, 0.2f, 1, 0, true, -2}, Case{6, 0.5f, 3, 4, true, -10}, Case{9, 0, 1, 7, false, 7},
          Case{NAN, 0.2f, 1, 7, true, -7}})
        EXPECT_EQ(LayerSorting::CalculateOrderInLayer(y, 5, step, multiply, bonus, inverse), order) << y;
}

TEST(DepthOrder, WhoWalksNearerIsDrawnOverWhoStaysBehind) {
    Playground street;
    SceneObject& walker = World::Create("walker");
    auto& sorting = walker.Add<LayerSorting>();
    sorting.trans_transformBase = &walker;
    sorting.b_inverseValue = sorting.b_updateLayer = true;
    sorting.spr_sprite = &walker.Add<Sprite>();
    sorting.plain_sprite = &World::Create("shirt").Add<Sprite>();
    int last = -10000;
    for (const float y : {80.f, 50.f, 20.f}) {
        walker.SetPosition({100, y});
        street.Step();
        EXPECT_GT(sorting.spr_sprite->order, last);
        last = sorting.spr_sprite->order;
        EXPECT_EQ(sorting.plain_sprite->order, last);
    }
    SceneObject& van = World::Create("van");  // it never moves
    van.SetPosition({100, 50});
    auto standing = std::make_unique<LayerSorting>();
    standing->spr_sprite = &van.Add<Sprite>();
    standing->trans_transformBase = &van;
    standing->b_inverseValue = true;
    const Sprite& drawn = dynamic_cast<Sprite&>(*standing->spr_sprite);
    van.Add(std::move(standing));
    EXPECT_LT(drawn.order, last);
    walker.SetPosition({100, 60});
    street.Step();
    EXPECT_GT(drawn.order, sorting.spr_sprite->order);
}

namespace {
struct Scenery : testing::Test {
    Playground street;
    SceneObject& object = World::Create("sign");
    Sprite& sprite = object.Add<Sprite>();
    SpriteAnimator& animator = object.Add<SpriteAnimator>();

    Scenery() {
        Sheet sheet;
        sheet.frames.push_back({"sign", 0, 0, 0, 60, 30, 0, 30, {}});  // 20 units wide
        sheet.pages.push_back({});
        for (auto [name, wrap] : {std::pair{"glow", SheetClip::Wrap::Loop}, {"break", SheetClip::Wrap::Once}})
            sheet.clips.push_back({name, 10, wrap, 0, {{0, "", 0, 0}, {0, "", 0, 0}}});
        animator.collection = std::make_shared<SpriteCollection>("sign", std::move(sheet));
        sprite.collection = animator.collection;
        animator.clip = "glow";
        animator.Play("glow");
    }
    PauseAnimations& AddPause(bool onlyOnScreen) {
        auto& pause = object.Add<PauseAnimations>();
        pause.checkIfIsInside = onlyOnScreen;
        pause.m_stageRefs = street.Stage().stageRef_stageReferences;
        pause.Created();
        return pause;
    }
};
}  // namespace

TEST_F(Scenery, RestsWhileTheGameIsPaused) {
    AddPause(false);
    street.WaitUntil([&] { return animator.CurrentStep() == 1; });
    EXPECT_FALSE(animator.paused);
    for (const bool inASuper : {false, true}) {
        StageController::IsGamePaused = !inASuper;
        StageController::SpecialInAction = inASuper;
        street.Step();
        EXPECT_TRUE(animator.paused);
        StageController::IsGamePaused = StageController::SpecialInAction = false;
        street.Step();
        EXPECT_FALSE(animator.paused);
        EXPECT_EQ(animator.CurrentStep(), 1) << "it goes on where it was";
    }
}

TEST_F(Scenery, RestsOffTheScreen) {
    AddPause(true);
    for (auto [x, moves] : {std::pair{-21.f, false}, {-10.f, true}, {400.f, true}, {401.f, false}}) {
        object.SetPosition({x, 0});
        StageController::IsGamePaused = true;  // it looks anew after a pause
        street.Step();
        StageController::IsGamePaused = false;
        street.Step();
        EXPECT_EQ(animator.paused, !moves) << x;
    }
}

TEST_F(Scenery, StartsAClipOnlyWhenItDoesNotPlayAlready) {
    using AuthorizeAnimation::AuthorizePlayAnimation;
    EXPECT_FALSE(AuthorizePlayAnimation(&animator, "glow", false));
    EXPECT_TRUE(AuthorizePlayAnimation(&animator, "break", true));
    EXPECT_FALSE(AuthorizePlayAnimation(&animator, "melt", false));
    animator.Play("break");
    street.Wait(0.3f);
    EXPECT_TRUE(AuthorizePlayAnimation(&animator, "break", false));
    EXPECT_FALSE(AuthorizePlayAnimation(&animator, "break", true));
}

TEST_F(Scenery, BlinksUntilTheGameIsPaused) {
    auto& blink = object.Add<BlinkSprites>();
    Sprite& second = World::Create("second").Add<Sprite>();
    blink.list_sprites = {&sprite, &second};
    blink.f_blinkTime = 0.1f;
    blink.StartBlink();
    int changes = 0;
    float last = 1;
    for (int i = 0; i < 60; ++i) {
        street.Step();
        if (std::exchange(last, sprite.color.a) != sprite.color.a) ++changes;
        ASSERT_EQ(second.color.a, sprite.color.a);
    }
    EXPECT_NEAR(changes, 8, 1);
    StageController::IsGamePaused = true;
    street.Step();
    EXPECT_EQ(sprite.color.a, 1);
    StageController::IsGamePaused = false;
    blink.StopBlink();
    for (int i = 0; i < 20; ++i) {
        street.Step();
        ASSERT_EQ(sprite.color.a, 1);
    }
}

TEST_F(Scenery, ParticlesHaveTheirPlaceAndRestWhileTheGameIsPaused) {
    auto& sparks = object.Add<ParticleSystem>();
    auto place = std::make_unique<ParticlesLayerOrder>();
    place->particleSystem_system = &sparks;
    place->str_layer = "Street";
    place->i_defaulOrder = 7;
    object.Add(std::move(place));
    EXPECT_EQ(std::pair(sparks.sortingLayer, sparks.order), std::pair(std::string("Street"), 7));
    object.Add<PauseParticles>();
    for (const bool isPaused : {false, true, false}) {
        StageController::IsGamePaused = isPaused;
        street.Step();
        EXPECT_EQ(sparks.paused, isPaused);
    }
}

TEST_F(Scenery, AShadowLiesOnTheGroundBelowAndShrinksWithTheHeight) {
    SceneObject &ball = World::Create("ball"), &ground = World::Create("ground");
    auto& shadow = World::Create("shadow").Add<GenericShadow>();
    shadow.go_shadowTarget = &ball, shadow.go_shadowBase = &ground, shadow.spr_shadow = &sprite;
    ground.SetPosition({100, 40});
    float last = 2;
    for (const float height : {0.f, 40.f, 80.f}) {
        ball.SetPosition({100 + height, 40 + height});
        street.Step();
        EXPECT_EQ(object.Position(), (Vector3{100 + height, 40}));
        EXPECT_LT(object.LocalScale().x, last);
        last = object.LocalScale().x;
    }
}

TEST(WaitingBox, CountsThreeDots) {
    Playground street;
    SceneObject& object = World::Create("waiting");
    auto& dots = object.Add<WaitingBoxBlink>();
    dots.waitingDotsLbl = &object.Add<TextMesh>();
    std::string seen;
    for (int i = 0; i < 5; ++i) {
        street.Step(31);
        seen += std::to_string(dots.waitingDotsLbl->text.size());
    }
    EXPECT_TRUE(seen.find("1230") != seen.npos || seen.find("2301") != seen.npos) << seen;
    const std::string last = dots.waitingDotsLbl->text;
    StageController::SpecialInAction = true;
    street.Step(40);
    EXPECT_EQ(dots.waitingDotsLbl->text, last);
}
