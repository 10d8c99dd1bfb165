// Somebody who plays a seat without a plan: hammers on whatever keys there are, pauses, joins and chooses,
// and in between plays sensibly, to get on. With a pad he only hammers. Call Play before each frame.
#pragma once

#include <array>
#include <optional>
#include <random>

#include "tests/support/StagePlayer.h"

class WildPlayer {
public:
    WildPlayer(int seat, uint64_t seed, int pad = 0);  // none: with the seat's part of the keyboard
    ~WildPlayer() { LetGo(); }
    void Play();
    void LetGo();

private:
    void ChangeMood();
    void Hammer();
    bool HasDevice() const;
    bool Chance(double share) { return std::bernoulli_distribution(share)(luck); }

    struct Key {
        int code;
        double presses, releases;  // how likely in each frame
        bool isHeld = false;
    };
    const int seat;
    const int pad;
    std::mt19937_64 luck;  // its own, so that keys don't depend on the game's chance
    std::vector<Key> keys;
    std::optional<StagePlayer> sensible;
    int framesLeft = 0;
};
