/*
 * Supplies and takes back the objects that Rooms creates and destroys, from a map that holds one
 * sleeping object under each template name. EnablePool makes the bridge and registers it with
 * Rooms, while AddPool fills the map ahead of time. Take hands out the kept object or a new one;
 * GiveBack puts the former to sleep and destroys the latter. An object's own active switch marks
 * it as in use.
 */
#include "network/NetworkPoolBridge.h"

#include "engine/log/Log.h"
#include "engine/object/World.h"

Ref<NetworkPoolBridge> NetworkPoolBridge::Instance;

DESCRIBE(NetworkPoolBridge, Component, FIELDS(), METHODS())

void NetworkPoolBridge::EnablePool(bool enable) {
    if (enable && !Instance) World::Create("NetworkPoolBridge").Add<NetworkPoolBridge>();
    Rooms::SetPool(enable ? Instance.Get() : nullptr);
}

void NetworkPoolBridge::Created() {
    if (Instance) return;
    Instance = this;
    World::KeepAcrossScenes(Host());
}

void NetworkPoolBridge::Destroyed() {
    if (Instance) return;  // this was a second one
    PrefabCacheClear();
    for (auto& [name, object] : pools_)
        if (object) World::Destroy(*object);
}

SceneObject* NetworkPoolBridge::Find(const std::string& templateName) const {
    auto pool = pools_.find(templateName);
    return pool == pools_.end() ? nullptr : pool->second.Get();
}

// Made below an object that is switched off, so that nothing of it wakes up yet.
static SceneObject& MakeAsleep(const std::string& templateName, Vector3 position) {
    SceneObject& cover = World::Create("Cover");
    cover.SetActive(false);
    SceneObject& object = World::Spawn(templateName, position, &cover);
    // Its own switch must be off before it leaves the cover; in the other order it would wake up
    // at SetParent.
    object.SetActive(false);
    object.SetParent(nullptr);
    World::Destroy(cover);
    return object;
}

void NetworkPoolBridge::AddPool(const std::string& templateName) {
    // An entry whose object has died with its scene counts as no pool, so it is filled again here.
    if (!HasPool(templateName)) pools_[templateName] = &MakeAsleep(templateName, {});
}

void NetworkPoolBridge::RemovePool(const std::string& templateName) {
    if (SceneObject* object = Find(templateName)) World::Destroy(*object);
    pools_.erase(templateName);
}

void NetworkPoolBridge::ReturnAll() {
    for (auto& [name, object] : pools_)
        if (object) object->SetActive(false);
}

SceneObject* NetworkPoolBridge::Take(const std::string& templateName, Vector3 position) {
    Log::Info("Instantiate Prefab: " + templateName + " @ " + Log::Number(position.x) + ", " +
              Log::Number(position.y));
    SceneObject* pooled = Find(templateName);
    if (!pooled) return &MakeAsleep(templateName, position);
    // The object is handed out still asleep: until the receiver switches it on, a second Take
    // returns the same one.
    if (pooled->IsActiveSelf()) return nullptr;
    pooled->SetPosition(position);
    return pooled;
}

void NetworkPoolBridge::GiveBack(SceneObject& object) {
    Log::Info("Destroy GO: " + object.Name());
    if (Find(object.TemplateName()) == &object)
        object.SetActive(false);
    else
        World::Destroy(object);
}
