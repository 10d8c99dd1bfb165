// The machine's own alphabet, of straight strokes. Capitals, digits and "-!:?.,'&+/" only.
#pragma once

#include <string_view>

#include "bake/draw/Path.h"

namespace grid_zero {

// The line of text as open paths, y at its top.
std::vector<Path> Letters(std::string_view text, double x, double y, double height);
double LettersWidth(std::string_view text, double height);

}  // namespace grid_zero
