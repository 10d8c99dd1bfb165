#include "engine/math/Random.h"

static uint64_t state = 1;

static uint64_t Next() {  // splitmix64
    uint64_t z = state += 0x9e3779b97f4a7c15ull;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
    return z ^ (z >> 31);
}

void Random::Seed(uint64_t seed) { state = seed; }
uint64_t Random::CurrentSeed() { return state; }
float Random::Value() { return float(Next() >> 40) / float((1 << 24) - 1); }
float Random::Range(float least, float most) { return least + (most - least) * Value(); }
int Random::Range(int least, int beyond) {
    return beyond <= least ? least : least + int(Next() % uint64_t(int64_t(beyond) - least));
}
