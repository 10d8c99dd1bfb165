// Everything that stands in the scene now: making, finding, destroying.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/object/Component.h"

class World {
public:
    static SceneObject& Create(const std::string& name, SceneObject* parent = nullptr);
    // An object as its template describes it; throws a ContentError.
    static SceneObject& Spawn(const std::string& templateName, Vector3 position = {},
                              SceneObject* parent = nullptr);
    // Another one as content describes it, under the same parent and at the same place. None of an object
    // that code has made.
    static SceneObject* Copy(const SceneObject& original);

    // References read as empty at once; the object leaves at the frame's end.
    static void Destroy(SceneObject& object);
    static void Destroy(Component& component);
    static void KeepAcrossScenes(SceneObject& object);

    static SceneObject* Find(std::string_view path);  // "Street/Lamp", also when switched off
    static std::vector<SceneObject*> FindAllByTag(std::string_view tag);
    template<class T>
    static std::vector<T*> FindAll(bool alsoInactive = false) {
        std::vector<T*> found;
        for (Component* component : Components())
            if (T* match = Matching<T>(*component, alsoInactive)) found.push_back(match);
        return found;
    }
    template<class T>
    static T* FindFirst(bool alsoInactive = false) {
        for (Component* component : Components())
            if (T* match = Matching<T>(*component, alsoInactive)) return match;
        return nullptr;
    }
    static const std::vector<Component*>& Components();

    // The loop's, in this order.
    static void PhysicsStep();
    static void Frame();
    static void AfterFrame();
    static void BuryDestroyed();
    static void AppPaused(bool paused);
    static void AppQuits();

    static void AddScene(const std::string& name);
    static void Clear(bool alsoKept);  // "kept" across scenes
    static bool IsEnding();            // what was kept goes as well

private:
    friend class SceneObject;
    friend class Component;

    template<class T>
    static T* Matching(Component& component, bool alsoInactive) {
        if (component.IsDestroyed() || !(alsoInactive || component.Host().IsActive())) return nullptr;
        return dynamic_cast<T*>(&component);
    }
    template<auto callback, class... Args>
    static void ForEachRunning(Args... args);
    static SceneObject& Root();
    static void Attach(std::unique_ptr<SceneObject> object, SceneObject* parent);
    static void Build(const std::string& file, const std::vector<const nlohmann::json*>& descriptions,
                      SceneObject* parent, const Vector3* position);
    static void Register(SceneObject& tree);
    static void Register(Component& component);
    static void Forget(SceneObject& tree);
    static void Forget(Component& component);
    static void CutTree(SceneObject& tree);
};
