#include "bake/stages/steam_docks/SteamDocks.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/steam_docks/Fittings.h"

namespace steam_docks {

static void AddWeather(PictureSheet& sheet) {
    AddSteam(sheet, "steam", Color("#d8fff4").Alpha(0.8), 1.3);
    AddDrip(sheet, "drip", "#e8fffc");
    AddBird(sheet, "gull", "#f0f4f4", "#8aa0b0");
    AddCat(sheet, "cat", "#b87038");
    AddFlag(sheet, "flag", "#e0503a", CREAM);
    sheet.Add("fog", {220, 50, 50}, [](Canvas& c) {
        for (double x : {-80.0, 0.0, 80.0}) Glow(c, x, std::abs(x) * 0.1, 136, 40, FOG.Alpha(0.2));
    });
    sheet.AddLoop("glints", 7, 10, {330, 4, 100},
                  [](Canvas& c, double turn) { Glints(c, 290, 90, Color("#c8fff4").Alpha(0.6), turn); });
    // A wave breaks on the quay, and what it has thrown over runs off again.
    sheet.AddOnce("breaker", 14, 14, {170, 150, 4}, [](Canvas& c, double time) {
        Dice dice(9);
        for (int i = 0; i < 46 && time < 1; ++i) {
            const double x = dice.Between(-100, 100),
                         height = dice.Between(30, 126) * (1 - std::abs(x) / 170);
            const double size = dice.Between(6, 15) * (1 - time * 0.8);
            Flat(c, Oval(x * (1 + time * 0.4), 8 - height * std::sin(time * PI), size),
                 (i % 3 ? Color("#e8fffa") : FOG).Alpha(1 - time * time));
        }
    });
    sheet.AddOnce("wash", 9, 16, {210, 4, 90}, [](Canvas& c, double time) {
        const double reach = 76 * std::sin(std::min(time * 1.25, 1.0) * PI * 0.8) * std::min(1.0, time * 4),
                     wet = 1 - time;
        const Path water = Blob({{-130, 0, true},
                                 {130, 0, true},
                                 {120, reach * 0.6},
                                 {40, reach * 0.8},
                                 {-40, reach},
                                 {-150, reach * 0.7}});
        Flat(c, water, FOG.Alpha(0.35 * wet));
        Strokes(c, {water}, {{3, Color(1, 1, 1, 0.6 * wet * std::min(1.0, time * 6))}});
    });
}

static void AddPlumbing(PictureSheet& sheet) {
    sheet.AddLoop("shower", 16, 4, {70, 230, 14}, [](Canvas& c, double turn) {
        Dice dice(2);
        for (int i = 0; i < 44; ++i) {
            const double aside = dice.Between(-1, 1),
                         fallen = std::fmod(dice.Between(0, 1) + turn / 4, 0.25) + dice.Below(4) * 0.25;
            auto at = [&](double share) { return Point{aside * (22 + 30 * share), -224 + 214 * share}; };
            Strokes(c, {Polyline({at(fallen), at(fallen + 0.08)})}, {{2, Color("#e8ffff").Alpha(0.7)}});
        }
        Glow(c, 0, -4, 66, 16, Color(1, 1, 1, 0.4));
    });
    sheet.AddLoop("spout", 14, 5, {60, 160, 16}, [](Canvas& c, double turn) {
        Flat(c, Polygon({{-9, -150}, {9, -150}, {15, 0}, {-15, 0}}), Color("#a8f0f0").Alpha(0.8));
        for (int i = 0; i < 8; ++i) {
            const double fallen = std::fmod(turn + i * 0.37, 1);
            Flat(c, RoundBox((i % 3 - 1) * 7 - 1.5, -150 + fallen * 124, 3, 24, 1.5), Color(1, 1, 1, 0.8));
            Flat(c, Oval((i - 3.5) * 9 * (0.5 + fallen), -std::sin(fallen * PI) * 18, 9 * (1.1 - fallen)),
                 "#f0fffc");
        }
    });
    sheet.AddLoop("furnace", 9, 5, {170, 150, 90}, [](Canvas& c, double turn) {
        Glow(c, 0, -20, 166, 108, Color("#ff8a2e").Alpha(0.22 + 0.14 * std::sin(turn * 4 * PI)));
        for (int i = 0; i < 5; ++i) {
            const double risen = std::fmod(turn + i * 0.23, 1);
            Flat(c, Oval((i - 2) * 17 + std::sin(risen * 6 + i) * 8, -risen * 130, 2.6 * (1 - risen) + 0.5),
                 AMBER);
        }
        MakeLight(c);
    });
    sheet.AddLoop("bubbles", 10, 20, {70, 220, 10}, [](Canvas& c, double turn) {
        for (int i = 0; i < 5; ++i) {
            const double risen = std::fmod(turn + i * 0.2, 1), radius = 6 + i * 7 % 9,
                         alpha = std::min(1.0, 4 * (1 - risen));
            const double x = (i - 2) * 17 + std::sin(risen * 7 + i) * 12, y = -8 - risen * 190;
            Flat(c, Oval(x, y, radius), Color(1, 1, 1, 0.16 * alpha));
            Strokes(c, {Oval(x, y, radius)}, {{1.6, Color(1, 1, 1, 0.75 * alpha)}});
            Flat(c, Oval(x + radius * 0.35, y - radius * 0.4, radius * 0.2), Color(1, 1, 1, alpha));
        }
    });
    sheet.AddLoop("duck", 6, 8, {50, 50, 14}, [](Canvas& c, double turn) {
        Strokes(c, {Oval(0, 0, 26 + turn * 18, 4 + turn * 4)}, {{2, Color(1, 1, 1, 0.6 * (1 - turn))}});
        cairo_rotate(c, Swing(turn) * 0.12);
        Duck(c, 0, 2, 36);
    });
}

static void AddFurniture(PictureSheet& sheet) {
    sheet.Add("coil", {50, 50, 12}, [](Canvas& c) {
        FootShadow(c, 46);
        for (double y : {-8.0, -17.0, -26.0})
            Strokes(c, {Oval(0, y, 34 + y * 0.3, 8)}, {{13, INK}, {8.5, HEMP}});
    });
    sheet.Add("anchor", {70, 150, 12}, [](Canvas& c) {
        FootShadow(c, 56);
        cairo_rotate(c, 0.14);
        Strokes(c,
                {Polyline({{0, -12}, {0, -110}}), Polyline({{-26, -94}, {26, -94}}), Oval(0, -122, 11),
                 Curve({-48, -50}, {0, -10}, {48, -50})},
                {{16, INK}, {10, "#5a7884"}});
        for (double side : {-1.0, 1.0})
            Flat(c, Polygon({{side * 56, -70}, {side * 58, -36}, {side * 32, -48}}), "#5a7884", 2.6);
    });
    sheet.Add("bench", {110, 90, 12}, [](Canvas& c) {
        Dice dice(3);
        FootShadow(c, 100);
        DrawParts(c, {{.paths = {Box(-80, -34, 10, 34), Box(70, -34, 10, 34)}, .color = BRASS},
                      {.paths = {RoundBox(-96, -46, 192, 13, 4)}, .color = WOOD, .depth = 0.6}});
        Towels(c, 46, -47, 2, dice);
    });
    sheet.Add("wet_floor", {44, 100, 12}, [](Canvas& c) {
        FootShadow(c, 36);
        DrawParts(c, {{.paths = {Polygon({{-19, -86}, {19, -86}, {31, 0}, {-31, 0}})}, .color = "#ffd23e"}});
        Painted(c, "WET", 0, -70, 12, DEEP);
        Flat(c, Blob({{0, -50, true}, {11, -24}, {0, -13}, {-11, -24}}), "#3a7cb0", 2);
    });
    sheet.Add("palm", {130, 200, 12}, [](Canvas& c) {
        FootShadow(c, 44);
        PotPlant(c, 0, 0, 160, "#3f9a68");
    });
}

// A keg on its side, which rolls to the left, and the sign that warns of it.
static void AddRollingKeg(PictureSheet& sheet) {
    sheet.AddLoop("rolling_keg", 16, 12, {90, 120, 22}, [](Canvas& c, double turn) {
        const double r = 38;
        Flat(c, Oval(6, -4, 56, 15), INK.Alpha(0.45));
        DrawParts(
            c, {{.paths = {Capsule({0, -r}, {16, -r - 22}, r + 1, r - 2)}, .color = "#a84a34", .depth = 2}});
        cairo_translate(c, 0, -r);
        cairo_rotate(c, -turn * TURN);
        Flat(c, Oval(0, 0, r), "#d8d4e0", 2.8);
        Flat(c, Oval(0, 0, r - 7), "#e0603c", 2);
        Clipped(c, Oval(0, 0, r - 7), [&] {
            for (double x : {-17.0, 0.0, 17.0}) Flat(c, Box(x - 1, -r, 2, 2 * r), INK.Alpha(0.4));
        });
        Flat(c, Star(0, 0, 22, 7), "#ffe27a", 2);
        Flat(c, Oval(0, -24, 4), INK);
    });
    sheet.AddLoop("keg_warning", 30, 8, {110, 100, 100}, [](Canvas& c, double turn) {
        WarningSign(c, turn < 0.5, -1);
        Flat(c, Oval(0, 14, 17), INK);
        Flat(c, Star(0, 14, 11, 7), AMBER);
    });
}

static void Suds(cairo_t* c, double x, double y, Dice& dice) {
    Flat(c, Oval(x + dice.Between(-12, 12), y + dice.Between(-12, 12), dice.Between(7, 22)), "#f0fffc", 1.8);
}

// For the captain's entrance: a band that grows to both sides, the foam along its edges, and that at its
// ends, which covers where the other is cut off.
static void AddBanner(PictureSheet& sheet) {
    sheet.AddCentred("banner", 100, 180, [](Canvas& c) {
        Ramp(c, Box(-50, -90, 100, 180), {"#1c4c7c", "#2a9aa8"});
        for (double y : {-90.0, 78.0}) Flat(c, Box(-50, y, 100, 12), BRASS);
    });
    sheet.AddCentred("banner_ends", 160, 270, [](Canvas& c) {
        Dice dice(3);
        for (double side : {-1.0, 1.0}) {
            for (double y : {-108.0, -84.0, -66.0, 66.0, 84.0, 108.0})
                Flat(c, Oval(side * 46, y, 16 + dice.Between(0, 6)), "#f0fffc", 1.8);
            for (double y = -100; y <= 100; y += 10) Suds(c, side * 46, y, dice);
        }
    });
    sheet.Add("banner_foam", {660, 130, 130}, [](Canvas& c) {
        Dice dice(5);
        for (int i = 0; i < 260; ++i) Suds(c, dice.Between(-630, 630), i % 2 ? -92 : 92, dice);
    });
}

void AddProps(PictureSheet& sheet) {
    AddWeather(sheet);
    AddPlumbing(sheet);
    AddFurniture(sheet);
    AddRollingKeg(sheet);
    AddBanner(sheet);
}

}  // namespace steam_docks
