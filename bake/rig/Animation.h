// Plays a clip drawing by drawing: what to paint, which boxes stand on it, what happens there.
#pragma once

#include "bake/rig/Figure.h"
#include "engine/sprite/SheetFile.h"

namespace rig {

// In pixels. What is drawn of shots and area specials relies on them.
constexpr double SHOT_HEIGHT = 90, AREA_REACH = 174;

// The streak that a fast fist, boot or weapon leaves behind it on the drawing that hits.
struct Smear {
    std::string part;
    Path path;
    bool heavy = false;
};

struct Drawing {
    Stance stance;
    Face face;
    std::string weapon;
    Point sway;
    std::vector<Smear> smears;
    double stars = -1;  // how far the stars above the head have turned, from 0 to 1; below 0: none
    std::vector<SheetBox> boxes;
    std::string event;
    int eventInt = 0;
    float eventFloat = 0;

    std::vector<Part> Parts(const Character& character) const;
    // Drawings with equal looks have equal pictures.
    std::string Look() const;
};

void AddCommand(std::string& event, const std::string& command);
SheetClip::Wrap WrapOf(const Clip& clip);
std::vector<Drawing> Animate(const Character& character, const Moves& moves, const Clip& clip);

}  // namespace rig
