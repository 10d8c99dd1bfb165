// The weapons that fighters pick up, as they lie in the hand: the grip at the bone's origin, pointing along
// its x axis. The same parts serve for those on the ground.
#pragma once

#include <string>
#include <vector>

#include "bake/draw/Paint.h"

// name: knife, bat, pipe, bottle or broken_bottle.
std::vector<Part> WeaponParts(const std::string& name, const Bone& grip);
