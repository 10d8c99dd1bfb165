// Where the ending takes place: pictures of the whole screen, from its upper left corner.
#pragma once

#include <map>
#include <string>

#include "bake/draw/Kit.h"

const int PICTURE_WIDTH = 1280, PICTURE_HEIGHT = 720;
const double FOOTING = 590;  // where figures stand; the text lies below

using Setting = void (*)(cairo_t* c);
const std::map<std::string, Setting>& Settings();
