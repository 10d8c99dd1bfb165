// The captain's tub: a paddle steamer on claw feet, with the orb in its boiler. Its bone stands on the floor
// below its middle, bow to the right.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::suds {

const Point FUNNEL_MOUTH{-140, -222}, SHOWER_HEAD{-8, -356};

struct Tub {
    Bone bone;
    double wheel = 0;   // turned by so many paddles
    double foam = 0;    // 0 to 1, see Foam
    double shower = 0;  // how far it has risen
    bool hasOrb = true, isWrecked = false;

    std::vector<Part> BehindHim() const;
    std::vector<Part> BeforeHim() const;
};

}  // namespace bosses::suds
