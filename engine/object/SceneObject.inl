#pragma once

#include "engine/object/Component.h"

template<class T>
T* SceneObject::Get() const {
    for (const auto& component : components_)
        if (T* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template<class T>
T* SceneObject::GetBelow() const {
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_)
        if (T* found = child->GetBelow<T>()) return found;
    return nullptr;
}

template<class T>
T* SceneObject::GetAbove() const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template<class T>
std::vector<T*> SceneObject::GetAllBelow() const {
    std::vector<T*> found;
    Collect(found);
    return found;
}

template<class T>
void SceneObject::Collect(std::vector<T*>& found) const {
    for (const auto& component : components_)
        if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    for (const auto& child : children_) child->Collect(found);
}
