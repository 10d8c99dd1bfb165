// A stage's own thing to break, for a template made from Items/Container.
#pragma once

#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

// The clips NAME_0 to NAME_2, ever more damaged, and NAME_break, in which the last of them flies to pieces.
// It stands on the origin, `half` to each side and `height` up.
void AddBreakable(PictureSheet& sheet, const std::string& name, int half, int height,
                  const std::function<void(cairo_t*, int damage)>& draw);

// Glass before somebody, as `draw` of a breakable: what is behind it looks colder.
void GlassPane(cairo_t* c, const Path& pane, int damage);
