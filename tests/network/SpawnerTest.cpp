/*
 * Checks two ways of lending out scene objects again: the static Spawner, whose caches come from a
 * template, and NetworkPoolBridge, which keeps an object for an added prefab. Templates are added
 * to Content first, since both look prefabs up by name. Comparing addresses tells a reused copy
 * from a new one, and a Ref that turns false tells a destroyed object from one that is switched
 * off.
 */
#include "network/Spawner.h"

#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "network/NetworkPoolBridge.h"
#include "tests/support/Playground.h"

struct Initialized : Component {
    int times = 0;
    void Initialize() { ++times; }
    DESCRIBED
};
DESCRIBE(Initialized, Component, FIELDS(), METHODS(Initialize))

TEST(Spawner, HandsOutItsCopiesInTurn) {
    Playground street;
    RegisterTypes<Initialized>();
    Content::AddTemplate("Spark", R"({"components": {"Initialized": {}}})");
    Content::AddTemplate("Dust", "{}");
    Content::AddTemplate("Caches", R"({"components": {"Spawner": {"caches": [
        {"prefab": "Spark", "cacheSize": 3}, {"prefab": "Dust", "cacheSize": 0}]}}})");
    World::Spawn("Caches");
    std::vector<SceneObject*> sparks;
    for (int i = 0; i < 4; ++i) sparks.push_back(&Spawner::Spawn("Spark", {}));  // before the cache is full
    EXPECT_EQ(sparks[1]->Name(), "Spark1");
    // The cache holds three, so the fourth request gets sparks[2] again, and that copy is still
    // initialized just once.
    EXPECT_EQ(sparks[3], sparks[2]) << "all are in use";
    EXPECT_EQ(sparks[3]->Get<Initialized>()->times, 1);

    Spawner::Despawn(*sparks[0], 1);
    // The immediate despawn below frees this copy for a new use, and the delayed one must lapse
    // then. Otherwise it would switch the copy off during the wait of 1.1 seconds.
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

    // With a cache size of 0 nothing is kept, so despawning destroys the object.
    const Ref<SceneObject> dust = &Spawner::Spawn("Dust", {});
    Spawner::Despawn(*dust);
    EXPECT_FALSE(dust);
}

TEST(NetworkPoolBridge, LendsItsOneObjectAndMakesWhatItHasNot) {
    const Playground street;
    Content::AddTemplate("Spark", "{}");
    auto& pools = World::Create("pools").Add<NetworkPoolBridge>();
    pools.AddPool("Spark");
    const Ref<SceneObject> spark = pools.Take("Spark", {1, 2});
    EXPECT_EQ(spark->Position(), Vector3(1, 2));
    spark->SetActive(true);
    EXPECT_EQ(pools.Take("Spark", {}), nullptr) << "it is in use";
    pools.GiveBack(*spark);
    EXPECT_FALSE(spark->IsActive());
    EXPECT_EQ(pools.Take("Spark", {}), spark.Get());

    pools.RemovePool("Spark");
    EXPECT_FALSE(spark);
    const Ref<SceneObject> other = pools.Take("Spark", {});
    pools.GiveBack(*other);
    EXPECT_FALSE(other);
}
