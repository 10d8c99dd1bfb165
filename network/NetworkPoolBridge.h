// Keeps a fighter ready for each player who may come in during a fight, so that nothing has to be read then.
// While it is switched on, shared objects come from here and go back here.
#pragma once

#include <map>

#include "engine/object/Component.h"
#include "engine/service/Rooms.h"

class NetworkPoolBridge : public Component, public Rooms::Pool {
public:
    static Ref<NetworkPoolBridge> Instance;  // the first one; it stays when the scene changes

    static void EnablePool(bool enable);  // makes the bridge when there is none
    static void PrefabCacheClear() { Rooms::SetPool(nullptr); }

    // A pool has one object, and ends with the scene.
    bool HasPool(const std::string& templateName) const { return Find(templateName); }
    void AddPool(const std::string& templateName);
    void RemovePool(const std::string& templateName);
    void ReturnAll();

    // None while the one is in use. What has no pool is made anew each time.
    SceneObject* Take(const std::string& templateName, Vector3 position) override;
    void GiveBack(SceneObject& object) override;

    void Created() override;
    void Destroyed() override;
    DESCRIBED

private:
    SceneObject* Find(const std::string& templateName) const;

    std::map<std::string, Ref<SceneObject>> pools_;
};
