// The fair's colours, and what is found all over it.
#pragma once

#include <cmath>

#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Light.h"

namespace tiger_fair {

const Color PLUM = "#2a0f2c", WINE = "#6e1c38", SCARLET = "#cc3440", GOLD = "#f0b040", IVORY = "#f4dfbc",
            BULB = "#ffd27a", FUR = "#f08a2c", PETROL = "#22707c", NAVY = "#283068", TIMBER = "#8a5240";

Path Mirrored(std::vector<Point> rightHalf);  // a Blob; the half runs from the top down, both ends on x 0
void Line(cairo_t* c, Point from, Point to, double thick, const Color& color);  // with ink around it

void Bulb(cairo_t* c, double x, double y, const Color& light = BULB);
void BulbRow(cairo_t* c, Point from, Point to, double apart);
// A name on a board that is framed in bulbs; x, y is its middle.
void Marquee(cairo_t* c, const std::string& text, double x, double y, double height, const Color& board);

void StripedCloth(cairo_t* c, const Path& area, double stripe, const Color& one, const Color& other);
// The pointed roof of a tent with its scalloped hem; y is at the eaves.
void Canopy(cairo_t* c, double x, double y, double half, double height, const Color& one, const Color& other);
void CandyPole(cairo_t* c, double x, double top, double bottom, double half = 7);
void Railing(cairo_t* c, double left, double right, double height, const Color& iron);
void Rayed(cairo_t* c, const Path& area, Point centre, const Color& one, const Color& other);

// With `gape`, in radii, his jaw drops and light comes out of his throat.
void TigerFace(cairo_t* c, double x, double y, double radius, double gape = 0, const Color& fur = FUR);
void Teddy(cairo_t* c, double x, double y, double size, const Color& fur);  // sits on x, y

}  // namespace tiger_fair
