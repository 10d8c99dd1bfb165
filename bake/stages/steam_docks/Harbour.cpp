#include "bake/stages/steam_docks/SteamDocks.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/steam_docks/Fittings.h"

namespace steam_docks {

static const double HORIZON = -150;  // above the quay's edge
static const double MOON = 900;

static void AddSkyAndSea(PictureSheet& sheet) {
    Canvas c = LayerCanvas(QUAY_LENGTH, 0, 460, 30);
    Dice dice(2);
    Ramp(c, Box(-MARGIN, -460, c.Width(), 460 + HORIZON), {"#08202e", "#0f3c4c", "#22707a", "#62b4ac"});
    Stars(c, 0, VIEW_WIDTH, 460, 50, dice);
    Moon(c, MOON, -318, 42, FOG);
    Water(c, Box(-MARGIN, HORIZON, c.Width(), 30 - HORIZON), {"#4a9c9c", "#1c626e", "#0f3e50"},
          FOG.Alpha(0.5), dice);
    Shimmer(c, MOON, HORIZON, 44, 170, CREAM.Alpha(0.7), dice);
    sheet.AddWide("sky", c);
    for (int i = 0; i < 2; ++i)
        sheet.Add("cloud_" + std::to_string(i), {390, 125, 5},
                  [&](Canvas& cloud) { Cloud(cloud, 240 + i * 90, "#1c5866", "#3a8088", dice); });
}

static void Crane(cairo_t* c, double x, double foot, double height, const Color& steel, double line) {
    const double top = foot - height, h = height;
    for (double side : {-1.0, 1.0})
        Lattice(c, {x + side * h * 0.17, foot}, {x + side * h * 0.05, foot - h * 0.5}, h * 0.022, 9, steel,
                line);
    Lattice(c, {x, foot - h * 0.56}, {x - h * 0.62, top}, h * 0.026, 16, steel, line);
    Strokes(c,
            {Polyline({{x + h * 0.16, foot - h * 0.6},
                       {x + h * 0.06, foot - h * 0.86},
                       {x - h * 0.62, top},
                       {x - h * 0.62, top + h * 0.4}})},
            {{2, Mix(steel, DEEP, 0.4)}});
    Flat(c, Box(x - h * 0.1, foot - h * 0.64, h * 0.3, h * 0.15), steel, line * 1.4);
    Flat(c, Box(x - h * 0.08, foot - h * 0.61, h * 0.08, h * 0.06), LAMP);
    Flat(c, Box(x - h * 0.7, top + h * 0.4, h * 0.16, h * 0.09), Mix(steel, COPPER, 0.3), line * 1.4);
}

static void AddFarShore(PictureSheet& sheet) {
    Canvas c = LayerCanvas(QUAY_LENGTH, 0.08, 420);
    Dice dice(6);
    {
        Saved saved(c);
        cairo_translate(c, 0, HORIZON + 2);
        cairo_scale(c, 0.3, 0.3);
        GantryTower(c, 3900, 760, "#236470");
        Skyline(c, 1900, c.Width() / 0.3, {"#2a747c", FOG, 90, 260}, dice);
        BigWheel(c, 2300, -260, 170, "#2a747c");
    }
    for (double x : {60.0, 190.0}) Crane(c, x + 40, HORIZON + 2, 110, "#3a868a", 0);
    Haze(c, Box(-MARGIN, HORIZON - 90, c.Width(), 94), {FOG.Alpha(0), FOG.Alpha(0.6)});
    for (double x = 600; x < c.Width(); x += dice.Between(30, 90))
        Shimmer(c, x, HORIZON + 2, 6, 44, dice.Pick<Color>({AMBER, AMBER, PINK}).Alpha(0.5), dice);
    sheet.AddWide("shore", c);
}

static void AddIsland(PictureSheet& sheet) {
    sheet.Add("island", {170, 190, 70}, [](Canvas& c) {
        Dice dice(3);
        Shimmer(c, 10, 2, 26, 66, LAMP.Alpha(0.6), dice);
        Flat(c,
             Blob({{-160, 2, true},
                   {-110, -22},
                   {-60, -26},
                   {-30, -48},
                   {50, -46},
                   {100, -18},
                   {160, 2, true}}),
             "#1c4c58", 1.6);
        Flat(c, Blob({{-20, -44}, {46, -44}, {84, -20, true}, {30, -30}}), "#3a7478");
        const Path tower = Polygon({{-10, -42}, {-2, -136}, {22, -136}, {30, -42}});
        Flat(c, tower, "#c4e0d8", 1.8);
        Clipped(c, tower, [&] {
            for (double y : {-118.0, -78.0}) Flat(c, Box(-20, y, 60, 19), "#b8585a");
            Flat(c, Box(-12, -140, 15, 100), DEEP.Alpha(0.25));
        });
        Flat(c, Box(0, -158, 20, 20), LAMP, 1.8);
        Flat(c, Box(-8, -140, 36, 6), "#1c4c58", 1.6);
        Flat(c, Polygon({{-5, -158}, {10, -174}, {25, -158}}), "#b8585a", 1.8);
        Flat(c, Polygon({{-62, -26}, {-62, -52}, {-42, -66}, {-22, -52}, {-22, -36}}), "#7aa8a8", 1.6);
        Flat(c, Box(-48, -50, 10, 10), LAMP);
        Haze(c, Box(-170, -60, 340, 64), {FOG.Alpha(0), FOG.Alpha(0.35)});
    });
    sheet.AddLoop("lighthouse_beam", 9, 24, {330, 60, 60}, [](Canvas& c, double turn) {
        const double reach = std::cos(turn * TURN) * 320, facing = std::max(0.0, Swing(turn));
        Headlight(c, {0, -3}, 6, {reach, -32}, 56, 0.4);
        Glow(c, 0, 0, 26 + 32 * facing, 24 + 30 * facing, LAMP.Alpha(0.5 + 0.5 * facing));
        MakeLight(c);
    });
}

static void Freighter(cairo_t* c, double x, double water, Dice& dice) {
    const Color hull = "#1e3a4c";
    const double deck = water - 120;
    for (double at : {200.0, 520.0}) {
        Flat(c, Box(x + at, deck - 190, 7, 190), "#b89a68", 1.8);
        Strokes(c,
                {Polyline({{x + at + 130, deck - 120},
                           {x + at + 3, deck - 50},
                           {x + at + 3, deck - 186},
                           {x + at + 130, deck - 120}})},
                {{2.4, DEEP}});
    }
    for (double at = 130; at < 640; at += 86)
        for (int level = 0, levels = 1 + dice.Below(2); level < levels; ++level)
            Corrugated(c, x + at, deck - 38 * (level + 1), 84, 38,
                       dice.Pick<Color>({"#a85448", "#3a8a88", "#b89044", "#4a6a9c"}), 9);
    Flat(
        c,
        Polygon({{x + 770, deck - 110}, {x + 782, deck - 200}, {x + 846, deck - 200}, {x + 846, deck - 110}}),
        "#c05848", 2.2);
    Flat(c, Box(x + 779, deck - 184, 67, 18), CREAM, 1.6);
    for (auto [left, width, top] :
         {std::array{690.0, 130.0, 122.0}, {676.0, 210.0, 84.0}, {660.0, 250.0, 44.0}}) {
        Flat(c, Box(x + left, deck - top, width, 46), "#bcd8d4", 2.2);
        for (double at = 12; at < width - 16; at += 24)
            Flat(c, Box(x + left + at, deck - top + 13, 13, 13), dice.Chance(0.7) ? LAMP : DEEP, 1.2);
    }
    const Path body = Blob({{x - 30, deck - 34, true},
                            {x + 110, deck - 6},
                            {x + 300, deck, true},
                            {x + 950, deck, true},
                            {x + 930, water - 30},
                            {x + 900, water, true},
                            {x + 60, water, true},
                            {x + 30, water - 70}});
    Flat(c, body, hull);
    Clipped(c, body, [&] {
        Flat(c, Box(x, water - 30, 960, 30), "#96423e");
        Flat(c, Box(x, water - 35, 960, 5), CREAM);
        for (double at = 120; at < 940; at += 110) Flat(c, Box(x + at, deck, 2, 86), INK.Alpha(0.3));
        for (double at = 400; at < 900; at += 55)
            Flat(c, Oval(x + at, deck + 40, 7), dice.Chance(0.6) ? LAMP : DEEP, 1.6);
    });
    Strokes(c, {body}, {{2.4, INK}});
    Painted(c, "LADY LATHER", x + 220, deck + 26, 20, CREAM);
    Strokes(c,
            {Polyline({{x + 62, deck + 6}, {x + 62, deck + 50}}),
             Curve({x + 46, deck + 38}, {x + 62, deck + 54}, {x + 78, deck + 38})},
            {{4.4, "#8ab0b0"}});
    Bulbs(c, {x - 26, deck - 36}, {x + 203, deck - 190}, 20, 9, {LAMP});
    Bulbs(c, {x + 203, deck - 190}, {x + 523, deck - 190}, 34, 11, {LAMP});
    for (double at = 400; at < 900; at += 110) Shimmer(c, x + at, water, 14, 50, LAMP.Alpha(0.4), dice);
}

static void Tug(cairo_t* c, double x, double water) {
    Flat(c, Box(x + 34, water - 116, 26, 70), "#d89a3e", 2.2);
    Flat(c, Box(x + 34, water - 116, 26, 14), DEEP, 2);
    Flat(c, RoundBox(x + 70, water - 100, 66, 64, 6), "#cfe4dc", 2.2);
    Flat(c, Box(x + 64, water - 106, 80, 9), "#b8504a", 2);
    for (double at : {80.0, 106.0}) Flat(c, Box(x + at, water - 90, 20, 20), LAMP, 1.6);
    Flat(c,
         Blob({{x - 30, water - 34, true},
               {x + 110, water - 40},
               {x + 196, water - 58, true},
               {x + 170, water, true},
               {x - 14, water, true}}),
         "#b8504a", 2.4);
    for (double at = 10; at < 160; at += 44) Strokes(c, {Oval(x + at, water - 22, 9)}, {{8, DEEP}});
}

static void AddShips(PictureSheet& sheet) {
    Canvas c = LayerCanvas(QUAY_LENGTH, 0.5, 460, 10);
    Dice dice(4);
    Tug(c, 1850, -44);
    Crane(c, 2250, -70, 380, "#3c8488", 1);
    Freighter(c, 860, -52, dice);
    Haze(c, Box(-MARGIN, -460, c.Width(), 430), {Color("#22707a").Alpha(0.36), FOG.Alpha(0.2)});
    sheet.AddWide("ships", c);
}

void AddHarbour(PictureSheet& sheet) {
    AddSkyAndSea(sheet);
    AddFarShore(sheet);
    AddIsland(sheet);
    AddShips(sheet);
}

}  // namespace steam_docks
