// A hand seen from its back, fingers down and thumb to the right, its anchor in the middle of the fist.
#pragma once

#include <array>

#include "bake/bosses/BossSheet.h"

namespace bosses::giant {

struct Grip {
    std::array<double, 4> curl;  // from the forefinger on: 0 is straight, 1 in the fist
    double spread;               // degrees between two fingers
    double thumb;                // 0 sticks out, 1 lies on the fist
    double squash = 1;
    double shine = 0;  // of fingers that can be hurt

    static Grip Named(const std::string& name);  // "fist"; "fist!" shines
    Grip HalfWayTo(const Grip& other) const;
    double Reach() const;  // of the longest finger, in pixels from the anchor
    auto operator<=>(const Grip&) const = default;
};

constexpr Point WRIST{0, -122};
std::vector<Part> Hand(const Grip& grip, const Bone& bone, const Color& skin, bool wearsRings);

}  // namespace bosses::giant
