// Turns a pose into joints on the ground: where every bone of a character is.
#pragma once

#include "bake/rig/Moves.h"

namespace rig {

// A pose that stands: the hip has a place, and the legs are plain angles.
struct Stance {
    Pose pose;  // its legs' v are thigh, shin and pitch even where planted
    Point hip;
    Point ankle[2];
};

struct Limb {
    Point root, bend, tip;  // shoulder, elbow, wrist or hip, knee, ankle
};

struct Skeleton {
    Bone pelvis, torso, head, hand[2], foot[2];
    Point neck;
    Limb arm[2], leg[2];
};

extern const std::vector<Point> BOOT;

Skeleton MakeSkeleton(const Character& character, const Stance& stance);
Stance Stand(const Character& character, const Pose& pose);
// Between two stances: planted feet stay on the ground, and step over it when they move.
Stance Blend(const Character& character, const Stance& from, const Stance& to, double share);
// Walking or running at a phase from 0 to 1. While a foot is down it moves back at a constant speed, so that
// it stands still when the game moves the fighter by GaitSpeed.
Stance Walk(const Character& character, const Pose& pose, const Gait& gait, double phase);
double GaitSpeed(const Character& character, const Gait& gait);  // pixels a drawing

}  // namespace rig
