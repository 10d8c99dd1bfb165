// The sky, and the city that stands against it. Each is drawn upward from y 0, between `left` and `right`.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

void Stars(cairo_t* c, double left, double right, double height, int count, Dice& dice);
void Moon(cairo_t* c, double x, double y, double radius, const Color& halo);
void Cloud(cairo_t* c, double width, const Color& body, const Color& crown, Dice& dice);  // from x 0 on

struct SkylineStyle {
    Color tone, mist;   // the mist rises from the streets and parts the layers
    double low, high;   // of the houses
    bool near = false;  // broader houses with billboards, and more of them awake
};
void Skyline(cairo_t* c, double left, double right, const SkylineStyle& style, Dice& dice);
void BigWheel(cairo_t* c, double x, double y, double radius, const Color& tone);  // the fair's, from afar
void GantryTower(cairo_t* c, double x, double height, const Color& tone);         // where the night will end
