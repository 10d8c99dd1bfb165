// What turns, sparks and blinks behind the fight, and what passes in front of it.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

static void Flywheel(Canvas& c, double turn) {
    for (int i = 0; i < 6; ++i) {
        const Bone spoke({0, 0}, (i + turn) * 60);
        Flat(c, Polygon({spoke.At(0, 0), spoke.At(-64, -104), spoke.At(0, -122)}), STEEL.Alpha(0.16));
        Flat(c, Polygon({spoke.At(-17, 0), spoke.At(-9, -122), spoke.At(9, -122), spoke.At(17, 0)}), STEEL,
             2.2);
    }
    Strokes(c, {Oval(0, 0, 124)}, {{24, INK}, {19, STEEL}, {4, PALE}});
    Flat(c, Oval(0, 0, 36), YELLOW, 2.6);
    Flat(c, Bolt(0, 0, 25), BLACK);
}

static void Sparks(Canvas& c, double time) {
    Dice dice(unsigned(time * 64) + 1);
    if (time > 0.7) return;
    Neon(c, {Arc({-150, 0}, {150, 0}, 24, dice)}, VOLT, 4.5);
    Neon(c, {Arc({-156, -14}, {156, -14}, 34, dice)}, "#b08aff", 2.2);
}

static void Reels(Canvas& c, double turn) {
    Strokes(c, {Polyline({{-52, 0}, {-20, 36}, {20, 36}, {52, 0}})}, {{2, COPPER}});
    for (double x : {-30.0, 30.0}) {
        Flat(c, Oval(x, 0, 26), PALE, 2);
        for (int i = 0; i < 3; ++i) {
            const Point hole = Bone({x, 0}, (i + turn) * 120 + x).At(0, -15);
            Flat(c, Oval(hole.x, hole.y, 7), "#7a4434");
        }
        Flat(c, Oval(x, 0, 4), BLACK);
    }
    Dice dice(unsigned(turn * 2) + 4);
    for (int i = 0; i < 18; ++i)
        Flat(c, RoundBox(-46 + i % 6 * 16, 70 + i / 6 * 18, 12, 12, 3),
             dice.Chance(0.5) ? dice.Pick<Color>({LIME, AMBER, RED}) : DEEP);
}

static void Whirl(Canvas& c, double turn) {
    Dice dice(unsigned(turn * 32) + 9);
    Glow(c, 0, 0, 116, 116, VOLT.Alpha(0.35));
    for (int i = 0; i < 5; ++i)
        Neon(c, {Arc({0, 0}, Bone({0, 0}, (i + turn) * 72).At(0, -108), 11, dice)}, VOLT.Dim(0.8), 1.8);
    Flat(c, Oval(0, 0, 22), STEEL, 2.4);
}

// It watches the visitors.
static void Watcher(Canvas& c, double turn) {
    Flat(c, Box(-4, -60, 8, 60), STEEL, 2);
    cairo_rotate(c, 0.45 + 0.3 * Swing(turn));
    Flat(c, RoundBox(38, -10, 16, 20, 3), BLACK, 2);
    DrawPart(c, {.paths = {RoundBox(-20, -16, 62, 32, 7)}, .color = PALE});
    Flat(c, Oval(-8, -4, 3.4), turn < 0.5 ? RED : BLACK);
}

void AddMachinery(PictureSheet& sheet) {
    sheet.AddLoop("flywheel", 24, 5, {140, 140, 140}, Flywheel);
    sheet.AddLoop("sparks", 14, 10, {180, 70, 60}, Sparks);
    sheet.AddLoop("reels", 8, 6, {62, 30, 124}, Reels);
    sheet.AddLoop("whirl", 12, 6, {122, 122, 122}, Whirl);
    sheet.AddLoop("watcher", 6, 20, {64, 62, 56}, Watcher);
    AddSteam(sheet, "steam", Color(1, 1, 1, 0.8), 0.7);
    AddBeacon(sheet, "beacon", RED);
    AddCat(sheet, "cat", "#e8a050");
    sheet.Add("cone", {34, 70, 8}, [](Canvas& c) {
        FootShadow(c, 32);
        DrawParts(c, {{.paths = {Polygon({{-19, -6}, {-5, -62}, {5, -62}, {19, -6}})},
                       .color = "#f0823c",
                       .details = {{Box(-20, -42, 40, 14), PALE}}},
                      {.paths = {RoundBox(-26, -9, 52, 9, 3)}, .color = "#f0823c"}});
    });
}

}  // namespace power_plant
