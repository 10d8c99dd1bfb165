// Collects the pictures of one super. Their anchor is the middle of the given size unless said otherwise.
#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "bake/draw/AtlasPacker.h"
#include "bake/draw/Kit.h"

class Shelf {
public:
    using Draw = std::function<void(Canvas& canvas)>;

    void Add(const std::string& name, int width, int height, const Draw& draw) {
        AddAt(name, width, height, width / 2, height / 2, draw);
    }
    void AddStanding(const std::string& name, int width, int height, const Draw& draw) {  // on its lower edge
        AddAt(name, width, height, width / 2, height, draw);
    }
    void AddAt(const std::string& name, int width, int height, int x, int y, const Draw& draw) {
        Canvas canvas(width, height, x, y);
        draw(canvas);
        packer_.Add(name, canvas);
    }
    void Write(const std::filesystem::path& output) {
        WriteSheet(output, packer_.Pack(AtlasPacker::Format::Rgba));
    }

private:
    AtlasPacker packer_;
};

// Parts with the heavier silhouette that large things need.
void DrawBig(cairo_t* c, const std::vector<Part>& parts);

// An eye that looks to the right, with a brow: 1 for anger, -1 for worry.
void DrawEye(cairo_t* c, double x, double y, double size, double temper = 1);

// A word that jumps out of a burst, as in a comic.
void DrawWord(cairo_t* c, const std::string& word, double height, const Color& burst, const Color& letters);

void BakeScreen(const std::filesystem::path& output);
void AddOpening(Shelf& shelf);
void AddWater(Shelf& shelf);
void AddLightning(Shelf& shelf);
void AddFire(Shelf& shelf);
void AddEarth(Shelf& shelf);
void AddWind(Shelf& shelf);
void AddSand(Shelf& shelf);
void AddAll(Shelf& shelf);
