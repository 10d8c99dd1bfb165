// What harbours, plants and fairs are built of: steel, pipes, rope and boxes.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

void Lattice(cairo_t* c, Point from, Point to, double half, int bays, const Color& steel, double line = 1.7);
void Rivets(cairo_t* c, Point from, Point to, double apart, const Color& metal);
// Through its corners, with a flange at each end and a shine along it.
void PipeRun(cairo_t* c, const std::vector<Point>& corners, double thick, const Color& metal);
void Valve(cairo_t* c, double x, double y, double radius, const Color& color, double turn = 0);
void Gauge(cairo_t* c, double x, double y, double radius, double share, const Color& rim);
void Stripes(cairo_t* c, const Path& area, double width, const Color& one, const Color& other);  // slanted
void Corrugated(cairo_t* c, double x, double y, double width, double height, const Color& color,
                double rib = 14);
Point Sagging(Point from, Point to, double t, double sag);  // so far along a line that hangs
void Rope(cairo_t* c, Point from, Point to, double sag, double thick, const Color& color);
void Bunting(cairo_t* c, Point from, Point to, double sag, const std::vector<Color>& colors);
// Lines of text on a board that fits them, around x and from y down.
void Notice(cairo_t* c, const std::vector<std::string>& lines, double x, double y, double height,
            const Color& board, const Color& paint);
// Around the origin, with arrows to the right (1) or the left (-1) and room for what it warns of.
void WarningSign(cairo_t* c, bool isLit, double direction);
// Behind what races to the right: one every `apart`, from `first` down to the road.
void SpeedLines(cairo_t* c, Point first, double apart, double shortest, double longest, double alpha,
                Dice& dice);

// Each stands on x, y. They are scenery: paler in line than those that fighters can break.
void Crate(cairo_t* c, double x, double y, double width, double height, const Color& wood);
void Cask(cairo_t* c, double x, double y, double height, const Color& wood, const Color& hoop);
