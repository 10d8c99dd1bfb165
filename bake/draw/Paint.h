// How shapes become pictures: flat fills, strokes, light, and the two-tone parts that figures are made of.
#pragma once

#include <cairo.h>

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "bake/draw/Canvas.h"
#include "bake/draw/Color.h"
#include "bake/draw/Path.h"

const double OUTER = 3.4, INNER = 1.9;  // silhouette line and the thinner lines inside it, pixels
const Point LIGHT{0.55, -0.84};         // direction toward the light, up and ahead of the face
const double FAR_DIM = 0.80;            // far limbs are darkened by this factor

void Trace(cairo_t* cairo, const std::vector<Path>& paths, double dx = 0, double dy = 0);
void Trace(cairo_t* cairo, const Path& path);
void SetColor(cairo_t* cairo, const Color& color);

using Painting = std::function<void()>;
void Clipped(cairo_t* cairo, const Path& area, const Painting& inside);

// Plain fill with an optional ink line around it.
void Flat(cairo_t* cairo, const Path& path, const Color& color, double line = 0);
void LineAround(cairo_t* cairo, const Path& path, double width, const Color& color = INK);

// Strokes the same paths with each pen, from the widest to the narrowest.
struct Pen {
    double width;
    Color color;
};
void Strokes(cairo_t* cairo, const std::vector<Path>& paths, const std::vector<Pen>& pens);

// A lit tube: wide faint strokes for the glow, the colour, a nearly white core.
void Neon(cairo_t* cairo, const std::vector<Path>& paths, const Color& color, double width);

// Additive pool of light, strongest in the middle; alpha is its strength.
void Glow(cairo_t* cairo, double x, double y, double radiusX, double radiusY, const Color& color);

// Rectangle with a vertical gradient through the colours.
void Ramp(cairo_t* cairo, const Path& area, const std::vector<Color>& colors);

// Something painted on a part and clipped to its outline.
struct Detail {
    Path path;
    Color color;
    double line = 1.6;  // 0: no line around it
};

// One painted shape: a union of paths in one colour, with details clipped to it.
struct Part {
    std::vector<Path> paths;
    Color color;
    std::vector<Detail> details = {};
    double dim = 1;        // below 1 for what lies on the far side
    double line = INNER;   // 0: none
    double depth = 1;      // how far the shadow side reaches in: 0 is flat, 2 a thick round body
    std::string box = {};  // collider that its extent belongs to
    bool solid = true;     // stands on the ground; hair and hats don't
    bool outline = true;   // takes part in the thick silhouette line
    std::function<void(cairo_t*)> paint = {};  // draws in place of the two tones: faces
};

Extent ExtentOfAll(const std::vector<Part>& parts);

void DrawPart(cairo_t* cairo, const Part& part);
// The thick silhouette of all parts first, then each part with its thinner line and two tones.
void DrawParts(cairo_t* cairo, const std::vector<Part>& parts);
