// Figures of the rig in another size than they fight in, for the screens between the fights.
#pragma once

#include <filesystem>

#include "bake/draw/AtlasPacker.h"

class FigureShelf {
public:
    explicit FigureShelf(double scale) : scale_(scale) {}

    void Add(const std::filesystem::path& character, const std::string& clip, const std::string& name);
    void AddStill(const std::string& name, const Canvas& picture);
    void Write(const std::filesystem::path& output, AtlasPacker::Format format);

private:
    double scale_;
    AtlasPacker packer_;
    std::vector<SheetClip> clips_;
};

struct Hero {
    int id;
    std::filesystem::path file;
};
std::vector<Hero> Heroes();  // who can be played
