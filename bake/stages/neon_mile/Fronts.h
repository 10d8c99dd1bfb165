// The houses and open places along a street, each drawn from its left foot at (0, 0), upward.
#pragma once

#include <map>
#include <string>

#include "bake/draw/Kit.h"

struct FrontStyle {
    double width = 400, height = 380;  // pixels; a place without a house ignores its height
    std::string sign, goods;
    Color wall = "#5a3a78", trim = "#d94a6a", tube = AMBER;
    Wall texture = Wall::Bricks;
};

using DrawFront = void (*)(cairo_t* c, const FrontStyle& style, Dice& dice);
const std::map<std::string, DrawFront>& Fronts();  // houses and places together
extern const std::map<std::string, DrawFront> HOUSES, PLACES;
