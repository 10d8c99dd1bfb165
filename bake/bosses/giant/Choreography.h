// His clips as content/bosses/giant/clips.json writes them, worked out for every step. Units and degrees as
// in the game, from his place on the roof's back edge. "Left" is his own: it is on the right of the picture.
#pragma once

#include <optional>

#include "bake/bosses/giant/Hand.h"

namespace bosses::giant {

constexpr float STEPS_A_SECOND = 60;

struct HandStep {
    double x, y, turn;
    Grip grip;
    std::optional<double> floor;  // the depth at which it is over the roof
    std::set<std::string> does;   // "rests", "strikes", "lands", "catches", "holds", "crushes", "hides"
};

struct Step {
    double rise;  // of chest and head
    double headX, headY, headTurn;
    std::string face;
    bool leansOver;  // the head is before the parapet
    HandStep left, right;
    std::string mark;  // on the roof
    double markTime;
    std::string event;
    bool beginsKey;
};

struct Dance {
    std::string name;
    SheetClip::Wrap wrap;
    int loopStart;
    std::vector<Step> steps;
};

std::vector<Dance> ReadChoreography();

}  // namespace bosses::giant
