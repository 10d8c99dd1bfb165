// Foam, bubbles, waves and steam. `time` runs from 0 to 1.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::suds {

const Color FOAM = "#f6f2ff", LAVENDER = "#b48cf4", BRASS = "#ffc02e", ALARM = "#ff3d4e";

// A heap of balls of about this radius along a line. They swell and shrink once over `time`.
Part Foam(Point from, Point to, double radius, double time = 0, const Color& color = FOAM);
Part Bubble(Point at, double radius);
std::vector<Part> RisingBubbles(const Extent& area, int count, double time);
// Thrown up and to both sides, as far as `reach`.
std::vector<Part> Drops(Point from, double reach, double height, int count, double time);
// Runs from `foot` on the floor, to the left where `length` is below 0, and curls over at its end.
std::vector<Part> Breaker(Point foot, double length, double height, double time);
std::vector<Part> Steam(Point from, Point way, double radius, double time);
Part Rainbow(Point centre, double radius, double share);
Part GreatBubble(Point centre, double radius, double time);

}  // namespace bosses::suds
