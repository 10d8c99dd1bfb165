// Gumbo's rod, his hat, and what he catches.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::tackle {

// Angles in degrees: 0 is upright, more is forward. `bend` is how much further its tip has turned.
struct Rod {
    Point butt;
    double angle, length, bend;

    Point At(double share) const;
    Point Tip() const { return At(1); }
    std::vector<Part> Parts() const;
};

Part Line(Point from, Point to, double sag, bool fadesAway = false);
Part Bait(Point at, double glow = 1);  // the orb
std::vector<Part> Hat(const Bone& head);

// Their noses are at 1 of the bone, their tails at -1. `flap` runs from -1 to 1.
std::vector<Part> Trout(const Bone& body, double flap, bool isDazed = false);
std::vector<Part> Catfish(const Bone& body, double flap);
Part Drops(Point centre, double reach, double share);

}  // namespace bosses::tackle
