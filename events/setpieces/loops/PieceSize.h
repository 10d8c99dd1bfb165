#pragma once

#include "engine/object/SceneObject.h"

// Of the box that holds the piece's own place and all that it shows, also while it is hidden.
Vector2 PieceSize(SceneObject& piece);
