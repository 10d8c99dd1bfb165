// Figures of the rig in another size than they fight in, for the screens between the fights.
#pragma once

#include <filesystem>

#include "bake/sheet/PictureSheet.h"

class FigureSheet : public PictureSheet {
public:
    explicit FigureSheet(double scale) : scale_(scale) {}
    void AddFigure(const std::filesystem::path& character, const std::string& clip, const std::string& name);
    void AddStill(const std::string& name, const Canvas& picture) { AddClip(name, 1, {Add(name, picture)}); }

private:
    double scale_;
};

struct Hero {
    int id;
    std::filesystem::path file;
};
std::vector<Hero> Heroes();  // who can be played
