// Somebody who plays a seat without a plan: hammers on whatever keys there are, pauses, joins and chooses,
// and in between plays sensibly, to get on. Call Play before each frame.
#pragma once

#include <array>
#include <optional>
#include <random>

#include "tests/support/StagePlayer.h"

class WildPlayer {
public:
    WildPlayer(int seat, uint64_t seed);
    ~WildPlayer() { LetGo(); }
    void Play();

private:
    void ChangeMood();
    void Hammer();
    void LetGo();
    bool Chance(double share) { return std::bernoulli_distribution(share)(luck); }

    struct Key {
        int code;
        double presses, releases;  // how likely in each frame
        bool isHeld = false;
    };
    const int seat;
    std::mt19937_64 luck;  // its own, so that keys don't depend on the game's chance
    std::vector<Key> keys;
    std::optional<StagePlayer> sensible;
    int framesLeft = 0;
};
