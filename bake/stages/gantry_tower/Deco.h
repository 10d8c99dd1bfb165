// The baron's taste: black marble, gold, and his own face.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

const Color GOLD = "#f0bc48", BRASS = "#a8782e", JET = "#1c1a26";

void Marble(cairo_t* c, const Path& area, Dice& dice);
void Veins(cairo_t* c, const Path& area, const Color& color, Dice& dice);
void Grille(cairo_t* c, const Path& window, int bars);  // with its frame
void Gilded(cairo_t* c, const Path& shape, double line = 2.4);

// These stand on y 0.
void Column(cairo_t* c, double x, double height);
void Plinth(cairo_t* c, double left, double right);

struct BaronsColors {
    Color skin, hair, hat, band, coat;

    static BaronsColors Alive() { return {"#f2bfa4", "#e8e4f4", "#352a52", "#d8384e", "#5a2a6e"}; }
    static BaronsColors Golden() { return {"#f8d070", "#fff0b8", "#d8a038", "#a8782e", "#d8a038"}; }
};
// With his shoulders. His hat reaches 2.1 times the radius up, his chest 2.4 down.
void BaronsHead(cairo_t* c, Point middle, double radius, const BaronsColors& colors);
