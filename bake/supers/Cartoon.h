// What the pictures of all supers share.
#pragma once

#include "bake/draw/Paint.h"

// Parts with the heavier silhouette that large things need.
void DrawBig(cairo_t* c, const std::vector<Part>& parts);

// An eye that looks to the right, with a brow: 1 for anger, -1 for worry.
void DrawEye(cairo_t* c, double x, double y, double size, double temper = 1);

// A word that jumps out of a burst, as in a comic.
void DrawWord(cairo_t* c, const std::string& word, double height, const Color& burst, const Color& letters);
