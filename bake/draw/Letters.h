// A small alphabet of strokes, so that signs and labels depend on no installed font.
// Capitals, digits and "-!:?.,'&+/" only.
#pragma once

#include <cairo.h>

#include <string_view>
#include <vector>

#include "bake/draw/Color.h"
#include "bake/draw/Path.h"

// The line of text as open paths, y at its top.
std::vector<Path> Letters(std::string_view text, double x, double y, double height, double slant = 0);
double LettersWidth(std::string_view text, double height);

// Chunky arcade lettering: thick ink, then colour. align: 0 from x on, 0.5 centred, 1 up to x.
void Write(cairo_t* cairo, std::string_view text, double x, double y, double height, const Color& color,
           double align = 0, double weight = 0.2);
