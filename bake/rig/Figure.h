// Dresses a skeleton: the ordered list of parts that are painted and that the collider boxes come from.
#pragma once

#include "bake/draw/Paint.h"
#include "bake/rig/Skeleton.h"

namespace rig {

struct Dress {
    const Face* face = nullptr;  // without: a head without a face, good enough to measure
    std::string weapon;          // in the near hand
    Point sway;                  // pixels that the ends of loose cloth and hair trail behind
};

std::vector<Part> Build(const Character& character, const Stance& stance, const Dress& dress = {});

}  // namespace rig
