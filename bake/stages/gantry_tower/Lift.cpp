// The glass lift on the outside of the tower: its cabin, the steel that passes, and the city that sinks away.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/gantry_tower/Deco.h"
#include "bake/stages/gantry_tower/GantryTower.h"
#include "bake/stages/gantry_tower/Storm.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"

namespace gantry_tower {

static const int HALF = VIEW_SIDE;

static void Cabin(Canvas& c) {
    for (double x : {-560.0, -130.0, 300.0})  // gleams on the glass
        for (double width : {70.0, 16.0}) {
            const double at = x + (width < 20 ? 96 : 0);
            Flat(c, Polygon({{at + 150, -450}, {at + 150 + width, -450}, {at + width, 0}, {at, 0}}),
                 Color("#d0f0f4").Alpha(0.06));
        }
    std::vector<Path> bars;
    for (double x : {-640.0, -213.0, 213.0, 640.0}) {
        bars.push_back(Polyline({{x, 0}, {x, -450}}));
        for (double side : {-1.0, 1.0})
            for (double reach : {213.0, 110.0})
                bars.push_back(Curve({x, -200}, {x + side * reach * 0.3, -330}, {x + side * reach, -410}));
    }
    Strokes(c, bars, {{13, INK}, {8, BRASS}, {2.6, GOLD}});
    for (double x : {-640.0, -213.0, 213.0, 640.0}) {
        Glow(c, x, -206, 100, 100, WARM.Alpha(0.5));
        Gilded(c, Polygon({{x - 16, -192}, {x + 16, -192}, {x, -156}}));
        Flat(c, Oval(x, -208, 19), "#fff4d0", 2.6);
    }
    Gilded(c, Box(-HALF - 5, -450, 2 * HALF + 10, 46));
    for (double x = -HALF + 26; x < HALF; x += 61)
        Strokes(c, {Polyline({{x, -20}, {x, -76}}), Curve({x - 30, -20}, {x, -58}, {x + 30, -20})},
                {{6, INK}, {3, BRASS}});
    Gilded(c, Box(-HALF - 5, -86, 2 * HALF + 10, 11));
    Flat(c, Box(-HALF - 5, -22, 2 * HALF + 10, 24), JET, 2.6);
    Flat(c, Box(-HALF, -18, 2 * HALF, 3), GOLD);
}

// Its anchor is the needle's pivot.
static void FloorDial(Canvas& c) {
    Gilded(c, Box(-5, -220, 10, 150));
    Clipped(c, Box(-100, -100, 200, 112), [&] {
        Gilded(c, Oval(0, 0, 88), 3);
        Flat(c, Oval(0, 0, 76), JET, 2);
    });
    Gilded(c, Box(-96, 6, 192, 12));
    for (int floor = 0; floor <= 90; floor += 15) {
        const double angle = (195 + floor * 150 / 90.0) * PI / 180;
        if (floor % 30 == 0)
            Painted(c, std::to_string(std::max(1, floor)), 56 * std::cos(angle), 56 * std::sin(angle) - 7, 14,
                    CREAM);
        else
            Flat(c, Oval(60 * std::cos(angle), 60 * std::sin(angle), 3), AMBER);
    }
}

static void CabinFloor(Canvas& c) {
    Dice dice(5);
    const Path all = Box(-HALF, 0, 2 * HALF, c.Height());
    Ramp(c, all, {"#1c4448", "#163640", "#0e2230"});
    Veins(c, all, Color("#b8e8e0").Alpha(0.12), dice);
    Pave(c, -HALF, HALF, 0, c.Height(),
         {.width = 213, .firstRow = 56, .growth = 1.3, .joint = BRASS.Alpha(0.35), .stagger = 0}, dice);
    for (double x : {-640.0, -213.0, 213.0, 640.0}) Glow(c, x, 70, 120, 110, WARM.Alpha(0.16));
    for (double y : {20.0, 276.0}) {
        Flat(c, Box(-HALF, y, 2 * HALF, 3), GOLD.Alpha(0.5));
        for (double x = -HALF; x < HALF; x += 50)
            Flat(c, Polygon({{x, y + 3}, {x + 50, y + 3}, {x + 22, y + 14}}), GOLD.Alpha(0.22));
    }
    cairo_translate(c, 0, 150);
    cairo_scale(c, 1, 0.3);
    Flat(c, Star(0, 0, 300, 8, 0, 0.45), GOLD.Alpha(0.14));
    Strokes(c, {Oval(0, 0, 310), Oval(0, 0, 335)}, {{8, GOLD.Alpha(0.3)}});
}

static void Storey(cairo_t* c) {
    const Color steel = "#24303e";
    Flat(c, Box(-5, -54, 2 * HALF + 10, 50), steel, 3);
    Flat(c, Box(0, -50, 2 * HALF, 5), "#4a6470");
    Rivets(c, {10, -16}, {2 * HALF, -16}, 28, "#4a6470");
    for (double x = 120; x < 2 * HALF; x += 290) {
        Glow(c, x, -32, 46, 30, RED.Alpha(0.6));
        Flat(c, Oval(x, -32, 6), "#ff9a8a", 1.6);
    }
}

static void CityBelow(Canvas& c) {
    Dice dice(12);
    Water(c, Box(-HALF, -300, 2 * HALF, 300), {"#3f7470", "#1f4a54", "#12303e"}, Color("#bfe8e4").Alpha(0.3),
          dice);
    std::vector<Path> bridge{Polyline({{-HALF, -262}, {-120, -250}})};
    for (double x : {-560.0, -380.0, -200.0}) {
        bridge.push_back(Polyline({{x, -244}, {x, -312}}));
        bridge.push_back(Curve({x - 180, -312}, {x - 90, -266}, {x, -312}));
    }
    Strokes(c, bridge, {{3.4, "#a8443e"}});
    for (double x = -HALF; x < -130; x += 30) Glow(c, x, -264, 8, 8, AMBER);
    for (int row = 0; row < 5; ++row) {
        const Color tone = Mix("#1c3c4a", "#0a101e", row / 4.0);
        const double size = 1 + row * 0.55, foot = -236 + row * 62;
        for (double x = row == 0 ? -150 : -HALF; x < HALF;) {
            const double width = dice.Between(20, 44) * size,
                         height = dice.Between(24, 66) * size * (row == 1 && x < -150 ? 0.3 : 1);
            Flat(c, Box(x, foot - height, width, height + 80), tone);
            Flat(c, Box(x, foot - height, width, 2 * size), Mix(tone, "#7aa890", 0.35));
            for (double y = foot - height + 8 * size; y < foot; y += 9 * size)
                for (double at = x + 4 * size; at < x + width - 6 * size; at += 8 * size)
                    Flat(c, Box(at, y, 3.4 * size, 4 * size),
                         dice.Chance(0.1) ? WARM : Color("#5a9098").Alpha(0.28));
            x += width + dice.Between(0, 8);
        }
    }
}

static void Airship(Canvas& c) {
    for (double side : {-1.0, 1.0})
        Flat(c, Polygon({{-130, -60}, {-196, -60 + side * 52}, {-180, -60}}), "#7a3494", 2.4);
    Flat(c, RoundBox(-36, -14, 84, 26, 9), BRASS, 2.4);
    for (double x = -24; x < 40; x += 16) Flat(c, Box(x, -3, 9, 7), "#fff0c0");
    DrawParts(
        c,
        {{.paths = {Blob({{-186, -60, true}, {-70, -110}, {100, -108}, {170, -60}, {100, -12}, {-70, -10}})},
          .color = "#6a7488",
          .depth = 2.4}});
    NeonSign(c, "PAY UP", 10, -76, 30, AMBER);
}

void AddLift(PictureSheet& sheet) {
    sheet.Add("cabin", {HALF, 450, 2}, Cabin);
    sheet.Add("cabin_floor", {HALF, 0, int(FLOOR_DEPTH) + 30}, CabinFloor);
    sheet.Add("dial", {100, 220, 22}, FloorDial);
    sheet.Add("needle", {12, 66, 12}, [](Canvas& c) {
        Flat(c, Polygon({{-5, 0}, {0, -46}, {5, 0}}), "#ff5a4a", 1.6);
        Gilded(c, Oval(0, 0, 8), 2);
    });
    sheet.Add("landing_light", {300, 330, 300}, [](Canvas& c) {  // where the lift halts
        Glow(c, 0, -10, 290, 300, WARM.Alpha(0.55));
        MakeLight(c);
    });
    Canvas storey(2 * HALF, 70, 0, 66);
    Storey(storey);
    sheet.Add("storey", storey);
    sheet.Add("mast", {34, 724, 0}, [](Canvas& c) { Lattice(c, {0, 0}, {0, -720}, 24, 12, "#35505c"); });

    sheet.Add("low_sky", {HALF, 490, 0}, [](Canvas& c) {
        Dice dice(62);
        Ramp(c, Box(-HALF, -490, 2 * HALF, 490), {"#0e1c2a", "#356a6c", "#7aa890", "#4a8078", "#27505a"});
        CloudBank(c, -HALF, HALF, -400, 58, "#1a3644", "#33626a", dice, /*hangs=*/true);
    });
    sheet.Add("city_below", {HALF, 320, 0}, CityBelow);
    sheet.Add("airship", {200, 150, 30}, Airship);
    for (int i = 0; i < 2; ++i)
        sheet.Add("storm_cloud_" + std::to_string(i), {440, 170, 6}, [&](Canvas& c) {
            Dice dice(unsigned(40 + i));
            cairo_scale(c, 2.2, 2.2);
            cairo_translate(c, -170, 0);
            Cloud(c, 260 + i * 80, "#2a4a5c", "#4f7a84", dice);
        });
}

}  // namespace gantry_tower
