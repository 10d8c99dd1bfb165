/*
 * Paints the marks that several supers have in common: a word in a burst, an eye with its brow,
 * and parts with a thick outline. They draw straight into the caller's context, so its matrix and
 * clip apply. The word is measured before its burst is built, so the burst grows with the letters.
 */
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/supers/Cartoon.h"

void DrawWord(cairo_t* c, const std::string& word, double height, const Color& burst, const Color& letters) {
    const Hand hand{height, height * 0.22, 0.16, height * 0.12};
    const double width = SignLetters().Advance(word, hand);
    std::vector<Point> spikes;
    const int count = 15;
    // The seed hangs on the length alone, so a word keeps its burst, and words of equal length get
    // the same throws.
    Dice dice(unsigned(word.size()) + 2);
    for (int i = 0; i < count * 2; ++i) {
        // Thirty points make one turn, with notches at 0.86 and spikes between 1.12 and 1.32.
        const double a = PI * i / count + 0.1, reach = i % 2 ? dice.Between(1.12, 1.32) : 0.86;
        spikes.push_back(
            {std::cos(a) * reach * (width * 0.5 + height * 0.3), std::sin(a) * reach * height * 1.15, true});
    }
    Flat(c, Blob(spikes), burst, 12);
    Flat(c, Blob(spikes), burst);
    {
        Saved saved(c);
        cairo_scale(c, 0.86, 0.84);
        Flat(c, Blob(spikes), Mix(burst, "#ffffff", 0.45));
    }
    const std::vector<Path> strokes = SignLetters().Write(word, -width / 2, height / 2, hand);
    Strokes(c, strokes, {{height * 0.22 + 20, INK}, {height * 0.22, letters}});
}

void DrawEye(cairo_t* c, double x, double y, double size, double temper) {
    Flat(c, Oval(x, y, size * 0.8, size), "#ffffff", size * 0.16 + 3);
    Flat(c, Oval(x + size * 0.25, y + size * 0.12, size * 0.42, size * 0.56), INK);
    Flat(c, Oval(x + size * 0.36, y - size * 0.14, size * 0.16), "#ffffff");
    Strokes(c,
            {Polyline({{x - size * 0.95, y - size * (1.2 + 0.35 * temper)},
                       {x + size * 0.95, y - size * (1.2 - 0.35 * temper)}})},
            {{size * 0.36 + 3, INK}});
}

// All the thick outlines go down before the first part is painted. So they last only round the
// whole shape, and not where one part overlaps another.
void DrawBig(cairo_t* c, const std::vector<Part>& parts) {
    for (const Part& part : parts) Strokes(c, part.paths, {{14, INK}});
    DrawParts(c, parts);
}
