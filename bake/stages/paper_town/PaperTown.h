// The second bonus stage: two pages of a child's exercise book, in pencil and crayon.
#pragma once

#include <filesystem>

#include "bake/stages/kit/StageSheet.h"

void BakePaperTown(const std::filesystem::path& output);

namespace paper_town {

const double BINDING = 1180 * UNIT, EDGE = 2480 * UNIT;  // where each page ends

void DrawTown(cairo_t* c);
void DrawHomework(cairo_t* c);
void AddDoodles(StageSheet& sheet);     // those that move
void AddStationery(StageSheet& sheet);  // what isn't drawn but lies on the page

}  // namespace paper_town
