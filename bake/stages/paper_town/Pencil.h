// A hand that can't draw a straight line, and doesn't stay within those that it has drawn.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace paper_town {

const Color PAPER = "#f8f2e0", GRAPHITE = "#58546a", TEACHER = "#e0303c", CRAYON_RED = "#f0605a",
            CRAYON_YELLOW = "#ffcc2e", CRAYON_GREEN = "#58bc58", CRAYON_BLUE = "#4a9ce8",
            CRAYON_BROWN = "#b8804c", CRAYON_VIOLET = "#b078dc", CRAYON_ORANGE = "#ff9a3c";

class Pencil {
public:
    Pencil(cairo_t* cairo, unsigned seed, const Color& lead = GRAPHITE)
        : dice(seed), c_(cairo), lead_(lead) {}

    void Line(const Path& path, double width = 3);
    void Line(const std::vector<Point>& points, double width = 3) { Line(Polyline(points), width); }
    void Scribble(const Path& area, const Color& crayon, double gap = 7);
    // Hides what was drawn there before. Without a crayon it stays white.
    void Shape(const Path& outline, const Color& crayon = {0, 0, 0, 0});
    void Write(const std::string& text, double centre, double top, double height);
    void Arrow(Point from, Point through, Point to);

    void Face(double x, double y, double size, bool smiles = true);
    void StickFigure(double x, double foot, double height, const Color& clothes, double wave = 0);

    Dice dice;

private:
    std::vector<Point> Shaken(const Path& path, double by);

    cairo_t* c_;
    Color lead_;
};

// Lets the paper's tooth show through all that is on the canvas.
void Roughen(Canvas& canvas);

}  // namespace paper_town
