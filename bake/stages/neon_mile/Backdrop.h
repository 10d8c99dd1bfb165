// What lies behind the houses: the sky and the city's outline, each drawn from its lower left corner.
#pragma once

#include "bake/draw/Kit.h"

void DrawSky(cairo_t* c, double width, double height, Dice& dice);
void DrawCloud(cairo_t* c, double width, Dice& dice);
// Nearer outlines are darker, lower and more awake.
void DrawSkyline(cairo_t* c, double width, bool near, Dice& dice);
