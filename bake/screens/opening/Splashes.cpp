// Two firms of Port Lumen present the game.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/screens/opening/Opening.h"
#include "bake/sheet/PictureSheet.h"

// A boxing glove in a bowl of noodles.
static void DrawKrillo(cairo_t* c) {
    Glow(c, 0, -50, 330, 240, PINK.Alpha(0.2));
    Neon(c,
         {Curve({-104, -70}, {-92, 6}, {-38, 22}), Curve({104, -70}, {92, 6}, {38, 22}),
          Polyline({{-38, 22}, {-42, 38}, {42, 38}, {38, 22}}), Polyline({{-104, -70}, {104, -70}})},
         TEAL, 8);
    std::vector<Point> noodle;
    for (double x = -72; x <= 72; x += 3) noodle.push_back({x, -34 + 9 * std::sin(x / 7.6)});
    Neon(c, {Polyline(noodle)}, AMBER, 6);
    Neon(c, {Polyline({{14, -84}, {10, -112}, {66, -112}, {62, -84}})}, CREAM, 7);
    Neon(c,
         {Blob({{12, -124, true},
                {-14, -146},
                {-10, -172},
                {10, -178, true},
                {16, -208},
                {52, -222},
                {86, -200},
                {84, -158},
                {64, -124, true}}),
          Curve({10, -178}, {38, -170}, {32, -146})},
         RED, 8);
    for (double x : {-70.0, -38.0})
        Neon(c, {Curve({x, -92}, {x - 16, -108}, {x, -124}), Curve({x, -124}, {x + 16, -140}, {x, -156})},
             RIM, 4.5);
    Neon(c, CentredLetters("KRILLO", 0, 146, {76, 10, 0.14, 22}), PINK, 10);
    Strokes(c, CentredLetters("SOUP & BOXING", 0, 200, {24, 4.4, 0.1, 12}), {{4.4, CREAM}});
}

// A bulb in a ring of six orbs.
static void DrawPowerAndLight(cairo_t* c) {
    const Point middle{-230, 0};
    Glow(c, middle.x, middle.y, 190, 190, AMBER.Alpha(0.22));
    Strokes(c, {Oval(middle.x, middle.y, 104)}, {{4, AMBER}});
    const Color orbs[] = {SKYBLUE, "#ffe84a", RED, LIME, TEAL, AMBER};
    for (int i = 0; i < 6; ++i) {
        const double angle = i * PI / 3, x = middle.x + 104 * std::sin(angle), y = -104 * std::cos(angle);
        Glow(c, x, y, 44, 44, orbs[i].Alpha(0.6));
        Flat(c, Oval(x, y, 17), orbs[i], 4);
        Flat(c, Oval(x + 3, y - 3, 9), Mix(orbs[i], CREAM, 0.7));
    }
    const Bone bulb(middle);
    DrawParts(c, {{.paths = {RoundBox(middle.x - 19, 34, 38, 28, 7)},
                   .color = "#a8b4d0",
                   .details = {{Box(middle.x - 22, 44, 44, 5), "#5a648c", 0}}},
                  {.paths = {Blob({{0, -66},
                                   {36, -50},
                                   {45, -14},
                                   {28, 16},
                                   {21, 38, true},
                                   {-21, 38, true},
                                   {-28, 16},
                                   {-45, -14},
                                   {-36, -50}},
                                  bulb)},
                   .color = "#fff0a8",
                   .depth = 1.4}});
    Flat(c,
         Polygon({bulb.At(6, -46), bulb.At(-17, -8), bulb.At(-2, -8), bulb.At(-7, 22), bulb.At(17, -20),
                  bulb.At(3, -20)}),
         "#ff8a2e", 2);
    Strokes(c, CentredLetters("PORT LUMEN", 150, 4, {54, 11, 0, 7}), {{11, CREAM}});
    Strokes(c, {Polyline({{-66, 28}, {366, 28}})}, {{4, AMBER}});
    Strokes(c, CentredLetters("POWER & LIGHT", 150, 76, {28, 5.5, 0, 12}), {{5.5, AMBER}});
}

void BakeSplashes(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddCentred("krillo", 700, 600, DrawKrillo);
    sheet.AddCentred("power_and_light", 900, 400, DrawPowerAndLight);
    sheet.Write(output);
}
