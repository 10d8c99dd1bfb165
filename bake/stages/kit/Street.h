// What hangs on the houses of a street, and stands before them.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

void Lantern(cairo_t* c, double x, double y, double radius, const Color& color);
void Bulbs(cairo_t* c, Point from, Point to, double sag, int count, const std::vector<Color>& colors);
void WallLamp(cairo_t* c, double x, double y, const Color& light);
void Cooler(cairo_t* c, double x, double y);  // the outside part of an air conditioner
void Pipe(cairo_t* c, double x, double top, double bottom);
void Posters(cairo_t* c, double x, double y, int count, Dice& dice);
void FlowerBox(cairo_t* c, double x, double y, double width, Dice& dice);
void PotPlant(cairo_t* c, double x, double y, double size, const Color& leaf);
void Tree(cairo_t* c, double x, double y, double height, const Color& leaf, Dice& dice);
void Person(cairo_t* c, double x, double y, double height, const Color& color, int pose);  // behind glass
