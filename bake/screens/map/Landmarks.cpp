// The eight places of the night, small, each in the colours of its stage.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/screens/map/Map.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Street.h"

static void DrawNeonMile(Canvas& c) {
    Dice dice(3);
    Glow(c, 0, -56, 150, 90, PINK.Alpha(0.4));
    Block(c, -34, -26, 44, 92, "#6a48b0", dice, 0.7);
    Block(c, 22, -26, 50, 72, "#a04a94", dice, 0.7);
    Block(c, -82, -6, 52, 68, "#8a3c8c", dice, 0.7);
    Block(c, 78, -4, 52, 80, "#4a58b0", dice, 0.7);
    Block(c, -2, 0, 96, 44, "#c04a86", dice, 0);
    Ramp(c, Box(-42, -24, 80, 23), {"#ffe8a0", "#ff9a6a"});
    for (double x = -36; x < 34; x += 19)
        Flat(c, RoundBox(x, -19, 11, 18, 2), dice.Pick<Color>({TEAL, PINK, SKYBLUE}), 1.6);
    Awning(c, -48, -36, 92, 12, TEAL, CREAM, Hem::Scallops);
    NeonSign(c, "NEON", -2, -70, 17, TEAL);
    UprightSign(c, "BAR", -104, -92, 12, AMBER, "#20104a");
    Neon(c, {Star(80, -104, 15, 5, UPRIGHT, 0.5)}, PINK, 2.6);
}

static void DrawSteamDocks(Canvas& c) {
    Dice dice(4);
    const Color brass = "#e0a848";
    Glow(c, 0, -44, 150, 80, TEAL.Alpha(0.3));
    std::vector<Path> crane = {Polyline({{-98, -6}, {-92, -96}, {-84, -96}, {-78, -6}}),
                               Polyline({{-116, -92}, {-30, -104}}),
                               Polyline({{-116, -92}, {-88, -116}, {-40, -103}}),
                               Polyline({{-97, -20}, {-81, -40}, {-95, -58}, {-83, -76}})};
    Strokes(c, {Polyline({{-46, -102}, {-46, -70}})}, {{2.4, INK}});
    Strokes(c, crane, {{8, INK}, {4, brass}});
    Block(c, -46, -56, 24, 13, RED, dice, 0);
    Block(c, -62, -2, 36, 17, "#2a9aa0", dice, 0);
    Block(c, -92, 4, 32, 16, "#e0763a", dice, 0);
    DrawParts(c, {{.paths = {RoundBox(76, -98, 15, 60, 2)},
                   .color = brass,
                   .details = {{Box(70, -90, 30, 6), "#a06a2e"}}},
                  {.paths = {Capsule({32, -104}, {32, -86}, 3, 5)}, .color = brass},
                  {.paths = {Oval(32, -52, 42, 38)}, .color = "#3ac0b0", .depth = 2.4},
                  {.paths = {Box(-26, -46, 122, 48)},
                   .color = "#e8f4f0",
                   .details = {{Box(-30, -50, 130, 12), brass}}}});
    for (double x : {-8.0, 20.0, 48.0, 76.0}) Flat(c, RoundBox(x - 8, -30, 17, 30, 8), "#ffd078", 2.4);
}

static void DrawTent(cairo_t* c, double x, double y, double size, const Color& cloth) {
    std::vector<Detail> stripes;
    for (double at = -1; at < 1; at += 0.5)
        stripes.push_back(
            {Polygon({{x, y - size * 1.7}, {x + size * 1.5 * at, y}, {x + size * 1.5 * (at + 0.25), y}}),
             CREAM, 0});
    DrawParts(
        c,
        {{.paths = {Polygon({{x, y - size * 1.5}, {x, y - size * 1.95}, {x + size * 0.45, y - size * 1.78}})},
          .color = AMBER},
         {.paths = {Box(x - size * 0.85, y - size * 0.65, size * 1.7, size * 0.65)},
          .color = cloth,
          .details = stripes},
         {.paths = {Blob({{x, y - size * 1.55, true},
                          {x + size * 0.4, y - size},
                          {x + size, y - size * 0.62, true},
                          {x - size, y - size * 0.62, true},
                          {x - size * 0.4, y - size}})},
          .color = cloth,
          .details = stripes}});
    Flat(c, Polygon({{x, y - size * 0.55}, {x + size * 0.25, y}, {x - size * 0.25, y}}), "#ffd078", 2);
}

// On its pier; the big wheel turns behind it.
static void DrawTigerFair(Canvas& c) {
    for (double x = -96; x <= 112; x += 26) Flat(c, Box(x, 14, 7, 24), "#4a2c48", 2);
    const Path deck = Polygon({{-92, -34}, {130, -34}, {118, 20}, {-108, 20}});
    Flat(c, deck, "#a8643e", 3.4);
    Clipped(c, deck, [&] {
        for (double x = -110; x < 140; x += 13)
            Strokes(c, {Polyline({{x + 14, -34}, {x, 20}})}, {{1.4, INK.Alpha(0.4)}});
    });
    Glow(c, 10, -40, 150, 90, AMBER.Alpha(0.35));
    Strokes(c, {Polyline({{30, -14}, {60, -90}, {90, -14}})}, {{10, INK}, {5.5, CREAM}});
    DrawTent(c, -32, -2, 48, "#e0403e");
    DrawTent(c, 92, 12, 22, "#f08a2e");
    Bulbs(c, {-28, -74}, {92, -24}, 16, 7, {AMBER, PINK, TEAL});
}

static void DrawWheel(Canvas& c) {
    std::vector<Path> frame = {Oval(0, 0, 56), Oval(0, 0, 34)};
    for (int i = 0; i < 10; ++i)
        frame.push_back(Polyline({{0, 0}, {56 * std::cos(i * TURN / 10), 56 * std::sin(i * TURN / 10)}}));
    Strokes(c, frame, {{6, INK}, {2.6, "#ffd878"}});
    for (int i = 0; i < 10; ++i) {
        const Color color = i % 2 ? RED : AMBER;
        const Point at{56 * std::cos(i * TURN / 10), 56 * std::sin(i * TURN / 10)};
        Glow(c, at.x, at.y, 20, 20, color.Alpha(0.6));
        Flat(c, Oval(at.x, at.y, 8), color, 2.4);
    }
    Flat(c, Oval(0, 0, 7), RED, 2.4);
}

static void DrawMossPark(Canvas& c) {
    Dice dice(6);
    auto tree = [&](double x, double y, double size, const Color& leaf) {
        DrawParts(c,
                  {{.paths = {Capsule({x, y}, {x, y - size}, size * 0.2, size * 0.14)}, .color = "#6a4450"},
                   {.paths = {Oval(x - size * 0.55, y - size * 1.15, size * 0.6),
                              Oval(x + size * 0.55, y - size * 1.15, size * 0.62),
                              Oval(x, y - size * 1.65, size * 0.7)},
                    .color = leaf,
                    .depth = 2}});
    };
    Glow(c, 0, -34, 160, 80, LIME.Alpha(0.2));
    tree(-58, -34, 28, "#2f8a5e");
    tree(62, -34, 27, "#2a7c66");
    tree(0, -40, 31, "#3a9a58");
    Flat(c, Blob({{-56, -16}, {-20, -32}, {36, -30}, {62, -14}, {30, 2}, {-30, 2}}), "#3aa0c8", 3);
    Flat(c, Oval(14, -16, 14, 5), "#e8fcff");
    for (double x : {-34.0, -16.0, 40.0}) Flat(c, Oval(x, -12 + x * 0.05, 6, 3), LIME, 1.4);
    tree(-104, -6, 28, "#48a85a");
    tree(106, -8, 30, "#3a9a6a");
    for (int i = 0; i < 16; ++i) {
        const Point fly{dice.Between(-120, 120), dice.Between(-84, -6)};
        Glow(c, fly.x, fly.y, 10, 10, LIME.Alpha(0.8));
        Flat(c, Oval(fly.x, fly.y, 1.8), "#faffc0");
    }
}

static void DrawPowerPlant(Canvas& c) {
    const Color steel = "#b8c8e0", yellow = "#ffd23a";
    Glow(c, 0, -50, 150, 90, SKYBLUE.Alpha(0.35));
    for (double x : {-78.0, -22.0}) {
        const double y = x < -50 ? -6 : -22;
        DrawParts(c, {{.paths = {Blob({{x - 21, y - 92, true},
                                       {x + 21, y - 92, true},
                                       {x + 19, y - 56},
                                       {x + 32, y, true},
                                       {x - 32, y, true},
                                       {x - 19, y - 56}})},
                       .color = steel,
                       .details = {{Box(x - 40, y - 84, 80, 9), RED, 0}},
                       .depth = 2.4}});
    }
    Strokes(c,
            {Polyline({{92, -8}, {102, -108}, {112, -8}}), Polyline({{84, -92}, {120, -92}}),
             Polyline({{88, -74}, {116, -74}})},
            {{7, INK}, {3.2, steel}});
    std::vector<Detail> stripes = {{Box(-40, -12, 140, 14), yellow}};
    for (double x = -34; x < 90; x += 18)
        stripes.push_back({Polygon({{x + 8, -12}, {x + 16, -12}, {x + 8, 2}, {x, 2}}), INK, 0});
    DrawParts(c, {{.paths = {Polygon(
                       {{-30, 2}, {-30, -48}, {8, -66}, {8, -48}, {46, -66}, {46, -48}, {84, -66}, {84, 2}})},
                   .color = "#7c94c4",
                   .details = stripes,
                   .depth = 1.4}});
    for (double x : {-22.0, 52.0}) Flat(c, Box(x, -40, 24, 18), "#c8f4ff", 2.2);
    Glow(c, 28, -36, 40, 40, yellow.Alpha(0.6));
    Flat(c, Polygon({{33, -58}, {16, -32}, {26, -32}, {22, -14}, {40, -41}, {30, -41}}), yellow, 2.6);
}

static void DrawGantryTower(Canvas& c) {
    Dice dice(9);
    const Color marble = "#2c2844", gold = "#ffc02e";
    Glow(c, 0, -110, 110, 110, RED.Alpha(0.4));
    Block(c, -46, -4, 36, 58, "#3a3458", dice, 0.6);
    Block(c, 46, -4, 36, 74, "#3a3458", dice, 0.6);
    Block(c, 0, -106, 42, 46, marble, dice, 0.8);
    Block(c, 0, 2, 62, 110, marble, dice, 0.7);
    for (double x : {-31.0, 31.0}) Strokes(c, {Polyline({{x, 0}, {x, -108}})}, {{3, gold}});
    Flat(c, RoundBox(-11, -20, 22, 22, 5), gold, 2.2);
    Flat(c, Polygon({{-22, -154}, {-26, -178}, {-11, -166}, {2, -186}, {14, -166}, {28, -178}, {24, -154}}),
         gold, 3);
    Flat(c, Oval(0, -86, 17), marble, 3);
    Neon(c, SignLetters().Write("G", -8, -76, {20, 4, 0, 0}), RED, 3.4);
    Strokes(c, {Polyline({{70, -158}, {56, -134}, {66, -132}, {48, -106}})}, {{7, INK}, {3.6, "#fff690"}});
    for (double side : {-1.0, 1.0})
        DrawParts(c, {{.paths = {Oval(side * 56, -160, 22, 13), Oval(side * 78, -156, 20, 11),
                                 Oval(side * 68, -170, 17, 12)},
                       .color = "#5a4c8c",
                       .depth = 1.4}});
}

static void DrawGridZero(Canvas& c) {
    const Path screen = RoundBox(-62, -92, 124, 86, 12);
    Glow(c, 0, -48, 110, 84, TEAL.Alpha(0.4));
    Strokes(c, {screen}, {{16, INK}});
    Flat(c, screen, "#05060f");
    Clipped(c, screen, [&] {
        std::vector<Path> grid;
        for (double y : {-48.0, -40.0, -29.0, -14.0}) grid.push_back(Polyline({{-62, y}, {62, y}}));
        for (double x = -60; x <= 60; x += 15) grid.push_back(Polyline({{x, -48}, {x * 2.4, -6}}));
        Strokes(c, grid, {{1.6, TEAL}});
        Neon(c, {Polygon({{-18, -54}, {0, -82}, {18, -54}})}, PINK, 2.4);
        Neon(c, {Box(-48, -68, 13, 13), Box(34, -76, 11, 11)}, LIME, 1.8);
    });
    Neon(c, {screen}, TEAL, 3.4);
}

static void DrawPaperTown(Canvas& c) {
    cairo_rotate(c, 0.07);
    const Path page = Polygon({{-66, -94}, {46, -94}, {64, -76}, {64, -6}, {-66, -6}});
    Flat(c, Moved(page, 6, 8), INK.Alpha(0.45));
    Flat(c, page, "#faf4e4", 4);
    Clipped(c, page, [&] {
        for (double at = -96; at < 66; at += 11)
            Strokes(c, {Polyline({{at, -94}, {at, 0}}), Polyline({{-66, at}, {66, at}})}, {{1, "#b0cce8"}});
    });
    Strokes(c,
            {Polyline({{-58, -18}, {56, -19}}),
             Polyline({{-48, -18}, {-47, -50}, {-30, -70}, {-13, -49}, {-14, -18}}),
             Polyline({{-52, -48}, {-9, -50}}), Box(-36, -36, 11, 18),
             Polyline({{-4, -19}, {-3, -62}, {24, -63}, {23, -19}}), Box(4, -54, 11, 10), Oval(42, -46, 11),
             Polyline({{42, -35}, {42, -19}}), Oval(-2, -79, 6)},
            {{2.4, "#4a4860"}});
    Flat(c, Polygon({{46, -94}, {46, -76}, {64, -76}}), "#d8d0c0", 2.4);
    DrawParts(c,
              {{.paths = {Polygon({{50, -8}, {54, -22}, {86, -58}, {95, -50}, {63, -14}})},
                .color = AMBER,
                .details = {{Oval(50, -8, 13), CREAM}, {Oval(50, -8, 5), INK}, {Oval(93, -57, 10), PINK}}}});
}

void AddLandmarks(PictureSheet& sheet) {
    int stage = 0;
    for (auto draw : {DrawNeonMile, DrawSteamDocks, DrawTigerFair, DrawMossPark, DrawPowerPlant,
                      DrawGantryTower, DrawGridZero, DrawPaperTown})
        sheet.AddAt("stage_" + std::to_string(++stage), 340, 290, 170, 230, draw);
    sheet.AddCentred("wheel", 160, 160, DrawWheel);
}
