/*
 * Describes each weapon as a few parts in the coordinates of the grip, with x running along the
 * weapon. WeaponParts picks the builder by name, and the builder sends its points through the
 * bone, so position, angle and size all come from there. The order in a returned list is the order
 * of painting: a later part covers the joint with an earlier one.
 */
#include "bake/draw/Weapons.h"

#include <stdexcept>

static Part Shape(const Bone& bone, const std::vector<Point>& points, const Color& color, double depth = 1) {
    Part part{{Blob(points, bone)}, color};
    part.depth = depth;
    return part;
}

// A stripe across the weapon between two places on its x axis. It runs from -30 to 30, far beyond
// the outlines here, and relies on details being cut to their part.
static Detail Band(const Bone& bone, double from, double to, const Color& color, double line = 1.6) {
    return {Blob({{from, -30, true}, {to, -30, true}, {to, 30, true}, {from, 30, true}}, bone), color, line};
}

static std::vector<Part> Knife(const Bone& b) {
    Part blade = Shape(b, {{9, -5, true}, {30, -6}, {44, 0, true}, {32, 6}, {9, 5, true}}, "#dfeaf5", 0.7);
    // The strip along the lower edge reaches to 7 while the blade ends at 6; the surplus is cut
    // off. Its line of 0 keeps ink out of the blade.
    blade.details = {{Blob({{12, 2, true}, {42, 1, true}, {30, 7, true}, {12, 7, true}}, b), "#9fb4cc", 0}};
    Part handle = Shape(b, {{-13, -4.5}, {8, -4.5}, {8, 4.5}, {-13, 4.5}}, "#8a4a34", 0.7);
    Part guard = Shape(b, {{6, -8}, {11, -8}, {11, 8}, {6, 8}}, "#ffc02e", 0.5);
    // The blade starts at 9 and the handle ends at 8. The guard, from 6 to 11, comes last to hide
    // that gap.
    return {blade, handle, guard};
}

static std::vector<Part> Bat(const Bone& b) {
    Part bat =
        Shape(b, {{-14, -4}, {10, -4}, {42, -8}, {70, -9.5}, {80, 0}, {70, 9.5}, {42, 8}, {10, 4}, {-14, 4}},
              "#e0a05a", 1.2);
    // Only the wrapped grip keeps the default ink line; on rings 4 and 2 wide it would leave
    // hardly any colour.
    bat.details = {Band(b, -10, 12, "#d9472b"), Band(b, 56, 60, "#b8693a", 0), Band(b, 64, 66, "#b8693a", 0)};
    return {bat, Shape(b, {{-17, -6.5}, {-12, -6.5}, {-12, 6.5}, {-17, 6.5}}, "#b8693a", 0.5)};
}

static std::vector<Part> Pipe(const Bone& b) {
    Part pipe = Shape(b, {{-16, -5, true}, {62, -5, true}, {62, 5, true}, {-16, 5, true}}, "#9fb2c8", 0.9);
    pipe.details = {
        {Blob({{-16, -3, true}, {62, -3, true}, {62, -1, true}, {-16, -1, true}}, b), "#e6f0fa", 0},
        Band(b, 18, 24, "#c8693e", 0)};
    // The elbow joint at the end gives it weight and an outline of its own.
    Part joint = Shape(
        b, {{56, -9, true}, {74, -9}, {77, -5}, {77, 12, true}, {63, 12, true}, {63, 9, true}, {56, 9, true}},
        "#7f93b0", 1);
    // The joint starts at 56 and the pipe ends at 62, so the joint must follow to cover the open
    // end.
    return {pipe, joint};
}

// Shared by both bottles, whose necks end at -16. The cap reaches to -14, so it overlaps the glass
// and leaves no gap.
static Part CrownCap(const Bone& b) {
    return Shape(b, {{-20, -4.6, true}, {-14, -4.6, true}, {-14, 4.6, true}, {-20, 4.6, true}}, "#ffc02e",
                 0.5);
}

static std::vector<Part> Bottle(const Bone& b) {
    Part glass = Shape(b,
                       {{-16, -3.6, true},
                        {4, -3.8},
                        {13, -9},
                        {22, -10},
                        {44, -10},
                        {47, -7},
                        {47, 7},
                        {44, 10},
                        {22, 10},
                        {13, 9},
                        {4, 3.8},
                        {-16, 3.6, true}},
                       "#3fae6a", 1.1);
    // Details are painted in this order: the red stripe from 29 to 35 needs the pale label from 24
    // to 40 under it.
    glass.details = {
        Band(b, 24, 40, "#fff0d2"),
        Band(b, 29, 35, "#ff5d73", 0),
        {Blob({{15, -6, true}, {23, -7, true}, {23, -4, true}, {15, -4, true}}, b), "#c9ffd9", 0}};
    return {glass, CrownCap(b)};
}

// Up to x = 22 the outline has the same points as the whole bottle, so the neck sits in the hand
// unchanged when one replaces the other. Beyond that, corner points jump between 28 and 42 to make
// the jagged edge.
static std::vector<Part> BrokenBottle(const Bone& b) {
    Part glass = Shape(b,
                       {{-16, -3.6, true},
                        {4, -3.8},
                        {13, -9},
                        {22, -10, true},
                        {36, -9, true},
                        {28, -4, true},
                        {42, 0, true},
                        {29, 3, true},
                        {37, 9, true},
                        {22, 10, true},
                        {13, 9},
                        {4, 3.8},
                        {-16, 3.6, true}},
                       "#3fae6a", 1);
    glass.details = {
        {Blob({{15, -6, true}, {27, -7, true}, {24, -4, true}, {15, -4, true}}, b), "#c9ffd9", 0}};
    return {glass, CrownCap(b)};
}

std::vector<Part> WeaponParts(const std::string& name, const Bone& grip) {
    if (name == "knife") return Knife(grip);
    if (name == "bat") return Bat(grip);
    if (name == "pipe") return Pipe(grip);
    if (name == "bottle") return Bottle(grip);
    if (name == "broken_bottle") return BrokenBottle(grip);
    // An unknown name stops here rather than giving an empty list, which would draw as nothing and
    // go unnoticed.
    throw std::invalid_argument("unknown weapon \"" + name + "\"");
}
