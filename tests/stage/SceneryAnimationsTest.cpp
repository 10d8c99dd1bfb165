#include "stage/scenery/SceneryAnimations.h"

#include "engine/animation/StateAnimator.h"
#include "engine/object/Scenes.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "stage/scenery/SpriteAnimationClipExtensions.h"
#include "tests/stage/SmallSheet.h"
#include "tests/stage/StreetWithWalkers.h"

class SceneryAnimationsTest : public StreetWithWalkers {
protected:
    SceneryAnimationsTest() {
        RegisterTypes<Sprite, SpriteAnimator, StateAnimator>();
        PlaceCamera(false);
        sprite = &thing.Add<Sprite>();
        sprite->collection = SmallSheet();
        animator = &thing.Add<SpriteAnimator>();
    }
    SceneObject& thing = World::Create("thing");
    Sprite* sprite;
    SpriteAnimator* animator;
};

TEST_F(SceneryAnimationsTest, AReversedClipPlaysBackwardsAndOutlivesTheTable) {
    using namespace SpriteAnimationClipExtensions;
    animator->Play("both");
    Clip clip = animator->SharedClip(), reversed = Reverse(clip);
    EXPECT_EQ(Reverse(clip), reversed);
    EXPECT_EQ(Reverse(reversed), clip);
    animator->Play(std::exchange(reversed, nullptr));
    EXPECT_EQ(sprite->CurrentFrame()->name, "floor");
    Clear();
    Walk(0.1f, 0);
    EXPECT_EQ(sprite->CurrentFrame()->name, "wall");
    EXPECT_TRUE(animator->HasCompleted());
    EXPECT_NE(Reverse(clip), animator->SharedClip());
    Clear();
}

TEST_F(SceneryAnimationsTest, PicturesFollowOneAnotherFrameByFrame) {
    auto& pictures = World::Create("screen").Add<AnimateRendererSprites>();
    pictures.spr = sprite;
    Walk(FRAME, 0);  // nothing to show
    pictures.sprites = {"wall", "floor", "floor"};
    std::string shown;
    for (int i = 0; i < 7; ++i) {
        StageController::IsGamePaused = i == 4;
        Walk(FRAME, 0);
        shown += sprite->CurrentFrame()->name[0];
    }
    EXPECT_EQ(shown, "wffwwff");
}

TEST_F(SceneryAnimationsTest, SomethingSpecialHappensNowAndThen) {
    for (auto [chance, changes] : {std::pair{0.f, 250}, {100.f, 10}}) {
        auto& state = thing.Add<StateAnimator>();
        auto& random = thing.Add<AnimationRandomizator>();
        random.SetEnabled(false);
        random.AnimatorToRandom = &state;
        random.ParameterName = "luck";
        random.PercentageChance = chance;
        random.SpecialAnimationDuration = 1;
        random.SetEnabled(true);
        float last = state.GetParameter("luck");
        int drawn = 0;
        for (int i = 0; i < 300; ++i) {
            Walk(FRAME, 0);
            drawn += std::exchange(last, state.GetParameter("luck")) != last;
        }
        EXPECT_NEAR(drawn, changes, changes / 5 + 5) << chance;
        World::Destroy(random), World::Destroy(state);
    }
}

TEST_F(SceneryAnimationsTest, AStateThatLoopsMakesItsCallOnceInEachRound) {
    RegisterSound();
    auto& thunder = thing.Add<SoundSource>();
    thunder.clip = std::make_shared<SoundClip>(1000, 1, std::vector<short>(1000));
    StateAnimator::State storm;
    storm.seconds = 1, storm.loops = true;
    storm.calls.emplace_back().at = 0.5f;
    storm.calls[0].method = "Play";
    thing.Add<StateAnimator>().states = {storm};
    int claps = 0;
    for (int frame = 0; frame < 3 * 60; ++frame) {
        Walk(FRAME, 0);
        claps += thunder.IsPlaying();
        thunder.Stop();
    }
    EXPECT_EQ(claps, 3);
}

TEST_F(SceneryAnimationsTest, BonusStagesHaveOtherMaterials) {
    auto tint = [this] {
        QuadList quads;
        sprite->SetFrame("floor");
        sprite->Draw(quads);
        return quads.quads.at(0).corners[0].color;
    };
    for (const char* scene : {"Level01", "Level07", "Level08"})
        Content::AddScene(scene, R"({"objects": []})");
    World::KeepAcrossScenes(thing);
    uint32_t plain = tint();
    auto& change = thing.Add<ChangeSpriteMaterials>();
    change.level07Materials = {"no such material", "Neon"};
    auto enter = [&](const char* scene) {
        Scenes::Load(scene);
        Loop::Frame(FRAME);
        change.SetEnabled(false), change.SetEnabled(true);
    };
    enter("Level07");
    EXPECT_NE(tint(), plain);
    change.level07Materials = {"Neon"};  // the last one goes for all further pages
    change.SetEnabled(false), change.SetEnabled(true);
    EXPECT_NE(tint(), plain);
    sprite->collection = SmallSheet("test/Generic");
    change.level07Materials = {"Neon", "Neon"};
    change.SetEnabled(false), change.SetEnabled(true);
    EXPECT_EQ(tint(), plain);
    sprite->collection = SmallSheet();
    change.SetEnabled(false), change.SetEnabled(true);
    EXPECT_NE(tint(), plain);
    enter("Level01");
    EXPECT_EQ(tint(), plain);
    enter("Level08");
    EXPECT_EQ(tint(), plain) << "it has none for the other bonus stage";
    std::swap(change.level07Materials, change.level08Materials);
    change.SetEnabled(false), change.SetEnabled(true);
    EXPECT_NE(tint(), plain);
    enter("Level01");
}
