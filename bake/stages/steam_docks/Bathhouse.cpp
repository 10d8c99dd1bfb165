/*
 * Paints the bathhouse as two wide pictures, its walls and its ground, and puts both on the sheet.
 * The rooms go onto one wall canvas from left to right, each laying its tiles first and its
 * fittings over them, and one Dice runs through them in that order. Columns then hide the joints
 * between rooms. The ground is painted from the finished walls, because it mirrors them, and only
 * afterwards do the walls get their haze. Some positions, such as those of the boilers and
 * showers, are written in both the room and the floor code and must agree.
 */
#include "bake/stages/steam_docks/SteamDocks.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/steam_docks/Fittings.h"

namespace steam_docks {

// Pixels from the first room's left edge, for a place of the stage.
static constexpr double At(double x) { return (x - 1972) * 3; }
// Left edges of the rooms in pixels, in rising order: BOILERS is (2990 - 1972) * 3 = 3054. Each
// room ends where the next begins, so moving an inner edge resizes two rooms.
static const double BOILERS = At(2990), SHOWERS = At(3620), LONG_POOL = At(4180), BATHS = At(4720),
                    END = At(5440);
static const double CEILING = -456;
static const Color SEA_GREEN = "#2a8484", IRON_BLACK = "#3a3440";

// The upper tiles cover the full height, and the lower ones go over their last 110 pixels. The
// brass rail from -118 to -109 hides the seam.
static void TiledWall(cairo_t* c, double left, double right, const Color& upper, const Color& lower,
                      Dice& dice) {
    Tiled(c, Box(left, CEILING, right - left, -CEILING), upper, 44, 22, dice);
    Tiled(c, Box(left, -110, right - left, 110), lower, 27.5, 27.5, dice);
    Flat(c, Box(left, -118, right - left, 9), BRASS, 1.8);
    WaveFrieze(c, left, right, -330, lower, TILE);
}

static void Column(cairo_t* c, double x, const Color& shaft) {
    DrawPart(c, {.paths = {Box(x - 30, CEILING, 60, -CEILING)}, .color = shaft, .depth = 3});
    for (double k : {-14.0, 0.0, 14.0}) Flat(c, RoundBox(x + k - 2, -290, 4, 240, 2), DEEP.Alpha(0.2));
    for (auto [y, half, thick] :
         {std::array{-334.0, 46.0, 20.0}, {-314.0, 37.0, 12.0}, {-40.0, 37.0, 12.0}, {-28.0, 44.0, 30.0}})
        DrawPart(c, {.paths = {RoundBox(x - half, y, 2 * half, thick, 5)}, .color = BRASS, .depth = 0.7});
}

static void Palm(cairo_t* c, double x) { PotPlant(c, x, 0, 170, "#3f9a68"); }

// ---- Changing rooms

static void Lockers(cairo_t* c, double x, int count, int& number, Dice& dice) {
    // Goes column by column, upper door before lower, so the first bank starts with 11 over 12.
    // The rows meet at -136 and end at -10, where the plinth starts.
    for (int i = 0; i < count; ++i)
        for (double top : {-262.0, -136.0}) {
            const double left = x + i * 62;
            const Color wood = Mix("#a8683e", "#7a4434", dice.Between(0, 0.6));
            // Counted before the door is chosen, so an open locker uses up its number though no
            // plate shows it.
            ++number;
            if (dice.Chance(0.14)) {  // left open
                Flat(c, Box(left, top, 62, 126), "#3a2428", 2.4);
                const Color shirt = dice.Pick<Color>({"#e07a6a", "#6ab0d8", "#e8d078"});
                Flat(c,
                     Polygon({{left + 10, top + 30},
                              {left + 32, top + 16},
                              {left + 54, top + 30},
                              {left + 47, top + 90},
                              {left + 17, top + 90}}),
                     shirt, 1.8);
                for (double y : {46.0, 62.0}) Flat(c, Box(left + 15, top + y, 34, 6), CREAM);
                Flat(c,
                     Polygon({{left, top}, {left + 16, top + 8}, {left + 16, top + 134}, {left, top + 126}}),
                     wood, 2.2);
                continue;
            }
            Flat(c, Box(left, top, 62, 126), wood, 2.4);
            Flat(c, RoundBox(left + 9, top + 62, 44, 54, 3), Mix(wood, INK, 0.18), 1.4);
            for (double y : {10.0, 17.0}) Flat(c, RoundBox(left + 14, top + y, 34, 3, 1.5), INK.Alpha(0.55));
            Flat(c, Oval(left + 31, top + 41, 16, 11), CREAM, 1.6);
            Painted(c, std::to_string(number), left + 31, top + 36, 10, DEEP);
            Flat(c, Oval(left + 54, top + 58, 3.4), BRASS, 1.4);
        }
    Flat(c, Box(x - 6, -274, count * 62 + 12, 13), WOOD, 2.6);
    Flat(c, Box(x, -10, count * 62, 10), "#4a2c2c", 2);
    Towels(c, x + 50, -274, 2, dice);
}

// Builds each cubicle from back to front. The curtain spans -194 to -38, so in a taken cubicle the
// head shows above it and the feet below.
static void Cubicles(cairo_t* c, double x, int count, Dice& dice) {
    for (int i = 0; i < count; ++i) {
        const double left = x + i * 132, middle = left + 66;
        const Color cloth = i % 2 ? Color("#d8605a") : Color("#e0a848");
        Flat(c, Box(left, -250, 132, 250), "#1c4450", 2.4);
        // Numbers 1, 4, 7 and so on stand empty: a row of four holds three bathers, and a row of
        // three holds two.
        const bool isTaken = i % 3 != 1;
        if (isTaken) {
            for (double side : {-13.0, 13.0}) {  // bare feet, and a head in a bathing cap
                Flat(c, Capsule({middle + side, -44}, {middle + side, -10}, 7, 6), "#e8a888", 2);
                Flat(c, Oval(middle + side * 1.5, -7, 13, 6), "#e8a888", 2);
            }
            Flat(c, Oval(middle, -208, 22), "#e8a888", 2.2);
            Flat(c, Blob({{middle - 23, -214, true}, {middle, -236}, {middle + 23, -214, true}}),
                 dice.Pick<Color>({PINK, SKYBLUE, LIME}), 2);
            for (double side : {-8.0, 8.0}) {
                Flat(c, Oval(middle + side, -205, 6), CREAM, 1.6);
                Flat(c, Oval(middle + side - 1, -204, 2.4), INK);
            }
        }
        // Drawn across, the six folds are 20 wide each; pushed aside, they are 7 each and end at
        // 48, just short of the bench at 50.
        const double wide = isTaken ? 120 : 42;
        for (int fold = 0; fold < 6; ++fold)
            Flat(c, RoundBox(left + 6 + fold * wide / 6, -194, wide / 6, 156, 6), fold % 2 ? CREAM : cloth,
                 1.6);
        if (!isTaken) Flat(c, Box(left + 50, -64, 76, 9), WOOD, 2);
        Flat(c, Box(left, -198, 132, 6), BRASS, 1.8);
    }
    for (int i = 0; i <= count; ++i)
        DrawPart(
            c, {.paths = {Box(x + i * 132 - 6, -256, 12, 256), Oval(x + i * 132, -264, 10)}, .color = WOOD});
}

static void Washstand(cairo_t* c, double x, Dice& dice) {
    for (double at : {x, x + 130}) {
        Flat(c, Oval(at, -200, 47, 62), BRASS, 2.6);
        Ramp(c, Oval(at, -200, 39, 54), {"#e8fff8", "#7ac0c4"});
        Strokes(c,
                {Polyline({{at - 18, -180}, {at + 14, -232}}), Polyline({{at - 4, -176}, {at + 20, -214}})},
                {{5, Color(1, 1, 1, 0.5)}});
        Strokes(c, {Curve({at, -92}, {at + 3, -116}, {at + 18, -106})}, {{10, INK}, {5.5, BRASS}});
        DrawParts(
            c,
            {{.paths = {Polygon({{at - 18, 0}, {at - 11, -66}, {at + 11, -66}, {at + 18, 0}})},
              .color = TILE},
             {.paths = {Blob({{at - 50, -92, true}, {at + 50, -92, true}, {at + 34, -62}, {at - 34, -62}})},
              .color = "#f0fff8"}});
    }
    GlobeLamp(c, x + 65, -262);
    Towels(c, x + 65, 0, 3, dice);
}

// number is passed by reference, so the second bank carries on where the first stops: seven
// columns take 11 to 24, eight take 25 to 40. The sign at 934 is the middle of the four cubicles,
// 670 + 2 * 132.
static void ChangingRooms(cairo_t* c, Dice& dice) {
    TiledWall(c, -MARGIN, BOILERS, "#8cc4b8", SEA_GREEN, dice);
    PipeRun(c, {{-MARGIN, -384}, {BOILERS, -384}}, 24, COPPER);
    int number = 10;
    Lockers(c, 30, 7, number, dice);
    Porthole(c, 560, -236, 46, "#2a7a84");
    Notice(c, {"NO RUNNING"}, 560, -168, 13, CREAM, POWDER);
    Cubicles(c, 670, 4, dice);
    Notice(c, {"CHANGING ROOMS"}, 934, -306, 17, DEEP, BRASS);
    Washstand(c, 1300, dice);
    Palm(c, 1560);
    Lockers(c, 1650, 8, number, dice);
    GlobeLamp(c, 2220, -240);
    Cubicles(c, 2330, 3, dice);
    Gauge(c, 2850, -244, 40, 0.3, BRASS);
    Notice(c, {"STAFF ONLY →"}, 2860, -174, 14, POWDER, CREAM);
}

// ---- Boiler room

static void Boiler(cairo_t* c, double x, const Color& metal) {
    // The flue starts inside the tank and ends 20 pixels above the ceiling line, so neither end
    // shows. It and the side pipe must precede the tank, which covers where they begin.
    PipeRun(c, {{x, -330}, {x, CEILING - 20}}, 54, IRON_BLACK);
    PipeRun(c, {{x + 110, -250}, {x + 210, -250}, {x + 210, -384}}, 20, BRASS);
    Valve(c, x + 170, -250, 21, POWDER, x);
    const Path tank = Arch(x, -20, 136, 340);
    DrawPart(c, {.paths = {tank}, .color = metal, .line = 2.6, .depth = 7});
    Flat(c, RoundBox(x + 62, -296, 16, 120, 8), Color(1, 1, 1, 0.3));
    for (double y : {-176.0, -44.0}) {
        Flat(c, Box(x - 140, y, 280, 16), Mix(metal, INK, 0.25), 2.4);
        Rivets(c, {x - 128, y + 8}, {x + 128, y + 8}, 23, metal);
    }
    Flat(c, Box(x - 150, -26, 300, 26), IRON_BLACK, 2.8);
    Gauge(c, x - 38, -246, 36, 0.92, BRASS);
    Gauge(c, x + 30, -218, 20, 0.6, BRASS);
    Flat(c, Arch(x, -46, 62, 112), IRON_BLACK, 3);
    // The fire goes first, the bars over it and the glow over both, so that the light also falls
    // on the tank.
    Ramp(c, Arch(x, -54, 52, 94), {"#c8381c", "#ff9a2e", "#ffe27a"});
    for (double bar = -36; bar <= 36; bar += 18) Flat(c, Box(x + bar - 3, -150, 6, 98), IRON_BLACK);
    Glow(c, x, -84, 250, 170, Color("#ff7a2e").Alpha(0.32));
}

static void BoilerRoom(cairo_t* c, Dice& dice) {
    const double x = BOILERS;
    Tiled(c, Box(x, CEILING, SHOWERS - x, -CEILING), "#54343a", 40, 18, dice);
    for (auto [y, thick, metal] :
         {std::tuple(-384.0, 26.0, COPPER), {-346.0, 14.0, VERDIGRIS}, {-304.0, 18.0, Color("#7a7a88")}})
        PipeRun(c, {{x, y}, {SHOWERS, y}}, thick, metal);
    // Floors lays firelight at the same offsets, 330 and 1290, so a boiler that moves here must
    // move there too.
    Boiler(c, x + 330, COPPER);
    Boiler(c, x + 1290, BRASS);
    for (int i = 0; i < 60; ++i) {  // coal
        // The heap is up to 96 high in the middle and falls by 0.85 a pixel: at 110 aside, 96 -
        // 93.5 leaves 2.5, so the limit stays above zero. up depends on aside, which must be drawn
        // first.
        const double aside = dice.Between(-110, 110), up = dice.Between(0, 1) * (96 - std::abs(aside) * 0.85);
        Flat(c, Star(x + 640 + aside, -12 - up, 19, 5, aside, 0.8), dice.Chance(0.5) ? "#2c2836" : "#403a4c",
             1.8);
    }
    Strokes(c, {Polyline({{x + 660, -80}, {x + 706, -190}})}, {{10, INK}, {5.5, WOOD}});
    // Rows of five, four and three kegs. Each row starts 29 further right, half the spacing of 58,
    // so a keg rests between two below. The sign at 936 is over the middle of the bottom row.
    for (int level = 0; level < 3; ++level)
        for (int i = 0; i < 5 - level; ++i) PowderKeg(c, x + 820 + i * 58 + level * 29, -level * 72, 72);
    Notice(c, {"NO SPARKS"}, x + 936, -272, 17, AMBER, DEEP);
    for (double at : {1620.0, 1690.0, 1760.0}) {
        PipeRun(c, {{x + at, -4}, {x + at, -300}}, 20, at == 1690 ? COPPER : BRASS);
        // fmod staggers the valves: 1620 leaves 0, 1690 leaves 70 and 1760 leaves 50, which puts
        // them at -120, -190 and -170.
        Valve(c, x + at, -120 - std::fmod(at, 90), 22, at == 1690 ? VERDIGRIS : POWDER, at);
    }
    for (double at : {640.0, 1560.0}) WallLamp(c, x + at, -250, AMBER);
}

// ---- Showers

static void Showers(cairo_t* c, Dice& dice) {
    TiledWall(c, SHOWERS, LONG_POOL, "#c0dcdc", "#3a7cb0", dice);
    PipeRun(c, {{SHOWERS, -384}, {LONG_POOL, -384}}, 24, COPPER);
    for (int i = 0; i < 6; ++i) {
        // Floors sets its drains by the same 210 and 252. The sixth stall stands at 1470 of the
        // room's 1680 pixels.
        const double x = SHOWERS + 210 + i * 252;
        Flat(c, Arch(x, 0, 96, 296), "#3a7cb0", 2.6);
        Tiled(c, Arch(x, 0, 84, 284), "#7ab0c8", 21, 21, dice);
        Strokes(c, {Arch(x, 0, 84, 284)}, {{2.2, INK}});
        PipeRun(c, {{x - 44, -90}, {x - 44, -256}, {x, -256}, {x, -244}}, 9, BRASS);
        Flat(c, Blob({{x - 28, -226, true}, {x, -248}, {x + 28, -226, true}}), BRASS, 2.4);
        Valve(c, x - 62, -124, 10, POWDER);
        Valve(c, x - 26, -124, 10, SKYBLUE);
        Flat(c, RoundBox(x + 36, -128, 36, 7, 3), TILE, 1.8);
        i % 2 ? Duck(c, x + 54, -129, 22) : Flat(c, RoundBox(x + 42, -140, 24, 12, 5), PINK, 1.8);
        // Pegs hang halfway between stalls, at 126 of 252, so the last stall has none to its
        // right.
        if (i == 5) continue;
        Flat(c, Oval(x + 126, -212, 5), BRASS, 1.6);
        Flat(c, Polygon({{x + 122, -210}, {x + 130, -210}, {x + 146, -128}, {x + 106, -134}}),
             dice.Pick<Color>({"#f0a0a0", CREAM, "#f0d078"}), 2);
    }
}

// ---- The long pool and the baths

static void Bather(cairo_t* c, double x, double water, Dice& dice) {
    const Color skin = dice.Pick<Color>({"#e8b090", "#b87858", "#f0c8a8"}), line = "#2a6a70";
    // The shoulders end flat at the waterline, and the pale ripple painted last lies over that
    // edge.
    Flat(c, Blob({{x - 28, water, true}, {x - 18, water - 15}, {x + 18, water - 15}, {x + 28, water, true}}),
         skin);
    Flat(c, Oval(x, water - 28, 15), skin);
    Flat(c, RoundBox(x - 15, water - 49, 30, 13, 6), dice.Pick<Color>({CREAM, "#f08aa8", "#f0d078"}));
    for (double side : {-6.0, 6.0})
        Strokes(c, {Curve({x + side - 3, water - 29}, {x + side, water - 27}, {x + side + 3, water - 29})},
                {{1.6, line}});
    Strokes(c, {Oval(x, water + 1, 38, 5)}, {{2, Color(1, 1, 1, 0.45)}});
}

// Heaps up one bubble for each 3 pixels of half: 74 gives 24. A bubble may rise 0.36 of its
// distance from the edge, about 26 in the middle and nothing at the sides, so the heap slopes down
// both ways.
static void Foam(cairo_t* c, double x, double y, double half, Dice& dice) {
    for (int i = 0; i < int(half / 3); ++i) {
        const double aside = dice.Between(-half, half), up = dice.Between(0, 0.36) * (half - std::abs(aside));
        const Path bubble = Oval(x + aside, y - up, dice.Between(7, 15));
        Strokes(c, {bubble}, {{2.6, "#8ac8d0"}});
        Flat(c, bubble, "#f0fffc");
    }
}

// Water from the far wall to a rim along the floor.
static void Pool(cairo_t* c, double left, double right, double far, Dice& dice) {
    Flat(c, Box(left, far - 10, right - left, 10), TILE, 1.6);
    // far is negative, so the water is -far high and ends at the floor. Rim must come later, to
    // cover its front 42 pixels.
    Water(c, Box(left, far, right - left, -far), {"#2a9aa8", "#48c8c8", "#2a9aa8"}, Color(1, 1, 1, 0.5),
          dice);
}

static void Rim(cairo_t* c, double left, double right, Dice& dice) {
    Tiled(c, Box(left, -30, right - left, 30), "#1f6a78", 30, 30, dice);
    Flat(c, Box(left, -42, right - left, 13), "#f0fff8", 2.4);
}

// Paints from the far wall forward: windows, water, bathers, steam, rim, then the vaults with
// their columns. The room splits into four bays of (8244 - 6624) / 4 = 405.
static void LongPool(cairo_t* c, Dice& dice) {
    const double bay = (BATHS - LONG_POOL) / 4;
    Tiled(c, Box(LONG_POOL, CEILING, BATHS - LONG_POOL, -CEILING), "#5aa8a4", 30, 15, dice);
    for (double x = LONG_POOL + bay / 4; x < BATHS;
         x += bay / 2) {  // the harbour's night, in the far windows
        Flat(c, Arch(x, -150, 54, 170), TILE, 1.6);
        Ramp(c, Arch(x, -156, 46, 156), {"#0f3c4c", "#3a8c90"});
        Strokes(c,
                {Polyline({{x, -312}, {x, -156}}), Polyline({{x - 46, -262}, {x + 46, -262}}),
                 Polyline({{x - 46, -210}, {x + 46, -210}})},
                {{3, TILE}});
    }
    Pool(c, LONG_POOL, BATHS, -124, dice);
    // The step is a fresh draw each time, so the number of bathers depends on the dice. They stand
    // at least 110 apart, and a bather's ripple is 76 wide, so two bathers never overlap.
    for (double x = LONG_POOL + 110; x < BATHS - 60; x += dice.Between(110, 190)) {
        // Keeps the waterline between the pool's far edge at -124 and the top of the rim at -42.
        const double water = -dice.Between(62, 100);
        dice.Chance(0.25) ? Duck(c, x, water, 28) : Bather(c, x, water, dice);
    }
    // This steam veils the far wall, the windows and the bathers, but not the rim, vaults and
    // columns, which come after it.
    Ramp(c, Box(LONG_POOL, -340, BATHS - LONG_POOL, 300), {TILE.Alpha(0), TILE.Alpha(0.3), TILE.Alpha(0.05)});
    Rim(c, LONG_POOL, BATHS, dice);
    for (int i = 0; i < 4; ++i) {
        const double x = LONG_POOL + i * bay;
        // The top edge lies 9 above the ceiling line, so its 10-wide stroke falls outside the
        // picture. The underside climbs from -330 at the sides to -410 in the middle, where the
        // lantern's chain starts.
        const Path vault = Blob({{x, CEILING - 9, true},
                                 {x + bay, CEILING - 9, true},
                                 {x + bay - 26, -330, true},
                                 {x + bay * 0.76, -394},
                                 {x + bay / 2, -410},
                                 {x + bay * 0.24, -394},
                                 {x + 26, -330, true}});
        Tiled(c, vault, SEA_GREEN, 26, 26, dice);
        Strokes(c, {vault}, {{10, INK}, {6, BRASS}});
        Flat(c, Box(x + bay / 2 - 1.5, -410, 3, 90), INK);
        Lantern(c, x + bay / 2, -306, 20, "#f0b050");
        // Covers the joint with the vault before. Bay 0 gets no column here, as AddBathhouse sets
        // one at LONG_POOL.
        if (i > 0) Column(c, x, TILE);
    }
}

// The captain's emblem in little stones: a duck in his cap, on the waves, before the sun.
static void Mosaic(cairo_t* c, double x, Dice& dice) {
    const Path apse = Arch(x, -110, 270, 350);
    Flat(c, Arch(x, -110, 292, 372), BRASS, 3);
    Ramp(c, apse, {"#1c4c7c", "#2a84a0"});
    Clipped(c, apse, [&] {
        Flat(c, Star(x, -190, 330, 18, 0, 0.42), Color("#f0c860").Alpha(0.55));
        Flat(c, Oval(x, -220, 128), "#f08a5a");
        Duck(c, x - 6, -140, 170);
        Flat(
            c,
            Blob(
                {{x - 12, -304, true}, {x - 20, -330}, {x + 36, -342}, {x + 84, -326}, {x + 72, -302, true}}),
            CREAM, 3);
        Flat(c, RoundBox(x - 12, -310, 104, 13, 6), DEEP);
        Flat(c, Star(x + 40, -324, 10, 5, UPRIGHT), BRASS);
        // Waves start 76 apart but are 94 wide, so neighbours overlap by 18. The row overshoots
        // the apse at both ends, and the clip trims it.
        for (double at = x - 300; at < x + 300; at += 76)
            Flat(c,
                 Blob({{at - 10, -106, true},
                       {at + 12, -150},
                       {at + 46, -168},
                       {at + 68, -150, true},
                       {at + 46, -146},
                       {at + 56, -122},
                       {at + 84, -106, true}}),
                 "#a8e8e4", 2.4);
        // The stones are only outlines over the finished picture, each with its own faintness.
        // Alternate rows shift by half a stone: row -460 leaves 10, so it starts 5 to the left,
        // and row -451 leaves 1, so 0.5. y is negated because fmod keeps the sign of its first
        // argument.
        for (double y = -460; y < -110; y += 9)
            for (double at = x - 270 - std::fmod(-y, 18) / 2; at < x + 270; at += 9)
                Strokes(c, {Box(at, y, 9, 9)}, {{0.9, DEEP.Alpha(dice.Between(0.08, 0.3))}});
    });
    Strokes(c, {apse}, {{3, INK}});
}

static void Spout(cairo_t* c, double x) {
    Flat(c, Oval(x, -232, 50), SEA_GREEN, 2.6);
    for (double side : {-1.0, 1.0})
        Flat(c, Polygon({{x + side * 26, -244}, {x + side * 62, -262}, {x + side * 56, -214}}),
             Mix(BRASS, COPPER, 0.5), 2.4);
    DrawPart(c, {.paths = {Oval(x, -234, 38, 36)}, .color = BRASS, .depth = 2});
    for (double side : {-17.0, 17.0}) {
        Flat(c, Oval(x + side, -250, 10), CREAM, 2);
        Flat(c, Oval(x + side, -249, 4), INK);
    }
    Flat(c, Oval(x, -218, 18, 14), COPPER, 2.4);
    Flat(c, Oval(x, -218, 11, 8), DEEP);
}

static void Baths(cairo_t* c, Dice& dice) {
    // This is 8943 in pixels. Floors places its compass rose from the same 4953, so change both
    // together.
    const double middle = At(4953);
    Tiled(c, Box(BATHS, CEILING, END - BATHS + MARGIN, -CEILING), "#a8d4c8", 44, 22, dice);
    WaveFrieze(c, BATHS, END + MARGIN, -330, "#1c4c7c", TILE);
    Mosaic(c, middle, dice);
    for (double side : {-440.0, 440.0}) {
        PipeRun(c, {{middle + side, CEILING}, {middle + side, -270}}, 26, COPPER);
        Spout(c, middle + side);
    }
    for (double x = middle + 820; x < END; x += 220) Porthole(c, x, -226, 54, "#2a7a84");
    // The pool's far edging starts at -110, right at the foot of the mosaic, so it must be painted
    // after it. Foam goes on the water next, and the rim in front of both.
    Pool(c, BATHS, END + MARGIN, -100, dice);
    for (double x : {-540.0, -300.0, 200.0, 520.0, 900.0}) Foam(c, middle + x, -56, 74, dice);
    Rim(c, BATHS, END + MARGIN, dice);
    Column(c, middle + 660, TILE);
    for (double side : {-340.0, 340.0}) GlobeLamp(c, middle + side, -290);
}

// ---- Underfoot

static void TiledFloor(cairo_t* c, double left, double right, const Color& color, const Color& chequer,
                       Dice& dice) {
    const double depth = FLOOR_DEPTH + 30;
    Clipped(c, Across(left, right - left, 0, depth), [&] {
        // Starts 100 further left than the room, so that the clip's outline and not this box
        // decides the edge.
        Ramp(c, Box(left - 100, 0, right - left + 100, depth),
             {Mix(color, SEA_GREEN, 0.45), color, Mix(color, SEA_GREEN, 0.2)});
        Pave(c, left - 100, right, 0, depth,
             {84, 24, 1.11, Mix(color, DEEP, 0.5).Alpha(0.4), 0, 0.025, chequer}, dice);
    });
}

static void Floors(Canvas& c, const Canvas& walls) {
    const double depth = c.Height(), middle = At(4953) - 40;
    // The floor has a Dice of its own, so new draws in the rooms leave its pattern as it is.
    Dice dice(11);
    TiledFloor(c, -MARGIN, BOILERS, "#a4ccc0", SEA_GREEN.Alpha(0.1), dice);
    TiledFloor(c, SHOWERS, LONG_POOL, "#a4c4d4", Color("#3a7cb0").Alpha(0.1), dice);
    TiledFloor(c, LONG_POOL, END + 200, "#b4d0c0", SEA_GREEN.Alpha(0.1), dice);
    const Path plates = Across(BOILERS, SHOWERS - BOILERS, 0, depth);
    Ramp(c, plates, {"#40343c", "#302a34", "#221e28"});
    Clipped(c, plates, [&] {
        Pave(c, BOILERS - 100, SHOWERS, 0, depth, {210, 56, 1.25, INK.Alpha(0.7)}, dice);
        // Rows fall at 14, 30, 46 and 62, and fmod turns these into shifts of 14, 30, 14 and 30,
        // so each row sits half a spacing off the last.
        for (double y = 14; y < depth; y += 16)
            for (double x = BOILERS - 100 + std::fmod(y, 32); x < SHOWERS; x += 32)
                Flat(c, Across(x, 11, y, y + 2.4), CREAM.Alpha(0.07));
        for (double x : {330.0, 1290.0}) Glow(c, BOILERS + x - 20, 30, 330, 170, Color("#ff7a2e").Alpha(0.3));
    });
    // Strips hide the joints in the paving, so they follow it. The one at BATHS lies on an
    // unbroken floor, since the pool and the baths share one.
    for (double x : {BOILERS, SHOWERS, LONG_POOL, BATHS})
        Flat(c, Across(x - 10, 20, 0, depth), Mix(BRASS, DEEP, 0.25), 2);
    for (double x = SHOWERS + 210; x < LONG_POOL; x += 252) {
        Flat(c, Oval(x - 5, 20, 28, 7), Mix(BRASS, DEEP, 0.3), 1.6);
        for (double k : {-14.0, -2.0, 10.0}) Flat(c, Box(x - 5 + k, 16, 4, 8), DEEP);
    }

    const Reflection lights(walls, /*blurred=*/true);
    lights.Draw(c, 4, 200, 200, 0.12, 5, dice);
    Ramp(c, Box(-MARGIN, 0, c.Width(), 26), {DEEP.Alpha(0.55), DEEP.Alpha(0)});
    Saved saved(c);  // a compass rose in the middle of the baths
    cairo_translate(c, middle, 160);
    // Squashes the circles to 0.28 of their height, so that the rose lies flat: a radius of 380
    // comes to about 106 up and down.
    cairo_scale(c, 1, 0.28);
    Strokes(c, {Oval(0, 0, 380), Oval(0, 0, 330)}, {{16, SEA_GREEN.Alpha(0.35)}});
    Flat(c, Star(0, 0, 320, 8, 0, 0.34), BRASS.Alpha(0.35));
}

void AddBathhouse(PictureSheet& sheet) {
    Canvas c = LayerCanvas(END / UNIT, 1, int(-CEILING));
    Dice dice(7);
    ChangingRooms(c, dice);
    BoilerRoom(c, dice);
    Showers(c, dice);
    LongPool(c, dice);
    Baths(c, dice);
    // These wait until the rooms on both sides are painted; otherwise the wall of the room to the
    // right would cover half of the column.
    for (double x : {BOILERS, SHOWERS}) Column(c, x, "#4a6a70");
    for (double x : {LONG_POOL, BATHS}) Column(c, x, TILE);

    Canvas floors = LayerCanvas(END / UNIT, 1, 0, int(FLOOR_DEPTH) + 30);
    Floors(floors, c);
    sheet.AddWide("bath_ground", floors);
    // Held back until Floors has read c, so the reflection stays free of this veil and of the ink
    // line at the foot.
    Haze(c, Box(-MARGIN, CEILING, c.Width(), -CEILING),
         {DEEP.Alpha(0.72), DEEP.Alpha(0.26), DEEP.Alpha(0.16), DEEP.Alpha(0.3)});
    Flat(c, Box(-MARGIN, -2, c.Width(), 2), INK);
    sheet.AddWide("bathhouse", c);
}

}  // namespace steam_docks
