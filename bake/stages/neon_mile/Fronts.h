// The houses and open places along the street, each drawn from its left foot at (0, 0), upward.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"
#include "bake/stages/kit/House.h"

namespace neon_mile {

struct FrontStyle {
    double width = 400, height = 380;  // pixels; a place without a house ignores its height
    std::string sign = {}, goods = {};
    Color wall = "#5a3a78", trim = "#d94a6a", tube = AMBER;
    Wall texture = Wall::Bricks;
};

const double FLOOR = 262;  // where the upper storey starts
// As many rows of windows as fit between the shop and the roof.
void Upstairs(cairo_t* c, const FrontStyle& style, Dice& dice, double from = FLOOR);
void Shelf(cairo_t* c, double x, double y, double width);

using Front = void(cairo_t* c, const FrontStyle& style, Dice& dice);
Front Shop, Laundry, Garage, Pharmacy, Barber, Televisions;
Front Noodles, Bar, Cinema, Hotel, Gym, Mural;
Front Alley, Park, Petrol, Site, Metro, Junction;
Front Arcade;

}  // namespace neon_mile
