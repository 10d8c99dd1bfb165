// Where the baron shows his guests what he owns: himself, the city, and the signs of Neon Mile under glass.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/gantry_tower/Deco.h"
#include "bake/stages/gantry_tower/GantryTower.h"
#include "bake/stages/kit/Breakable.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"

namespace gantry_tower {

static const double LOBBY_LENGTH = 1300, LOBBY_HEIGHT = 450;
static const Color JADE = "#1f5a52";

// Where the truck has come through.
static void Breach(cairo_t* c, Dice& dice) {
    const Path hole = Polygon({{-60, -430},
                               {90, -400},
                               {130, -330},
                               {220, -310},
                               {200, -230},
                               {280, -170},
                               {250, -90},
                               {320, 0},
                               {-60, 0}});
    Ramp(c, hole, {"#0e1c2a", "#27505a", "#12303e"});
    Clipped(c, hole, [&] {
        for (int i = 0; i < 70; ++i) {
            const double x = dice.Between(-60, 340), y = dice.Between(-430, 0);
            Strokes(c, {Polyline({{x, y}, {x - 12, y + 40}})}, {{1.6, Color("#d0f0f4").Alpha(0.3)}});
        }
    });
    Strokes(c, {hole}, {{12, INK}, {6, "#5a6070"}});
    Strokes(c,
            {Polyline({{220, -310}, {280, -330}, {310, -390}}),
             Polyline({{280, -170}, {330, -200}, {350, -250}})},
            {{3, "#08060c"}});
}

static void Reception(cairo_t* c, double x) {
    const Path niche = Box(x - 250, -330, 500, 330);
    Ramp(c, niche, {"#123a38", JADE});
    Clipped(c, niche, [&] { Sunburst(c, {x, -90}, 420, 22, GOLD.Alpha(0.22)); });
    Strokes(c, {niche}, {{10, INK}, {5, GOLD}});
    NeonSign(c, "GANTRY & GANTRY", x, -278, 28, AMBER);
    int hour = 0;
    for (double at : {-180.0, 180.0}) {
        Gilded(c, Oval(x + at, -190, 30));
        Flat(c, Oval(x + at, -190, 23), CREAM, 1.6);
        Strokes(c, {Polyline({{x + at, -207}, {x + at, -190}, {x + at + (hour++ ? 11 : -9), -183}})},
                {{3, INK}});
        Painted(c, at < 0 ? "MY TIME" : "YOUR TIME", x + at, -150, 11, CREAM);
    }
    Flat(c, Box(x - 200, -88, 400, 88), JET, 3);
    for (double at = -180; at < 190; at += 45)
        Strokes(c,
                {Polyline({{x + at, -12}, {x + at, -58}, {x + at - 14, -76}}),
                 Polyline({{x + at, -58}, {x + at + 14, -76}})},
                {{2.4, GOLD}});
    Gilded(c, Box(x - 214, -100, 428, 14));
    Gilded(c, Blob({{x + 106, -101, true}, {x + 120, -120}, {x + 134, -101, true}}), 2);
    Flat(c, Box(x - 160, -128, 96, 27), CREAM, 2);
    Painted(c, "NO", x - 112, -122, 15, "#b0304a");
}

// Who works here has ducked behind the desk, and looks out now and then.
static void Clerk(Canvas& c, double time) {
    const double up = std::clamp(Swing(time) * 2.2, 0.0, 1.0), y = 44 - up * 56;
    DrawParts(c, {{.paths = {Oval(0, y, 21, 23)}, .color = "#e8b090"},
                  {.paths = {RoundBox(-17, y - 38, 34, 22, 4)}, .color = "#c8384e"}});
    Flat(c, Box(-17, y - 23, 34, 4), GOLD);
    for (double x : {-8.0, 8.0}) {
        Flat(c, Oval(x, y - 3, 6, 7), "#ffffff", 1.6);
        Flat(c, Oval(x + (time < 0.25 ? -2.5 : 2.5), y - 3, 2.4), INK);
    }
}

static Path Jar(double x, double foot) {
    return Blob({{x - 112, foot, true},
                 {x - 112, foot - 136},
                 {x - 70, foot - 186},
                 {x + 70, foot - 186},
                 {x + 112, foot - 136},
                 {x + 112, foot, true}});
}

static void DrawJar(cairo_t* c, double x, double foot, const Color& tube) {
    Flat(c, Jar(x, foot), tube.Alpha(0.1));
    Strokes(c, {Jar(x, foot)}, {{3, Color("#d0f0f4").Alpha(0.6)}});
    Strokes(c, {Curve({x + 60, foot - 168}, {x + 92, foot - 142}, {x + 96, foot - 46})},
            {{6, Color(1, 1, 1, 0.3)}});
    Gilded(c, Oval(x, foot - 200, 13));
}

static void Trophy(cairo_t* c, double x, const std::string& sign, const Color& tube) {
    for (double side : {-50.0, 50.0}) Flat(c, Box(x + side - 2, -160, 4, 78), BRASS);
    NeonSign(c, sign, x, -200, 27, tube);
    Flat(c, Box(x - 104, -74, 208, 74), JADE, 3);
    Gilded(c, Box(x - 122, -88, 244, 16));
    Gilded(c, Box(x - 44, -54, 88, 26), 1.8);
    Painted(c, "MINE", x, -48, 14, JET);
}

static void Statue(cairo_t* c, double x) {
    const Path apse = Blob({{x - 230, 0, true},
                            {x - 230, -300},
                            {x - 130, -430},
                            {x + 130, -430},
                            {x + 230, -300},
                            {x + 230, 0, true}});
    Ramp(c, apse, {"#0e2c2e", "#2a7a6c"});
    Clipped(c, apse, [&] {
        for (double y = -440; y < 0; y += 26)  // scales of mosaic
            for (double at = x - 250 + std::fmod(-y, 52); at < x + 260; at += 52)
                Strokes(c, {Curve({at - 26, y + 26}, {at, y}, {at + 26, y + 26})}, {{2, GOLD.Alpha(0.3)}});
        Glow(c, x, -220, 230, 220, WARM.Alpha(0.4));
    });
    Strokes(c, {apse}, {{14, INK}, {8, GOLD}});
    Flat(c, Polygon({{x - 60, -110}, {x + 60, -110}, {x + 76, -40}, {x - 76, -40}}), JET, 3);
    BaronsHead(c, {x, -226}, 50, BaronsColors::Golden());
    Flat(c, RoundBox(x - 250, -50, 500, 54, 8), "#2a2e3c", 3);
    Gilded(c, RoundBox(x - 260, -60, 520, 14, 6));
    Painted(c, "YOUR COINS ARE WELCOME", x, -34, 16, GOLD);
}

static void Jet(Canvas& c, double turn) {
    for (double reach : {-62.0, -30.0, 30.0, 62.0})
        for (int i = 0; i < 9; ++i) {
            const double t = (i + turn) / 9, height = 170 - std::abs(reach) * 1.2;
            Flat(c, Oval(reach * t, -height * 4 * t * (1 - t), 3.4, 5),
                 Color("#c8f4f0").Alpha(0.85 - t * 0.3));
        }
}

static void CityModel(cairo_t* c, double x, Dice& dice) {
    Beam(c, {x, -420}, 20, -70, 230, CREAM.Alpha(0.24));
    Painted(c, "PORT GANTRY", x, -284, 26, GOLD);
    Painted(c, "FORMERLY PORT LUMEN", x, -246, 12, "#a8a8b8");
    for (double at = x - 190; at < x + 170; at += 30) {
        const double height = std::abs(at - x + 10) < 16 ? 140 : dice.Between(24, 70);
        Flat(c, Box(at, -80 - height, 26, height), height > 100 ? GOLD : Color("#b8c0cc"), 2);
        for (double y = -74 - height; y < -90; y += 12) Flat(c, Box(at + 5, y, 16, 4), INK.Alpha(0.4));
        if (height > 100 || dice.Chance(0.3)) continue;
        Flat(c, Box(at + 12, -104 - height, 1.6, 24), CREAM);
        Flat(c, Polygon({{at + 13, -105 - height}, {at + 29, -99 - height}, {at + 13, -93 - height}}),
             "#e8384e");
    }
    for (double side : {-170.0, 170.0})
        Gilded(c,
               Polygon({{x + side - 14, -66}, {x + side + 14, -66}, {x + side + 5, 0}, {x + side - 5, 0}}));
    Flat(c, Box(x - 214, -82, 428, 22), JADE, 3);
}

// Seen from outside, with its doors open. Far darker than they are, or it looks closed.
static void LiftCabin(cairo_t* c, double x) {
    const double HALF = 108, TOP = -232, BACK = 70, CEILING = -200, SKIRTING = -22;
    const Path opening = Box(x - HALF, TOP, 2 * HALF, -TOP),
               back = Box(x - BACK, CEILING, 2 * BACK, SKIRTING - CEILING);
    Flat(c, opening, "#16131f");
    Flat(c, Polygon({{x - HALF, 0}, {x - BACK, SKIRTING}, {x + BACK, SKIRTING}, {x + HALF, 0}}), "#1c4448",
         INNER);
    Ramp(c, back, {"#4a3a3c", "#2c2430", "#221c2a"});
    for (double seam : {-0.33, 0.33}) Flat(c, Box(x + seam * BACK - 1, CEILING, 2, SKIRTING - CEILING), INK);
    Strokes(c, {back}, {{INNER, INK}});
    Strokes(c, {Polyline({{x - HALF, -84}, {x - BACK, -80}, {x + BACK, -80}, {x + HALF, -84}})},
            {{7, INK}, {3.4, BRASS}});
    Glow(c, x, CEILING - 10, 96, 70, WARM.Alpha(0.5));
    Flat(c, Polygon({{x - 40, -222}, {x + 40, -222}, {x + 30, -208}, {x - 30, -208}}), "#fff4d0", INNER);
    Strokes(c, {opening}, {{11, INK}, {6, BRASS}, {2, GOLD}});
}

static void LiftPortal(cairo_t* c, double x) {
    for (int i = 2; i >= 0; --i)
        Gilded(c, Box(x - 128 - i * 16, -300 + i * 26, 256 + i * 32, 300 - i * 26), 2.6);
    LiftCabin(c, x);
    const Path dial = Blob({{x - 56, -242, true}, {x - 38, -282}, {x + 38, -282}, {x + 56, -242, true}});
    Flat(c, dial, JET, 2.4);
    Painted(c, "1 - 90", x, -270, 16, AMBER);
}

static void LiftDoor(Canvas& c) {  // the left one
    const Path leaf = Box(-108, -232, 108, 232);
    Ramp(c, leaf, {GOLD, BRASS, "#6a4a22"});
    Clipped(c, leaf, [&] {
        Sunburst(c, {0, -116}, 190, 14, JET.Alpha(0.55));
        Flat(c, Oval(0, -116, 36), GOLD, 2.6);
    });
    Strokes(c, {leaf}, {{3, INK}});
}

static void LobbyWall(Canvas& c) {
    Dice dice(9);
    Marble(c, Box(-MARGIN, -LOBBY_HEIGHT, c.Width(), LOBBY_HEIGHT), dice);
    for (double x = -MARGIN; x < c.Width(); x += 40)
        Strokes(c, {Polyline({{x, -352}, {x + 20, -376}, {x + 40, -352}})}, {{3, BRASS}});
    Plinth(c, -MARGIN, c.Width());
    Breach(c, dice);
    Reception(c, 800);
    Trophy(c, 1330, "KRILLO", TEAL);
    Trophy(c, 1600, "BOPPO", AMBER);
    Statue(c, 2130);
    Trophy(c, 2660, "ORBITAL", PINK);
    DrawJar(c, 1330, -84, TEAL);
    DrawJar(c, 1600, -84, AMBER);
    CityModel(c, 3060, dice);
    LiftPortal(c, 3630);
    for (double x : {460.0, 1130.0, 1800.0, 2460.0, 3380.0, 3880.0}) Column(c, x, LOBBY_HEIGHT);
    for (double x : {540.0, 1060.0, 1872.0, 2388.0, 3310.0}) PotPlant(c, x, 0, 150, "#3a9a6a");
}

static void LobbyFloor(Canvas& c, const Canvas& wall) {
    const double left = -MARGIN, right = c.Width(), depth = c.Height();
    const Path all = Box(left, 0, right - left, depth);
    Dice dice(10);
    Ramp(c, all, {"#222834", "#1a1e2a", "#10121c"});
    Veins(c, all, Color("#b8c8c8").Alpha(0.14), dice);
    Pave(c, left, right, 0, depth,
         {.width = 150,
          .firstRow = 40,
          .growth = 1.28,
          .joint = BRASS.Alpha(0.42),
          .stagger = 0,
          .variety = 0.03,
          .chequer = JADE.Alpha(0.24)},
         dice);
    Reflection(wall, /*blurred=*/false).Draw(c, 0, depth, 330, 0.3, 0.8, dice);
    {
        Saved saved(c);
        cairo_translate(c, 2100, 160);
        cairo_scale(c, 1, 0.3);
        Sunburst(c, {0, 0}, 330, 16, GOLD.Alpha(0.18));
        Strokes(c, {Oval(0, 0, 340), Oval(0, 0, 110)}, {{9, GOLD.Alpha(0.36)}});
    }
    Flat(c, Across(3516, 228, 0, depth), "#5a1a2c");
    for (double x : {3526.0, 3728.0}) Flat(c, Across(x, 6, 0, depth), BRASS);
    Ramp(c, Box(left, 0, right - left, 16), {INK.Alpha(0.6), INK.Alpha(0)});
    for (int i = 0; i < 46; ++i) {  // of the wall
        const double x = 150 + std::pow(dice.Between(0, 1), 2) * 520, y = dice.Between(10, 280),
                     size = dice.Between(5, 20 - x / 50);
        Flat(
            c,
            Polygon(
                {{x - size, y}, {x - size * 0.4, y - size}, {x + size * 0.8, y - size * 0.6}, {x + size, y}}),
            dice.Chance(0.25) ? BRASS : Color("#4a5060"), 1.8);
    }
}

static void VelvetRope(Canvas& c) {
    for (double x : {-130.0, 0.0}) Rope(c, {x, -64}, {x + 130, -64}, 26, 7, "#b82a44");
    for (double x : {-130.0, 0.0, 130.0}) {
        Gilded(c, Oval(x, -3, 17, 6), 2);
        Gilded(c, Box(x - 4, -70, 8, 66), 2);
        Gilded(c, Oval(x, -76, 9), 2);
    }
}

void AddLobby(PictureSheet& sheet) {
    Canvas wall = LayerCanvas(LOBBY_LENGTH, 1, int(LOBBY_HEIGHT)),
           floor = LayerCanvas(LOBBY_LENGTH, 1, 0, int(FLOOR_DEPTH) + 30);
    LobbyWall(wall);
    LobbyFloor(floor, wall);
    Haze(wall, Box(-MARGIN, -200, wall.Width(), 200), {JET.Alpha(0), JET.Alpha(0.3)});
    sheet.AddWide("lobby", wall);
    sheet.AddWide("lobby_floor", floor);
    sheet.AddLoop("clerk", 6, 28, {30, 64, 0}, Clerk);
    sheet.AddLoop("jet", 14, 4, {70, 150, 6}, Jet);
    sheet.Add("lift_door", {112, 236, 2}, LiftDoor);
    sheet.Add("velvet_rope", {152, 90, 8}, VelvetRope);
    // The third trophy's, empty and with somebody in it.
    sheet.Add("empty_jar", {116, 218, 4}, [](Canvas& c) { DrawJar(c, 0, 0, PINK); });
    AddBreakable(sheet, "jar", 112, 214, [](cairo_t* c, int damage) {
        GlassPane(c, Jar(0, 0), damage);
        DrawJar(c, 0, 0, PINK);
    });
    AddCat(sheet, "cat", "#e8e4f4");
}

}  // namespace gantry_tower
