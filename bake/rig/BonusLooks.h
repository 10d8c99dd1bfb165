// How fighters look in the bonus stages: the same pictures in other palettes.
#pragma once

#include "bake/draw/Paint.h"
#include "engine/sprite/SheetFile.h"

namespace rig {

// As DrawParts, but the silhouette's line can be told from all other ink until AddBonusLooks has run.
void DrawFigure(cairo_t* cairo, const std::vector<Part>& parts);

// The palettes "neon", in which the silhouette glows, and "paper": drawn with a pen, and shaded in crayon or
// pencil.
void AddBonusLooks(Sheet& sheet, bool isPlayer, bool keepsColor);

}  // namespace rig
