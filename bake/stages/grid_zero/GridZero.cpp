// The first bonus stage, inside an arcade machine: glowing lines on black.
#include "bake/stages/grid_zero/GridZero.h"

#include "bake/stages/grid_zero/Letters.h"

namespace grid_zero {

void Wire(cairo_t* c, const Path& shape, const Color& light, double width) {
    // An open path has no inside and gets the glowing line alone. A closed one is filled first,
    // nearly black, and so hides what was drawn behind it.
    if (shape.closed) Ramp(c, shape, {Mix(VOID, light, 0.16), Mix(VOID, light, 0.04)});
    Neon(c, {shape}, light, width);
}

void Glowing(cairo_t* c, const std::string& text, double centre, double y, double height,
             const Color& light) {
    // The stroke grows with the letters: 4.4 wide at a height of 40.
    Neon(c, Letters(text, centre - LettersWidth(text, height) / 2, y, height), light, height * 0.11);
}

void Pixels(cairo_t* c, const std::vector<std::string>& rows, double x, double y, double size,
            const Color& light) {
    // There must be at least one row, and the first row's length sets the centring for all of
    // them.
    const double width = size * double(rows.front().size()), height = size * double(rows.size());
    Glow(c, x, y - height / 2, width * 0.8, height * 0.8, light.Alpha(0.3));
    // Cells are drawn 1 smaller than their pitch, which leaves a dark grid between them.
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t column = 0; column < rows[row].size(); ++column)
            if (rows[row][column] == '#')
                Flat(c,
                     Box(x - width / 2 + double(column) * size, y - height + double(row) * size, size - 1,
                         size - 1),
                     light);
}

void AddStage(PictureSheet& sheet) {
    AddSpace(sheet);
    AddCircuits(sheet);
    AddRide(sheet);
}

}  // namespace grid_zero
