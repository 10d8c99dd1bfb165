// Port Lumen from afar: one row of towers, standing on y = 0 from x = 0 on.
#pragma once

#include "bake/draw/Paint.h"

struct TowerRow {
    double length, lowest, highest;  // pixels
    Color top, foot;                 // of the walls, which fade into the glow of the streets
    double window = 5;               // its width
    double lit = 0.3;                // the share of windows; none: the signs are dark too
    unsigned seed = 1;               // the same row whatever is lit
};
void DrawTowers(cairo_t* c, const TowerRow& row);
void DrawStars(cairo_t* c, double width, double height, int count);  // from the upper left
