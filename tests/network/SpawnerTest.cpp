#include "network/Spawner.h"

#include "engine/object/Content.h"
#include "tests/support/Playground.h"

TEST(Spawner, HandsOutItsCopiesInTurn) {
    Playground street;
    Content::AddTemplate("Spark", "{}");
    Content::AddTemplate("Dust", "{}");
    Content::AddTemplate("Caches", R"({"components": {"Spawner": {"caches": [
        {"prefab": "Spark", "cacheSize": 3}, {"prefab": "Dust", "cacheSize": 0}]}}})");
    World::Spawn("Caches");
    std::vector<SceneObject*> sparks;
    for (int i = 0; i < 4; ++i) sparks.push_back(&Spawner::Spawn("Spark", {}));  // before the cache is full
    EXPECT_EQ(sparks[1]->Name(), "Spark1");
    EXPECT_EQ(sparks[3], sparks[2]) << "all are in use";

    Spawner::Despawn(*sparks[0], 1);
    Spawner::Despawn(*sparks[1], 1);
    Spawner::Despawn(*sparks[1]);
    EXPECT_EQ(&Spawner::Spawn("Spark", {1, 2, 3}, 90), sparks[1]);
    EXPECT_EQ(sparks[1]->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(sparks[1]->Rotation(), 90);
    street.Wait(1.1f);
    EXPECT_FALSE(sparks[0]->IsActive());
    EXPECT_TRUE(sparks[1]->IsActive()) << "that was for its last use";

    for (int i = 0; i < 3; ++i) Spawner::Despawn(*sparks[size_t(i)]);
    SceneObject& next = Spawner::Spawn("Spark", {});
    Spawner::Despawn(next);
    EXPECT_NE(&Spawner::Spawn("Spark", {}), &next) << "its trail may still be there";

    const Ref<SceneObject> dust = &Spawner::Spawn("Dust", {});
    Spawner::Despawn(*dust);
    EXPECT_FALSE(dust);
}
