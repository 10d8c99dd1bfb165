// Eyes, brows, nose and mouth, drawn in head units (head radius = 1).
#pragma once

#include <cairo.h>

#include "bake/rig/Character.h"
#include "bake/rig/Moves.h"

namespace rig {

void DrawFace(cairo_t* cairo, const Character& character, const Face& face, const Bone& head);

}  // namespace rig
