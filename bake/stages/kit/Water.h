// Harbours, ponds and baths.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

// Colours from the far shore to the near one, with glints that grow towards the viewer.
void Water(cairo_t* c, const Path& area, const std::vector<Color>& colors, const Color& glint, Dice& dice);
// The broken streak that a light throws on water, from y down.
void Shimmer(cairo_t* c, double x, double y, double half, double length, const Color& light, Dice& dice);
// For a loop that lies on still water: glints that come and go around the origin.
void Glints(cairo_t* c, double half, double depth, const Color& glint, double time);
