// Floors, drawn downward from the foot of the back wall at y 0. Joints lean, as they do when one looks along
// a street, and rows grow towards the viewer.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

// The back wall stands so many pixels above the lower edge of the picture; fighters walk from 30 below it on.
const double FLOOR_DEPTH = 294;
const double LEAN = 0.26;  // what runs into the depth goes so far to the left for each pixel down

struct Paving {
    double width;             // of a slab, tile or plank
    double firstRow, growth;  // each row is `growth` times as deep as the one behind it
    Color joint;
    double stagger = 0.5;       // by this share of a slab each row is shifted against the last
    double variety = 0.06;      // how much lighter or darker some slabs are
    Color chequer{0, 0, 0, 0};  // laid over every second one
};
// Joints and shades, over whatever colour the floor has.
void Pave(cairo_t* c, double left, double right, double top, double bottom, const Paving& paving, Dice& dice);

// A strip that runs into the depth; x is its left edge at y 0.
Path Across(double x, double width, double top, double bottom);
void Grain(cairo_t* c, double left, double right, double top, double bottom, const Color& light,
           const Color& dark, Dice& dice);
Path PuddleShape(double x, double y, double half);
