// The colours of the docks, and what is found both on the quay and in the bathhouse.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace steam_docks {

const double QUAY_LENGTH = 1856;  // units
const Color FOG = "#6fc4bc", DEEP = "#0c2a38", BRASS = "#e0a83e", COPPER = "#c8703e", VERDIGRIS = "#3fa08c",
            TILE = "#d4ece4", WOOD = "#9a6a44", HEMP = "#c8a870", LAMP = "#ffdf9a", POWDER = "#b8403a";

Path Arch(double x, double foot, double half, double height);
void Tiled(cairo_t* c, const Path& area, const Color& color, double width, double height, Dice& dice);
void WaveFrieze(cairo_t* c, double left, double right, double y, const Color& ground,
                const Color& wave);  // 30 high
void Porthole(cairo_t* c, double x, double y, double radius, const Color& light);
void GlobeLamp(cairo_t* c, double x, double y);
void Lifebuoy(cairo_t* c, double x, double y, double radius);
void PowderKeg(cairo_t* c, double x, double y, double height);
void Duck(cairo_t* c, double x, double y, double size);  // looks right
void Towels(cairo_t* c, double x, double y, int count, Dice& dice);
}  // namespace steam_docks
