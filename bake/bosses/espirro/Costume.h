// What the rig lacks of a tiger costume: stripes on the limbs, paws, a tail, and the sling for Pip.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::tigro {
void PutOnCostume(const Moment& moment, Picture& picture);

Point Seat(const rig::Skeleton& bones);  // of Pip, in the sling
std::vector<Part> Sling(const Moment& moment, bool isFull);
}  // namespace bosses::tigro
