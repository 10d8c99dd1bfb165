// What a test knows must be there. Where it isn't, the test ends and says so.
#pragma once

#include <stdexcept>

#include "engine/object/Scenes.h"
#include "engine/object/World.h"

inline SceneObject& The(const std::string& path) {
    if (SceneObject* found = World::Find(path)) return *found;
    throw std::runtime_error("there is no \"" + path + "\" in the scene \"" + Scenes::Current() + "\"");
}

template<class T>
T& The(const std::string& path) {
    if (T* found = The(path).Get<T>()) return *found;
    throw std::runtime_error("\"" + path + "\" has no " + std::string(T::Type().name));
}
