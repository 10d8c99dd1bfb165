// Pavement and wet road, with the houses' light on them.
#pragma once

#include <vector>

#include "bake/draw/Kit.h"

// Pixels: foot of the houses above the screen's edge, pavement's depth, picture of the houses.
const double GROUND_HEIGHT = 294, KERB = 66, HOUSES_HEIGHT = 470;

struct RoadMark {
    std::string kind;  // "crossing", "puddle", "manhole", "drain", "arrow", "patch"
    double x, y;       // pixels from the street's left end and from the foot of the houses down
    double size;
};

// Drawn from the foot of the houses downward; the houses are mirrored in the road.
void DrawGround(cairo_t* c, double width, double depth, const Canvas& houses,
                const std::vector<RoadMark>& marks, Dice& dice);
