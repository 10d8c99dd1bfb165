/*
 * Places words by their measured width and strokes the letter paths with the pens of Paint. The
 * signs build up from the back: board, frame, glow, then the letters, while Painted and Inked put
 * letters straight on the picture. All of them share the one alphabet from SignLetters.
 */
#include "bake/draw/Signs.h"

#include <algorithm>

// Created at the first call and kept for the rest of the run. The path is relative, so the working
// directory matters.
const Alphabet& SignLetters() {
    static const Alphabet alphabet("content/lettering/alphabet.txt");
    return alphabet;
}

std::vector<Path> CentredLetters(const std::string& text, double centre, double baseLine, const Hand& hand) {
    return SignLetters().Write(text, centre - SignLetters().Advance(text, hand) / 2, baseLine, hand);
}

// A height of 100 gives strokes 13 wide and gaps of 17. The signs below repeat the 0.13 for their
// tubes, so the two should change together.
static Hand SignHand(double height) { return {height, height * 0.13, 0, height * 0.17}; }

double TextWidth(const std::string& text, double height) {
    Hand hand = SignHand(height);
    // Leaves out one spacing, so that the gap after the last letter doesn't push a centred word to
    // the left.
    return SignLetters().Advance(text, hand) - hand.spacing;
}

double NeonSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                const Color& tube, bool lit) {
    double width = TextWidth(text, height), left = centre - width / 2;
    Flat(c, RoundBox(left - 18, y - 13, width + 36, height + 26, 7), "#191036", 3.4);
    LineAround(c, RoundBox(left - 13, y - 8, width + 26, height + 16, 4), 1.6,
               (lit ? tube : Color("#4a3a78")).Alpha(lit ? 0.55 : 1));
    std::vector<Path> strokes = SignLetters().Write(text, left, y + height, SignHand(height));
    if (lit) {
        // The glow goes under the tubes and adds light to the board; drawn later it would wash out
        // the letters.
        Glow(c, centre, y + height / 2, width * 0.8 + 40, height * 2.6, tube.Alpha(0.34));
        Neon(c, strokes, tube, height * 0.13);
    } else {
        Strokes(c, strokes, {{height * 0.13, Mix(tube, "#2a2058", 0.75)}});
    }
    // The board reaches 18 past the text on either side.
    return width + 36;
}

void UprightSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                 const Color& tube, const Color& board) {
    std::vector<std::string> parts = Alphabet::Split(text);
    // Three letters of height 20 take steps of 26 on a board 84 high and 24.8 wide.
    double step = height * 1.3, all = step * double(parts.size()) + height * 0.3, half = height * 0.62;
    // The two brackets run from 14 left of the board to its centre. They are drawn first, so the
    // board hides their inner ends.
    for (double at : {0.12, 0.85}) Flat(c, Box(centre - half - 14, y + all * at, half + 14, 5), "#3a2d63", 2);
    Flat(c, RoundBox(centre - half, y, half * 2, all, 9), board, 3.4);
    Flat(c, RoundBox(centre - half + 4, y + 4, 5, all - 8, 2), Color(1, 1, 1, 0.18));
    LineAround(c, RoundBox(centre - half + 6, y + 6, half * 2 - 12, all - 12, 6), 2, tube.Alpha(0.7));
    Glow(c, centre, y + all / 2, height * 2.2, all * 0.75, tube.Alpha(0.32));
    for (size_t i = 0; i < parts.size(); ++i)
        Neon(c,
             SignLetters().Write(parts[i], centre - TextWidth(parts[i], height) / 2,
                                 y + height * 1.22 + step * double(i), SignHand(height)),
             tube, height * 0.13);
}

void Painted(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& color,
             double slant) {
    Hand hand{height, height * 0.2, slant, height * 0.12};
    double width = SignLetters().Advance(text, hand) - hand.spacing;
    Strokes(c, SignLetters().Write(text, centre - width / 2, y + height, hand), {{hand.weight, color}});
}

void Inked(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& color) {
    const Hand hand{height, height * 0.22, 0.12, height * 0.12};
    const double width = SignLetters().Advance(text, hand) - hand.spacing;
    // The ink is 5 wider than the letter, which leaves 2.5 showing on each side.
    Strokes(c, SignLetters().Write(text, centre - width / 2, y + height, hand),
            {{hand.weight + 5, INK}, {hand.weight, color}});
}
