// The space around a sound: the echoes of a room, and repeats that bounce between left and right.
#pragma once

#include <array>

#include "bake/sound/Signal.h"

class Room {
public:
    Room(float seconds, float brightness);  // time to fade by 60 dB; cutoff of the walls in Hz
    void Step(float& left, float& right);   // from the dry sound to the room's alone

private:
    struct Line {
        std::vector<float> samples;
        size_t at = 0;
        float fade = 0, kept = 0;
    };
    std::array<Line, 4> diffusers;
    std::array<Line, 8> lines;
    float dullness;
};

class Echo {
public:
    Echo(float seconds, float again);
    void Step(float& left, float& right);

private:
    std::vector<float> left, right;
    size_t at = 0;
    float again, keptLeft = 0, keptRight = 0;
};
