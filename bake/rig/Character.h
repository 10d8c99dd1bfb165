// Proportions, colours and clothes of one fighter, as content/characters/ describes them.
#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "bake/draw/Color.h"
#include "bake/draw/Path.h"
#include "bake/rig/Fields.h"

namespace rig {

// Something flat painted on a bone's shape, in units of that bone.
struct Inlay {
    std::string color;
    std::vector<Point> points;
    double line = 1.6;
};

// Hair, hats, scarves, coat tails: a smooth shape fixed to a bone.
struct Worn {
    std::string on, slot, color;
    double depth = 1, line = 1.9;
    std::vector<Point> points;
    std::vector<Inlay> details;
};

struct Eyes {
    Color white = "#fff8ec";
    bool pupil = true;  // without: glowing eyes
    double tall = 1;
};

struct Character {
    std::string file, name, role;
    double torso = 0, half = 0, head = 0;  // length, half the width, radius; pixels
    std::array<double, 2> neck{};          // forward, up
    std::array<double, 5> arm{}, leg{};    // upper and lower length, then three radii
    double glove = 0, boot = 0;
    double nose = 1, brow = 0.13, sleeve = 1;
    bool ear = true, mouth = true;
    Eyes eyes;
    std::map<std::string, Color> colors;
    std::map<std::string, std::map<std::string, Color>> palettes;
    std::vector<Point> body, skull;
    std::vector<Inlay> panels;
    std::vector<Worn> wear;
    Json temper = Json::object();  // own poses, clips and gaits, laid over the shared ones

    double LegLength() const { return leg[0] + leg[1]; }
    // What the shared poses' pixel figures are multiplied by.
    double Size() const { return (LegLength() + torso) / 127; }
    const Color& Paint(const std::string& color) const { return colors.at(color); }
    Character InPalette(const std::string& palette) const;
};

Character LoadCharacter(const std::filesystem::path& file);

std::filesystem::path CastFile(const std::string& name);
std::vector<std::filesystem::path> CastFiles();  // of all players and enemies, by name

}  // namespace rig
