#include "audio/Variation.h"

#include "engine/math/Random.h"

template<class Draw>
static auto ByOwnChance(const Draw& draw) {
    static uint64_t own = 1;
    const uint64_t ofTheGame = Random::CurrentSeed();
    Random::Seed(own);
    const auto drawn = draw();
    own = Random::CurrentSeed();
    Random::Seed(ofTheGame);
    return drawn;
}

float Variation::Pitch() {
    return ByOwnChance([] { return Random::Range(0.95f, 1.05f); });
}
size_t Variation::OneOf(size_t count) {
    return ByOwnChance([count] { return size_t(Random::Range(0, int(count))); });
}
