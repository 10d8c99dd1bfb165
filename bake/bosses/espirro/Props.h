// What Tigro holds, and what shows the force of what he does. `time` runs from 0 to 1.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::tigro {

std::vector<Part> Bottle(const Bone& teat);
std::vector<Part> Remote(const Bone& grip, bool isLit);

Part Glint(Point at, double time);
Part Slash(double time);
Part SpeedLines(Point behind, double height, int step);
Part Dust(int step);
Part Waves(Point from, double radius, double time, const Color& color);  // to both sides
Part FloorRing(double radius, double time);
Part Sparks(Point around, int step);
Part Steam(const Bone& head, double time);
Part Sweat(const Bone& head, double time);
Part Hearts(Point from, double time);
Part Snores(Point from, double time);

}  // namespace bosses::tigro
