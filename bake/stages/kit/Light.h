// What light and air do to a picture: glow, haze, and mirror images on wet ground.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

// Turns what is on the canvas into pure light: it brightens what lies behind it and covers next to nothing.
void MakeLight(Canvas& canvas);

// Lays colours, from the top of the area down, over what is painted there and nowhere else: mist between
// layers, or the shade that lets fighters stand out from a wall.
void Haze(cairo_t* c, const Path& area, const std::vector<Color>& colors);

// A cone of light from a lamp down to the floor.
void Beam(cairo_t* c, Point lamp, double lampHalf, double floor, double floorHalf, const Color& light);

// The cone before a vehicle, which fades out on its way. `lamp` and `end` are its upper corners.
void Headlight(cairo_t* c, Point lamp, double lampHeight, Point end, double endHeight, double strength);

// Wedges with gaps as wide between them. The first begins so many of their widths below the right.
void Sunburst(cairo_t* c, Point middle, double radius, int rays, const Color& color, int first = 0);

void FootShadow(cairo_t* c, double half);

// A picture upside down on a wet floor, in bands that ripple. Its origin meets the floor's.
class Reflection {
public:
    // Blurred, it shows the colours of lights and no shapes.
    Reflection(const Canvas& picture, bool blurred);
    // Between two depths below the origin. It is gone at `fadesAt`.
    void Draw(cairo_t* c, double from, double to, double fadesAt, double strength, double ripple,
              Dice& dice) const;

private:
    Canvas image_;
    double width_, scaleX_, scaleY_, originX_, originY_;
};
