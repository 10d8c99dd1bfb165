// Keeps copies of templates ready, and hands them out in turn in place of new ones.
#pragma once

#include <map>

#include "engine/object/Component.h"

class Spawner : public Component {
public:
    struct ObjectCache {
        std::string prefab;
        int cacheSize = 10;  // 0: no cache
        std::vector<Ref<SceneObject>> objects;
        size_t cacheIndex = 0;
    };
    static inline Ref<Spawner> instance;  // the last one

    // Content.
    std::vector<ObjectCache> caches;
    std::string callFunctionOnSpawn = "Spawned";

    // What has no cache is made anew, and destroyed. When all copies are in use, one is taken back.
    static SceneObject& Spawn(const std::string& prefab, Vector3 position, float rotation = 0);
    static void Despawn(SceneObject& object);
    static void Despawn(SceneObject& object, float delay);  // only of a cache

    void Created() override;
    DESCRIBED

private:
    Routine Fill(ObjectCache& cache);
    SceneObject& CopyAt(ObjectCache& cache, size_t index);
    SceneObject& Next(ObjectCache& cache);
    bool IsCached(const SceneObject& object) const;
    Routine DespawnLater(Ref<SceneObject> object, float delay);

    std::map<const SceneObject*, long> pendingDespawns_;
};
DESCRIBED_RECORD(Spawner::ObjectCache)
