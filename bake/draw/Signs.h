// Words inside a picture, in the game's own letters.
#pragma once

#include "bake/draw/Paint.h"
#include "bake/lettering/Alphabet.h"

const Alphabet& SignLetters();
std::vector<Path> CentredLetters(const std::string& text, double centre, double baseLine, const Hand& hand);
double TextWidth(const std::string& text, double height);
// Neon on a dark board, centred; returns the board's width.
double NeonSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                const Color& tube, bool lit = true);
// Letters one below the other on a board that sticks out from the wall.
void UprightSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                 const Color& tube, const Color& board);
void Painted(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& color,
             double slant = 0);
// Leaning, with ink around it.
void Inked(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& color);
