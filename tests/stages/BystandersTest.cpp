// Those who stand about before a fight, and the same as fighters.
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "engine/sprite/Sprite.h"
#include "stage/waves/Wave.h"
#include "start/Game.h"
#include "tests/support/StageRun.h"

// Figures are paired by their index under the two parents, so both have to list them in the same
// order.
TEST(Bystanders, LookAsTheyDoWhenTheyJoinIn) {
    Game::Start();
    size_t seen = 0;
    for (const std::string& stage : StageRun::Stages()) {
        StageRun run(stage, {});
        for (Wave* wave : World::FindAll<Wave>()) {
            SceneObject *standing = wave->Host().Find("Standing"), *joining = wave->Host().Find("Joining");
            if (!standing || !joining) continue;
            joining->SetActive(true);
            // The loop below uses one index for both lists, so with unequal sizes the test has to
            // end here before it reads past the shorter one.
            ASSERT_EQ(standing->Children().size(), joining->Children().size());
            for (size_t i = 0; i < standing->Children().size(); ++i, ++seen) {
                SceneObject &figure = *standing->Children()[i], &fighter = *joining->Children()[i];
                const std::string who = stage + ", " + wave->Host().Name() + ", " + figure.Name();
                const Sprite &waits = *figure.Get<Sprite>(), &fights = *fighter.Find("Body")->Get<Sprite>();
                EXPECT_EQ(waits.collection->Name(), fights.collection->Name()) << who;
                EXPECT_EQ(waits.palette, fights.palette) << who;
                EXPECT_EQ(figure.LocalPosition(), fighter.LocalPosition()) << who;
            }
        }
    }
    // Waves that lack one of the two parents are skipped. If both were renamed everywhere, nothing
    // would be compared and the test would pass without this count.
    EXPECT_GT(seen, 0u);
}
