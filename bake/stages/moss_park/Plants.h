// The park's colours, what grows in it, and what all its places are built of. Each plant stands on x, y.
#pragma once

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace moss_park {

const Color DARK = "#0a1822", MOONLIGHT = "#b8f0c8", MIST = "#5fa08c", BARK = "#4d4650", MOSS = "#4f8a48",
            STONE = "#7c949a", IRON = "#16242e", TIMBER = "#7a6458", NOTICE_GREEN = "#1c4038",
            CHALK = "#c4dcd4", FOXFIRE = "#5af0e0", FIREFLY = "#d8ff5a";

struct Leaves {
    Color shade, body, lit;
};
const Leaves OAK{"#12383a", "#1f5a48", "#3f8a5c"}, YEW{"#103632", "#1e5c40", "#44945a"},
    BEECH{"#2a2444", "#4c3460", "#84548a"}, WILLOW{"#1c4a40", "#3a7c54", "#7cb86c"};

Path Leaf(Point from, double angle, double length, double width);  // radians, 0 to the right
// A bent branch, root or neck that tapers.
std::vector<Path> Bough(Point from, Point through, Point to, double fromRadius, double toRadius);

void Clump(cairo_t* c, double x, double y, double radius, const Leaves& leaves, Dice& dice);
void Crown(cairo_t* c, double x, double y, double halfWidth, double halfHeight, const Leaves& leaves,
           Dice& dice);
void Shrub(cairo_t* c, double x, double y, double half, double height, const Leaves& leaves, Dice& dice);
void Blossoms(cairo_t* c, double x, double y, double halfWidth, double halfHeight, const Color& petal,
              Dice& dice);
void Shorn(cairo_t* c, const std::vector<Path>& shape, const Leaves& leaves, Dice& dice);  // cut to a shape
void Trunk(cairo_t* c, double x, double y, double half, double height, Dice& dice);
void OldTree(cairo_t* c, double x, double y, double height, const Leaves& leaves, Dice& dice);
void Willow(cairo_t* c, double x, double y, double height, Dice& dice);

void Strand(cairo_t* c, Point top, double length, const Leaves& leaves, Dice& dice);  // hangs down
void MossCap(cairo_t* c, double x, double y, double half, Dice& dice);                // lies on an edge
void Frond(cairo_t* c, Point from, Point through, Point to, double width, const Color& color);
void Fern(cairo_t* c, double x, double y, double size, const Color& color);
void Tuft(cairo_t* c, double x, double y, double height, const Color& color, Dice& dice);
void Reeds(cairo_t* c, double x, double y, double half, double height, Dice& dice);
void Toadstool(cairo_t* c, double x, double y, double height, const Color& glow, double lean);

void Brickwork(cairo_t* c, const Path& area, const Color& brick);

}  // namespace moss_park
