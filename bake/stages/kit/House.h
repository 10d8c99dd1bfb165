// Walls, windows, doors and awnings. Street level is y = 0.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

enum class Wall { Plaster, Bricks, Tiles, Boards, Blocks };
// A house's body from the ground up: shaded upward, with an ink line, a plinth and a cornice.
void House(cairo_t* c, double x, double width, double height, const Color& color, Wall wall, Dice& dice);
void Texture(cairo_t* c, double x, double y, double width, double height, const Color& color, Wall wall,
             Dice& dice);
void Bricked(cairo_t* c, double x, double y, double width, double height, const Color& color,
             double rowHeight);
void Planks(cairo_t* c, double x, double y, double width, double height, const Color& color, double plank);

void Pane(cairo_t* c, double x, double y, double width, double height, bool lit, const Color& frame,
          Dice& dice);
void PaneRow(cairo_t* c, double x, double y, double width, int count, double paneWidth, double paneHeight,
             const Color& frame, Dice& dice);
// A shop window: light, whatever stands inside, then frame, bars and a glare over it.
void ShopWindow(cairo_t* c, double x, double y, double width, double height, const Color& light,
                const Color& frame, int bars, const Painting& inside);
void Door(cairo_t* c, double x, double width, double height, const Color& color, const Color& light);

enum class Hem { Scallops, Straight, Round };
void Awning(cairo_t* c, double x, double y, double width, double depth, const Color& one, const Color& other,
            Hem hem);
