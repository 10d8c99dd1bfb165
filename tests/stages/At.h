// An object of the stage that is played. Whoever has renamed it reads which one is missed.
#pragma once

#include <stdexcept>

#include "engine/object/World.h"

inline SceneObject& At(const std::string& path) {
    SceneObject* found = World::Find(path);
    return found ? *found : throw std::runtime_error("the stage has no \"" + path + "\"");
}
