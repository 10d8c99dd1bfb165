// Those of his talking head.
#pragma once

#include "bake/draw/Color.h"

namespace bosses::giant {

const Color SKIN = "#9a6ae0", HAIR = "#fff4c0", GOLD = "#ffc02e", COAT = "#e0a030", FELT = "#34265c";
const Color SPARK = "#2fe0d0", GLARE = "#fff06a", DANGER = "#ff4a5a", WHITE = "#ffffff";
constexpr double LINE = 2.7;  // between his parts: heavier than a fighter's

}  // namespace bosses::giant
