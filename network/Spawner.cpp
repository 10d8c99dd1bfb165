#include "network/Spawner.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"

DESCRIBE_RECORD(Spawner::ObjectCache, prefab, cacheSize)
DESCRIBE(Spawner, Component, FIELDS(caches, callFunctionOnSpawn), METHODS())

void Spawner::Created() {
    instance = this;
    for (ObjectCache& cache : caches) {
        cache.objects.resize(size_t(std::max(cache.cacheSize, 0)));
        StartRoutine(Fill(cache));
    }
}

Routine Spawner::Fill(ObjectCache& cache) {
    for (size_t i = 0; i < cache.objects.size(); ++i) {
        CopyAt(cache, i);
        co_await EndOfFrame{};
    }
}

SceneObject& Spawner::CopyAt(ObjectCache& cache, size_t index) {
    Ref<SceneObject>& copy = cache.objects[index];
    if (copy) return *copy;
    copy = &World::Spawn(cache.prefab, {}, &Host());
    copy->SetActive(false);
    copy->SetName(copy->Name() + std::to_string(index));
    copy->Send("Initialize");
    return *copy;
}

SceneObject& Spawner::Next(ObjectCache& cache) {
    const size_t size = cache.objects.size();
    SceneObject* object = nullptr;
    for (size_t moves = 0; moves < size; ++moves) {
        object = &CopyAt(cache, cache.cacheIndex);
        if (!object->IsActiveSelf()) break;
        cache.cacheIndex = (cache.cacheIndex + 1) % size;
    }
    if (object->IsActiveSelf()) {
        Log::Warning("Spawn of " + cache.prefab + " exceeds cache size of " + std::to_string(size) +
                     "! Reusing already active object:" + object->Name());
        Despawn(*object);
    }
    cache.cacheIndex = (cache.cacheIndex + 1) % size;
    return *object;
}

SceneObject& Spawner::Spawn(const std::string& prefab, Vector3 position, float rotation) {
    ObjectCache* cache = nullptr;
    if (instance)
        for (ObjectCache& each : instance->caches)
            if (each.prefab == prefab && !each.objects.empty()) cache = &each;
    if (!cache) Log::Warning("Instatiating an object that doesn't exist on cache: " + prefab);
    SceneObject& object = cache ? instance->Next(*cache) : World::Spawn(prefab, position);
    object.SetPosition(position);
    object.SetRotation(rotation);
    if (!cache) return object;
    object.SetActive(true);
    object.Send(instance->callFunctionOnSpawn);
    return object;
}

bool Spawner::IsCached(const SceneObject& object) const {
    return std::ranges::any_of(caches, [&](const ObjectCache& cache) {
        return std::find(cache.objects.begin(), cache.objects.end(), &object) != cache.objects.end();
    });
}

void Spawner::Despawn(SceneObject& object) {
    if (!instance || !instance->IsCached(object)) {
        Log::Warning("Destroying an object that wasn't in the cache: " + object.Name());
        return World::Destroy(object);
    }
    if (auto pending = instance->pendingDespawns_.extract(&object)) instance->StopRoutine(pending.mapped());
    object.SetActive(false);
}

void Spawner::Despawn(SceneObject& object, float delay) {
    if (!instance || !instance->IsCached(object)) return;
    instance->StopRoutine(instance->pendingDespawns_[&object]);
    instance->pendingDespawns_[&object] = instance->StartRoutine(instance->DespawnLater(&object, delay));
}

Routine Spawner::DespawnLater(Ref<SceneObject> object, float delay) {
    co_await WaitSeconds{delay};
    if (object) Despawn(*object);
}
