// Chance that throws the same on every machine.
#pragma once

#include <random>
#include <vector>

#include "bake/draw/Path.h"

class Dice {
public:
    explicit Dice(unsigned seed) : engine_(seed) {}
    double Between(double low, double high) { return low + (high - low) * double(engine_()) / 4294967295.0; }
    int Below(int count) { return int(engine_() % unsigned(count)); }
    bool Chance(double share) { return Between(0, 1) < share; }
    template<class T>
    const T& Pick(const std::vector<T>& from) {
        return from[size_t(Below(int(from.size())))];
    }

private:
    std::mt19937 engine_;
};

// The way of a spark. Each bend lies up to `wildness` off the straight line.
Path Jagged(Point from, Point to, double wildness, int bends, Dice& dice);
