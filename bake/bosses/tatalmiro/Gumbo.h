#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses {
Job GumboJob();
void PutOnFishingHat(const Moment& moment, Picture& picture);
}  // namespace bosses
