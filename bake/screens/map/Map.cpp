#include "bake/screens/map/Map.h"

#include "bake/draw/Paint.h"
#include "bake/screens/Figures.h"

static void BakeMap(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddView("city", DrawCity);
    AddLandmarks(sheet);
    sheet.AddCentred("stop", 80, 56, [](Canvas& c) {
        Flat(c, Oval(0, 5, 27, 15), "#b0602e", 5);
        Flat(c, Oval(0, 0, 27, 15), AMBER, 3.5);
        Flat(c, Oval(0, 0, 17, 9), CREAM);
    });
    sheet.AddCentred("halo", 220, 140, [](Canvas& c) {
        Glow(c, 0, 0, 108, 68, AMBER.Alpha(0.6));
        Neon(c, {Oval(0, 2, 42, 24)}, "#ffe27a", 4.5);
    });
    sheet.AddCentred("puff", 48, 48, [](Canvas& c) { Flat(c, Oval(0, 0, 15, 13), "#f0ecff"); });
    sheet.AddCentred("boat", 110, 100, [](Canvas& c) {
        Flat(c, Oval(0, 15, 46, 7), Color("#7ad0f0").Alpha(0.3));
        DrawParts(c, {{.paths = {Box(-12, -28, 9, 18)}, .color = RED},
                      {.paths = {RoundBox(-20, -15, 34, 16, 3)},
                       .color = CREAM,
                       .details = {{Box(-2, -11, 10, 6), AMBER}}},
                      {.paths = {Polygon({{-34, -1}, {38, -5}, {26, 14}, {-28, 14}})}, .color = "#3f6ac0"}});
    });
    sheet.Write(output);
}

// The players on their way: a clip for each fighter, by its number.
static void BakeWalkers(const std::filesystem::path& output) {
    FigureSheet sheet(0.42);
    for (const Hero& hero : Heroes()) sheet.AddFigure(hero.file, "walk", std::to_string(hero.id));
    sheet.Write(output);
}

std::vector<Job> MapJobs() {
    return {{"screens/map.sheet", {"bake/screens/map"}, BakeMap},
            {"screens/walkers.sheet", WithCast({"bake/screens/map/Map.cpp"}), BakeWalkers}};
}
