// Where the ending takes place: pictures of the whole screen, from its upper left corner.
#pragma once

#include <map>
#include <string>

#include "bake/draw/Paint.h"
#include "bake/sheet/Measures.h"

const double FOOTING = 590;  // where figures stand; the text lies below

using Setting = void (*)(cairo_t* c);
const std::map<std::string, Setting>& Settings();
