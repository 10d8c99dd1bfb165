// The houses and open places along the street, each drawn from its left foot at (0, 0), upward.
#pragma once

#include "bake/draw/Kit.h"

namespace neon_mile {

struct FrontStyle {
    double width = 400, height = 380;  // pixels; a place without a house ignores its height
    std::string sign = {}, goods = {};
    Color wall = "#5a3a78", trim = "#d94a6a", tube = AMBER;
    Wall texture = Wall::Bricks;
};

using Front = void(cairo_t* c, const FrontStyle& style, Dice& dice);
Front Shop, Noodles, Bar, Laundry, Cinema, Hotel, Garage, Pharmacy, Barber, Gym, Mural;
Front Alley, Park, Petrol, Site, Metro;
Front Arcade, Junction, Televisions;

}  // namespace neon_mile
