// Who does what in each picture of the ending, before one of its settings.
#pragma once

#include "bake/screens/ending/Players.h"

struct Tableau {
    std::string name;
    void (*draw)(cairo_t* c, Troupe& cast, double turn);  // the turn goes from 0 to 1, and starts again
};

const std::vector<Tableau>& Tableaux();
