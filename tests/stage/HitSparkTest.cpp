#include "engine/animation/StateAnimator.h"
#include "engine/sprite/Sprite.h"
#include "stage/HitSparkContainer.h"
#include "tests/stage/StageWithSeats.h"

class HitSparkTest : public StageWithSeats {
protected:
    HitSparkContainer& ring = World::Create("sparks").Add<HitSparkContainer>();

    HitSparkTest() {
        for (int i = 0; i < 3; ++i) {
            SceneObject& object = World::Create("spark");
            auto& animator = object.Add<StateAnimator>();
            animator.states = {{"Hidden", "", "", 0, false, {}, {}, {{"Shown", "ActiveAnimation"}}},
                               {"Shown", "", "Hidden", 0.2f, false, {}, {}, {}}};
            object.Add<HitSparkAnimatorReset>();
            auto& spark = object.Add<HitSparkItem>();
            spark.anim_animator = &animator;
            spark.sprRen_sprite = &object.Add<Sprite>();
            ring.list_sparks.push_back(&spark);
        }
        street.Step();
    }
    std::string Shown() {
        std::string shown;
        for (auto& spark : ring.list_sparks)
            shown += spark->anim_animator->CurrentState() == "Shown" ? '*' : '.';
        return shown;
    }
};

TEST_F(HitSparkTest, FlashesOnceForAPlaceInAFrame) {
    for (int i = 0; i < 2; ++i) Stage().ShowSpark({100, 50}, 7);
    street.Step();
    EXPECT_EQ(Shown(), "*..");
    EXPECT_EQ(ring.list_sparks[0]->Position(), (Vector3{100, 50}));
    EXPECT_EQ(ring.list_sparks[0]->sprRen_sprite->order, 7);
    Stage().ShowSpark({100, 50}, 7);
    street.Step();
    EXPECT_EQ(Shown(), "**.");
    street.Wait(0.3f);
    EXPECT_EQ(Shown(), "...");
}

TEST_F(HitSparkTest, BeginsAnewWithTheOldestWhenAllAreShown) {
    for (int spark : {1, 2, 3, 4}) Stage().ShowSpark({float(spark), 50}, /*sortingOrder=*/-spark);
    street.Step(2);
    EXPECT_EQ(Shown(), "***");
    EXPECT_EQ(ring.list_sparks[0]->Position().x, 4);
    EXPECT_EQ(ring.list_sparks[0]->sprRen_sprite->order, -4) << "it stands where the new blow is";
    street.Wait(0.15f);
    Stage().ShowSpark({5, 50}, 0);
    street.Wait(0.1f);
    EXPECT_EQ(Shown(), ".*.") << "the second one is shown anew for its whole time";
}
