#include "bake/screens/map/Map.h"

#include "bake/screens/Figures.h"

static void BakeMap(const std::filesystem::path& output) {
    Shelf shelf;
    shelf.Add("city", 1280, 720, [](Canvas& c) {
        cairo_translate(c, -640, -360);
        DrawCity(c);
    });
    AddLandmarks(shelf);
    shelf.Add("stop", 80, 56, [](Canvas& c) {
        Flat(c, Oval(0, 5, 27, 15), "#b0602e", 5);
        Flat(c, Oval(0, 0, 27, 15), AMBER, 3.5);
        Flat(c, Oval(0, 0, 17, 9), CREAM);
    });
    shelf.Add("halo", 220, 140, [](Canvas& c) {
        Glow(c, 0, 0, 108, 68, AMBER.Alpha(0.6));
        Neon(c, {Oval(0, 2, 42, 24)}, "#ffe27a", 4.5);
    });
    shelf.Add("puff", 48, 48, [](Canvas& c) { Flat(c, Oval(0, 0, 15, 13), "#f0ecff"); });
    shelf.Add("boat", 110, 100, [](Canvas& c) {
        Flat(c, Oval(0, 15, 46, 7), Color("#7ad0f0").Alpha(0.3));
        DrawParts(c, {{.paths = {Box(-12, -28, 9, 18)}, .color = RED},
                      {.paths = {RoundBox(-20, -15, 34, 16, 3)},
                       .color = CREAM,
                       .details = {{Box(-2, -11, 10, 6), AMBER}}},
                      {.paths = {Polygon({{-34, -1}, {38, -5}, {26, 14}, {-28, 14}})}, .color = "#3f6ac0"}});
    });
    shelf.Write(output);
}

// The players on their way: a clip for each fighter, by its number.
static void BakeWalkers(const std::filesystem::path& output) {
    FigureShelf shelf(0.42);
    for (const Hero& hero : Heroes()) shelf.Add(hero.file, "walk", std::to_string(hero.id));
    shelf.Write(output, AtlasPacker::Format::Rgba);
}

std::vector<Job> MapJobs() {
    return {{"screens/map.sheet", {"bake/screens/map"}, BakeMap},
            {"screens/walkers.sheet", WithCast({"bake/screens/map/Map.cpp"}), BakeWalkers}};
}
