// Electricity, as Volto-9 and his hall show it. Each of his attacks has a colour.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace bosses::volto {
const Color SHOT_TEAL = "#3af5d8", WAVE_YELLOW = "#ffe23a", LASER_RED = "#ff3a6e", SWAP_VIOLET = "#d86bff";
const Color COPPER = "#f08a3c", PORCELAIN = "#fff4e0", IRON = "#4a4470", BRASS = "#ffd23a";

Path Zigzag(Point from, Point to, double swing, Dice& dice);
void Bolts(cairo_t* c, const std::vector<Path>& paths, const Color& color, double width);
// Small bolts around a point, between two distances from it.
void Crackle(cairo_t* c, Point centre, double inner, double outer, int count, const Color& color, Dice& dice);
void Orb(cairo_t* c, Point centre, double radius, const Color& color, Dice& dice);
void SwappedArrows(cairo_t* c, Point centre, double size, double turn);  // chase each other round
}  // namespace bosses::volto
