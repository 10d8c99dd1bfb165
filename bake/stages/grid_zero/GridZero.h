#pragma once

#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

namespace grid_zero {

void AddStage(PictureSheet& sheet);

const Color VOID = "#04040c", CYAN = "#20d8ff", MAGENTA = "#ff3ad0", GREEN = "#3af07a", YELLOW = "#ffe03a",
            BLUE = "#4a5cff", ORANGE = "#ff8a2a";

// All things here are black, with an edge that glows.
void Wire(cairo_t* c, const Path& shape, const Color& light, double width = 3);
void Glowing(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& light);
// Rows of '#' and '.', standing on x, y.
void Pixels(cairo_t* c, const std::vector<std::string>& rows, double x, double y, double size,
            const Color& light);

void AddSpace(PictureSheet& sheet);
void AddCircuits(PictureSheet& sheet);
void AddRide(PictureSheet& sheet);
}  // namespace grid_zero
