// The one source of chance: the same seed gives the same game.
#pragma once

#include <cstdint>
#include <iterator>

namespace Random {
void Seed(uint64_t seed);
uint64_t CurrentSeed();  // moves on with every draw
float Value();           // 0 to 1
float Range(float least, float most);
int Range(int least, int beyond);  // `beyond` itself never comes; `least` where the range is empty

template<class List>
auto& OneOf(List& list) {  // which must not be empty
    return list[size_t(Range(0, int(std::size(list))))];
}
}  // namespace Random
