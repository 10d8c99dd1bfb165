// The same picture as different hands would have made it.
#pragma once

#include "bake/draw/Canvas.h"

// Each paints the picture anew, over the whole of `c`.
void InPencil(cairo_t* c, const Canvas& picture);  // on squared paper
void InCrayon(cairo_t* c, const Canvas& picture);
void InSepia(cairo_t* c, const Canvas& picture);
void InStitches(cairo_t* c, const Canvas& picture);
void InLamps(cairo_t* c, const Canvas& picture);
void InTiles(cairo_t* c, const Canvas& picture);
void InHalftone(cairo_t* c, const Canvas& picture);
