// The second bonus stage: two pages of a child's exercise book, in pencil and crayon.
#pragma once

#include "bake/sheet/PictureSheet.h"

namespace paper_town {

void AddStage(PictureSheet& sheet);

const double BINDING = 1180 * UNIT, EDGE = 2480 * UNIT;  // where each page ends

void DrawTown(cairo_t* c);
void DrawHomework(cairo_t* c);
void AddDoodles(PictureSheet& sheet);     // those that move
void AddStationery(PictureSheet& sheet);  // what isn't drawn but lies on the page

}  // namespace paper_town
