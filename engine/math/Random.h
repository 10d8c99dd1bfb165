// The one source of chance: the same seed gives the same game.
#pragma once

#include <cstdint>

namespace Random {
void Seed(uint64_t seed);
uint64_t CurrentSeed();  // moves on with every draw
float Value();           // 0 to 1
float Range(float least, float most);
int Range(int least, int beyond);  // `beyond` itself never comes; `least` where the range is empty
}  // namespace Random
