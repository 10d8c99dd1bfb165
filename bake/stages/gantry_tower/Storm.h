// The weather around the tower, from the bridge up to the roof.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

// A wall of cloud whose billowing edge lies about y. It stands on what is below, or hangs from above.
void CloudBank(cairo_t* c, double left, double right, double y, double billow, const Color& body,
               const Color& edge, Dice& dice, bool hangs = false);
void AddThunderbolts(PictureSheet& sheet);  // the clips Raio1 to Raio3, anchored where they strike
