// The baron's axes: four for throwing, one of each element, and the great one that splits the floor.
#pragma once

#include "bake/bosses/BossSheet.h"

namespace bosses::baron {

enum class Element { Fire, Ice, Thunder, Earth };
inline constexpr std::pair<const char*, Element> ELEMENTS[] = {
    {"fire", Element::Fire}, {"ice", Element::Ice}, {"thunder", Element::Thunder}, {"earth", Element::Earth}};

// The haft lies along the grip's x, in pixels; the edge looks to its y. `flicker` counts drawings.
std::vector<Part> ThrowingAxe(Element element, const Bone& grip, int flicker);
std::vector<Part> GreatAxe(const Bone& grip);

void AddFlyingAxes(BossSheet& sheet);  // "axe_fire" and "axe_fire_hit", and so on

constexpr double QUAKE_REACH = 290;  // pixels to each side
void AddQuake(BossSheet& sheet);     // "quake_warning" and "quake", on the floor

}  // namespace bosses::baron
