// What every hall of the plant is built and fitted with.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace power_plant {

const Color PALE = "#dfeaf6", STEEL = "#8fa4c0", DEEP = "#26345a", YELLOW = "#ffd23a", BLACK = "#2a2440",
            VOLT = "#5ae8ff", COPPER = "#d8804a", ALARM = "#d8403c", ENAMEL = "#3f9a9a";

// Riveted plates from the floor to the ceiling, above a painted plinth.
void Panelling(cairo_t* c, double left, double right, const Color& plates, const Color& plinth, Dice& dice);
void Girder(cairo_t* c, double x);  // upright, between two halls
void Tube(cairo_t* c, double x, double y);
void Loudspeaker(cairo_t* c, double x, double y);
Path Bolt(double x, double y, double size);  // the sign for current, so high from its middle
void Insulator(cairo_t* c, double x, double foot, int ribs, const Color& glaze);
void VoltoFace(cairo_t* c, double x, double y, double size, const Color& metal, const Color& eye);
// A spark's jagged way.
Path Arc(Point from, Point to, double wildness, Dice& dice);

}  // namespace power_plant
