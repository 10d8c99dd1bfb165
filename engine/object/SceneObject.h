// A thing in the scene: a name, a place, components, and objects below it that move with it.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/object/Object.h"

class SceneObject final : public Object {
public:
    explicit SceneObject(std::string name) : name_(std::move(name)) {}
    ~SceneObject() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    // Which cameras see it and which trigger boxes it can touch.
    const std::string& Layer() const { return layer_; }
    void SetLayer(const std::string& layer, bool alsoBelow = false);
    const std::string& TemplateName() const { return templateName_; }

    // The tree.
    SceneObject* Parent() const { return parent_; }
    void SetParent(SceneObject* parent, bool keepPosition = true);
    const std::vector<std::unique_ptr<SceneObject>>& Children() const { return children_; }
    SceneObject* Find(std::string_view path);  // "Body/Hand": below this one, also when switched off

    // Active only counts while every object above is active too.
    bool IsActive() const { return activeInTree_; }
    bool IsActiveSelf() const { return active_; }
    void SetActive(bool active);

    // Components. Lookups also find base types and interfaces.
    template<class T>
    T* Get() const;
    template<class T>
    T* GetBelow() const;  // here or in the tree below, the nearest first
    template<class T>
    T* GetAbove() const;  // here or up the tree
    template<class T>
    std::vector<T*> GetAllBelow() const;
    template<class T>
    T& Add() {
        return static_cast<T&>(Add(std::make_unique<T>()));
    }
    Component& Add(std::unique_ptr<Component> component);
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

    // Calls the method on every component that has it; false when none has.
    bool Send(std::string_view method, const Values& arguments = {});
    void Broadcast(std::string_view method, const Values& arguments = {});  // here and below

    // Place in the scene, and relative to the parent. `Turned` mirrors the object and all below it: half a
    // turn about the upright axis.
    Vector3 Position() const;
    void SetPosition(Vector3 position);
    Vector3 LocalPosition() const { return position_; }
    void SetLocalPosition(Vector3 position);
    Vector2 LocalScale() const { return scale_; }
    void SetLocalScale(Vector2 scale);
    Vector2 Scale() const;                        // as drawn
    float Rotation() const { return rotation_; }  // degrees, counter-clockwise
    void SetRotation(float degrees);
    bool IsTurned() const { return turned_; }
    void SetTurned(bool turned);
    const Affine& Place() const;

private:
    friend class World;
    void PlaceChanged();
    void UpdateActive() {
        SceneObject* self = this;
        UpdateActive({&self, 1});
    }
    static void UpdateActive(std::span<SceneObject* const> objects);
    void MarkActive(std::vector<Component*>& changed);
    std::unique_ptr<SceneObject> Detach();
    template<class T>
    void Collect(std::vector<T*>& found) const;

    std::string name_, tag_, layer_ = "Default", templateName_;
    const nlohmann::json* description_ = nullptr;  // none when code has made it
    SceneObject* parent_ = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool active_ = true, activeInTree_ = false;
    bool inWorld_ = false;  // set on roots only; a tree that is being built is in no world yet
    bool persistent_ = false;

    Vector3 position_;
    Vector2 scale_{1, 1};
    float rotation_ = 0;
    bool turned_ = false;
    mutable Affine place_;
    mutable float depth_ = 0;
    mutable bool placeKnown_ = false;
};

#include "engine/object/SceneObject.inl"
