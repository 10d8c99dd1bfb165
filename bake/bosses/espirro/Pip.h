// Pip: on his own, and wherever Tigro has him.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::tigro {
void DressPip(const Moment& moment, Picture& picture);
// Into a drawing of Tigro, as its props say, with the sling.
void CarryPip(const Look& pip, const Moment& moment, Picture& picture);
}  // namespace bosses::tigro
