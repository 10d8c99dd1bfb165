// The ninetieth floor: a gallery of ancestors who all have one face, and the hall where the baron dines.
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
#include "bake/stages/kit/Works.h"

namespace gantry_tower {

static const double HALL_LENGTH = 1000, HALL_HEIGHT = 450, TABLE = 2295;
static const Color CRIMSON = "#6a1a30", WALNUT = "#3e2226", SILVER = "#d4dce8", LINEN = "#e8e0d8";
static const Color ORBS[] = {"#ff6a3a", "#4ab0ff", "#ffe84a", "#8af0c8", "#e8b878", "#8ad04a"};

static void Damask(cairo_t* c, double left, double right) {
    Ramp(c, Box(left, -HALL_HEIGHT, right - left, HALL_HEIGHT), {"#2e0c1e", CRIMSON, "#54142a"});
    for (int row = 0; row < 8; ++row)
        for (double x = left + row % 2 * 32; x < right; x += 64) {
            const double y = -110 - row * 46;
            Flat(c, Star(x, y, 19, 4, 0, 0.36), Color("#c8485a").Alpha(0.2));
            Flat(c, Oval(x, y, 3), GOLD.Alpha(0.3));
        }
    Flat(c, Box(left, -86, right - left, 88), WALNUT, 2.6);
    for (double x = left; x < right; x += 110)
        Strokes(c, {Box(x + 12, -68, 86, 48)}, {{5, "#24121a"}, {1.6, BRASS}});
    Gilded(c, Box(left, -92, right - left, 8), 2);
}

static void Ancestor(cairo_t* c, double x, const std::string& name, const Color& ground, const Color& coat) {
    Glow(c, x, -270, 150, 130, WARM.Alpha(0.25));
    Gilded(c, RoundBox(x - 84, -306, 168, 196, 8), 3);
    const Path canvas = Box(x - 68, -290, 136, 164);
    Ramp(c, canvas, {ground, Shade(ground, 0.7)});
    BaronsColors colors = BaronsColors::Alive();
    colors.coat = colors.band = coat;
    Clipped(c, canvas, [&] { BaronsHead(c, {x, -204}, 35, colors); });
    Strokes(c, {canvas}, {{2.6, INK}});
    Gilded(c, Box(x - 62, -122, 124, 22), 2);
    Painted(c, name, x, -117, 12, JET);
}

static void Axe(cairo_t* c, Point grip, double turn, const Color& blade) {
    Saved saved(c);
    cairo_translate(c, grip.x, grip.y);
    cairo_rotate(c, turn);
    Flat(c, RoundBox(-4, -86, 8, 150, 3), "#9a6a44", 2.2);
    const double side = turn < 0 ? -1 : 1;
    Flat(c,
         Blob({{0, -76, true},
               {side * 22, -80},
               {side * 36, -94, true},
               {side * 46, -64},
               {side * 36, -34, true},
               {side * 22, -50},
               {0, -54, true}}),
         blade, 2.4);
}

static void Armour(cairo_t* c, double x) {
    const Color steel = "#8a94b0";
    Flat(c, Box(x - 42, -22, 84, 24), JET, 2.6);
    Axe(c, {x + 50, -130}, 0.01, SILVER);
    DrawParts(c,
              {{.paths = {Capsule({x - 14, -90}, {x - 17, -30}, 13, 10),
                          Capsule({x + 14, -90}, {x + 17, -30}, 13, 10)},
                .color = steel},
               {.paths = {Oval(x, -122, 39, 44)},
                .color = steel,
                .details = {{Box(x - 40, -104, 80, 9), GOLD}},
                .depth = 2},
               {.paths = {Capsule({x - 36, -148}, {x - 46, -100}, 14, 9),
                          Capsule({x + 34, -148}, {x + 48, -112}, 14, 9)},
                .color = steel},
               {.paths = {RoundBox(x - 20, -202, 40, 44, 12)},
                .color = steel,
                .details = {{Box(x - 15, -187, 30, 6), INK}}},
               {.paths = {Box(x - 17, -238, 34, 36), RoundBox(x - 29, -207, 58, 8, 4)}, .color = "#352a52"}});
}

static void Fireplace(cairo_t* c, double x, Dice& dice) {
    Marble(c, Box(x - 130, -150, 260, 150), dice);
    Strokes(c, {Box(x - 130, -150, 260, 150)}, {{3, INK}});
    Ramp(c, Blob({{x - 84, 0, true}, {x - 80, -90}, {x, -118}, {x + 80, -90}, {x + 84, 0, true}}),
         {"#0c060c", "#8a3018"});
    Gilded(c, Box(x - 146, -166, 292, 18));
    for (int i = 0; i < 4; ++i)
        Axe(c, {x + (i < 2 ? -14 : 14), -216}, (i - 1.5) * 0.62, Mix(ORBS[i], SILVER, 0.35));
    Gilded(
        c,
        Blob({{x - 28, -240, true}, {x + 28, -240, true}, {x + 24, -204}, {x, -182, true}, {x - 24, -204}}));
    Painted(c, "G", x, -229, 26, CRIMSON);
}

static void Flames(Canvas& c, double turn) {
    Glow(c, 0, -30, 150, 110, Color("#ff8a3a").Alpha(0.4 + 0.08 * std::sin(turn * 19)));
    MakeLight(c);
    for (auto [color, size] : {std::pair<Color, double>{"#f0502a", 1}, {"#ffa838", 0.72}, {"#fff0a0", 0.4}})
        for (int i = -2; i <= 2; ++i) {
            const double beat = Swing(turn + i * 0.37), x = i * 23;
            Flat(c,
                 Blob({{x - 19 * size, -12},
                       {x - 12 * size, -36 * size},
                       {x + beat * 8, -(78 - std::abs(i) * 13 + beat * 12) * size, true},
                       {x + 17 * size, -26 * size},
                       {x + 8, -6}}),
                 color);
        }
    for (double x : {-28.0, 26.0})
        Flat(c, Capsule({x - 30, -8 - x / 8}, {x + 30, -8 + x / 8}, 8, 8), "#3e2226", 2);
}

static void Drape(cairo_t* c, double x, double side) {
    const Path cloth = Blob({{x, -450, true},
                             {x + side * 110, -450, true},
                             {x + side * 84, -270},
                             {x + side * 26, -140, true},
                             {x + side * 48, -4, true},
                             {x, -4, true}});
    Ramp(c, cloth, {"#3a1450", "#6a2c84", "#3a1450"});
    Clipped(c, cloth, [&] {
        for (double k : {0.25, 0.5, 0.75})
            Strokes(c,
                    {Curve({x + side * 110 * k, -450}, {x + side * 80 * k, -270}, {x + side * 26 * k, -140}),
                     Polyline({{x + side * 26 * k, -140}, {x + side * 48 * k, 0}})},
                    {{5, INK.Alpha(0.35)}});
    });
    Strokes(c, {cloth}, {{3, INK}});
    Gilded(c, RoundBox(x + std::min(0.0, side * 32), -147, 32, 12, 5), 2);
}

static void GreatWindow(cairo_t* c, double x, Dice& dice) {
    const Path glass = Box(x - 330, -460, 660, 372);
    Clipped(c, glass, [&] {
        Ramp(c, glass, {"#0a0e2e", "#1c2c64", "#3a5a94"});
        Stars(c, x - 330, x + 330, 460, 70, dice);
        Moon(c, x, -236, 74, "#b0c8ff");
        CloudBank(c, x - 340, x + 340, -150, 34, "#4a64a0", "#9ab0dc", dice);
        CloudBank(c, x - 340, x + 340, -112, 40, "#34487c", "#7088bc", dice);
        std::vector<Path> bars{Oval(x, -236, 112), Oval(x, -236, 250)};
        for (int i = 0; i < 12; ++i) {
            const double angle = (i + 0.5) * PI / 6;
            bars.push_back(Polyline({{x + 112 * std::cos(angle), -236 + 112 * std::sin(angle)},
                                     {x + 500 * std::cos(angle), -236 + 500 * std::sin(angle)}}));
        }
        Strokes(c, bars, {{9, INK}, {4.4, BRASS}});
    });
    Strokes(c, {glass}, {{14, INK}, {8, GOLD}});
    Drape(c, x - 350, 1);
    Drape(c, x + 350, -1);
}

// The light of the city, in six orbs; the cables come up from below.
static void OrbStand(cairo_t* c, double x, int first) {
    for (int i = 0; i < 3; ++i) {
        const double at = x + (i - 1) * 74, top = i == 1 ? -190 : -140;
        Strokes(c, {Curve({at, top + 30}, {at + 26, -50}, {x + (i - 1) * 20, 0})},
                {{8, INK}, {4, Shade(ORBS[first + i])}});
        Gilded(c,
               Polygon(
                   {{at - 8, top}, {at + 8, top}, {at + 4, -14}, {at + 22, 0}, {at - 22, 0}, {at - 4, -14}}));
        Gilded(c, Blob({{at - 27, top - 14, true},
                        {at + 27, top - 14, true},
                        {at + 12, top + 6},
                        {at - 12, top + 6}}));
    }
}

static void Orb(Canvas& c, double turn, int number) {
    const double beat = Swing(turn + number / 3.0), y = beat * 3;
    const Color light = ORBS[number];
    Glow(c, 0, y, 62, 62, light.Alpha(0.55 + beat * 0.15));
    Flat(c, Oval(0, y, 22), light, 2.4);
    Flat(c, Oval(2, y - 2, 14 + beat * 2), Mix(light, "#ffffff", 0.6));
    Flat(c, Oval(8, y - 10, 5, 4), "#ffffff");
}

static void HallWall(Canvas& c) {
    Dice dice(15);
    Damask(c, -MARGIN, c.Width());
    for (int i = 2; i >= 0; --i) Gilded(c, Box(22 - i * 14, -270 + i * 16, 236 + i * 28, 270 - i * 16), 2.6);
    Ramp(c, Box(32, -232, 216, 232), {"#fff0c0", "#e8a850", "#8a5a30"});
    Grille(c, Box(32, -232, 216, 232), 4);
    Painted(c, "90", 140, -262, 22, JET);
    Ancestor(c, 430, "GANTRY I", "#3a6a5a", "#a83a3a");
    Ancestor(c, 640, "GANTRY II", "#4a5a8a", "#c89a3a");
    Fireplace(c, 930, dice);
    Ancestor(c, 1220, "MOTHER", "#8a6a4a", "#e878b0");
    Armour(c, 1410);
    Column(c, 1560, HALL_HEIGHT);
    GreatWindow(c, TABLE, dice);
    OrbStand(c, TABLE - 510, 0);
    OrbStand(c, TABLE + 510, 3);
    Column(c, 3020, HALL_HEIGHT);
}

static void HallFloor(Canvas& c, const Canvas& wall) {
    const double left = -MARGIN, right = c.Width(), depth = c.Height();
    Dice dice(16);
    Ramp(c, Box(left, 0, right - left, depth), {"#4a2c28", "#3e2424", "#2a181e"});
    Pave(c, left, right, 0, depth,
         {.width = 190,
          .firstRow = 13,
          .growth = 1.09,
          .joint = Color("#1a0c14").Alpha(0.5),
          .stagger = 0.37,
          .variety = 0.07},
         dice);
    Reflection(wall, /*blurred=*/true).Draw(c, 0, depth, 300, 0.3, 3, dice);
    for (auto [x, width] : {std::pair{380.0, 1080.0}, {TABLE - 540, 1160.0}}) {
        Flat(c, Across(x, width, 70, 262), "#1e2448", 2.4);
        Strokes(c, {Across(x + 18, width - 36, 79, 251), Across(x + 44, width - 88, 92, 236)},
                {{3, BRASS.Alpha(0.7)}});
        for (double at = x + 90; at < x + width - 120; at += 120)
            for (double y : {126.0, 196.0}) {
                Saved saved(c);
                cairo_translate(c, at + 30 - y * LEAN, y);
                cairo_scale(c, 1, 0.42);
                Flat(c, Star(0, 0, 44, 8, 0, 0.55), Color("#8a3a58").Alpha(0.4));
            }
    }
    Glow(c, TABLE, 120, 420, 130, Color("#8aa8ff").Alpha(0.14));
    Glow(c, 930, 30, 240, 70, Color("#ff8a3a").Alpha(0.25));
    Ramp(c, Box(left, 0, right - left, 16), {INK.Alpha(0.6), INK.Alpha(0)});
}

static void Candles(cairo_t* c, double x, double y) {
    Strokes(c,
            {Polyline({{x, y}, {x, y - 50}}), Curve({x - 22, y - 44}, {x, y - 26}, {x + 22, y - 44}),
             Polyline({{x - 12, y}, {x + 12, y}})},
            {{8, INK}, {4, GOLD}});
    for (double k : {-22.0, 0.0, 22.0}) {
        const double top = y - (k == 0 ? 76 : 68);
        Flat(c, Box(x + k - 3, top, 6, 24), LINEN, 1.6);
        Glow(c, x + k, top - 8, 28, 28, WARM.Alpha(0.6));
        Flat(c, Oval(x + k, top - 8, 3.6, 7), "#fff0a0");
    }
}

// Its top is 84 above its foot. The baron leaps onto its middle, where he hides the candles.
static void Table(Canvas& c) {
    Flat(c, Oval(0, -2, 400, 16), INK.Alpha(0.45));
    Gilded(c,
           Blob({{330, -60, true},
                 {322, -210},
                 {344, -240, true},
                 {372, -262},
                 {400, -240, true},
                 {420, -210},
                 {412, -60, true}}),
           3);
    Flat(c, RoundBox(340, -222, 62, 150, 24), "#a82440", 2.4);
    for (double x : {332.0, 400.0}) Gilded(c, Box(x, -62, 11, 62));
    for (double x : {-330.0, -110.0, 110.0, 330.0})
        Gilded(c,
               Polygon({{x - 15, -50}, {x + 15, -50}, {x + 6, -12}, {x + 16, 0}, {x - 16, 0}, {x - 6, -12}}));
    Flat(c, Polygon({{-352, -100}, {372, -100}, {362, -74}, {-366, -74}}), LINEN, 2.6);
    std::vector<Point> hem{{-366, -74, true}, {362, -74, true}};
    for (int i = 0; i <= 16; ++i) hem.push_back({362 - i * 45.5, i % 2 ? -26.0 : -42.0, i % 2 == 0});
    Ramp(c, Blob(hem), {"#c8bcc4", "#8a7c98"});
    Strokes(c, {Blob(hem)}, {{2.6, INK}});
    Flat(c, Polygon({{-70, -100}, {76, -100}, {68, -74}, {68, -40}, {0, -20}, {-74, -40}, {-74, -74}}),
         "#a82440", 2.2);
    Painted(c, "G", -3, -66, 26, GOLD);
    Candles(c, -40, -86);
    for (double x : {-270.0, -108.0, 310.0}) Flat(c, Oval(x, -87, 52, 8), SILVER, 2);
    DrawParts(
        c, {{.paths = {Blob({{-152, -90, true}, {-138, -126}, {-108, -138}, {-78, -126}, {-64, -90, true}}),
                       Oval(-108, -144, 7)},
             .color = SILVER,
             .depth = 1.6},
            {.paths = {Capsule({322, -112}, {350, -136}, 6, 4), Oval(353, -139, 7)}, .color = LINEN},
            {.paths = {Oval(304, -108, 38, 21)}, .color = "#c8743a", .depth = 1.6}});
}

static void Chandelier(Canvas& c) {
    Glow(c, 0, 60, 190, 120, WARM.Alpha(0.3));
    MakeLight(c);
    Gilded(c, Box(-3, -60, 6, 100), 1.6);
    for (double x : {-76.0, 76.0, 0.0}) Candles(c, x, x == 0 ? 112 : 104);
    Strokes(c, {Curve({-96, 102}, {0, 122}, {96, 102})}, {{11, INK}, {6, GOLD}});
    for (double x = -90; x <= 90; x += 18)
        Flat(c, Star(x, 140 - std::abs(x) * 0.22, 9, 2, PI / 2, 0.45), "#d0f0f4", 1.2);
}

void AddHall(PictureSheet& sheet) {
    Canvas wall = LayerCanvas(HALL_LENGTH, 1, int(HALL_HEIGHT)),
           floor = LayerCanvas(HALL_LENGTH, 1, 0, int(FLOOR_DEPTH) + 30);
    HallWall(wall);
    HallFloor(floor, wall);
    Haze(wall, Box(-MARGIN, -200, wall.Width(), 200), {JET.Alpha(0), JET.Alpha(0.3)});
    sheet.AddWide("hall", wall);
    sheet.AddWide("hall_floor", floor);
    sheet.Add("table", {430, 270, 18}, Table);
    sheet.Add("chandelier", {190, 60, 180}, Chandelier);
    sheet.AddLoop("flames", 12, 6, {150, 140, 80}, Flames);
    for (int number = 0; number < int(std::size(ORBS)); ++number)
        sheet.AddLoop("orb_" + std::to_string(number + 1), 7, 6, {70, 70, 70},
                      [&](Canvas& c, double turn) { Orb(c, turn, number); });
}

}  // namespace gantry_tower
