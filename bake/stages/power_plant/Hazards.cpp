// What hurts: the trolleys that cross the turbine hall, looking right, and the floor plates that go live.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

static void Batteries(cairo_t* c) {
    for (double x : {-76.0, -30.0, 16.0}) {
        DrawParts(c, {{.paths = {RoundBox(x - 8, -140, 16, 14, 3)}, .color = PALE},
                      {.paths = {RoundBox(x - 21, -130, 42, 74, 6)},
                       .color = "#48b868",
                       .details = {{Box(x - 22, -131, 44, 20), COPPER}}}});
        Flat(c, Bolt(x, -85, 17), CREAM);
    }
}

static void CableDrum(cairo_t* c) {
    DrawParts(c, {{.paths = {Oval(-30, -104, 50)}, .color = "#d8a060", .depth = 1.4}});
    Strokes(c, {Oval(-30, -104, 33), Oval(-30, -104, 23)}, {{10, INK}, {6, ALARM}});
    Flat(c, Oval(-30, -104, 9), BLACK);
}

static void Trolley(Canvas& c, void (*load)(cairo_t*), double turn) {
    Glow(c, 140, -52, 70, 36, CREAM.Alpha(0.6));
    Glow(c, 72, -124, 44, 44, AMBER.Alpha(turn < 0.5 ? 0.9 : 0.2));
    MakeLight(c);
    Flat(c, Oval(0, -2, 120, 13), INK.Alpha(0.45));
    Dice dice(unsigned(turn * 8));
    SpeedLines(c, {-122, -96}, 24, 30, 80, 0.35, dice);
    load(c);
    Flat(c, RoundBox(62, -134, 20, 26, 9), turn < 0.5 ? Color("#ffe9a0") : Color("#e07a2a"), 2.4);
    DrawParts(
        c, {{.paths = {RoundBox(-108, -58, 216, 38, 7),
                       Blob({{44, -40, true}, {44, -112, true}, {90, -110}, {108, -70}, {108, -40, true}})},
             .color = "#ff9a2e",
             .depth = 1.4}});
    Stripes(c, Box(-98, -47, 190, 16), 12, YELLOW, BLACK);
    Flat(c, Polygon({{60, -98}, {96, -92}, {102, -74}, {60, -74}}), BLACK, 1.6);
    Flat(c, Polygon({{72, -92}, {94, -84}, {94, -79}, {72, -79}}), RED);
    Flat(c, RoundBox(102, -48, 18, 24, 5), BLACK, 2.4);
    for (double x : {-66.0, 62.0}) {
        Flat(c, Oval(x, -17, 17), BLACK, OUTER);
        Flat(c, Star(x, -17, 12, 4, turn * PI / 2, 0.5), STEEL);
        Neon(c, {Arc({x - 10, -1}, {x - 44, -dice.Between(4, 20)}, 5, dice)}, YELLOW, 1.6);
    }
}

// 70 by 24 units, around its middle.
static Path Plate(double inset) {
    return Across(-105 + inset, 210 - 2 * inset, -36 + inset * 0.7, 36 - inset * 0.7);
}

static void Grid(cairo_t* c, const Color& pit, const Color& bars) {
    Flat(c, Plate(11), pit, 2);
    for (double x = -82; x < 84; x += 16) Flat(c, Across(x, 5, -26, 26), bars);
}

static void LivePlate(Canvas& c, double time) {
    Dice dice(unsigned(time * 16) + 2);
    Glow(c, 0, -14, 150, 80, VOLT.Alpha(0.6));
    MakeLight(c);
    Grid(c, "#2aa8e8", "#f0ffff");
    for (int i = 0; i < 4; ++i) {
        const double x = -84 + i * 46 + dice.Between(-8, 8), y = dice.Between(-22, 24);
        const Point top{x + 18, y - dice.Between(30, 58)};
        Neon(c, {Arc({x, y}, top, 9, dice), Arc(top, {x + 38, dice.Between(-22, 24)}, 9, dice)}, VOLT, 3.4);
    }
}

void AddHazards(PictureSheet& sheet) {
    for (auto [name, load] : {std::pair("trolley_batteries", &Batteries), {"trolley_drum", &CableDrum}})
        sheet.AddLoop(name, 14, 4, {214, 174, 16}, [&](Canvas& c, double turn) { Trolley(c, load, turn); });
    for (auto [name, direction] : {std::pair("trolley_from_left", 1), {"trolley_from_right", -1}})
        sheet.AddLoop(name, 30, 4, {110, 100, 100}, [&](Canvas& c, double turn) {
            WarningSign(c, turn < 0.5, direction);
            Flat(c,
                 Polygon({{-24, 24}, {-24, 14}, {-16, 14}, {-16, 2}, {16, 2}, {16, 14}, {24, 14}, {24, 24}}),
                 INK);
            for (double x : {-13.0, 13.0}) Flat(c, Oval(x, 27, 5), INK);
        });

    sheet.Add("plate", {120, 42, 42}, [](Canvas& c) {
        Stripes(c, Plate(0), 13, YELLOW.Dim(0.9), BLACK);
        Grid(c, "#1c2240", "#66749c");
    });
    sheet.Add("plate_warning", {150, 70, 70}, [](Canvas& c) {
        Glow(c, 0, 0, 146, 64, RED.Alpha(0.6));
        MakeLight(c);
        Grid(c, "#c82c2c", "#ffc060");
    });
    sheet.AddLoop("plate_live", 20, 5, {154, 104, 70}, LivePlate);
}

}  // namespace power_plant
