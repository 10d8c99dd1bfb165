// The attic above Krillo's, when all is over: the four asleep in front of the game that they are in.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/screens/Towers.h"
#include "bake/screens/ending/Players.h"
#include "bake/screens/opening/Opening.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"

static const double ROOM_FLOOR = 540;

static void Furnish(cairo_t* c, const Path& shape, const Color& color, std::vector<Detail> details = {}) {
    DrawParts(c,
              {{.paths = {shape}, .color = color, .details = std::move(details), .line = 2.4, .depth = 1.8}});
}

static void DrawAtticWalls(cairo_t* c) {
    Dice dice(3);
    Planks(c, -10, -10, 1300, ROOM_FLOOR + 10, "#4e3468", 64);
    Ramp(c, Box(0, 0, 1280, ROOM_FLOOR), {NIGHT.Alpha(0.6), NIGHT.Alpha(0.1), NIGHT.Alpha(0.35)});
    ShopWindow(c, 430, 70, 420, 250, "#3a1c74", "#2c1c40", 2, [&] {
        Ramp(c, Box(430, 70, 420, 250), {"#141048", "#4a2480", "#f06a94"});
        Moon(c, 760, 130, 30, "#c8a0ff");
        const Saved saved(c);
        cairo_translate(c, 430, 320);
        DrawTowers(c, {420, 90, 170, "#43247c", "#b0449a", 3.4, 0.55, 3});
        DrawTowers(c, {420, 40, 110, "#241452", "#62287c", 4.6, 0.7, 9});
    });
    for (double side : {-1.0, 1.0})
        Furnish(c, Polygon({{640 + side * 660, -10}, {640 + side * 380, -10}, {640 + side * 660, 230}}),
                "#2c1c48");
    Bulbs(c, {230, 30}, {1050, 30}, 34, 17, {AMBER, PINK, TEAL});
    Ramp(c, Box(0, ROOM_FLOOR, 1280, 180), {"#5c3c60", "#241838"});
    const Saved saved(c);
    cairo_translate(c, 0, ROOM_FLOOR);
    Pave(c, -100, 1480, 0, 180, {380, 18, 1.2, INK.Alpha(0.4)}, dice);
    Strokes(c, {Polyline({{0, 0}, {1280, 0}})}, {{4, INK}});
}

static void DrawAtticThings(cairo_t* c) {
    Dice dice(6);
    Flat(c, Oval(600, 640, 470, 56), "#2a6878", 3);
    Strokes(c, {Oval(600, 640, 430, 44)}, {{6, CREAM.Alpha(0.35)}});
    // The gloves are hung up.
    for (double side : {-1.0, 1.0}) {
        const double x = 250 + side * 26, y = 250 + side * 10;
        Strokes(c, {Polyline({{250, 160}, {x, y - 30}})}, {{3, CREAM}});
        Furnish(c, RoundBox(x - 17, y - 36, 34, 24, 5), "#f4e8ff");
        Furnish(c, RoundBox(x - 27, y - 16, 54, 64, 24), "#d8403e");
    }
    Flat(c, Oval(250, 160, 5), "#c8c8e0", 2);
    Furnish(c, Box(920, 236, 200, 12), "#b87848");
    Furnish(c,
            Blob({{950, 176, true},
                  {1000, 176, true},
                  {990, 208},
                  {980, 216},
                  {990, 236, true},
                  {960, 236, true},
                  {970, 216},
                  {960, 208}}),
            AMBER);
    PotPlant(c, 1070, 236, 34, "#4aa070");
    // The sofa.
    Furnish(c, RoundBox(190, 370, 560, 170, 40), "#a03c64");
    Furnish(c, RoundBox(180, 500, 580, 84, 20), "#c04c70");
    for (double x : {150.0, 720.0}) Furnish(c, RoundBox(x, 450, 70, 140, 28), "#b04468");
    // The television.
    Crate(c, 1050, 600, 220, 110, "#8a5c48");
    Strokes(c, {Polyline({{1000, 262}, {1050, 320}, {1110, 270}})}, {{4, "#c8c8e0"}});
    Furnish(c, RoundBox(930, 316, 240, 176, 22), "#8a7ca8",
            {{Oval(1146, 360, 9), INK}, {Oval(1146, 394, 9), INK}});
    Flat(c, RoundBox(946, 332, 178, 142, 20), "#160c38", 4);
    for (int bowl = 0; bowl < 7; ++bowl) {
        const Bone at({92 + dice.Between(-4, 4), 626 - bowl * 15.0}, dice.Between(-4, 4), 40);
        Furnish(c,
                Blob({{-1, -0.7, true},
                      {1, -0.7, true},
                      {0.7, -0.2},
                      {0.4, 0, true},
                      {-0.4, 0, true},
                      {-0.7, -0.2}},
                     at),
                CREAM);
    }
    Strokes(c, {Curve({960, 480}, {990, 690}, {930, 664})}, {{4, INK}});
    Furnish(c, RoundBox(870, 646, 66, 30, 13), "#c8c0e0",
            {{Oval(918, 658, 5), RED}, {Box(880, 657, 18, 6), INK}});
}

static void DrawSleepers(Troupe& cast, double turn) {
    using Arm = std::array<double, 3>;
    auto sleeper = [&](const char* who, Point feet, double size, double lean, double head, double phase) {
        const double breath = Swing(turn + phase);
        cast.Draw(who, feet, size,
                  {.pose = "seated",
                   .mood = "sigh",
                   .near = Arm{4, 50, 1},
                   .far = Arm{14, 60, 1},
                   .lean = lean + 1.5 * breath,
                   .head = head + 3 * breath,
                   .hands = "open"});
    };
    sleeper("quill", {590, 592}, 1.35, -14, -16, 0.3);
    sleeper("mungo", {270, 592}, 1.45, -12, -20, 0);
    sleeper("tansy", {440, 596}, 1.35, -24, -10, 0.6);
    cast.Draw("rook", {700, 700}, 1.4, {.pose = turn < 0.5 ? "lying" : "lying_breath", .mood = "sigh"});
}

void BakeLastRoom(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddView("room", [](Canvas& c) {
        DrawAtticWalls(c);
        DrawAtticThings(c);
    });
    sheet.AddLoop("sleepers", 2, 6, {640, 360}, [](Canvas& c, double turn) {
        cairo_translate(c, -640, -360);
        Troupe cast(c);
        DrawSleepers(cast, turn);
    });
    sheet.Write(output);
}
